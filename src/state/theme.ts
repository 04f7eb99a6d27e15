import { ref } from 'vue'
import { getStorageSync, setStorageSync } from '@/platform/storage'

export interface ThemeRecord {
  name?: string
  theme_color?: string
  font_color?: string
}

/** The device store is not reactive: this tells that it holds another record. */
const arrivals = ref(0)

export function keepTheme(theme: ThemeRecord) {
  setStorageSync('theme', theme)
  arrivals.value++
}

/** A theme of the server is in force. */
export const isTheme = () => {
  const theme = arrivals.value >= 0 && getStorageSync<ThemeRecord>('theme')
  return Boolean(theme && theme.name !== 'default')
}
