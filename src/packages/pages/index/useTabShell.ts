import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useOwnPage } from '@/base/useOwnPage'
import { currentTable, isTableLeft, noteMeal } from '@/common/cart/table-visit'
import { type PageView, usePage } from '@/platform/page-hooks'
import { callHooks, createHooks, type PageQuery, parseUrl } from '@/platform/pages'
import { globalData } from '@/state'
import { pageUrl } from '@/utils/route'
import { clearTangshiCacheInfoData } from '@/utils/user-cache'
import { tableCodeOf } from './deep-links'
import { deliveryTypeOf, findNearestBranch, storeTabParameters, type Table } from './store-tab'
import { loadTabs, rememberedTabs, type TabKind, tabKinds } from './tabs'

interface Visit {
  table?: Table
  deliveryType?: Id
}

/** Beyond it (px) the bar offers the way back to the top. */
const TOP_THRESHOLD = 300
/** No tab is open yet: the address asks for one that is still looked up. */
const NONE = -1

const tablePage = ({ sid, table_id }: Table) => pageUrl('/store-page/tangshi/index', { sid, table_id })

/** The tabs of the entry page: which stand, which one shows, and where a link leads among them. */
export function useTabShell() {
  const { path } = usePage()
  const own = useOwnPage()
  const tabs = shallowRef(rememberedTabs())
  // The first tab is the home in every list, so it need not wait for one.
  const kinds = computed<(TabKind | null)[]>(() =>
    tabs.value.items.length ? tabKinds(tabs.value) : ['home'],
  )
  const current = ref(NONE)
  /** A tab's view is made when the tab is first chosen, and kept. */
  const views = shallowReactive(new Map<string, PageView>())
  const isHomeScrolled = ref(false)
  const nearestId = ref<Id>(0)
  const visit = shallowRef<Visit>({})

  const keyAt = (position: number) => kinds.value[position] ?? `empty-${position}`
  const panes = computed(() =>
    kinds.value.flatMap((kind, position) => {
      const view = views.get(keyAt(position))
      return view ? [{ key: keyAt(position), kind, position, view }] : []
    }),
  )
  /** What the single-store tab shows; a new record with every visit. */
  const storeParameters = computed(() =>
    storeTabParameters(tabs.value.items[kinds.value.indexOf('store')]?.path, {
      ...visit.value,
      nearestId: nearestId.value,
    }),
  )

  function createView(key: string): PageView {
    const view = { hooks: createHooks(), scroller: null, refreshing: ref(false), path }
    if (key === 'home')
      view.hooks.pageScroll.add(({ scrollTop }) => {
        isHomeScrolled.value = scrollTop > TOP_THRESHOLD
      })
    return view
  }

  function returnToTable() {
    const table = currentTable()
    if (table && kinds.value[current.value] === 'home') own.relaunch(tablePage(table))
  }

  function open(position: number, next: Visit = {}) {
    // A look at another tab leaves nobody's table; only a link to another way of eating does.
    visit.value = next.deliveryType ? next : { table: visit.value.table, ...next }
    current.value = position
    const key = keyAt(position)
    if (!views.has(key)) views.set(key, createView(key))
    returnToTable()
  }

  async function refreshTabs() {
    const loaded = await loadTabs(tabs.value)
    const shown = kinds.value[current.value] ?? null
    tabs.value = loaded
    // The user stays with what is open, wherever the new list has it.
    if (current.value !== NONE && kinds.value[current.value] !== shown) {
      const position = shown ? kinds.value.indexOf(shown) : -1
      if (position === -1) open(0)
      else current.value = position
    }
    const storeTab = tabs.value.items[kinds.value.indexOf('store')]
    if (!storeTab?.path) return
    findNearestBranch(storeTab.path)
      .then(branch => {
        nearestId.value = branch || nearestId.value
      })
      .catch(error => console.warn('[index]获取附近门店失败', error))
  }

  async function findTable(q?: string) {
    const code = tableCodeOf(q)
    if (!code) return undefined
    try {
      const { getCodeInfoByCodeApi } = await import('@/api/store')
      return await getCodeInfoByCodeApi(code)
    } catch (error) {
      tellFailure(error, '[index]桌码无法识别')
      return undefined
    }
  }

  /** The tab that the address asks for; the first one when there is no such tab. */
  function positionOf({ index, navType }: PageQuery) {
    const named = navType === 'order' || navType === 'tray' ? kinds.value.indexOf(navType) : -1
    const position = named === -1 ? Number(index ?? 0) : named
    return kinds.value[position] === undefined ? 0 : position
  }

  async function start(query: PageQuery) {
    const loading = refreshTabs()
    const asksForTab = Boolean(query.index || query.navType || query.q)
    if (!asksForTab) return open(0)
    const [table] = await Promise.all([findTable(query.q), tabs.value.items.length ? undefined : loading])
    // The user may have chosen a tab meanwhile.
    if (current.value !== NONE) return
    const store = kinds.value.indexOf('store')
    if (table) {
      // Whoever scans another table has left the one before.
      clearTangshiCacheInfoData()
      noteMeal(table.sid)
    }
    if (table && store !== -1) return open(store, { table })
    open(positionOf(query))
    if (table) own.open(tablePage(table))
  }

  function handleReturn() {
    // Who has a delivery address in mind, or comes back hours later, sits at the table no more.
    const { table } = visit.value
    if (table && (globalData.isChangeAddress || isTableLeft(table.sid))) visit.value = {}
    if (!globalData.isChangeAddress) return returnToTable()
    globalData.isChangeAddress = false
    for (const key of views.keys()) if (key !== 'home') views.delete(key)
    refreshTabs()
    open(0)
    views.get('home')?.scroller?.scrollTo({ top: 0 })
  }

  /** A link of the home that belongs to the single-store tab. */
  function handoffTabbar(link: string) {
    const { path } = parseUrl(link)
    const position = tabs.value.items.findIndex(item =>
      [path, 'store-page/product-showcase/template-1'].includes(parseUrl(item.path ?? '').path),
    )
    if (position !== -1) open(position, { deliveryType: deliveryTypeOf(link) })
  }

  function restartHome() {
    const view = views.get('home')
    if (!view || !isHomeScrolled.value || kinds.value[current.value] !== 'home') return
    view.scroller?.scrollTo({ top: 0 })
    callHooks(view, 'pullDownRefresh')
  }

  return {
    tabs,
    current,
    panes,
    isHomeScrolled,
    storeParameters,
    start,
    open,
    handleReturn,
    handoffTabbar,
    restartHome,
  }
}
