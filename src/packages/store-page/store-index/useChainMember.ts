/*
 * Loads a member's data and the pictures for the current store, and pages through the chain's
 * branches for a city, a text and a tab. Choosing a branch replaces the store id and loads the
 * member again. The branch list waits for the user's city to be looked up, and a city event
 * overrides that city and opens the list anew.
 */
import { ref, shallowRef } from 'vue'
import {
  type ChainBranch,
  type ChainHomePictures,
  getBgimages,
  getinfoData,
  getStorCity,
} from '@/api/store/member'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { usePageData } from '@/base/usePageData'
import { usePagedList } from '@/base/usePagedList'
import { cityAt } from '@/common/address/city'
import { appEvents } from '@/common/events'
import { CHAIN_CITY } from '@/config'
import { onUnload, usePageQuery } from '@/platform/page-hooks'
import { navPage } from '@/utils/route'
import { getLocationInfoFromCache } from '@/utils/user-cache'

const BRANCHES = 10

/** The user's membership at a chain's store, and the chain's other stores to change to. */
export function useChainMember() {
  const sid = ref<Id>(usePageQuery().sid ?? '')

  const pictures = shallowRef<ChainHomePictures>()
  // An answer for a store that has been left in the meantime is dropped, so it cannot overwrite
  // the pictures of the current one.
  async function loadPictures(store: Id) {
    const found = await getBgimages({ sid: store })
    if (store === sid.value) pictures.value = found
  }

  const home = usePageData(
    async () => {
      // Both requests run side by side. Failing pictures are only logged, while a failing member
      // request fails the whole load.
      const [member] = await Promise.all([
        getinfoData({ sid: sid.value }),
        aside(loadPictures(sid.value), undefined, '[store-index]获取背景图失败'),
      ])
      return member
    },
    { log: '[store-index]获取会员信息失败' },
  )

  const city = ref('')
  const keywords = ref('')
  /** 0: nearby branches, 1: favourites */
  const tablsIndex = ref(0)
  const showStors = ref(false)

  async function locate() {
    const name = await cityAt(getLocationInfoFromCache())
    // A city that the user chose during the lookup wins over the one found.
    if (city.value) return
    city.value = name || CHAIN_CITY
    // Too late for the list that waited for it
    if (branches.loaded.value) branches.restart()
  }
  // Starts during setup, before the list below exists. That works because locate touches the list
  // only after its first await.
  const located = aside(locate(), undefined, '[store-index]获取城市失败')

  const branches = usePagedList<ChainBranch>({
    // Only an empty page ends the branches.
    pageSize: 1,
    key: ({ id }) => id,
    async load(pindex) {
      await located
      // The filters are read afresh for each page, so whoever changes one must restart the list,
      // or pages of two searches would mix.
      return getStorCity({
        city: city.value,
        keywords: keywords.value,
        is_favorite: tablsIndex.value === 1,
        pindex,
        psize: BRANCHES,
      })
    },
  })

  function openBranches() {
    showStors.value = true
    branches.restart()
  }
  function search(text: string) {
    keywords.value = text
    branches.restart()
  }
  function chooseTab(index: number) {
    tablsIndex.value = index
    branches.restart()
  }
  function chooseBranch({ id }: ChainBranch) {
    showStors.value = false
    // The id has to change before the load, which reads it. The old pictures go at once instead of
    // standing until the new ones arrive.
    sid.value = id
    pictures.value = undefined
    home.load()
  }
  function openCities() {
    showStors.value = false
    navPage('/cinema-page/cityList')
  }
  // The handler sets the city before it opens the list, so the first page already asks for the new
  // one.
  onUnload(
    appEvents.on('city', ({ cityName }) => {
      city.value = cityName
      openBranches()
    }),
  )

  return {
    sid,
    home,
    pictures,
    city,
    keywords,
    tablsIndex,
    showStors,
    branches,
    openBranches,
    search,
    chooseTab,
    chooseBranch,
    openCities,
  }
}

export type ChainMemberHome = ReturnType<typeof useChainMember>
