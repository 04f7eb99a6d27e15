/*
 * Answers the home cleaning calls: the list of services, ordering and paying, the visitor's
 * orders, extra time and the review. Every call about an existing order goes through findOrder,
 * and what it may do depends on the step that stepOf works out from the payment and the clock.
 * Orders and extras are stored from callbacks that receive their new bill, while cleaningRecord
 * turns an order into the reply.
 */
import type * as client from '@/api/household'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { moneyOf } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { chosenAddress } from '../accounts/addresses'
import { goPay, submitAndPay } from '../payments/service-pay'
import {
  attributesOf,
  type CleaningOrder,
  COMPLETED,
  cleaningOrders,
  cleaningRecord,
  pictureOf,
  seedCleaning,
  stepOf,
} from './orders'
import { EXTRA_TIMES, REVIEW_LABELS, SERVICES } from './services'

const TYPE = 'household_clean'

/** Home cleaning. */
function calls({ open, post }: Api, platform: Platform) {
  // Newest first; toSorted works on a copy, so the stored order of the list stays as it is.
  const ordersOf = ({ user }: UserCall) =>
    cleaningOrders(platform)
      .filter(({ uid }) => uid === user.uid)
      .toSorted((a, b) => b.bill.openedAt - a.bill.openedAt)
  // Searches the caller's own orders only, so someone else's order number is refused just like an
  // unknown one.
  function findOrder(call: UserCall): CleaningOrder {
    const order = ordersOf(call).find(({ bill }) => bill.sn === call.input.text('sn'))
    if (!order) throw new Refusal('订单不存在')
    return order
  }

  open.post<typeof client.listApi>('api/user.product.household/list', ({ origin }) => ({
    list: SERVICES.map(service => ({
      id: service.id,
      product_name: service.name,
      product_img: origin + pictureOf(service),
      product_attrs: attributesOf(service),
      sale_price: moneyOf(service.price),
      tax: moneyOf(service.tax),
    })),
    count: SERVICES.length,
  }))

  post<typeof client.submitAndPay>('api/user.order.household/submitAndPay', call => {
    const service = SERVICES.find(({ id }) => id === call.input.number('pid'))
    if (!service) throw new Refusal('服务不存在或已下架')
    const address = chosenAddress(platform, call)
    // Tax is part of what is paid: service 3 costs 32800 + 1968 = 34768 cents.
    const purchase = { type: TYPE, title: service.name, fee: service.price + service.tax }
    // The order is stored only once there is a bill for it, so a refusal before that leaves no
    // order behind.
    return submitAndPay(platform, call, purchase, bill =>
      cleaningOrders(platform).push({ uid: call.user.uid, bill, service, address, extras: [] }),
    )
  })
  post<typeof client.goPayApi>('api/user.order.household/goPay', call =>
    goPay(platform, call, findOrder(call).bill),
  )

  post<typeof client.getHousewiferyListOrderListApi>('api/user.order.household/list', call => {
    const status = call.input.number('order_status')
    // A status of 0 keeps every order. The step is worked out anew for each request, so an order
    // changes tabs as time passes.
    const rows = ordersOf(call).filter(order => !status || stepOf(platform, order).status === status)
    return { list: call.input.page(rows).map(order => cleaningRecord(platform, order, call.origin)) }
  })
  post<typeof client.getHousewiferyOrderdetailApi>('api/user.order.household/detail', call =>
    cleaningRecord(platform, findOrder(call), call.origin),
  )

  post<typeof client.appendSpecListApi>('api/user.product.household/appendSpecList', ({ origin }) => ({
    group_name: '服务加时',
    group_img_url: origin + goodsPath('alarm-clock', '服务加时'),
    specsList: EXTRA_TIMES.map(({ id, name, price }) => ({
      spec_id: id,
      spec_name: name,
      sale_price: moneyOf(price),
    })),
  }))
  post<typeof client.appendSubmitPayApi>('api/user.order.household/appendSubmitPay', call => {
    const order = findOrder(call)
    const extra = EXTRA_TIMES.find(({ id }) => id === call.input.number('spec_id'))
    if (!extra) throw new Refusal('请选择加时')
    // Time can be added from the payment until the service ends, even before the cleaning has
    // begun.
    if (!order.bill.paid || stepOf(platform, order).status === COMPLETED)
      throw new Refusal('订单当前状态无法加时')
    // The extra has its own bill and joins the order before that is necessarily paid;
    // cleaningRecord leaves it out until then.
    return submitAndPay(platform, call, { type: TYPE, title: extra.name, fee: extra.price }, bill =>
      order.extras.push({ name: extra.name, bill }),
    )
  })

  open.post<typeof client.evaluateDictApi>('api/user.order.household/dict', () => ({
    evaluate_label_list: REVIEW_LABELS,
  }))
  post('api/user.order.household/evaluate', call => {
    const order = findOrder(call)
    const star = call.input.number('star')
    // Completion is checked before the stars, so an early review is refused whatever its rating.
    if (stepOf(platform, order).status !== COMPLETED) throw new Refusal('服务完成后才能评价')
    if (order.review) throw new Refusal('您已评价过该订单')
    if (star < 1 || star > 5) throw new Refusal('请选择星级')
    // Written to the stored order itself, which is what makes the check above refuse a second
    // review.
    order.review = { star, remark: call.input.text('remark') }
  })
}

export const householdArea: Area = { calls, seed: seedCleaning }
