import type { RoomServiceDay, TimeRange } from '@/api/order/create'

/** Positions of a choice in the offered days; -1 for none. */
interface SlotChoice {
  day: number
  slot: number
}

export const daysWithSlots = (range: TimeRange) => range.filter(({ times }) => times.length)

/** The longest text wins: "11月2日" holds "1月2日" too. */
function namedIn(text: string, names: string[]) {
  const found = names.filter(name => name && text.includes(name))
  return names.indexOf(found.reduce((best, name) => (name.length > best.length ? name : best), ''))
}

/**
 * Finds the current choice, a day and a time joined by a blank. A group meal's choice also names the end
 * of its order time, as in "明天 11:30-12:00", where the slot is 12:00.
 */
export function findSlot(days: TimeRange, choice: string, isGroupMeal: boolean): SlotChoice {
  const day = namedIn(
    choice,
    days.map(({ date }) => date),
  )
  const slots = days[day]?.times.map(({ time }) => time) ?? []
  if (isGroupMeal) {
    const [date, times = ''] = choice.split(' ')
    const slot = namedIn(`${date} ${times.split('-')[1] ?? ''}`, slots)
    if (slot !== -1) return { day, slot }
  }
  return { day, slot: namedIn(choice, slots) }
}

export const slotText = ({ start, end }: { start: string; end: string }) => `${start}-${end}`

/** The day to start with: the one chosen before, else today, else the first. */
export function firstRoomServiceDay(days: RoomServiceDay[], chosen: string, now = new Date()) {
  const today = [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('-')
  const isToday = (date: string) => (date.match(/\d+/g) ?? []).map(Number).join('-') === today
  return days.find(({ date }) => date === chosen) ?? days.find(({ date }) => isToday(date)) ?? days[0]
}

/** The half of the day to start with: the morning, unless only the afternoon has something left. */
export const firstHalf = (day?: RoomServiceDay) => day?.times.find(({ status }) => status === 1)?.half ?? 1
