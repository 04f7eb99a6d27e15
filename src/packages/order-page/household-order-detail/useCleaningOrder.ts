/*
 * Loads one cleaning order by the number in the page's query and carries out the step that
 * nextStep picks for it: open the payment, fetch the extra time on offer, or go to the review.
 * Both purchases and the guarded fetch reload the order through order.load, so the next step is
 * worked out from what the server says then.
 */
import { shallowRef, watch } from 'vue'
import {
  type AddTimeOffer,
  type AddTimeSpec,
  appendSpecListApi,
  appendSubmitPayApi,
  getHousewiferyOrderdetailApi,
  goPayApi,
} from '@/api/household'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { CLEANING, centreUrl } from '@/common/order/centre/order-kinds'
import { nextStep, payable, reviewUrl } from '@/common/order/cleaning'
import { useOrderPay, useServicePurchase } from '@/common/pay/useServicePurchase'
import { takeQuery, usePageQuery } from '@/platform/page-hooks'

/** One home cleaning, and what can be done with it: pay it, buy extra time, review it. */
export function useCleaningOrder() {
  const own = useOwnPage()
  const { order_sn: sn = '0' } = usePageQuery()
  const order = usePageData(() => getHousewiferyOrderdetailApi({ sn }), {
    log: '[order-detail]订单详情获取失败',
  })

  const payment = useOrderPay({
    payTypes: 'household_clean',
    goPay: goPayApi,
    done: order.load,
    reload: order.load,
  })

  // Undefined until chooseTime has fetched the specs, and again once extra time is bought.
  const offer = shallowRef<AddTimeOffer>()
  const { run: chooseTime } = useGuardedAction(
    async () => {
      offer.value = await appendSpecListApi({ sn })
    },
    { log: '[order-detail]获取加时规格失败', loading: '', dialog: true, reload: order.load },
  )
  const extraTime = useServicePurchase({
    what: `extra-cleaning:${sn}`,
    payTypes: 'household_clean',
    submit: appendSubmitPayApi,
    orders: centreUrl(CLEANING),
    done() {
      offer.value = undefined
      order.load()
    },
    reload: order.load,
  })
  // A spec without a sale price is opened as zero money with an empty unit.
  const buyTime = ({ spec_id, sale_price = { value: 0, unit: '' } }: AddTimeSpec) =>
    extraTime.open({ order: { sn, spec_id }, money: sale_price })

  function goOn() {
    const { value: data } = order.data
    if (!data) return
    const step = nextStep(data)
    if (step === 'pay') payment.open({ order: { sn }, money: payable(data) })
    if (step === 'addTime') chooseTime()
    if (step === 'review') own.open(reviewUrl(data))
  }

  // The list's buttons open the page and go on at once, when the order is still where they saw it.
  const wanted = takeQuery('type')
  // `once` ends the watch at the first change of the data, whether the step matched or not, so the
  // reload after a payment can't start another step unasked.
  watch(order.data, data => data && nextStep(data) === wanted && goOn(), { once: true })

  return { order, payment, offer, extraTime, buyTime, goOn }
}
