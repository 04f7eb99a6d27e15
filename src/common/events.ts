import { createEventBus } from '@/platform/event-bus'
import type { Cart, CartStep, StoreCartLine } from './cart/types'

/** What pages that are open at the same time tell each other. */
interface AppEvents {
  /** An order was submitted: store carts load again. */
  refresh_store: undefined
  /** Goods counts of the store cart, for the goods lists. */
  historyCart: StoreCartLine[]
  /** A stepper changes a store's cart: the cart's total moves before the server has answered. */
  cartStep: CartStep
  /** Something other than a stepper has changed a store's cart. */
  cartChanged: Cart
  updateBranchId: number | string
  updateSid: number | string
  city: { cityId: number | string; cityName: string; cityPinyin?: string }
  delBlog: undefined
  /** A store is marked, or no longer, while its own page stands open below. */
  storeFollowed: { sid: number | string; isFollowed: boolean }
  /** An invitation has brought red packets; the home shows them. */
  redpacketsWon: undefined
  /** The phone has told its place after pages went on without it. */
  located: undefined
  /** Stored parcels are being packed: they are no longer on the shelf. */
  parcelsPacked: undefined
}

export const appEvents = createEventBus<AppEvents>()
