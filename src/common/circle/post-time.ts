/**
 * Words a time more loosely the closer it is, in local time; the first step that fits wins.
 */
const pad = (value: number) => String(value).padStart(2, '0')
const dayOf = (date: Date) => date.toDateString()

/** When something was written (seconds since 1970), as people say it; nothing where the server doesn't know. */
export function timestampFormat(seconds?: number, now = Date.now()) {
  if (!seconds) return ''
  const present = Math.floor(now / 1000)
  const age = present - seconds
  // A time slightly ahead of this clock has a negative age and reads the same.
  if (age < 60) return '刚刚'
  if (age < 3600) return `${Math.floor(age / 60)}分钟前`

  const date = new Date(seconds * 1000)
  const time = `${pad(date.getHours())}:${pad(date.getMinutes())}`
  if (dayOf(date) === dayOf(new Date(present * 1000))) return `今天${time}`
  // Calendar days count, not hours: at noon, 23:59 of the day before is yesterday.
  if (dayOf(date) === dayOf(new Date((present - 86_400) * 1000))) return `昨天${time}`
  const day = `${pad(date.getMonth() + 1)}-${pad(date.getDate())} ${time}`
  return date.getFullYear() === new Date(now).getFullYear() ? day : `${date.getFullYear()}-${day}`
}
