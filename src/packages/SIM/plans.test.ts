/*
 * Pins down the small rules for showing and choosing plans: the share of data used, the wording of
 * days, and what a place in the tree yields when levels are missing.
 */
import { expect, it } from 'vitest'
import { daysText, planAt, usedPercent } from './plans'

// Texts count as numbers, so "2.50" of "10" is 25. 12 of 10 is held at 100, and a total of 0 or a
// missing value gives 0 instead of a division without meaning.
it.each([
  [{ used: 2, total: 10 }, 20],
  [{ used: '2.50', total: '10' }, 25],
  [{ used: 12, total: 10 }, 100],
  [{ used: 0, total: 10 }, 0],
  [{ used: 3, total: 0 }, 0],
  [{ total: 10 }, 0],
])('%o is %d per cent of the data', (value, percent) => {
  expect(usedPercent({ value })).toBe(percent)
})

// The unit is added once at most, and 0 reads as no days at all.
it.each([
  [7, '7天'],
  ['7', '7天'],
  ['7天', '7天'],
  [0, '-'],
  ['', '-'],
  [undefined, '-'],
])('%s days read "%s"', (days, text) => {
  expect(daysText(days)).toBe(text)
})

it('sells nothing where the tree has no such plan', () => {
  // The volume has no list of days, so the group and volume are found while the option is missing
  // and the price falls back to 0.
  const tree = [{ data_limit_type: '总流量', flow_list: [{ flow: '5GB' }] }]
  expect(planAt(tree, [0, 0, 0])).toMatchObject({ volume: { flow: '5GB' }, price: { value: 0, unit: '' } })
  expect(planAt(tree, [0, 0, 0]).option).toBeUndefined()
  expect(planAt([], [0, 0, 0]).group).toBeUndefined()
})
