import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { type BookingIndexes, createOrderApi, indexApi } from '@/api/booking'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { isPaid } from '@/common/order/order-texts'
import { useBillPayment } from '@/common/pay/useBillPayment'
import type { ChosenTime } from '@/common/time/chosen-time'
import { usePageQuery } from '@/platform/page-hooks'
import { requireLogin } from '@/utils/login-page'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { bookingOf, NO_CHOICE, renewChoice, timeOf } from './booking-choice'

/** A table at one store: what can be had, what is chosen and what that costs. */
export function useBooking() {
  const own = useOwnPage()
  const { sid = '' } = usePageQuery()

  const setting = usePageData(
    async () => {
      if (!sid) throw new ApiError({ code: 0, msg: '缺少店铺参数' })
      return (await indexApi({ sid })).data
    },
    { log: '[booking]获取订座设置失败' },
  )
  const choice = shallowRef(NO_CHOICE)
  /** The user's own; until there is one, the first that can be had is proposed. */
  const ownTime = shallowRef<ChosenTime>()
  useKeptEntries(reactive({ choice, ownTime }))
  function choose(next: BookingIndexes) {
    const { dateIndex, timesIndex, bookingTypeIndex, peopleOptionsIndex } = choice.value
    const isSameTime = next.dateIndex === dateIndex && next.timesIndex === timesIndex
    const isSameTable =
      next.bookingTypeIndex === bookingTypeIndex && next.peopleOptionsIndex === peopleOptionsIndex
    // A tap on the proposed time chooses it, too; one on a table or a party says nothing of the time.
    if (setting.data.value && (isSameTable || !isSameTime)) ownTime.value = timeOf(setting.data.value, next)
    choice.value = next
  }
  const booking = computed(() => setting.data.value && bookingOf(setting.data.value, choice.value))
  /** Stands until another choice is complete. */
  const basicPrice = ref(0)

  // At once, so that what follows a load sees what has become of the choice.
  watch(
    setting.data,
    store => {
      if (!store) return
      const hadTime = choice.value.timesIndex !== -1
      choice.value = renewChoice(store, choice.value, ownTime.value)
      if (hadTime && choice.value.timesIndex === -1) showToast({ title: '所选时间已过，请重新选择' })
    },
    { flush: 'sync' },
  )
  watch(booking, complete => {
    if (complete) basicPrice.value = complete.basicPrice
  })

  /** The choice in words, as it was ordered */
  let ordered = ''
  const payment = useBillPayment({
    orderType: 'orderTable',
    create: (order: Parameters<typeof createOrderApi>[0]) =>
      createOrderApi(order).map(({ data }) => (isPaid(data) ? null : data.id)),
    // "今天 12-31" was "周四 12-31" yesterday.
    item: ({ finalChooseResultData: { chooseData } }) => [sid, chooseData.replace(/^\D+(?=\d+-\d)/, '')],
    retries: true,
    paid: async (_, isSure) => {
      const title = isSure ? '订座成功' : '订座待支付确认'
      if (own.isGone()) return void showToast({ title })
      await own.ask({ title, content: ordered })
      own.close()
    },
  })

  const { run: next, pending } = useGuardedAction(
    async () => {
      const seen = booking.value
      if (!seen || !requireLogin()) return
      // The server takes places in its list, which gets shorter as the day goes by.
      await setting.load()
      if (setting.error.value || !booking.value) return
      const { chooseData, basicPrice } = booking.value
      if (chooseData !== seen.chooseData || basicPrice !== seen.basicPrice)
        return void showToast({ title: '价格或时间已更新，请确认后再提交' })
      ordered = chooseData
      await payment.pay({ sid, finalChooseResultData: booking.value })
    },
    { log: '[booking]订座失败' },
  )

  return { setting, choice, ownTime, choose, booking, basicPrice, payment, next, pending }
}
