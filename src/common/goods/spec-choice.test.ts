/*
 * Pins down how a choice of option, labels and add-ons is named, priced and limited. The tables
 * build each choice from small specs through one helper, which replays picks by index as taps
 * would, then compare the key or the summary. Grouped add-ons and the limits have tests of their
 * own, since they start from other create functions or need single steps.
 */
import { expect, it } from 'vitest'
import type { ComboGroup, GoodsSpecs } from '@/api/store/good'
import {
  chooseGroupMaterial,
  chooseLabel,
  chooseMaterial,
  chooseOption,
  createGroupedChoice,
  createLimitedChoice,
  createSpecChoice,
  hasSpecs,
  lacksMaterials,
  type SpecChoice,
  specOptionId,
  summarizeChoice,
} from './spec-choice'

const options = [
  { id: 301, name: '中杯', price: '12.90', total: -1 },
  { id: 302, name: '大杯', price: '14.90', total: 0 },
]
const attrs = [
  { name: '冰量', label: ['正常冰', '少冰'] },
  { name: '甜度', label: ['正常糖', '半糖', '无糖'] },
]
const materials = [
  { id: 41, name: '珍珠', price: '2.10' },
  { id: 42, name: '椰果', price: 1.5 },
  { id: 43, name: '布丁', price: 0.2 },
]

interface Picks {
  option?: number
  labels?: number[]
  materials?: number[]
}
/**
 * Picks are indexes, not ids, and a label's place in the list is its attribute: labels [1, 2] take
 * 少冰 and 无糖.
 */
function choose(specs: GoodsSpecs, { option, labels = [], materials: extras = [] }: Picks = {}): SpecChoice {
  let choice = createLimitedChoice(specs)
  if (option !== undefined) choice = chooseOption(choice, option)
  for (const [attr, label] of labels.entries()) choice = chooseLabel(choice, attr, label)
  // A refused add-on gives null; the choice then stays as it was.
  for (const index of extras) choice = chooseMaterial(choice, index) ?? choice
  return choice
}

const everything = { option: 1, labels: [1, 2], materials: [0, 2] }

// A key holds the option id or 0, then attribute and label indexes, then add-on ids. So
// '302_0s1v1s2_41m1n43m1' is 大杯, label 1 of attribute 0, label 2 of attribute 1, and add-ons 41
// and 43. Parts without a pick drop out, and an attribute without labels counts as -1.
it.each<[string, GoodsSpecs, Picks, string]>([
  ['as it opens', { options, attrs, materials }, {}, '301_0s0v1s0'],
  ['with everything', { options, attrs, materials }, everything, '302_0s1v1s2_41m1n43m1'],
  ['without options', { attrs, materials }, { ...everything, option: undefined }, '0_0s1v1s2_41m1n43m1'],
  ['of an add-on alone', { materials }, { materials: [1] }, '0_42m1'],
  ['of an option alone', { options }, { option: 1 }, '302'],
  ['of an option without the offered add-ons', { options, materials }, { option: 1 }, '302'],
  ['of offered add-ons alone', { materials }, {}, ''],
  ['of nothing', {}, {}, ''],
  [
    'with an attribute without labels',
    { attrs: [{ name: '空', label: [] }, ...attrs] },
    {},
    '0_0s-1v1s0v2s0',
  ],
])('names a choice %s', (_, specs, picks, key) => {
  expect(specOptionId(choose(specs, picks))).toBe(key)
})

it('names and prices the add-ons of groups', () => {
  const group = (title: string, ids: number[]): ComboGroup => ({
    type: 2,
    title,
    min_quantity: 1,
    max_quantity: 1,
    comboProducts: ids.map(id => ({ id, name: `${id}`, image: '', diff_price: '1.50' })),
  })
  // Only the second group is tapped, yet 501 is in the key too: each group opens with its first
  // item.
  const choice = chooseGroupMaterial(
    createGroupedChoice([group('杯', [501, 502]), group('奶', [601, 602])]),
    1,
    1,
  )
  // Here every portion ends in "n", the last one included, unlike the plain add-ons above.
  expect(specOptionId(choice)).toBe('0_501m1n602m1n')
  // 10 plus two differences of 1.50 makes 13.
  expect(summarizeChoice(choice, 10)).toEqual({ specPrice: 13, specMax: -1, specOptionCn: '501、602' })
})

// The option's price replaces the goods' 9.90: 14.90 + 2.10 + 0.20 = 17.20. Without options the
// goods' price counts: 9.90 + 2.10 + 0.20 = 12.20. The stock is the option's total, or -1 where
// there is no option.
it.each<[string, GoodsSpecs, Picks, [price: number, stock: number, text: string]]>([
  [
    'the option instead of the goods',
    { options, attrs, materials },
    everything,
    [17.2, 0, '大杯、少冰、无糖、珍珠、布丁'],
  ],
  ['the goods without options', { materials }, { materials: [0, 2] }, [12.2, -1, '珍珠、布丁']],
])('counts the price of %s', (_, specs, picks, [specPrice, specMax, specOptionCn]) => {
  expect(summarizeChoice(choose(specs, picks), '9.90')).toEqual({ specPrice, specMax, specOptionCn })
})

it('keeps the add-ons within their limits, where those are asked for', () => {
  // With a limit of 1 the second pick replaces the first, and another tap on it leaves none.
  const one = choose({ materials, material_limit: 1 }, { materials: [0, 1] })
  expect(specOptionId(one)).toBe('0_42m1')
  expect(specOptionId(chooseMaterial(one, 1) ?? one)).toBe('')

  const two = choose({ materials, material_limit: 2, material_least_limit: 2 }, { materials: [0] })
  expect(lacksMaterials(two)).toBe(true)
  const full = chooseMaterial(two, 1) ?? two
  expect(lacksMaterials(full)).toBe(false)
  // Above a limit of 1 nothing is replaced: a third add-on is refused with null.
  expect(chooseMaterial(full, 2)).toBeNull()

  // Created this way, the choice ignores both limits: two add-ons pass a limit of 1, and nothing
  // is lacking below a least of 3.
  const free = createSpecChoice({ materials, material_limit: 1, material_least_limit: 3 })
  const picked = chooseMaterial(chooseMaterial(free, 0) ?? free, 1)
  expect(picked && [lacksMaterials(picked), specOptionId(picked)]).toEqual([false, '0_41m1n42m1'])
})

// One flag of 1 is enough, and absent flags count like 0.
it.each([
  { flags: { is_attrs: 1 }, specs: true },
  { flags: { is_options: 0, is_materials: 1 }, specs: true },
  { flags: { is_attrs: 0, is_options: 0, is_materials: 0 }, specs: false },
  { flags: {}, specs: false },
])('finds a choice in $flags: $specs', ({ flags, specs }) => expect(hasSpecs(flags)).toBe(specs))
