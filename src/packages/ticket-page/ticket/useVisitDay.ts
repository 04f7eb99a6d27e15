import { computed, ref, shallowRef } from 'vue'
import {
  getTicketGoodsBookDateList,
  type TicketCartLine,
  type TicketDateChip,
  type TicketDay,
} from '@/api/ticket'
import type { Amount } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { isDay } from '@/platform/shape'
import { state } from '@/state'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { formatTime, toDate } from '@/utils/util'
import { chipOf, daysAtOnePrice } from '../booking'

const OTHER_DAY: TicketDateChip = { title: '更多', date: '日期', date1: '', price: '', status: -1 }

/** The day of the visit: one of the server's chips, or another one from the calendar. */
export function useVisitDay(cart: () => TicketCartLine[], price: Amount) {
  const near = shallowRef<TicketDateChip[]>([])
  const other = shallowRef(OTHER_DAY)
  const chosen = shallowRef<TicketDateChip>()
  const chips = computed(() => [...near.value, other.value])

  /** The user has chosen the day: it stays when the days are offered anew. */
  let isOwn = false
  function offer(days: TicketDateChip[]) {
    near.value = days.filter(({ status }) => status !== -1)
    if (other.value.status === -1) other.value = days.find(({ status }) => status === -1) ?? OTHER_DAY
    const [first] = near.value
    const own = chips.value.find(({ date1 }) => date1 === chosen.value?.date1) ?? chosen.value
    if (isOwn) chosen.value = own
    else chosen.value = first?.status === 1 ? first : undefined
  }

  const isOpen = ref(false)
  const days = shallowRef(new Map<string, TicketDay>())
  const last = computed(() => toDate([...days.value.keys()].at(-1) ?? formatTime(Date.now(), 'yyyy-MM-dd')))
  async function loadDays() {
    const cart_list = cart()
    try {
      const { data } = await getTicketGoodsBookDateList({ goods_id: cart_list[0]?.goods_id ?? '', cart_list })
      return data.flatMap(({ date_list }) => date_list).filter(({ date }) => isDay(date))
    } catch (error) {
      const { answered, code } = toApiError(error)
      // Without a connection a further tap helps; a server that doesn't tell the days never will.
      if (isLoginExpired(error) || (!answered && !code)) throw error
      console.warn('[ticket]获取价格日历失败', error)
      return []
    }
  }
  const { run: openCalendar } = useGuardedAction(
    async () => {
      const known = await loadDays()
      const offered = known.length ? known : daysAtOnePrice(price)
      days.value = new Map(offered.map(day => [day.date, day]))
      isOpen.value = true
    },
    { log: '[ticket]获取价格日历失败', loading: '' },
  )

  /** What was taken from the calendar before stands in it again. */
  const taken = computed(() => (other.value.status === -1 ? [] : [toDate(other.value.date1)]))

  const dayOf = (date: Date) => days.value.get(formatTime(date.getTime(), 'yyyy-MM-dd'))
  function info(date: Date) {
    const day = dayOf(date)
    if (!day?.status) return { top: '无票', disabled: true }
    return { bottom: `${state.currencyUnit}${day.price ?? ''}` }
  }

  function choose(chip: TicketDateChip) {
    // A day from the calendar is chosen like the others; one more tap changes it.
    if (chip.status === -1 || (chip === other.value && chip.date1 === chosen.value?.date1)) openCalendar()
    else if (chip.status) setOwn(chip)
    else showToast({ title: '暂不可预订' })
  }
  function setOwn(chip: TicketDateChip) {
    chosen.value = chip
    isOwn = true
  }

  function take([date]: Date[]) {
    const day = date && dayOf(date)
    if (!day) return
    other.value = chipOf(day)
    setOwn(near.value.find(({ date1 }) => date1 === day.date) ?? other.value)
  }

  return { chips, chosen, offer, choose, calendar: { isOpen, taken, last, info, take } }
}
