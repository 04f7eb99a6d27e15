import { onScopeDispose, watch } from 'vue'
import type { Id } from '@/api/wire'
import { usePage } from '@/platform/page-hooks'
import { isText, recordOf } from '@/platform/shape'
import { storedKeys } from '@/platform/storage'
import { getCache, removeCache, setCache } from '@/utils/cache'

const HOUR = 60 * 60
const DAY = 24 * HOUR

const isRecord = recordOf({})

const keyOf = (url: string, name: string) => `entries:${url}${name && `#${name}`}`

/** What was typed on a page has been sent: it must not stand there the next time. */
export function forgetEntries(url: string) {
  const own = keyOf(url, '')
  for (const key of storedKeys()) if (key === own || key.startsWith(`${own}#`)) removeCache(key)
}

interface FilledForm {
  url: string
  entries: unknown
}
const isFilledForm = recordOf<FilledForm>({ url: isText })
const formKey = (order: Id) => `form:${order}`

/** An order that stays unpaid is ordered anew from its form, as it was filled in. */
export const keepForm = (order: Id, url: string) =>
  setCache(formKey(order), { url, entries: getCache(keyOf(url, '')) }, DAY)
export const forgetForm = (order: Id) => removeCache(formKey(order))
/** Where the form of an order opens; `fill` puts into it what was sent. */
export function formOf(order: Id) {
  const form = getCache(formKey(order), isFilledForm)
  return form && { url: form.url, fill: () => setCache(keyOf(form.url, ''), form.entries, DAY) }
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
 * a `name` tells the forms of one page apart. With a `home` of their own they stay when the page goes, for the next
 * one with that home, for an hour more or until they are forgotten. True when there were any.
 */
export function useKeptEntries<T extends object>(form: T, name = '', home = ''): boolean {
  const page = usePage()
  const key = () => keyOf(home || page.url, name)

  const kept = getCache(key(), (value): value is Partial<T> => resembles(value, form))
  if (kept) Object.assign(form, kept)

  watch(
    () => JSON.stringify(form),
    text => setCache(key(), JSON.parse(text), home ? HOUR : DAY),
  )
  onScopeDispose(() => {
    if (!home) removeCache(key())
    // The hour begins anew, however long the form stood open; what was forgotten meanwhile is gone.
    else if (storedKeys().includes(key())) setCache(key(), JSON.parse(JSON.stringify(form)), HOUR)
  })
  return kept !== null
}
