/*
 * Runs one server answer through `readSettings` and checks what is built on it: the price lines
 * and their total, the bounds of a tip, and the taps that choose extras. The tables share `page`
 * and `settings`, so a changed price or position there shifts the expected results of many rows.
 * Tests that need another answer spread `page` into a new object and leave the shared one as it
 * is.
 */
import { expect, it } from 'vitest'
import { extrasObstacle, extrasText, tapExtra } from './extra-fees'
import { boundTip, feeLines, type PricedChoices, totalFee } from './fees'
import { parcelLines } from './parcels'
import { readSettings } from './settings'

/**
 * Prices come as numbers and as text, so both kinds pass through the conversion.
 */
const fee = (fee_name: string, price: number | string) => ({ fee_name, fee: price })
/**
 * Positions matter here: the plain text `18:00-19:00` is entry 3 of `times` and takes its fee of 4
 * from entry 3 of `old_times`. The third group of extras has a `max` of 0, which closes it.
 */
const page = {
  base_fee: '5',
  times: [
    { start: '11:00', end: '12:00', status: 1, fee: '1.50' },
    { start: '12:00', end: '13:00', status: 0, fee: '9' },
    { start: '13:00', end: '14:00', status: 1, fee: 0 },
    '18:00-19:00',
  ],
  old_times: [0, 0, 0, 4].map(price => ({ start: '', end: '', status: 1, fee: price })),
  tips: { showtips: 1, minfee: '2', maxfee: '10', tipsname: '' },
  weight_result: {
    weight_status: 1,
    weight_basic: 5,
    list: [
      { over_kgs: 5, pre_kg_fees: '2' },
      { over_kgs: 10, pre_kg_fees: '3' },
    ],
  },
  extra_fee: [
    { title: '尺寸', min: 1, max: 1, list: [fee('小', 2), fee('大', '3')] },
    { title: '服务', min: 0, max: 2, list: [fee('保温', 0.1), fee('上楼', 0.2), fee('回传', 1)] },
    { title: '保险', min: 0, max: 0, list: [fee('全额', 8)] },
  ],
}
const settings = readSettings(page)
const items = [
  { text: '保温', price: 0.1 },
  { text: '上楼', price: 0.2 },
]
const boxAndPacking = [
  { text: '中号箱', price: 2 },
  { text: '气泡膜', price: 1.5 },
]

// Each row gives the choices, the lines expected after the base fee, and the total. Weight is
// charged above the included 5 at the price of the last rule below it: 10 gives 5 × 2 = 10, while
// 12 also passes the second rule and gives 7 × 3 = 21. A delivery of 0 keeps its line, a freight
// of 0 gets none. In the last row parcel 1 costs 3 + 0.1 + 0.2 and parcel 2 only its tip, so 5 +
// 3.3 + 5 − 0.3 makes 13.
it.each<[form: string, why: string, choices: PricedChoices, extraLines: string[], total: string]>([
  ['errand', 'nothing chosen', { slot: '09:00-10:00', weight: 1 }, [], '5.00'],
  ['errand', 'a slot with a fee', { slot: '11:00-12:00' }, ['11:00-12:00送达附加费 1.50'], '6.50'],
  ['errand', 'a slot whose fee is off', { slot: '12:00-13:00' }, [], '5.00'],
  ['errand', 'a slot that is free', { slot: '13:00-14:00' }, [], '5.00'],
  ['errand', 'a slot of the older list', { slot: '18:00-19:00' }, [], '5.00'],
  ['errand', 'a hidden time', { slot: undefined }, [], '5.00'],
  ['errand', 'the included weight', { weight: 5 }, [], '5.00'],
  ['errand', 'weight up to the second rule', { weight: 10 }, ['重量费用 10'], '15.00'],
  ['errand', 'weight above the second rule', { weight: 12 }, ['重量费用 21'], '26.00'],
  ['errand', 'a tip as typed', { tip: '2.5' }, ['小费 2.5'], '7.50'],
  ['errand', 'a tip that is no number', { tip: 'abc' }, [], '5.00'],
  ['errand', 'decimals that drift', { items }, ['保温 0.1', '上楼 0.2'], '5.30'],
  ['errand', 'a red packet above the price', { discount: 7 }, ['红包 -7'], '-2.00'],
  [
    'errand',
    'everything',
    { slot: '11:00-12:00', tip: 2, weight: 6, items, discount: 1 },
    ['11:00-12:00送达附加费 1.50', '小费 2', '重量费用 2', '保温 0.1', '上楼 0.2', '红包 -1'],
    '9.80',
  ],
  ['modes', 'no price yet', { delivery: 0, weight: 5 }, ['配送费用 0'], '5.00'],
  [
    'modes',
    'tip, way and weight',
    { tip: 3, delivery: 6.5, weight: 6 },
    ['小费 3', '配送费用 6.5', '重量费用 2'],
    '16.50',
  ],
  ['express', 'no freight yet', { freight: 0, items: [] }, [], '5.00'],
  [
    'express',
    'freight, box, packing and red packet',
    { freight: '7.5', items: boxAndPacking, discount: 2 },
    ['运费 7.5', '中号箱 2', '气泡膜 1.5', '红包 -2'],
    '14.00',
  ],
  [
    'parcels',
    'a slot of the older list',
    { slot: '18:00-19:00', hasOldSlots: true },
    ['18:00-19:00送达附加费 4'],
    '9.00',
  ],
  [
    'parcels',
    'extras of one, a tip for the other',
    {
      items: parcelLines(settings, [
        { extraFee: '{"0":"1","1":"0,1"}', tips: '' },
        { extraFee: '{}', tips: '5' },
      ]),
      discount: 0.3,
    },
    ['包裹1 3.3', '包裹2(包含小费5元) 5', '红包 -0.3'],
    '13.00',
  ],
])('%s: %s', (_form, _why, choices, extraLines, total) => {
  const lines = feeLines(settings, choices)
  // The base fee leads in each row, so the rows list only what follows it.
  expect(lines.map(({ text, price }) => `${text} ${price}`)).toEqual(['基础费用 5', ...extraLines])
  expect(totalFee(lines)).toBe(total)
})

// The rules are not sorted, so their order decides the price: with the list reversed, the rule
// over 5 comes last and also wins for 12, giving 5 + 7 × 2 = 19.
it('takes the weight rules in the order of the server', () => {
  const list = page.weight_result.list.toReversed()
  const reversed = readSettings({ ...page, weight_result: { ...page.weight_result, list } })
  expect(totalFee(feeLines(reversed, { weight: 12 }))).toBe('19.00')
  // Only the rule over 10 is left. A weight of 6 is above the included 5 but reaches no rule, so
  // it costs nothing extra.
  const single = readSettings({ ...page, weight_result: { ...page.weight_result, list: list.slice(0, 1) } })
  expect(totalFee(feeLines(single, { weight: 6 }))).toBe('5.00')
})

// An empty field counts as 0 and is raised to the minimum like any tip that is too low.
it.each([
  ['1', 2, '小费最低为2元'],
  ['', 2, '小费最低为2元'],
  ['15', 10, '小费最多为10元'],
  ['4', 4, undefined],
])('keeps a tip of "%s" within its bounds', (typed, tip, notice) => {
  // The notice is there only when the tip was changed.
  expect(boundTip(typed, { min: 2, max: 10 })).toEqual(notice ? { tip, notice } : { tip })
})

// Missing, empty and 0 all mean no upper limit; 0 does so because it lies below the minimum of 2.
it.each([
  ['is missing', undefined, 500],
  ['is empty', '', 500],
  ['is zero', 0, 500],
  ['stands', '20', 20],
])('takes a tip where the upper limit %s', (_, maxfee, taken) => {
  const { tip } = readSettings({ tips: { showtips: 1, minfee: 2, maxfee } })
  expect(tip && boundTip(500, tip).tip).toBe(taken)
})

// Taps are pairs of group and item, played in order. The flag lets a second tap empty a group for
// one, as parcels need it; in a group for several a second tap takes the item back either way.
it.each([
  [
    'several, in the order of the list',
    [
      [1, 1],
      [1, 0],
    ],
    false,
    '{"1":"0,1"}',
    undefined,
  ],
  [
    'one too many',
    [
      [1, 0],
      [1, 1],
      [1, 2],
    ],
    false,
    '{"1":"0,1"}',
    '服务只能选择2项',
  ],
  [
    'a second tap',
    [
      [1, 0],
      [1, 0],
    ],
    false,
    '{}',
    undefined,
  ],
  [
    'another of one',
    [
      [0, 0],
      [0, 1],
    ],
    false,
    '{"0":"1"}',
    undefined,
  ],
  [
    'the same of one',
    [
      [0, 0],
      [0, 0],
    ],
    false,
    '{"0":"0"}',
    undefined,
  ],
  [
    'the same of one for a parcel',
    [
      [0, 0],
      [0, 0],
    ],
    true,
    '{}',
    undefined,
  ],
  ['a closed group', [[2, 0]], true, '{}', '暂未开放使用'],
])('chooses extras: %s', (_, taps, frees, text, refusal) => {
  // Each tap starts from the choice the one before left, while only the refusal of the last tap is
  // kept.
  let last: ReturnType<typeof tapExtra> = { chosen: {} }
  for (const [group = 0, item = 0] of taps)
    last = tapExtra(settings.extraFees, last.chosen, { group, item }, frees)
  expect([extrasText(last.chosen), last.refusal]).toEqual([text, refusal])
})

// Group 0 asks for exactly one. The closed group passes with nothing chosen, since its bounds are
// 0 and 0.
it('names the group that lacks a choice', () => {
  expect(extrasObstacle(settings.extraFees, {})).toBe('尺寸至少选择1项，最多选择1项')
  expect(extrasObstacle(settings.extraFees, { 0: [1] })).toBeUndefined()
})
