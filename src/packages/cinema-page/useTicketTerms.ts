import { ref, watch } from 'vue'
import type { MovieOrderRequest } from '@/api/movie'
import { doubtOf } from '@/base/sent'
import { plainNumber } from '@/common/account/phone'
import { showToast } from '@/utils/toast'
import { keepSeats, type SeatChoice, saleFault, showContext } from './booking'
import { orderOf } from './placed-order'
import type { IssueMode } from './prices'

/** How the user buys the chosen seats. An order that was placed for them brings its own terms. */
export function useTicketTerms(seats?: SeatChoice) {
  const mode = ref<IssueMode>(0)
  const acceptsChange = ref(seats?.acceptChangeseat !== 0)
  // The seat map has the same switch.
  watch(acceptsChange, accepts => seats && keepSeats({ ...seats, acceptChangeseat: accepts ? 1 : 0 }))
  const mobile = ref('')
  const agrees = ref(false)

  function restore({ ticket_model, accept_change_seat, mobile: known = '' }: Partial<MovieOrderRequest>) {
    mode.value = ticket_model ? 1 : 0
    acceptsChange.value = accept_change_seat === 1
    mobile.value = known
  }
  const placed = seats && orderOf(seats)
  if (placed) restore({ ...placed.terms, accept_change_seat: seats.acceptChangeseat })

  /** The order to pay; undefined when the show is over, or an earlier order, which may be paid, has other terms. */
  function readOrder(): MovieOrderRequest | undefined {
    const show = showContext()
    if (!seats || !show) return undefined
    const fault = saleFault(show)
    if (fault) {
      showToast({ title: fault })
      return undefined
    }
    const earlier = orderOf(seats)
    const order = {
      movie_title: show.movieName ?? '',
      movie_image: show.pic ?? '',
      cinema_title: show.cinemaName,
      movieShowTime: `${show.data ?? ''}${show.time ?? ''}`,
      buy_seats_id: seats.buySeats.map(({ seatId }) => seatId).join(),
      showId: seats.showId,
      // The same seats in the same words: this is how the payment knows the order again.
      ...earlier?.terms,
      ticket_model: mode.value,
      mobile: plainNumber(mobile.value),
      accept_change_seat: acceptsChange.value ? 1 : 0,
    }
    if (!earlier || JSON.stringify(order) === earlier.item || !doubtOf(earlier.order)) return order
    restore(earlier.terms)
    showToast({ title: '这些座位已有待付订单，购票方式和手机号以该订单为准' })
    return undefined
  }

  return { mode, acceptsChange, mobile, agrees, readOrder }
}
