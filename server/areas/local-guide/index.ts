/*
 * Offers guided tours, takes bookings and payments for them and shows the orders. Dates and times
 * are compared as zero-padded text in local time, which sorts the same way as time itself. A
 * booking has to pass the range of days, the range of hours and the check that its departure is
 * still ahead; paying later repeats the last of these. Shared payment code opens the bill, and the
 * order is stored together with it.
 */
import type * as client from '@/api/local-guide'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { moneyOf } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { chosenAddress } from '../accounts/addresses'
import { ordersOf } from '../payments/line-orders'
import { goPay, submitAndPay } from '../payments/service-pay'
import { guideOrders, orderRecord, seedGuideOrders } from './orders'
import { pictureOf, TOURS, type Tour } from './tours'

const DAY = 86_400_000
const DAYS_AHEAD = 60
/** Earliest and latest departure */
const DEPARTURES = { start: '08:00', end: '13:00' }

/**
 * The price shown is that of the first package, which is the cheapest, or zero if a tour has none.
 */
const productRecord = (tour: Tour, origin: string): client.GuideProduct => ({
  id: tour.id,
  product_name: tour.name,
  product_desc: tour.about,
  product_img: origin + pictureOf(tour),
  sale_price: moneyOf(tour.packages[0]?.price ?? 0),
})

function findTour(id: number) {
  const tour = TOURS.find(row => row.id === id)
  if (!tour) throw new Refusal('商品不存在或已下架')
  return tour
}

/** Local guides: tours, and the orders for them. */
function calls({ open, post }: Api, platform: Platform) {
  const { clock } = platform
  // The first 16 characters reach to the minute. A departure counts as gone in its own minute:
  // 09:00 has left at 09:00.
  const hasLeft = (departure: string) => departure <= clock.text().slice(0, 16)
  /** From today on, as long as a guide still sets out */
  const bookable = () => ({
    start: clock.local(clock.now() + (hasLeft(`${clock.local().date} ${DEPARTURES.end}`) ? DAY : 0)).date,
    end: clock.local(clock.now() + DAYS_AHEAD * DAY).date,
  })
  function findOrder(call: UserCall) {
    const order = ordersOf(guideOrders(platform), call).find(({ bill }) => bill.sn === call.input.text('sn'))
    if (!order) throw new Refusal('订单不存在')
    return order
  }

  // The count covers all tours, not just the page returned.
  open.post<typeof client.getGuideListApi>('api/user.product.localGuide/list', ({ input, origin }) => ({
    list: input.page(TOURS).map(tour => productRecord(tour, origin)),
    count: TOURS.length,
  }))
  open.post<typeof client.getGuideDetailApi>('api/user.product.localGuide/detail', ({ input, origin }) => {
    const tour = findTour(input.number('id'))
    return {
      ...productRecord(tour, origin),
      choose_time: { date: bookable(), time: DEPARTURES },
      specsList: tour.packages.map(({ id, name, brief, price }) => ({
        id,
        spec_name: name,
        spec_brief_desc: brief,
        sale_price: moneyOf(price),
      })),
    }
  })

  post<typeof client.submitAndPayApi>('api/user.order.localGuide/submitAndPay', call => {
    const { input, user } = call
    const tour = findTour(input.number('pid'))
    // Searched within the chosen tour, so package 21 of tour 2 is refused for tour 1.
    const chosen = tour.packages.find(({ id }) => id === input.number('package_id'))
    if (!chosen) throw new Refusal('请选择套餐')
    const address = chosenAddress(platform, call)
    const [date, time] = [input.text('dep_date'), input.text('dep_time')]
    const { start, end } = bookable()
    // Both the first and the last day can be booked.
    if (date < start || date > end) throw new Refusal('所选日期不可预订')
    if (time < DEPARTURES.start || time > DEPARTURES.end) throw new Refusal('请选择出发时间')
    const departure = `${date} ${time}`
    // Today can be in range while the hour is past: at 10:00, a departure at 08:30 today gets
    // through both checks above and is stopped here.
    if (hasLeft(departure)) throw new Refusal('出发时间已过，请重新选择')
    // The fee comes from the package on the server, not from the input.
    const purchase = { type: 'local_guide', title: tour.name, fee: chosen.price }
    // The callback receives the bill, so the stored order and the payment share one object.
    return submitAndPay(platform, call, purchase, bill =>
      guideOrders(platform).push({ uid: user.uid, bill, tour, package: chosen, address, departure }),
    )
  })
  post<typeof client.goPayApi>('api/user.order.localGuide/goPay', call => {
    const { bill, departure } = findOrder(call)
    // An order may wait unpaid until its tour has gone, so the check made at booking is not
    // enough.
    if (hasLeft(departure)) throw new Refusal('出发时间已过，请重新下单')
    return goPay(platform, call, bill)
  })

  post<typeof client.getGuideOrderListApi>('api/user.order.localGuide/list', call => ({
    list: call.input
      .page(ordersOf(guideOrders(platform), call))
      .map(order => orderRecord(platform, order, call.origin)),
  }))
  post<typeof client.orderDetailApi>('api/user.order.localGuide/detail', call =>
    orderRecord(platform, findOrder(call), call.origin),
  )
}

export const localGuideArea: Area = { calls, seed: seedGuideOrders }
