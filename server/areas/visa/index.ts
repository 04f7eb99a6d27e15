/*
 * Answers the calls of the visa shop: browsing offers, buying one, handing in papers and following
 * the order. Each handler finds its offer or order first and throws a Refusal if there is none.
 * Buying stores an order next to its bill, and uploading papers stamps that order with the time.
 * The status is never stored here; it is worked out from those moments whenever an order is read.
 */
import type { getVisaOrderDetailApi, getVisaOrderListApi } from '@/api/order'
import type * as client from '@/api/visa'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import type { Platform } from '../../kit/platform'
import { chosenAddress } from '../accounts/addresses'
import { ordersOf } from '../payments/line-orders'
import { payTypes, submitAndPay } from '../payments/service-pay'
import { AWAITS_PAPERS, orderRecord, seedVisaOrders, stateOf, visaOrders } from './orders'
import { OFFERS, productDetail, productRecord, type VisaOffer } from './products'

/**
 * Both fields are required, so an order for a passport is never stored with half an applicant.
 */
function applicantOf({ input }: UserCall) {
  const [name, passport] = [input.text('user_name'), input.text('user_passport')]
  if (!name || !passport) throw new Refusal('请填写姓名和护照号')
  return { name, passport }
}

function calls({ open, post }: Api, platform: Platform) {
  const findOffer = (id: number): VisaOffer => {
    const offer = OFFERS.find(other => other.id === id)
    if (!offer) throw new Refusal('商品不存在或已下架')
    return offer
  }
  // Searches only what ordersOf yields for this call, by the serial number on the bill. An sn
  // outside that list is answered as an order that does not exist.
  const findOrder = (call: UserCall) => {
    const order = ordersOf(visaOrders(platform), call).find(({ bill }) => bill.sn === call.input.text('sn'))
    if (!order) throw new Refusal('订单不存在')
    return order
  }

  open.post<typeof client.projectList>('api/user.visa.product/list', ({ origin }) => ({
    list: OFFERS.map(offer => productRecord(offer, origin)),
    count: OFFERS.length,
  }))
  open.post<typeof client.getSPDetail>('api/user.visa.product/detail', ({ input, origin }) =>
    productDetail(findOffer(input.number('id')), origin),
  )
  post<typeof client.getPayType>('api/user.visa.product/dict', ({ origin }) => ({
    payment_list: payTypes(origin),
  }))

  post<typeof client.submitAndPay>('api/user.visa.order/submitAndPay', call => {
    const offer = findOffer(call.input.number('pid'))
    // Kind 1 needs a traveller, kind 2 a place to deliver to. This is settled before submitAndPay
    // runs, so a missing name or passport number stops the purchase before it starts.
    const details =
      offer.kind === 1 ? { applicant: applicantOf(call) } : { address: chosenAddress(platform, call) }
    const purchase = { type: 'visa', title: `${offer.name} · ${offer.sort}`, fee: offer.price }
    // The order is stored from the callback because it needs the bill that submitAndPay hands
    // over.
    return submitAndPay(platform, call, purchase, bill =>
      visaOrders(platform).push({ uid: call.user.uid, bill, offer, ...details }),
    )
  })
  post<typeof client.uploadMaterial>('api/user.visa.order/uploadMaterial', call => {
    const order = findOrder(call)
    const { passport_img_urls: pictures } = call.input.fields
    // The paid check is needed besides the status, since stateOf reports AWAITS_PAPERS for a
    // passport order even when it is unpaid. Offers of kind 2 never have that status, and an order
    // whose papers are in has left it, so both are refused.
    if (!order.bill.paid || stateOf(platform, order).status !== AWAITS_PAPERS)
      throw new Refusal('订单当前状态无法上传资料')
    if (!Array.isArray(pictures) || !pictures.length) throw new Refusal('请上传护照')
    if (!call.input.text('half_body_img_url')) throw new Refusal('请上传个人照')
    // This moment alone moves the order on: stateOf gives status 30 for the next ten minutes and
    // 40 after that.
    order.papersAt = platform.clock.now()
  })

  post<typeof getVisaOrderListApi>('api/user.visa.order/list', call => ({
    list: call.input
      .page(ordersOf(visaOrders(platform), call))
      .map(order => orderRecord(platform, order, call.origin)),
  }))
  post<typeof getVisaOrderDetailApi>('api/user.visa.order/detail', call =>
    orderRecord(platform, findOrder(call), call.origin),
  )
}

/** Visas and other travel papers, from the shop to the passport. */
export const visaArea: Area = { calls, seed: seedVisaOrders }
