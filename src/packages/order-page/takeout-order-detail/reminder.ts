import type { OrderLogEntry } from '@/api/order'
import { toDate } from '@/utils/util'

const REPEAT_TIME = 10 * 60 * 1000

/** Minutes of the day at which the booked time begins; undefined when it names no time of day. */
function extractFirstTime(bookedTime = '') {
  const [, hours, minutes] = bookedTime.match(/(\d{1,2}):(\d{2})/) ?? []
  return hours === undefined ? undefined : Number(hours) * 60 + Number(minutes)
}

/** Why the store is not reminded now; empty when it is. Only the time of day counts, not the day. */
export function reminderRefusal(bookedTime: string | undefined, log: OrderLogEntry[], now = new Date()) {
  const due = extractFirstTime(bookedTime)
  if (due !== undefined && now.getHours() * 60 + now.getMinutes() <= due) return '正常时效无须催促'
  // The newest entry comes first.
  const last = log.find(({ info }) => info.endsWith('催单'))
  return last && toDate(last.time).getTime() + REPEAT_TIME > now.getTime() ? '请勿频繁催单' : ''
}
