/*
 * Sells credit for prepaid phones from a fixed table of countries, operators and prices. The
 * client picks a country, gets its operators with the likely one marked, lists that operator's
 * credits and submits one. `submitAndPay` then opens the bill and starts the payment, and the
 * order is stored among the top-ups, where the detail call finds it.
 */
import type * as client from '@/api/phone-recharge'
import { type Api, Refusal } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { submitAndPay } from '../payments/service-pay'
import { topUpDetail, topUps } from './orders'

/**
 * Used for the bill as well as the order; the detail call filters by it.
 */
const TYPE = 'phone_recharge'

/**
 * The place of an entry in `credits` is part of its product id, so reordering or inserting entries
 * changes what existing ids mean.
 */
interface Operator {
  id: number
  country: string
  name: string
  icon: [name: string, hue: number]
  /** How its numbers begin, after the area code and without the 0 */
  prefixes: RegExp
  /** Credit in the country's money, and the price in cents */
  credits: [credit: string, price: number][]
}

const COUNTRIES = [
  { code: 'MY', name: '马来西亚', phone_area: '+60' },
  { code: 'SG', name: '新加坡', phone_area: '+65' },
  { code: 'TH', name: '泰国', phone_area: '+66' },
]
/**
 * Sold at face value: 30 gives `RM30` for 3000 cents.
 */
const RINGGIT: Operator['credits'] = [5, 10, 20, 30, 50, 100].map(credit => [`RM${credit}`, credit * 100])
const OPERATORS: Operator[] = [
  { id: 1, country: 'MY', name: 'Hotlink', icon: ['fire', 8], prefixes: /^1[27]/, credits: RINGGIT },
  { id: 2, country: 'MY', name: 'CelcomDigi', icon: ['sun', 46], prefixes: /^1[0369]/, credits: RINGGIT },
  { id: 3, country: 'MY', name: 'U Mobile', icon: ['mobile-phone', 28], prefixes: /^18/, credits: RINGGIT },
  {
    id: 4,
    country: 'SG',
    name: 'Singtel',
    icon: ['satellite-antenna', 350],
    prefixes: /^8/,
    credits: [
      ['S$10', 3490],
      ['S$20', 6980],
      ['S$50', 17_450],
    ],
  },
  {
    id: 5,
    country: 'SG',
    name: 'StarHub',
    icon: ['star', 130],
    prefixes: /^9/,
    credits: [
      ['S$12', 4180],
      ['S$28', 9750],
    ],
  },
  {
    id: 6,
    country: 'TH',
    name: 'AIS',
    icon: ['green-circle', 96],
    prefixes: /^[689]/,
    credits: [
      ['฿50', 690],
      ['฿100', 1380],
      ['฿300', 4140],
    ],
  },
]

/** A product belongs to one operator: its id says which. */
const productId = (operator: Operator, place: number) => operator.id * 100 + place
/** The number as it follows the area code */
const localNumber = (phone: string, area: string) =>
  phone.replace(/\D/g, '').replace(new RegExp(`^${area.slice(1)}(?=\\d{8})|^0`), '')

/** Credit for prepaid phones. */
export function prepaidCalls({ open, post }: Api, platform: Platform) {
  open.post<typeof client.getCountryListApi>('api/user.product.PhoneRecharge/getCountryList', () => COUNTRIES)

  open.post<typeof client.getOperatorListApi>(
    'api/user.product.PhoneRecharge/getOperatorList',
    ({ input, origin }) => {
      const country = COUNTRIES.find(({ code }) => code === input.text('country_code'))
      if (!country) throw new Refusal('请选择国家')
      // Both `+60 12-345 6789` and `0123456789` come out as 123456789, which begins like a Hotlink
      // number. The area code is cut only when at least eight digits follow, so a local Singapore
      // number such as 65123456 stays whole.
      const number = localNumber(input.text('phone'), country.phone_area)
      // The country's operators are all returned; the prefix only preselects one.
      return OPERATORS.filter(operator => operator.country === country.code).map(
        ({ id, name, icon, prefixes }) => ({
          id,
          name,
          logo: origin + gridIconPath(...icon),
          selected: prefixes.test(number) ? 1 : 0,
        }),
      )
    },
  )

  open.post<typeof client.listApi>('api/user.product.PhoneRecharge/list', ({ input }) => {
    const operator = OPERATORS.find(({ id }) => id === input.number('operator_id'))
    if (!operator) throw new Refusal('运营商不存在')
    return operator.credits.map(([credit, price], place) => ({
      product_id: productId(operator, place),
      product_name: credit,
      sale_price: { val: toRinggit(price), currency: 'RM' },
    }))
  })

  post<typeof client.submitAndPayApi>('api/user.order.PhoneRecharge/submitAndPay', call => {
    const phone = call.input.text('phone')
    const phone_area = call.input.text('phone_area')
    const operator = OPERATORS.find(({ id }) => id === call.input.number('operator_id'))
    const country = COUNTRIES.find(({ code }) => code === operator?.country)
    // Ids are worked out again from the operator's own credits: 302 is place 2 of operator 3,
    // `RM20` for 2000 cents. An id of another operator finds nothing, and the empty array leaves
    // both values undefined.
    const [credit, price] =
      operator?.credits.find((_, place) => productId(operator, place) === call.input.number('pid')) ?? []
    if (!operator || !country || !credit || !price) throw new Refusal('商品不存在或已下架')
    if (country.phone_area !== phone_area) throw new Refusal('运营商与号码归属地不符')
    // Counts the digits without area code or leading 0.
    if (!/^\d{8,10}$/.test(localNumber(phone, phone_area))) throw new Refusal('手机号格式不正确')
    const title = `${operator.name} 预付费 ${credit}`
    // The price comes from the table, never from the call. The callback runs once the way to pay
    // has been checked and before the payment starts, so a refused `pay_id` leaves no order
    // behind.
    return submitAndPay(platform, call, { type: TYPE, title, fee: price }, bill =>
      topUps(platform).push({
        uid: call.user.uid,
        bill,
        type: TYPE,
        line: { phone_area, phone, operator_name: operator.name, country_name: country.name },
      }),
    )
  })

  post<typeof client.orderDetailPayApi>('api/user.order.phoneRecharge/detail', call =>
    topUpDetail(platform, call, [TYPE]),
  )
}
