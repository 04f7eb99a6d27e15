/*
 * Connects the errand calls to the platform: ordering first, then the list, detail, cancelling,
 * confirming and appeals. The handlers look an errand up and record what happened to it by setting
 * a time or an appeal on the object itself. No status is written, because statusOf derives it from
 * those fields at the next read.
 */
import type { Hono } from 'hono'
import type { isCanAppealApi } from '@/api/errander'
import type { getErranderOrderDetailApi, getErranderOrderListApi } from '@/api/order'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { refund } from '../payments/bills'
import { findOrder, ordersOf } from '../payments/line-orders'
import { isCanAppeal } from './appeals'
import { orderingCalls } from './ordering'
import { CANCEL_FEE, CANCELLED, DONE, errandDetail, errandRow, errands, statusOf, UNDER_WAY } from './orders'
import { seedErrands } from './seed'

/** Errands: a rider fetches something here and brings it there. */
function calls(api: Api, platform: Platform) {
  const { get, post } = api
  orderingCalls(api, platform)
  // The name is that of the field holding the order's id; the appeal calls send it as `order_id`.
  const find = (call: UserCall, name?: string) => findOrder(errands(platform), call, name)

  get<typeof getErranderOrderListApi>('api/user.order.errander.errander/viList', call => ({
    orders: call.input.page(ordersOf(errands(platform), call)).map(errand => errandRow(platform, errand)),
  }))
  get<typeof getErranderOrderDetailApi>('api/user.order.errander.errander/detail', call =>
    errandDetail(platform, find(call), call.origin),
  )

  post('api/user.order.errander.errander/cancel', call => {
    const errand = find(call)
    // Has to be read before the bill is closed. Afterwards statusOf answers CANCELLED, and the
    // rider's fee below would never apply.
    const status = statusOf(platform, errand)
    if (status === DONE || status === CANCELLED) throw new Refusal('订单当前状态无法取消')
    errand.bill.closedAt = platform.clock.now()
    // An errand that still waits for a rider is given up without a fee; one under way costs 300
    // cents.
    refund(platform, errand.bill, status === UNDER_WAY ? CANCEL_FEE : 0)
  })
  post('api/user.order.errander.errander/confirm', call => {
    const errand = find(call)
    if (statusOf(platform, errand) !== UNDER_WAY) throw new Refusal('订单当前状态无法确认完成')
    // Moves the errand to DONE and starts the seven days in which it can be appealed.
    errand.doneAt = platform.clock.now()
  })

  get<typeof isCanAppealApi>('api/user.order.errander.appeal/isCanAppeal', call => ({
    data: isCanAppeal(platform, find(call, 'order_id')),
  }))
  post('api/user.order.errander.appeal/submit', call => {
    const { input } = call
    const errand = find(call, 'order_id')
    // Either a limit in ringgit or a negative reason, so the sign is tested before the amount is
    // compared. A bill of 600 cents allows up to 6. A limit of 0 passes the first test, but then
    // no amount fits.
    const most = isCanAppeal(platform, errand)
    const amount = input.number('apply_refund_fee')
    if (most < 0) throw new Refusal('订单当前状态无法申诉')
    if (amount <= 0 || amount > most) throw new Refusal('申诉金额不正确')
    const { images } = input.fields
    // Once this is set, isCanAppeal answers -1, so an errand takes one appeal only. The amount is
    // kept as the text that was sent.
    errand.appealed = {
      amount: input.text('apply_refund_fee'),
      reason: input.text('reason'),
      side: input.text('problem_side'),
      pictures: Array.isArray(images) ? images.map(String) : [],
    }
  })
}

/** The boots that the form shows have fixed addresses. */
function pictures(app: Hono) {
  app.get('/static/bike-box.png', context => context.redirect(gridIconPath('motor-scooter', 46)))
  app.get('/static/car-box.png', context => context.redirect(gridIconPath('automobile', 200)))
}

export const errandsArea: Area = { calls, seed: seedErrands, web: pictures }
