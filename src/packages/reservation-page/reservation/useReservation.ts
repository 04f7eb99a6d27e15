/*
 * Submits a reservation and makes sure that an attempt with an unknown outcome can be recognised
 * later. `book` asks for message subscriptions, then hands the request to `submit`, which can call
 * `isDone` to look for a matching booking on the server. Both ways to success end in `finish`,
 * which drops the kept remark and leaves for the result.
 */
import { reactive, ref } from 'vue'
import { getTemplateListApi, makeAppointmentApi, myAppointmentApi } from '@/api/appointment'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { forgetEntries, useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { subscribeTemplates } from '@/platform/message-subscription'
import { isLoginExpired, toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

interface Choice {
  start: string
  end: string
  appointment_goods_id: string
  clerk_id: string
}

const BOOKINGS = '/reservation-page/reservation/myreserv'
const TO_COME = 1

/** Books a craftsman for a service at its time. */
export function useReservation(choice: Choice) {
  const own = useOwnPage()
  const remark = ref('')
  // Another time or craftsman opens another page.
  const home = `reservation:${choice.appointment_goods_id}`
  useKeptEntries(reactive({ remark }), '', home)

  function finish(id?: Id) {
    forgetEntries(home)
    showToast({ title: '预约成功' })
    // Without an id there is no single result to open, so the list of bookings takes its place.
    own.open(id ? pageUrl('/reservation-page/reservation/result', { id }) : BOOKINGS)
  }

  /** The list writes day and time apart. */
  async function findBooking() {
    const bookings = await myAppointmentApi(1, TO_COME)
    // With a choice of "2026-03-05 15:00", a `start_date` of "2026-03-05" and a `start_time` of
    // "15:00" match once joined. Ids are compared as strings because the choice holds strings. The
    // remark counts too: another note means another booking.
    return bookings.find(
      ({ start_date, start_time, clerk, goods, remark: note }) =>
        [start_time, `${start_date} ${start_time}`].includes(choice.start) &&
        String(clerk?.id) === choice.clerk_id &&
        String(goods?.id) === choice.appointment_goods_id &&
        note.trim() === remark.value.trim(),
    )
  }

  const submit = useSingleSubmit({
    what: 'reservation',
    maybe: '预约可能已经成功',
    again: '再次提交将重新预约',
    records: BOOKINGS,
    loading: '预约中',
    async isDone() {
      const made = await findBooking()
      // Finding the booking also finishes the page, so the caller has nothing left to open.
      if (made) finish(made.id)
      return Boolean(made)
    },
  })

  const templates = usePageData(getTemplateListApi, {
    log: '[reservation]获取消息模板失败',
    onlyOnce: true,
  })
  const { run: book, pending } = useGuardedAction(
    async () => {
      // Nobody waits for messages: a booking does without those that haven't come.
      const tempids = templates.data.value ?? []
      await subscribeTemplates(tempids)
      try {
        const sent = await submit(makeAppointmentApi({ ...choice, remark: remark.value, tempids }))
        // A falsy result means that nothing was sent by this call, so there is nothing to finish.
        if (sent) finish(sent.answer.data?.id)
      } catch (error) {
        // An expired login, or a page that is gone, can't be dealt with in a dialog here; the
        // error goes on to the guarded action.
        if (isLoginExpired(error) || own.isGone()) throw error
        console.error('[reservation]预约失败', error)
        own.ask({ title: '提示', content: toApiError(error).msg, confirmText: '确定' })
      }
    },
    { log: '[reservation]预约失败' },
  )

  return { remark, book, pending }
}
