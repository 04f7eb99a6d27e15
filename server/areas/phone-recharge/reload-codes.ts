import type { TopUpProduct } from '@/api/phone-recharge'
import type * as client from '@/api/tng-recharge'
import { type Api, Refusal } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { submitAndPay } from '../payments/service-pay'
import { topUpDetail, topUps } from './orders'

const TYPE = 'phone_recharge_tng'
const MOST = 10
/** In cents: the face value, and what a code costs with the service fee */
const CODES = [
  [1000, 1020],
  [2000, 2035],
  [3000, 3050],
  [5000, 5080],
  [10_000, 10_150],
  [20_000, 20_300],
] as const

const nameOf = (value: number) => `TNG eWallet 充值码 RM${toRinggit(value)}`
const products: TopUpProduct[] = CODES.map(([value, price], place) => ({
  product_id: place + 1,
  product_name: `RM${toRinggit(value)}`,
  sale_price: { val: toRinggit(price), currency: 'RM' },
}))

/** Ten digits, in the groups in which they are read out */
function pinOf(seed: number) {
  const digits = String((seed * 7_368_787 + 1_234_567_891) % 10_000_000_000).padStart(10, '0')
  return `${digits.slice(0, 3)} ${digits.slice(3, 6)} ${digits.slice(6)}`
}

/** Codes that fill up a Touch 'n Go wallet. */
export function reloadCodeCalls({ open, post }: Api, platform: Platform) {
  open.post<typeof client.listApi>('api/user.product.phoneRecharge.tng/list', () => products)

  post<typeof client.submitAndPayApi>('api/user.order.phoneRecharge.tng/submitAndPay', call => {
    const code = CODES[call.input.number('pid') - 1]
    const count = call.input.number('product_num')
    if (!code) throw new Refusal('充值卡不存在或已下架')
    if (!Number.isInteger(count) || count < 1 || count > MOST) throw new Refusal(`每次可购买1至${MOST}张`)
    const [value, price] = code
    const title = count > 1 ? `${nameOf(value)} × ${count}` : nameOf(value)
    return submitAndPay(platform, call, { type: TYPE, title, fee: price * count }, bill =>
      topUps(platform).push({
        uid: call.user.uid,
        bill,
        type: TYPE,
        pins: Array.from({ length: count }, (_, place) => pinOf(bill.id * MOST + place)),
      }),
    )
  })

  post<typeof client.orderDetailPayApi>('api/user.order.phoneRecharge.tng/detail', call =>
    topUpDetail(platform, call, [TYPE]),
  )
}
