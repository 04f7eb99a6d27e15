import { onScopeDispose, watch } from 'vue'
import { usePage } from '@/platform/page-hooks'
import { recordOf } from '@/platform/shape'
import { storedKeys } from '@/platform/storage'
import { getCache, removeCache, setCache } from '@/utils/cache'

const DAY = 24 * 60 * 60

const isRecord = recordOf({})

const keyOf = (url: string, name: string) => `entries:${url}${name && `#${name}`}`

/** What was typed on a page has been sent: it must not stand there the next time. */
export function forgetEntries(url: string) {
  const own = keyOf(url, '')
  for (const key of storedKeys()) if (key === own || key.startsWith(`${own}#`)) removeCache(key)
}

/** What was kept has the make of the form that it goes into: lists stay lists, records keep their fields. */
function resembles(kept: unknown, own: unknown): boolean {
  if (own === undefined || own === null) return true
  if (Array.isArray(own)) return Array.isArray(kept) && kept.every(item => item !== null)
  if (typeof own !== 'object') return kept !== null && typeof kept !== 'object' && kept !== undefined
  return (
    isRecord(kept) && Object.entries(own).every(([name, value]) => resembles(Reflect.get(kept, name), value))
  )
}

/**
 * What the user types outlives the app, which a phone may end while they look up a number or take a picture:
 * it stands in the form again when the same page opens anew, and goes when the user leaves the form. For
 * entries that can be written as text, each a ref or a field of `form` itself;
 * a `name` tells the forms of one page apart. True when there were any.
 */
export function useKeptEntries<T extends object>(form: T, name = ''): boolean {
  const page = usePage()
  const key = () => keyOf(page.url, name)

  const kept = getCache(key(), (value): value is Partial<T> => resembles(value, form))
  if (kept) Object.assign(form, kept)

  watch(
    () => JSON.stringify(form),
    text => setCache(key(), JSON.parse(text), DAY),
  )
  onScopeDispose(() => removeCache(key()))
  return kept !== null
}
