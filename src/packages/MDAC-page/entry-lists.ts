/*
 * Fetches the lists that the arrival card form chooses from and gives the range of its calendars.
 * loadEntryLists starts all requests together and returns the reactive lists with one loader for
 * each request. The form watches the lists, so a loader that is called again later fills the gap
 * without the form being opened anew.
 */
import { shallowReactive } from 'vue'
import {
  type Countries,
  type DictionaryEntry,
  type EntryState,
  getNationality,
  getSetoutCityLists,
  getStayLists,
  getTrvlTypeListsi,
  type NamedId,
} from '@/api/arrival-card'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'

interface Choice {
  id: Id
  name: string
}

/**
 * The id is the shown text itself, so the answers hold "男" or "女"; the numbers are made just
 * before sending.
 */
export const GENDERS = ['男', '女'].map(name => ({ id: name, name }))

const byId = ({ id, cn_name: name }: NamedId) => ({ id, name })
export const byDicId = ({ dic_id: id, cn_name: name }: DictionaryEntry) => ({ id, name })

/** All that the form chooses from. A list that is refused or late comes later, or when its field is tapped. */
export async function loadEntryLists() {
  const noCountries: Countries = {}
  // Shallow means that replacing a whole list is noticed, but pushing into one is not. The loaders
  // therefore assign new arrays.
  const lists = shallowReactive({
    travelTypes: [] as Choice[],
    countries: noCountries,
    nations: [] as Choice[],
    states: [] as EntryState[],
    codes: [] as Choice[],
    stays: [] as Choice[],
  })
  const load = {
    travelTypes: async () => {
      lists.travelTypes = (await getTrvlTypeListsi()).map(byDicId)
    },
    countries: async () => {
      // One answer feeds three lists, and they are set together once it has come. Without an entry
      // for MYS, or without its children, the states are empty.
      const countries = await getNationality()
      const nations = Object.values(countries).map(byId)
      Object.assign(lists, { countries, nations, states: Object.values(countries.MYS?.child ?? {}) })
    },
    codes: async () => {
      lists.codes = (await getSetoutCityLists()).map(byId)
    },
    stays: async () => {
      lists.stays = (await getStayLists()).map(byDicId)
    },
  }
  // The requests run side by side, each wrapped by itself, so that one refusal does not cost the
  // form its other lists.
  await Promise.all(Object.values(load).map(ask => aside(ask(), undefined, '[arrival-card]获取选项失败')))
  return { lists, load }
}
export type EntryChoices = Awaited<ReturnType<typeof loadEntryLists>>
export type EntryLists = EntryChoices['lists']

/** Between which dates the form chooses */
export function entryDays(now = new Date()) {
  // Midnight at the start of today, local time, so that today itself can still be compared as a
  // whole day.
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate())
  // The last day is 31 December twenty years on: any day in 2026 gives 31/12/2046.
  return { first: new Date(1900, 0, 1), today, last: new Date(now.getFullYear() + 20, 11, 31) }
}
export type EntryDays = ReturnType<typeof entryDays>
