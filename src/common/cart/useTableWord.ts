import { computed, type MaybeRefOrGetter, shallowRef, toValue, watch } from 'vue'
import type { Id } from '@/api/wire'
import { onShow } from '@/platform/page-hooks'
import type { Guard } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { VISIT } from './table-visit'

type Table = { sid: Id; table_id: Id }
type Name = 'words' | 'ordered' | 'heard' | 'diners'

const keyOf = ({ sid, table_id }: Table, name: Name) => `table_${name}:${sid}:${table_id}`

/** Who moves to another table of the store eats with the same people, and the same allergies. */
const MOVING: Name[] = ['words', 'diners']
const keysOf = (table: Table, name: Name) =>
  [keyOf(table, name)].concat(MOVING.includes(name) ? `table_${name}:${table.sid}` : [])

/** As it stands now, on whichever page it was told */
export const readTableWord = <T>(table: Table, name: Name, fits: Guard<T>) =>
  getCache(keyOf(table, name), fits)

/**
 * What a guest tells a table, such as how many eat there: every page of the visit knows it, however often it is
 * opened. `untold` counts until then.
 */
export function useTableWord<T>(table: MaybeRefOrGetter<Table>, name: Name, fits: Guard<T>, untold: () => T) {
  const keys = () => keysOf(toValue(table), name)
  const told = shallowRef<T | null>(null)
  const read = () => {
    const [own = null, moved = null] = keys().map(key => getCache(key, fits))
    told.value = own ?? moved
  }
  watch(() => keys().join(), read, { immediate: true })
  // It may have been told on the page that lay above.
  onShow(read)

  return computed<T>({
    get: () => told.value ?? untold(),
    set(word) {
      told.value = word
      for (const key of keys()) setCache(key, word, VISIT / 1000)
    },
  })
}
