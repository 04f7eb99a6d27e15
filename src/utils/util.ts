import { writeClipboard } from '@/platform/clipboard'
import { callPhone as dial } from '@/platform/device'
import { showToast } from './toast'

const pad = (value: number) => String(value).padStart(2, '0')

export function toDate(value: number | string) {
  // With a "T" before the time, devices read the hyphens alone.
  const isReadable = typeof value === 'number' || /\dT\d/.test(value)
  return new Date(isReadable ? value : value.replaceAll('-', '/'))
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

/** The first call runs at once; those within the wait give one more run at its end. No guard for submits. */
export function throttle<A extends unknown[]>(run: (...args: A) => void, wait: number) {
  let endsAt = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest: A

  function start() {
    timer = undefined
    endsAt = Date.now() + wait
    run(...newest)
  }
  return (...args: A) => {
    newest = args
    const rest = endsAt - Date.now()
    // A clock that was set back must not hold the call for longer.
    if (rest <= 0 || rest > wait) {
      clearTimeout(timer)
      start()
    } else timer ??= setTimeout(start, rest)
  }
}

export function debounce(run: () => void, wait: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return () => {
    clearTimeout(timer)
    timer = setTimeout(run, wait)
  }
}
