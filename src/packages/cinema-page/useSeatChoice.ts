import { computed, shallowRef, watch } from 'vue'
import { getIncrease, getScheduleDetailByList, getSeats } from '@/api/movie'
import type { Id } from '@/api/wire'
import { usePageData } from '@/base/usePageData'
import { sumMoney } from '@/common/money'
import { showToast } from '@/utils/toast'
import { seatChoice } from './booking'
import { ownSeats } from './placed-order'
import { markedUp } from './prices'
import { cheapestRow } from './schedule'
import { keepFree, ownSeatsOf, readHall, type Seat, tapSeat } from './seats'

/** The hall of a show, the seats that the user takes, and what they cost. */
export function useSeatChoice(showId: Id) {
  const hall = usePageData(
    async () => {
      const [map, own] = await Promise.all([getSeats({ showId }), ownSeats(showId)])
      return readHall(map, own)
    },
    { log: '[cinema]获取座位失败' },
  )
  const increase = usePageData(getIncrease, { log: '[cinema]获取加价失败', onlyOnce: true })
  const cheapest = usePageData(
    async () =>
      cheapestRow((await getScheduleDetailByList({ showIdList: [showId] }))[showId]?.seatData) ?? null,
    { log: '[cinema]获取场次价格失败', onlyOnce: true },
  )

  const chosen = shallowRef<Seat[]>([])
  watch(hall.data, (map, before) => {
    if (!map) return
    const kept = before ? keepFree(chosen.value, map) : ownSeatsOf(map)
    // Without a choice on its way to an order, the user has just bought them.
    if (kept.length < chosen.value.length && seatChoice()) showToast({ title: '部分座位已售出，请重新选择' })
    chosen.value = kept
  })

  function tap(seat: Seat) {
    if (!hall.data.value) return
    const answer = tapSeat(chosen.value, seat, hall.data.value)
    if (typeof answer === 'string') return showToast({ title: answer })
    // The other seats of an unpaid order go too: whoever wanted to change one must not end up with too few.
    if (seat.isOwn && answer.length < chosen.value.length - 1)
      showToast({ title: '待付订单的座位需一起购买，已全部取消选择' })
    chosen.value = answer
  }

  /** The supplier's price; seats without one cost what the show's cheapest do. */
  const fastPriceOf = ({ fastPrice }: Pick<Seat, 'fastPrice'>) => fastPrice ?? cheapest.data.value?.fastPrice
  const priceOf = (seat: Seat) => markedUp(fastPriceOf(seat), increase.data.value)

  const fastTotal = computed(() => {
    const prices = chosen.value.map(fastPriceOf).filter(price => price !== undefined)
    return prices.length < chosen.value.length ? undefined : sumMoney(...prices)
  })

  return {
    hall,
    chosen,
    tap,
    priceOf,
    /** Of an area: what its first free seat costs */
    areaPrice(rank: number) {
      const seat = hall.data.value?.rows.flat().find(cell => cell?.rank === rank)
      return seat && priceOf(seat)
    },
    market: computed(() => sumMoney(...chosen.value.map(({ money }) => money))),
    fastTotal,
    total: computed(() => markedUp(fastTotal.value, increase.data.value)),
  }
}
