import { onScopeDispose, watch } from 'vue'
import { usePage } from '@/platform/page-hooks'
import { getCache, removeCache, setCache } from '@/utils/cache'

const DAY = 24 * 60 * 60

/**
 * What the user types outlives the app, which a phone may end while they look up a number or take a picture:
 * it stands in the form again when the same page opens anew, and goes when the user leaves the form. For
 * entries that can be written as text, each a ref or a field of `form` itself;
 * a `name` tells the forms of one page apart. True when there were any.
 */
export function useKeptEntries<T extends object>(form: T, name = ''): boolean {
  const page = usePage()
  const key = () => `entries:${page.url}${name && `#${name}`}`

  const kept = getCache<Partial<T>>(key())
  if (kept) Object.assign(form, kept)

  watch(
    () => JSON.stringify(form),
    text => setCache(key(), JSON.parse(text), DAY),
  )
  onScopeDispose(() => removeCache(key()))
  return kept !== null
}
