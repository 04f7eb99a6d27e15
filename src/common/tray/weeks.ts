import { formatTime } from '@/utils/util'

const isoDay = (date: Date) => formatTime(date.getTime(), 'yyyy-MM-dd')

/** The weeks of a year, Monday to Sunday, up to the one that holds today. */
export function createYear(year: number) {
  const weeks = []
  const monday = new Date(year, 0, 1)
  monday.setDate(1 + ((8 - monday.getDay()) % 7))
  for (let ended = true, week = 1; ended; week++) {
    const end = new Date(monday)
    end.setDate(monday.getDate() + 6)
    const [from, to] = [isoDay(monday), isoDay(end)]
    weeks.push({ week, start: from, end: to, value: `${from}至${to}`, weekValue: `第${week}周` })
    monday.setDate(monday.getDate() + 7)
    ended = monday.getTime() <= Date.now()
  }
  return weeks
}
