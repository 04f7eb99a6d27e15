/*
 * Joins the calls about stores into one area and hands over the seeding of carts. Each entry of
 * the list is run once with the same api and platform, so a new group of calls has to be added
 * there to be reachable through this area.
 */
import type { Area } from '../../kit/area'
import { bargainCalls } from './bargain-calls'
import { cartCalls } from './cart-calls'
import { classCalls } from './class-calls'
import { favouriteCalls } from './favourite-calls'
import { flashSaleCalls } from './flash-sale-calls'
import { storeListCalls } from './list-calls'
import { membershipCalls } from './membership'
import { menuCalls } from './menu-calls'
import { seedCarts } from './seed'
import { storeCalls } from './store-calls'

const CALLS = [
  storeListCalls,
  storeCalls,
  menuCalls,
  classCalls,
  cartCalls,
  bargainCalls,
  flashSaleCalls,
  favouriteCalls,
  membershipCalls,
]

export const storesArea: Area = {
  calls(api, platform) {
    for (const register of CALLS) register(api, platform)
  },
  seed: seedCarts,
}
