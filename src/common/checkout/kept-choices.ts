import type { Id } from '@/api/wire'
import { entriesKey } from '@/base/useKeptEntries'
import { isNumber, isText, recordOf } from '@/platform/shape'
import { getStorageSync, storedKeys } from '@/platform/storage'
import { getCache, removeCache, setCache } from '@/utils/cache'

const CHECKOUT = 'checkout:'

/** Where a checkout keeps what was chosen for the carts of these stores, until they are ordered */
export const choicesHome = (sids: Id | Id[]) => `${CHECKOUT}${sids}`
/** A group meal has its own: the cart of the same store goes on waiting. */
export const GROUP_MEAL = 'group'

function keptFor(sids: Id[]) {
  const start = entriesKey(CHECKOUT)
  return storedKeys().filter(key => {
    if (!key.startsWith(start)) return false
    const [stores = ''] = key.slice(start.length).split('#')
    return stores.split(',').some(store => sids.some(sid => String(sid) === store))
  })
}

export const forgetChoices = (sids: Id[]) => keptFor(sids).forEach(removeCache)

const isKept = recordOf<{ expire: number; data: { note: string } }>({
  expire: isNumber,
  data: recordOf<{ note: string }>({ note: isText }),
})

/** With a store more or less, `form` goes on from what was last chosen for the others: a remark must not get lost. */
export function carryChoices(sids: Id[], form: object) {
  const own = entriesKey(choicesHome(sids), 'order')
  if (getCache(own)) return
  const [latest] = keptFor(sids)
    .filter(key => !key.endsWith(`#${GROUP_MEAL}`))
    .flatMap(key => getStorageSync(key, isKept) ?? [])
    .filter(({ expire }) => expire > Date.now())
    .sort((a, b) => Number(!a.data.note) - Number(!b.data.note) || b.expire - a.expire)
  if (!latest) return
  const shared = Object.entries(latest.data).filter(([name]) => name in form)
  setCache(own, { ...form, ...Object.fromEntries(shared) }, (latest.expire - Date.now()) / 1000)
}
