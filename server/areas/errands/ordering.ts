/*
 * Answers the steps of ordering: page settings, address check, quotes, red packets and the order
 * itself. Every request carries the form's fields anew, and formOf and endsOf turn them into a
 * service and a route that the fee functions price. Nothing is remembered between steps, so
 * createOrder works everything out again. It goes through its refusals first, then opens a bill
 * and adds the errand that refers to it.
 */
import type * as client from '@/api/errander'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { sum, toCents, written, writtenCents } from '../../kit/money'
import { CITY_CENTRE, distanceBetween } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { type Address, addressesOf, addressLine } from '../accounts/addresses'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { errandFee, freight, modePrice, optionsOf, orderTip, parcelsOf } from './fees'
import { deliveryDays, type ErrandForm, FORMS, SURCHARGES } from './forms'
import { type Errand, errands } from './orders'

/** Metres from the city centre that riders go */
const RANGE = 4500
/**
 * Discount and condition are in ringgit. A condition above its discount keeps the fee positive
 * after the packet is taken off.
 */
const PACKETS = [
  { id: 81, title: '跑腿红包', remark: '', discount: 2, condition: 8 },
  { id: 82, title: '急送立减', remark: '限同城急送', discount: 5, condition: 20 },
]

const isInRange = (address: Address) => distanceBetween(address, CITY_CENTRE) <= RANGE

/**
 * Orders name the form in `page_id`, while the page itself is asked for by `id`.
 */
function formOf({ input }: Pick<UserCall, 'input'>, name = 'page_id'): ErrandForm {
  const form = FORMS.find(({ id }) => id === input.number(name))
  if (!form) throw new Refusal('该服务已下架')
  return form
}

const contact = (address: Address) => ({
  address: addressLine(address),
  username: address.realname,
  mobile: address.mobile,
})

/** Both ends of the way; where goods wait at a station, its number comes in place of an address. */
function endsOf(platform: Platform, { user, input }: UserCall, { settings }: ErrandForm) {
  const find = (id: number) => addressesOf(platform, user).find(address => address.id === id)
  // The field may hold the id of a station or of an address, so it is tried as both. -1 stands for
  // a field that wasn't sent.
  const place = input.number('current_pickup_locations_index', -1)
  const from = find(input.number('buy_address_id')) ?? find(place)
  // A station changes the contact but not the route, as it has no position. If no address is given
  // for the pickup, `from` stays undefined, the distance counts as 0 and only the delivery end is
  // checked for range.
  const station = settings.pickup?.pickup_locations?.find(({ id }) => id === place)
  const to = find(input.number('accept_address_id'))
  return {
    route: { from, to },
    pickup: station ? { ...station, address: addressLine(station) } : from && contact(from),
    delivery: to && contact(to),
  }
}

/**
 * Writes the choices down as words and amounts, so a later change to the form leaves placed orders
 * as they were. A weight of 0 and an empty parcel list become undefined, and without a slot the
 * delivery time is empty rather than a day alone.
 */
function orderFacts(form: ErrandForm, { input }: UserCall): Errand['facts'] {
  const { option, packing } = optionsOf(form, input)
  const { images } = input.fields
  const parcels = parcelsOf(input)
  const slot = input.text('current_pickup_time')
  return {
    order_type: form.orderType,
    order_type_cn: form.settings.title,
    note: input.text('note'),
    goods_name: input.text('selectItemType') || input.text('note'),
    goods_weight: input.number('weight') || undefined,
    img_list: Array.isArray(images) ? images.map(String) : [],
    delivery_time: slot && `${input.text('delivery_day_cn')} ${slot}`,
    delivery_tips: writtenCents(orderTip(form, input)),
    tipsTitle: form.settings.tips?.tipsname,
    options: option?.fee_name,
    options_fee: option && written(Number(option.fee)),
    packings: packing?.fee_name,
    packings_fee: packing && written(Number(packing.fee)),
    pickup_code_arr: parcels.length ? JSON.stringify(parcels) : undefined,
  }
}

/**
 * Gives the first message that applies, or an empty text if the order can go ahead. A parcels
 * order may lack a pickup place but needs at least one parcel.
 */
function refusalOf(form: ErrandForm, call: UserCall, ends: ReturnType<typeof endsOf>) {
  const { input } = call
  if (!ends.delivery) return '请选择收件地址'
  if (form.kind !== 'parcels' && !ends.pickup) return '请选择取件地址'
  if (form.kind === 'parcels' && !parcelsOf(input).length) return '请添加物品'
  // Carriers take parcels anywhere.
  const places = form.kind === 'express' ? [] : [ends.route.from, ends.route.to]
  // A missing end passes here: the delivery was required above, and a pickup at a station has no
  // position to measure.
  return places.every(place => !place || isInRange(place)) ? '' : '所选地址不在服务范围'
}

/** How errands are priced and ordered. */
export function orderingCalls({ open, get, post }: Api, platform: Platform) {
  get<typeof client.getErranderPageInfoApi>(
    'api/user.order.errander.errander/getErranderPageParams',
    call => {
      const { settings } = formOf(call, 'id')
      // FORMS holds picture paths without a host. The origin is put before them in new objects,
      // because writing to the shared settings would add it again at each request.
      const { notice_page: notice, itemTypes } = settings
      return {
        ...settings,
        deliveryinfo: deliveryDays(platform.clock),
        times: SURCHARGES,
        notice_page: notice && {
          ...notice,
          noticeThumb: notice.noticeThumb?.map(path => call.origin + path),
        },
        itemTypes: itemTypes?.map(({ title, image }) => ({ title, image: call.origin + image })),
      }
    },
  )

  get('api/user.order.errander.errander/checkAddress', ({ user, input }) => {
    // An id that isn't among the user's addresses gets the same refusal as one too far away.
    const address = addressesOf(platform, user).find(({ id }) => id === input.number('id'))
    if (!address || !isInRange(address)) throw new Refusal('地址超出配送范围')
  })

  get<typeof client.getTimePriceApi>('api/user.order.errander.errander/getTimePrice', ({ user, input }) => {
    const find = (name: string) => addressesOf(platform, user).find(({ id }) => id === input.number(name))
    // With an end still open the quote is the mode's start price and time: `standard` then gives
    // 45 minutes and 4.00.
    const priceOf = (mode: string) => {
      const { fee, minutes } = modePrice(mode, { from: find('buyAddressId'), to: find('acceptAddressId') })
      return { duration: `${minutes}分钟`, delivery_fee: writtenCents(fee) }
    }
    // These names must exist in MODES, or modePrice refuses the whole request.
    return { standard: priceOf('standard'), only: priceOf('only'), car: priceOf('car') }
  })

  open.post<typeof client.submitErranderOrderApiIndex>(
    'api/user.order.errander.erranderOrderCreate/index',
    call => {
      // This call is open to visitors who aren't signed in. They have no addresses to measure
      // between, so they get 0.00, though an unknown form is refused for them too.
      const form = formOf(call)
      const { user } = call
      return {
        weight_fee: user
          ? writtenCents(freight(call.input, endsOf(platform, { ...call, user }, form).route))
          : '0.00',
      }
    },
  )

  // Both the list and createOrder use this, so a packet that is offered is also accepted while the
  // fields stay the same. The condition is held against the fee before any discount, and a fee of
  // exactly 2000 cents meets one of 20.
  function offeredPackets(call: UserCall) {
    const form = formOf(call)
    const fee = errandFee(form, call.input, endsOf(platform, call, form).route)
    return PACKETS.filter(({ condition }) => toCents(condition) <= fee)
  }
  post<typeof client.getRedpacketListApi>(
    'api/user.order.errander.erranderOrderCreate/getRedpacketList',
    call => offeredPackets(call).map(packet => ({ ...packet, day_cn: '今日有效' })),
  )

  post<typeof client.submitErranderOrderApi>(
    'api/user.order.errander.erranderOrderCreate/createOrder',
    call => {
      const { user, input } = call
      const form = formOf(call)
      const ends = endsOf(platform, call, form)
      // Comes before anything is stored, so a refused order leaves neither bill nor errand behind.
      const refusal = refusalOf(form, call, ends)
      if (refusal) throw new Refusal(refusal)

      const wanted = input.number('redpacket_id')
      const packet = offeredPackets(call).find(({ id }) => id === wanted)
      // 0 means that no packet was chosen. Any other id must be on offer, so that the user isn't
      // silently charged the full price.
      if (wanted && !packet) throw new Refusal('红包不满足使用条件，请重新选择')
      // A fee of 2800 cents with a packet of 5 gives 2300.
      const fee = sum([errandFee(form, input, ends.route), -toCents(packet?.discount ?? 0)])
      const bill = openBill(platform, {
        type: 'errander',
        uid: user.uid,
        title: form.settings.title,
        fee,
        deadline: platform.clock.now() + PAYMENT_TIME,
      })
      // The contacts are copied into the facts as text. For parcels the pickup may be undefined,
      // which leaves the `buy_` fields unset.
      const { pickup, delivery } = ends
      errands(platform).push({
        uid: user.uid,
        bill,
        facts: {
          ...orderFacts(form, call),
          buy_address: pickup?.address,
          buy_username: pickup?.username,
          buy_mobile: pickup?.mobile,
          accept_address: delivery?.address,
          accept_username: delivery?.username,
          accept_mobile: delivery?.mobile,
          weight_fee: form.kind === 'express' ? writtenCents(freight(input, ends.route)) : undefined,
        },
      })
      // The bill's id doubles as the errand's id in the list and the detail.
      return { data: bill.id }
    },
  )
}
