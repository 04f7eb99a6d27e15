import { computed, ref, shallowRef, watch } from 'vue'
import { createOrderApi, indexApi } from '@/api/booking'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { isPaid } from '@/common/order/order-texts'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { usePageQuery } from '@/platform/page-hooks'
import { requireLogin } from '@/utils/login-page'
import { ApiError } from '@/utils/request'
import { bookingOf, firstChoice, NO_CHOICE } from './booking-choice'

/** A table at one store: what can be had, what is chosen and what that costs. */
export function useBooking() {
  const own = useOwnPage()
  const { sid = '' } = usePageQuery()

  const setting = usePageData(
    async () => {
      if (!sid) throw new ApiError({ code: 0, msg: '缺少店铺参数' })
      return (await indexApi({ sid })).data
    },
    { log: '[booking]获取订座设置失败', onlyOnce: true },
  )
  const choice = shallowRef(NO_CHOICE)
  const booking = computed(() => setting.data.value && bookingOf(setting.data.value, choice.value))
  /** Stands until another choice is complete. */
  const basicPrice = ref(0)

  watch(setting.data, store => {
    if (store) choice.value = firstChoice(store)
  })
  watch(booking, complete => {
    if (complete) basicPrice.value = complete.basicPrice
  })

  const payment = useBillPayment({
    orderType: 'orderTable',
    create: (order: Parameters<typeof createOrderApi>[0]) =>
      createOrderApi(order).map(({ data }) => (isPaid(data) ? null : data.id)),
    retries: true,
    paid: async (_, isSure) => {
      await own.ask({
        title: isSure ? '订座成功' : '订座待支付确认',
        content: booking.value?.chooseData ?? '',
      })
      own.close()
    },
  })

  function next() {
    if (booking.value && requireLogin()) payment.pay({ sid, finalChooseResultData: booking.value })
  }

  return { setting, choice, booking, basicPrice, payment, next }
}
