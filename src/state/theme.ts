import { ref } from 'vue'
import { isText, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'

export interface ThemeRecord {
  name?: string
  theme_color?: string
  font_color?: string
}

const isThemeRecord = recordOf<ThemeRecord>({ name: isText })

/** The device store is not reactive: this tells that it holds another record. */
const arrivals = ref(0)

export function keepTheme(theme: ThemeRecord) {
  setStorageSync('theme', theme)
  arrivals.value++
}

/** A theme of the server is in force. */
export const isTheme = () => {
  const theme = arrivals.value >= 0 && getStorageSync('theme', isThemeRecord)
  return Boolean(theme && theme.name !== 'default')
}
