import { type Guard, isNumber, recordOf } from '@/platform/shape'
import {
  clearStorageSync,
  getStorageSync,
  removeStorageSync,
  setStorageSync,
  storedKeys,
} from '@/platform/storage'

interface CacheEntry {
  data: unknown
  /** -1: never, otherwise the moment (ms) from which the entry counts as absent. */
  expire: number
}

const isEntry = recordOf<CacheEntry>({ expire: isNumber })

export function setCache(key: string, value: unknown, seconds = -1) {
  if (!key) return
  setStorageSync(key, { data: value, expire: seconds === -1 ? -1 : Date.now() + seconds * 1000 })
}

/** As with the device store itself, data that don't fit count as absent. */
export function getCache<T>(key: string, fits: Guard<T>): T | null
export function getCache(key: string): unknown
export function getCache(key: string, fits?: Guard<unknown>): unknown {
  const entry = key ? getStorageSync(key, isEntry) : null
  if (!entry?.expire) return null
  if (entry.expire !== -1 && Date.now() >= entry.expire) {
    removeCache(key)
    return null
  }
  return !fits || fits(entry.data) ? (entry.data ?? null) : null
}

export function removeCache(key: string) {
  if (key) removeStorageSync(key)
}

/** Reading an entry that has expired removes it; nobody may read it again otherwise. */
export function removeExpired() {
  for (const key of storedKeys()) getCache(key)
}

export const clearCache = () => clearStorageSync()
