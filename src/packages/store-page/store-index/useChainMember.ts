import { ref } from 'vue'
import { type ChainBranch, getBgimages, getinfoData, getStorCity } from '@/api/store/member'
import type { Id } from '@/api/wire'
import { usePageData } from '@/base/usePageData'
import { usePagedList } from '@/base/usePagedList'
import { cityAt } from '@/common/address/city'
import { appEvents } from '@/common/events'
import { CHAIN_CITY } from '@/config'
import { onUnload, usePageQuery } from '@/platform/page-hooks'
import { navPage } from '@/utils/route'
import { getLocationInfoFromCache } from '@/utils/user-cache'

/** The user's membership at a chain's store, and the chain's other stores to change to. */
export function useChainMember() {
  const sid = ref<Id>(usePageQuery().sid ?? '')

  const home = usePageData(
    async () => {
      const store = { sid: sid.value }
      const [member, pictures] = await Promise.all([
        getinfoData(store),
        getBgimages(store).catch(error => console.warn('[store-index]获取背景图失败', error)),
      ])
      return { ...member, pictures: pictures || undefined }
    },
    { log: '[store-index]获取会员信息失败' },
  )

  const city = ref('')
  const keywords = ref('')
  /** 0: nearby branches, 1: favourites */
  const tablsIndex = ref(0)
  const showStors = ref(false)

  async function locate() {
    try {
      const name = await cityAt(getLocationInfoFromCache())
      city.value ||= name || CHAIN_CITY
    } catch (error) {
      console.warn('[store-index]获取城市失败', error)
    }
  }
  const located = locate()

  const branches = usePagedList<ChainBranch>({
    key: ({ id }) => id,
    async load(pindex, psize) {
      await located
      return getStorCity({
        city: city.value,
        keywords: keywords.value,
        is_favorite: tablsIndex.value === 1,
        pindex,
        psize,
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
    sid.value = id
    home.load()
  }
  function openCities() {
    showStors.value = false
    navPage('/cinema-page/cityList')
  }
  onUnload(
    appEvents.on('city', ({ cityName }) => {
      city.value = cityName
      openBranches()
    }),
  )

  return {
    sid,
    home,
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
