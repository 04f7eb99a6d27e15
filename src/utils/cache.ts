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

const isEntry = (value: unknown): value is CacheEntry =>
  typeof value === 'object' && value !== null && 'expire' in value && Boolean(value.expire)

export function setCache(key: string, value: unknown, seconds = -1) {
  if (!key) return
  setStorageSync(key, { data: value, expire: seconds === -1 ? -1 : Date.now() + seconds * 1000 })
}

export function getCache<T>(key: string): T | null {
  const entry = key ? getStorageSync(key) : null
  if (!isEntry(entry)) return null
  if (entry.expire !== -1 && Date.now() >= entry.expire) {
    removeCache(key)
    return null
  }
  return (entry.data ?? null) as T | null
}

export function removeCache(key: string) {
  if (key) removeStorageSync(key)
}

/** Reading an entry that has expired removes it; nobody may read it again otherwise. */
export function removeExpired() {
  for (const key of storedKeys()) getCache(key)
}

export const clearCache = () => clearStorageSync()
