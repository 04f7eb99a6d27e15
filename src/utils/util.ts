import { writeClipboard } from '@/platform/clipboard'
import { callPhone as dial } from '@/platform/device'
import { showToast } from './toast'

interface ThrottleOptions {
  leading?: boolean
  trailing?: boolean
}

/** The first call runs at once, those within the wait give one more run at its end. No guard for submits. */
export function throttle<A extends unknown[], R>(
  run: (...args: A) => R,
  wait: number,
  { leading = true, trailing = true }: ThrottleOptions = {},
) {
  let last: number | null = null
  let timer: ReturnType<typeof setTimeout> | null = null
  let newest: A
  let result: R | undefined

  return (...args: A): R | undefined => {
    const now = Date.now()
    newest = args
    if (last === null && !leading) last = now
    const remaining = last === null ? 0 : wait - (now - last)
    if (remaining <= 0 || remaining > wait) {
      if (timer) clearTimeout(timer)
      timer = null
      last = now
      result = run(...newest)
    } else if (!timer && trailing) {
      timer = setTimeout(() => {
        last = leading ? Date.now() : null
        timer = null
        result = run(...newest)
      }, remaining)
    }
    return result
  }
}

export function debounce(run: () => void, wait: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return () => {
    clearTimeout(timer)
    timer = setTimeout(run, wait)
  }
}

/** Fixed decimals as text; 0 and empty values come back as they are. */
export const formatPrice = <T extends number | string | null | undefined>(value: T, decimals = 2) =>
  value ? Number(value).toFixed(decimals) : value

const pad = (value: number) => String(value).padStart(2, '0')

export function toDate(value: number | string) {
  return new Date(typeof value === 'string' ? value.replaceAll('-', '/') : value)
}

export function formatTime(value?: number | string | null, format = 'dd/MM/yyyy HH:mm:ss') {
  if (!value) return ''
  const date = toDate(value)
  const parts: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/H+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
  ]
  const year = format.replace(/y+/, letters => String(date.getFullYear()).slice(-Math.min(4, letters.length)))
  return parts.reduce(
    (text, [letters, part]) => text.replace(letters, run => (run.length > 1 ? pad(part) : String(part))),
    year,
  )
}

export async function copyToClipBoard(text: string | number) {
  try {
    await writeClipboard(String(text))
    showToast({ title: '复制成功' })
  } catch (error) {
    console.error('[clipboard]复制失败', error)
  }
}

export async function callPhone(phone: string | number) {
  try {
    await dial(String(phone))
    showToast({ title: '联系成功' })
  } catch (error) {
    console.error('[phone]拨打电话失败', error)
  }
}

const isoDay = (date: Date) => `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`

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
