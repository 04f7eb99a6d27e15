import { computed, type MaybeRefOrGetter, shallowRef, toValue, watch } from 'vue'
import type { Id } from '@/api/wire'
import { onShow } from '@/platform/page-hooks'
import { isId, isNumber, isText, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { VISIT } from './table-visit'

/** What the guests tell a store with their dishes, at whichever of its tables they sit */
interface TableRecord {
  /** 1 take away, 2 eat in, as the store's orders have it; 0 until they say */
  way: number
  note: string
  custom_value: string
  mobile: string
  /** 0 until they say */
  diners: number
  /** The unpaid order that this phone has placed, or taken words from */
  order: Id
}
const isTableRecord = recordOf<TableRecord>({
  way: isNumber,
  note: isText,
  custom_value: isText,
  mobile: isText,
  diners: isNumber,
  order: isId,
})
const UNTOLD: TableRecord = { way: 0, note: '', custom_value: '', mobile: '', diners: 0, order: 0 }

/** One record a store, for the visit: every page and every order of it takes it along. */
export function useTableRecord(sid: MaybeRefOrGetter<Id>) {
  const key = () => `table_record:${toValue(sid)}`
  const kept = () => getCache(key(), isTableRecord) ?? UNTOLD
  const record = shallowRef(UNTOLD)
  const read = () => {
    record.value = kept()
  }
  watch(key, read, { immediate: true })
  // It may have been told on the page that lay above.
  onShow(read)

  function tell(fields: Partial<TableRecord>) {
    record.value = { ...kept(), ...fields }
    setCache(key(), record.value, VISIT / 1000)
  }
  const field = <Name extends keyof TableRecord>(name: Name) =>
    computed<TableRecord[Name]>({
      get: () => record.value[name],
      set: value => tell({ [name]: value }),
    })
  return { record, tell, field }
}

/** How many they are; `untold` counts until they say. */
export function useDiners(sid: MaybeRefOrGetter<Id>, untold?: number) {
  const { record, tell } = useTableRecord(sid)
  return computed({
    get: () => record.value.diners || untold,
    set: (diners = 0) => tell({ diners }),
  })
}
