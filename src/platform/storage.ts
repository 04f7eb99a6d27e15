import { Capacitor } from '@capacitor/core'
import type { Guard } from './shape'

// Synchronous for callers. In a browser the store is localStorage. On a phone the system may empty a
// web view's storage, so every write is mirrored in the native preferences and restored before the
// first page. A store that refuses (private mode, quota) leaves the app running on memory alone.
const memory = new Map<string, string>()
const isPhone = Capacitor.isNativePlatform()

async function mirror(
  action: (preferences: typeof import('@capacitor/preferences').Preferences) => Promise<void>,
) {
  if (!isPhone) return
  const { Preferences } = await import('@capacitor/preferences')
  await action(Preferences).catch(error => console.error('[storage]镜像失败', error))
}

/** What an earlier version or another hand left there and doesn't fit its reader counts as absent. */
export function getStorageSync<T>(key: string, fits: Guard<T>): T | null
export function getStorageSync(key: string): unknown
export function getStorageSync(key: string, fits?: Guard<unknown>): unknown {
  try {
    const text = memory.get(key) ?? localStorage.getItem(key)
    const value: unknown = text === null ? null : JSON.parse(text)
    return !fits || fits(value) ? value : null
  } catch {
    // The error would quote what is stored.
    console.warn('[storage]读取失败', key)
    return null
  }
}

function write(key: string, text: string) {
  try {
    localStorage.setItem(key, text)
    memory.delete(key)
  } catch (error) {
    console.warn('[storage]写入失败', key, error)
    memory.set(key, text)
  }
}

export function setStorageSync(key: string, value: unknown) {
  const text = JSON.stringify(value ?? null)
  write(key, text)
  mirror(preferences => preferences.set({ key, value: text }))
}

export function removeStorageSync(key: string) {
  memory.delete(key)
  try {
    localStorage.removeItem(key)
  } catch (error) {
    console.warn('[storage]删除失败', key, error)
  }
  mirror(preferences => preferences.remove({ key }))
}

export function storedKeys(): string[] {
  try {
    return [...memory.keys(), ...Object.keys(localStorage)]
  } catch {
    return [...memory.keys()]
  }
}

export function clearStorageSync() {
  memory.clear()
  try {
    localStorage.clear()
  } catch (error) {
    console.warn('[storage]清空失败', error)
  }
  mirror(preferences => preferences.clear())
}

/** Brings back what the system took from the web view since the last run. */
export async function restoreStorage() {
  await mirror(async preferences => {
    const { keys } = await preferences.keys()
    for (const key of keys) {
      if (getStorageSync(key) !== null) continue
      const { value } = await preferences.get({ key })
      if (value !== null) write(key, value)
    }
  })
}
