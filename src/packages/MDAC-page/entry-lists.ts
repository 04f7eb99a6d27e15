import {
  type DictionaryEntry,
  getNationality,
  getSetoutCityLists,
  getStayLists,
  getTrvlTypeListsi,
  type NamedId,
} from '@/api/arrival-card'

export const GENDERS = ['男', '女'].map(name => ({ id: name, name }))

const byId = ({ id, cn_name: name }: NamedId) => ({ id, name })
export const byDicId = ({ dic_id: id, cn_name: name }: DictionaryEntry) => ({ id, name })

/** All that the form chooses from. */
export async function loadEntryLists() {
  const [travelTypes, countries, codes, stays] = await Promise.all([
    getTrvlTypeListsi(),
    getNationality(),
    getSetoutCityLists(),
    getStayLists(),
  ])
  return {
    travelTypes: travelTypes.map(byDicId),
    countries,
    nations: Object.values(countries).map(byId),
    codes: codes.map(byId),
    stays: stays.map(byDicId),
    states: Object.values(countries.MYS?.child ?? {}),
  }
}
export type EntryLists = Awaited<ReturnType<typeof loadEntryLists>>

/** Between which dates the form chooses */
export function entryDays(now = new Date()) {
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate())
  return { first: new Date(1900, 0, 1), today, last: new Date(now.getFullYear() + 20, 11, 31) }
}
export type EntryDays = ReturnType<typeof entryDays>
