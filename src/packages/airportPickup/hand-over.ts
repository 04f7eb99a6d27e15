import type { FlightRecord, TravelerRecord } from '@/api/airport-transfer'
import { isText } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'

// What the pages of a transfer hand to one another: JSON in the escaped form that links to them use too.

const hex = (code: number, length: number) => code.toString(16).toUpperCase().padStart(length, '0')

export const escapeRecord = (record: object) =>
  JSON.stringify(record).replace(/[^\w@*+\-./]/g, letter => {
    const code = letter.charCodeAt(0)
    return code < 256 ? `%${hex(code, 2)}` : `%u${hex(code, 4)}`
  })

/** Undefined when the text holds no record. A page's query may have been unescaped on the way. */
export function readEscaped<T extends object>(text: string): Partial<T> | undefined {
  const escaped = text.startsWith('{') ? /%u([\da-f]{4})/gi : /%u([\da-f]{4})|%([\da-f]{2})/gi
  const json = text.replace(escaped, (_, long?: string, short?: string) =>
    String.fromCharCode(Number.parseInt(long ?? short ?? '', 16)),
  )
  try {
    const value: unknown = JSON.parse(json)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined
  }
}

const stored = <T extends object>(key: string) => readEscaped<T>(getStorageSync(key, isText) ?? '')

const flightKey = (isLanding: boolean) => (isLanding ? 'flightFall' : 'flightRise')
export const handFlightOver = (flight: FlightRecord, isLanding: boolean) =>
  setStorageSync(flightKey(isLanding), escapeRecord(flight))
/** The flight that the search has handed over, once. */
export function takeFlight(isLanding: boolean) {
  const flight = stored<FlightRecord>(flightKey(isLanding))
  removeStorageSync(flightKey(isLanding))
  return flight
}

const TRAVELER = 'rider'
/** Stays for later bookings. */
export const keepTraveler = (traveler: TravelerRecord, currentSelectIndex: number) =>
  setStorageSync(TRAVELER, escapeRecord({ ...traveler, currentSelectIndex }))
export const keptTraveler = () => stored<TravelerRecord>(TRAVELER)
