/*
 * Sells discount cards to persons and companies and tells what they are worth. An order only opens
 * a bill; the card comes into being when the bill's onPaid runs, and other code reads its end
 * through cardDeadline. Applications by companies are kept separately and have no effect on cards
 * here.
 */
import type * as client from '@/api/discount-card'
import type {
  DiscountCardOption,
  DiscountCardPackage,
  EnterpriseApplication,
  MemberCenter,
} from '@/api/discount-card'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toCents } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { storeById } from '../stores/catalog'

const DAY = 86_400_000
/**
 * discount is the percentage still to be paid: 9.9 of 15 is 66. The ids must differ from those of
 * the enterprise options, because an order carries nothing but the id.
 */
const CARDS: DiscountCardOption[] = [
  { id: 1, month: 1, discountPrice: 9.9, price: 15, discount: 66 },
  { id: 2, month: 3, discountPrice: 29.9, price: 45, discount: 66 },
  { id: 3, month: 12, discountPrice: 99, price: 180, discount: 55 },
]

/**
 * Works the old price back from the percentage: 899 at 75 gives 89900 / 75 = 1198.67, rounded to
 * 1199.
 */
const enterpriseOption = (id: number, month: number, discountPrice: number, discount: number) => ({
  id,
  month,
  discountPrice,
  old_price: Math.round((discountPrice * 100) / discount),
  discount,
})
const ENTERPRISE_CARDS: DiscountCardPackage[] = [
  { id: 11, title: '10', discount: [enterpriseOption(111, 1, 99, 100), enterpriseOption(112, 12, 899, 75)] },
  {
    id: 12,
    title: '50',
    discount: [
      enterpriseOption(121, 1, 399, 100),
      enterpriseOption(122, 6, 1999, 85),
      enterpriseOption(123, 12, 3499, 73),
    ],
  },
  { id: 13, title: '100', discount: [enterpriseOption(131, 12, 5999, 70)] },
]

type CardType = 'person' | 'enterprise'
/**
 * Each paid order adds a row and older rows stay, so a user can have several; the one with the
 * latest deadline counts.
 */
const cards = owned((): { uid: number; type: CardType; deadline: number }[] => [])
const companies = owned((): (EnterpriseApplication & { uid: number })[] => [])

/**
 * Looks through the personal cards first, then the options inside all enterprise packages. An
 * unknown id gives undefined, which createOrder turns into a refusal.
 */
const findOption = (id: number) => {
  const person = CARDS.find(option => option.id === id)
  if (person) return { option: person, type: 'person' as const, title: '省钱卡' }
  const option = ENTERPRISE_CARDS.flatMap(({ discount = [] }) => discount).find(row => row.id === id)
  return option && { option, type: 'enterprise' as const, title: '企业权益卡' }
}

/** The one that is valid longest */
const cardOf = (platform: Platform, user: User | undefined) =>
  cards(platform)
    .filter(({ uid }) => uid === user?.uid)
    .sort((a, b) => b.deadline - a.deadline)[0]

/** Until when the user's discount card is valid; 0 without one. */
export const cardDeadline = (platform: Platform, user: User | undefined) =>
  cardOf(platform, user)?.deadline ?? 0

/** Cards of persons and companies that make goods cheaper at the stores that take part. */
function cardCalls({ open, get, post }: Api, platform: Platform) {
  const { clock } = platform

  // Personal cards are wrapped in a single package so that both types have the same form. Any type
  // other than 'person' gets the enterprise packages.
  open.get('api/user.discountCard.card/index', ({ input }): DiscountCardPackage[] =>
    input.text('type') === 'person' ? [{ id: 1, title: '1', discount: CARDS }] : ENTERPRISE_CARDS,
  )
  open.get('api/user.discountCard.card/storeDiscount', ({ input }) => {
    // The same two rates apply whichever card is held. An unknown store or one without rates gives
    // an empty list.
    const rates = storeById(platform, input.number('sid'))?.traits.cardDiscount
    return rates
      ? CARDS.map(({ id }) => ({
          discount_card_id: id,
          takeout_discount: rates[0],
          in_store_discount: rates[1],
        }))
      : []
  })
  open.get('api/user.discountCard.card/memberCenterInfo', ({ user }): MemberCenter => {
    // The clock is not consulted here: a card past its deadline is still returned, with that
    // deadline in seconds. Guests have no card, so memberInfo stays undefined.
    const card = cardOf(platform, user)
    return {
      memberInfo: card
        ? { deadline: Math.floor(card.deadline / 1000), type: card.type, card_type: 'main' }
        : undefined,
      show_in_mine: 0,
      person: { discount: 8.5 },
      enterprise: { discount: 8 },
    }
  })
  get<typeof client.getInfoByUidApi>(
    'api/user.discountCard.enterprise/infoByUid',
    ({ user }) => companies(platform).find(({ uid }) => uid === user.uid) ?? null,
  )
  post<typeof client.postMyQrCodeApi>('api/user.discountCard.member/myQrCode', ({ user, origin }) => ({
    data: `${origin}/static/codes/${user.uid}.svg`,
  }))
  post('api/user.discountCard.enterprise/apply', ({ input, user }) => {
    const company = {
      uid: user.uid,
      company_name: input.text('company_name'),
      company_address: input.text('company_address'),
      contact: input.text('contact'),
      mobile: input.text('mobile'),
    }
    // Checked before the old application is removed, so a refused form leaves the earlier one in
    // place.
    if (!Object.values(company).every(Boolean)) throw new Refusal('请填写完整的企业信息')
    // A user has one application at most; a new one replaces it.
    remove(companies(platform), ({ uid }) => uid === user.uid)
    companies(platform).push(company)
  })
  post('api/user.discountCard.order/createOrder', ({ input, user }) => {
    const card = findOption(input.number('discount_card_id'))
    if (!card) throw new Refusal('请选择省钱卡套餐')
    const { option, type, title } = card
    // The fee is fixed in cents when the order is made, and the bill has to be paid within
    // PAYMENT_TIME from now.
    const { id } = openBill(platform, {
      type: 'discount_card',
      uid: user.uid,
      title,
      fee: toCents(Number(option.discountPrice)),
      deadline: clock.now() + PAYMENT_TIME,
      // The present deadline is read at payment, not at ordering, so two open orders paid one
      // after the other add up instead of covering the same days.
      onPaid: () => {
        // With 10 days left, a card for one month ends 40 days from now. Without a card the
        // deadline is 0, and after it has run out it lies in the past, so in both cases the new
        // time starts now.
        const start = Math.max(clock.now(), cardDeadline(platform, user))
        // A month counts as 30 days, so 12 months are 360 days. Time is added after the latest
        // deadline of either type, and the new row then decides which type is shown.
        cards(platform).push({ uid: user.uid, type, deadline: start + option.month * 30 * DAY })
      },
    })
    return { data: { id } }
  })
}

export const discountCardsArea: Area = { calls: cardCalls }
