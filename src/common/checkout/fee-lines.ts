import type { NamedFee, OrderPreview, Promotion } from '@/api/order/create'
import type { Amount } from '@/api/wire'
import { toCents } from '@/common/money'
import type { ServiceChoice } from './amount'

export interface FeeLine {
  title: string
  amount?: Amount
  /** Stands in place of an amount */
  text?: string
}

interface FeeChoice extends ServiceChoice {
  hasAddress: boolean
  /** The first of the store's order modes is chosen. */
  isFirstMode: boolean
}

const named = (fees: NamedFee[] = []): FeeLine[] =>
  fees.map(({ name, fee }) => ({ title: name, amount: fee }))

/** Red packets and vouchers have their own rows. */
const isOwnRow = ({ type }: Promotion) => type === 'couponCollect' || type === 'redPacket'

/**
 * The bill line by line: only what the order costs the way the user gets it. The named fees stand as the server
 * writes them, the others without trailing zeros.
 */
export function feeLines({ order, cart, store }: OrderPreview, choice: FeeChoice): FeeLine[] {
  const isPacked = choice.isDelivery || !choice.eatsIn
  const charged = (title: string, amount: Amount | undefined, applies: boolean): FeeLine[] =>
    applies && toCents(amount) ? [{ title, amount: Number(amount) }] : []
  const reduction = toCents(cart.discount_by_num_id) > 0 && toCents(cart.discount_by_num_price) > 0
  const promotions = Object.values(order.activityed?.list ?? {})

  return [
    ...named(order.extra_fee_detail),
    {
      title: `商品总价${reduction ? `（活动立减 ${cart.discount_by_num_price}元）` : ''}`,
      amount: Number(order.price) || 0,
    },
    ...charged(store.cn?.box_price || '餐盒费', order.box_price, isPacked),
    ...charged('打包费', order.packing_price, isPacked),
    ...charged(store.cn?.pack_fee || '包装费', order.pack_fee, isPacked),
    ...charged('配送费', order.delivery_fee, choice.isDelivery && choice.hasAddress),
    ...charged('平台附加费', order.sysextra_fee, isPacked || choice.isFirstMode),
    ...named(order.store_extra_fee_detail),
    ...promotions.filter(line => !isOwnRow(line)).map(({ name, text }) => ({ title: name, text })),
  ]
}
