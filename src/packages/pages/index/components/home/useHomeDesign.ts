import { computed, ref, shallowRef } from 'vue'
import {
  type DiyPage,
  getDIYPageDataApi,
  getIndexSearchStyleInfoApi,
  type IndexSearchStyle,
} from '@/api/home'
import { getInternationalDefaultSet } from '@/api/home/uniacid'
import { configOf, parseBlocks } from '@/components/diy/blocks'
import { rowOf } from '@/components/diy/catalogue'
import { isText, maybe, numberOf, recordOf } from '@/platform/shape'
import { updateCurrencyUnit } from '@/state'
import { getCache, setCache } from '@/utils/cache'
import { toTopBanner } from './top-banner'

interface HomeRecord {
  page?: string
  search?: IndexSearchStyle
}
const isHomeRecord = recordOf<HomeRecord>({
  page: maybe(isText),
  search: maybe(recordOf<IndexSearchStyle>({})),
})
const RECORD_KEY = 'sv_home-design'
/** An earlier version kept the server's texts for numbers. */
const settled = (search: IndexSearchStyle): IndexSearchStyle => ({
  ...search,
  index_search_style: numberOf(search.index_search_style),
  is_positioning: numberOf(search.is_positioning),
})
const NO_SEARCH: IndexSearchStyle = { index_search_style: 0, is_positioning: 1 }

/** The home as the operators designed it; the design of the last start stands until the new one is here. */
export function useHomeDesign() {
  const remembered = getCache(RECORD_KEY, isHomeRecord)
  const pageText = shallowRef(remembered?.page)
  const search = shallowRef(remembered?.search ? settled(remembered.search) : NO_SEARCH)
  const status = ref<'loading' | 'ready' | 'failed'>(pageText.value === undefined ? 'loading' : 'ready')

  /** The last answer, with the title and the picture of a shared home */
  const page = shallowRef<DiyPage>({})
  const blocks = computed(() => parseBlocks(pageText.value))
  /** Writing takes its time: the home is drawn first. */
  const remember = () =>
    setTimeout(() => setCache(RECORD_KEY, { page: pageText.value, search: search.value }), 500)

  // Only the answer for the newest place counts.
  let lastRun = 0
  async function loadPage() {
    const run = ++lastRun
    try {
      const answer = await getDIYPageDataApi()
      if (run !== lastRun) return
      page.value = answer
      pageText.value = answer.data ?? ''
      status.value = 'ready'
      remember()
    } catch (error) {
      console.error('[home-page]获取DIY页面数据失败', error)
      if (run === lastRun && pageText.value === undefined) status.value = 'failed'
    }
  }

  /** What is the same everywhere needs no second call for another place. */
  let hasSettings = false
  async function loadSearchStyle() {
    try {
      search.value = await getIndexSearchStyleInfoApi()
      remember()
    } catch (error) {
      hasSettings = false
      console.warn('[home-page]获取搜索栏样式失败', error)
    }
  }

  async function loadCurrency() {
    try {
      updateCurrencyUnit((await getInternationalDefaultSet()).currency)
    } catch (error) {
      hasSettings = false
      console.warn('[home-page]获取货币失败', error)
    }
  }

  function load({ forPlace = false } = {}) {
    if (status.value === 'failed') status.value = 'loading'
    if (forPlace && hasSettings) return loadPage()
    hasSettings = true
    return Promise.all([loadPage(), loadSearchStyle(), loadCurrency()])
  }

  return {
    status,
    search,
    page,
    load,
    isEmpty: computed(() => !blocks.value.length),
    blocks: computed(() => blocks.value.filter(block => rowOf(block, 'home'))),
    barColors: computed(() => configOf(blocks.value, 'titleConfig')),
    topBanner: computed(() => toTopBanner(configOf(blocks.value, 'TopImageBanner'))),
    /** The settings of the store list; none when the design has no such list. */
    storeList: computed(() => {
      const config = configOf(blocks.value, 'MerchantList')
      return Number(config?.type) === 1 ? config : undefined
    }),
  }
}
