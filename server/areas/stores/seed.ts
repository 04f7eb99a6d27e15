import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { putIntoCart } from './cart'
import { findStore, type Goods } from './catalog'

/** What the test user has put aside: store, and goods without a choice by their place on the menu. One rests. */
const CARTS: [sid: number, goods: [place: number, num: number][]][] = [
  [
    14,
    [
      [1, 1],
      [2, 1],
    ],
  ],
  [16, [[0, 1]]],
  [6, [[0, 2]]],
]

const isPlain = ({ options, attributes, addOns, combo, stock }: Goods) =>
  !options && !attributes.length && !addOns && !combo && stock !== 0

export function seedCarts(platform: Platform) {
  for (const [sid, places] of CARTS)
    for (const [place, num] of places) {
      const goods = findStore(platform, sid).goods.filter(isPlain)[place]
      if (goods) putIntoCart(platform, TEST_USER.user.uid, goods, num)
    }
}
