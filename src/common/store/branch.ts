import type { Id } from '@/api/wire'
import type { Point } from '@/common/address/place'

/** A branch of a chain, as its card and the map show it. */
export interface Branch extends Point {
  id: Id
  title: string
  picture?: string
  address: string
  /** Opening periods, such as "09:00-21:00" */
  hours?: string[]
  /** Undefined when nobody knows */
  isOpen?: boolean
  distance?: string
  telephone?: string
}

const secondsOf = (time: string) => {
  const [hours = Number.NaN, minutes = 0] = time.split(':').map(Number)
  return (hours * 60 + minutes) * 60
}

/** Hours may run past midnight. Undefined without both ends. */
export function isOpenAt(now: Date, from = '', to = ''): boolean | undefined {
  const [start, end] = [secondsOf(from || '-'), secondsOf(to || '-')]
  if (Number.isNaN(start) || Number.isNaN(end)) return undefined
  const second = (now.getHours() * 60 + now.getMinutes()) * 60 + now.getSeconds()
  return start < end ? second >= start && second <= end : second >= start || second <= end
}

const metresTo = ({ distance }: { distance?: Id }) => Number(distance) || 0

/** The first of the nearest; a store without a distance is right here. */
export function nearestOf<T extends { distance?: Id }>(stores: readonly T[]): T | undefined {
  const least = Math.min(...stores.map(metresTo))
  return stores.find(store => metresTo(store) === least)
}
