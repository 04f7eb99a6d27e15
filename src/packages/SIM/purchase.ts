import type { Amount, Id } from '@/api/wire'

/** What the shop hands to the order form. */
export interface SimChoice {
  pid: Id
  package_id: Id
  region: string
  card_type: Id
  product_name: string
  cardName: string
  price: Amount
  currency: string
  product_img: string
  selectName: string
  flowName: string
  day: string
  expressFee: number | string
}
