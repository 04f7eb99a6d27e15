/*
 * Works out the next run of three daily batches from the local time, as rows to choose from and as
 * the arrival of one chosen batch. Ids come from the places in BATCHES, so both agree on them.
 */
import type { CutTime } from '@/api/order/operation'
import { type Clock, minutesOf } from '../../kit/clock'

const DAY = 86_400_000
const MINUTE = 60_000
const BATCHES: [cut: string, send: string][] = [
  ['10:30', '12:00'],
  ['16:30', '18:00'],
  ['20:00', '21:30'],
]

/** The next run of each batch: orders placed before its cut-off arrive together. */
function nextRuns(clock: Clock) {
  const { minutes } = clock.local()
  return BATCHES.map(([cut, send], place) => {
    // The cut-off minute itself is already too late and means tomorrow.
    const day = minutesOf(cut) > minutes ? 0 : 1
    // At 17:00 the 12:00 run is a day less 300 minutes away, so 19 hours.
    const dueAt = clock.now() + day * DAY + (minutesOf(send) - minutes) * MINUTE
    return { id: place + 1, cut, send, day, dueAt }
  })
}

export const batchRows = (clock: Clock): CutTime[] =>
  nextRuns(clock)
    .toSorted((a, b) => a.dueAt - b.dueAt)
    .map(({ id, cut, send, day }) => ({
      id,
      cut_time: cut,
      pre_day: day,
      send_time: send,
      date: day ? '明天' : 0,
      time_status: 1,
      is_countdown: 1,
      remark: '',
    }))

/** When an order of this batch arrives. */
export function batchTime(clock: Clock, id: number) {
  const run = nextRuns(clock).find(batch => batch.id === id)
  return run && { day: clock.dayName(run.dueAt), time: run.send, dueAt: run.dueAt }
}
