/*
 * Moves one parcel's extras from the old list to a changed one, then checks the new positions, the
 * price at today's fees and whether the parcel blocks the order.
 */
import { expect, it } from 'vitest'
import { movedExtras, parcelLines, parcelsObstacle } from './parcels'

const group = (title: string, ...items: [string, number][]) => ({
  ...{ title, min: 0, max: 2 },
  items: items.map(([name, price]) => ({ name, price })),
})
/**
 * Both groups offer `小件`, so a name only identifies an item within its group.
 */
const sizes = group('大小', ['小件', 2], ['大件', 8])
const care = group('服务', ['小件', 1], ['上楼', 3])
const parcel = {
  ...{ extraFee: '{"0":"1","1":"1"}', tips: '' },
  extraFeeText: [
    { index: 1, name: '大件', price: 8, select: true },
    { index: 1, name: '上楼', price: 3, select: true },
  ],
}
const GONE = '包裹1的规格已变更，请删除后重新添加'

// In the first row `大件` goes from group 0, item 1 to group 1, item 0, and the price is 3 + 9 = 12.
it.each([
  ['another order', [care, group('大小', ['大件', 9], ['小件', 2])], '{"0":"1","1":"0"}', 12, undefined],
  ['a size that is gone', [group('大小', ['小件', 2], ['中件', 5]), care], '{"1":"1"}', 3, GONE],
  ['a group that is gone', [care], '{"0":"1"}', 3, GONE],
  [
    'a group that is asked for now',
    [sizes, care, { ...group('保价', ['是', 1]), min: 1 }],
    parcel.extraFee,
    11,
    GONE,
  ],
])('keeps the extras of a parcel in a list with %s', (_, now, extraFee, price, obstacle) => {
  const moved = movedExtras(parcel, [sizes, care], now)
  expect(moved.extraFee).toBe(extraFee)
  expect(parcelLines({ extraFees: now, tip: undefined }, [moved])[0]?.price).toBe(price)
  expect(parcelsObstacle(now, [moved])).toBe(obstacle)
  // A second move must not forget what was lost in the first.
  expect(parcelsObstacle(now, [movedExtras(moved, now, now)])).toBe(obstacle)
})
