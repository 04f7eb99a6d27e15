/*
 * Sells the personal discount card from a fixed price list and reports which rates it brings at a
 * store. An order only opens a bill and returns its id, which the client then pays like other
 * bills; whether a card is running is read back through cardDeadline, not stored here.
 */
import type { DiscountCardOption, DiscountCardPackage, MemberCenter } from '@/api/discount-card'
import { type Api, Refusal } from '../api'
import { toCents } from '../money'
import { PAYMENT_TIME } from '../orders'
import { cardDeadline, openBill } from '../payments'
import type { Platform } from '../platform'

const DAY = 86_400_000
const CARDS: DiscountCardOption[] = [
  { id: 1, month: 1, discountPrice: 9.9, price: 15, discount: 66 },
  { id: 2, month: 3, discountPrice: 29.9, price: 45, discount: 66 },
  { id: 3, month: 12, discountPrice: 99, price: 180, discount: 55 },
]

/** Personal cards that make goods cheaper at the stores that take part. */
export function discountCardRoutes({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  open.get('api/user.discountCard.card/index', ({ input }): DiscountCardPackage[] =>
    input.text('type') === 'person' ? [{ id: 1, title: '1', discount: CARDS }] : [],
  )
  open.get('api/user.discountCard.card/storeDiscount', ({ input }) => {
    // The three cards share one pair of rates, since the pair belongs to the store. An unknown
    // store or one without rates gives an empty list.
    const rates = platform.state.store(input.number('sid'))?.traits.cardDiscount
    return rates
      ? CARDS.map(({ id }) => ({
          discount_card_id: id,
          takeout_discount: rates[0],
          in_store_discount: rates[1],
        }))
      : []
  })
  open.get('api/user.discountCard.card/memberCenterInfo', ({ user }): MemberCenter => {
    // Milliseconds become whole seconds for the app; no deadline means no card.
    const deadline = cardDeadline(platform, user)
    return {
      memberInfo: deadline ? { deadline: Math.floor(deadline / 1000), type: 'person' } : null,
      show_in_mine: 0,
    }
  })
  post('api/user.discountCard.order/createOrder', ({ input, user }) => {
    const card = CARDS.find(({ id }) => id === input.number('discount_card_id'))
    if (!card) throw new Refusal('请选择省钱卡套餐')
    // The deadline is a point in time, the term a length: three months make 3 × 30 = 90 days, not
    // calendar months.
    const { id } = openBill(platform, {
      id: platform.state.nextId(),
      type: 'discount_card',
      uid: user.uid,
      title: '省钱卡',
      fee: toCents(Number(card.discountPrice)),
      deadline: clock.now() + PAYMENT_TIME,
      term: card.month * 30 * DAY,
    })
    return { data: { id } }
  })
}
