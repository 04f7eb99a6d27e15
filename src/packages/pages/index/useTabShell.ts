import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import { getCodeInfoByCodeApi } from '@/api/store'
import type { Id } from '@/api/wire'
import { takeTngOrder } from '@/common/pay/tng-return'
import { usePage } from '@/platform/page-hooks'
import { type PageQuery, parseUrl } from '@/platform/pages'
import { globalData } from '@/state'
import { navPage, pageUrl } from '@/utils/route'
import { getTangshiCacheInfoData } from '@/utils/user-cache'
import { tableCodeOf } from './deep-links'
import { deliveryTypeOf, findNearestBranch, storeTabParameters, type Table } from './store-tab'
import { OPERATIONS, type TabContent } from './tab-contents'
import { loadTabs, rememberedTabs, type TabKind, tabKinds } from './tabs'

interface Visit {
  table?: Table
  deliveryType?: Id
}

/** Beyond it (px) the bar offers the way back to the top. */
const TOP_THRESHOLD = 300

const tablePage = ({ sid, table_id }: Table) => pageUrl('/store-page/tangshi/index', { sid, table_id })

/** The tabs of the entry page: which stand, which one shows, and what their contents hear. */
export function useTabShell() {
  const page = usePage()
  const tabs = shallowRef(rememberedTabs())
  // The first tab is the home in every list, so it need not wait for one.
  const kinds = computed<(TabKind | null)[]>(() =>
    tabs.value.items.length ? tabKinds(tabs.value) : ['home'],
  )
  const current = ref(0)
  const opened = reactive(new Set<string>())
  const isHomeScrolled = ref(false)
  const contents = new Map<string, { content: TabContent; scroller: HTMLElement }>()
  let nearestBranch: Id = 0
  let visit: Visit = {}

  const keyAt = (position: number) => kinds.value[position] ?? `empty-${position}`
  /** A tab's content is made when the tab is first chosen, and kept. */
  const panes = computed(() =>
    kinds.value
      .map((kind, position) => ({ key: keyAt(position), kind, position }))
      .filter(({ key }) => opened.has(key)),
  )

  const contentOf = (kind: TabKind | null | undefined) => (kind ? contents.get(kind)?.content : undefined)

  function showCurrent() {
    const kind = kinds.value[current.value]
    const content = contentOf(kind)
    if (!kind || !content) return
    const { status, sid, tableId } = getTangshiCacheInfoData()
    if (kind === 'home' && status) return navPage(tablePage({ sid, table_id: tableId }), 'reLaunch')
    const path = tabs.value.items[current.value]?.path
    const store =
      kind === 'store' ? storeTabParameters(path, { ...visit, nearestId: nearestBranch }) : undefined
    content[OPERATIONS[kind].show]?.(store)
  }

  function open(position: number, next: Visit = {}) {
    const left = kinds.value[current.value]
    visit = next
    current.value = position
    opened.add(keyAt(position))
    if (left === 'tray' && kinds.value[position] !== 'tray') contentOf('tray')?.handleUnShow?.()
    // A content that is only now being made reports by itself.
    if (contents.has(keyAt(position))) nextTick(showCurrent)
  }

  function handleContentReady(key: string, content: TabContent, scroller: HTMLElement) {
    contents.set(key, { content, scroller })
    if (page.shown && key === keyAt(current.value)) showCurrent()
  }

  async function refreshTabs() {
    const loaded = await loadTabs(tabs.value)
    const shown = kinds.value[current.value] ?? null
    tabs.value = loaded
    // The user stays with what is open, wherever the new list has it.
    if (kinds.value[current.value] !== shown) {
      const position = shown ? kinds.value.indexOf(shown) : -1
      if (position === -1) open(0)
      else current.value = position
    }
    const storeTab = tabs.value.items[kinds.value.indexOf('store')]
    if (!storeTab?.path) return
    findNearestBranch(storeTab.path)
      .then(branch => {
        nearestBranch = branch || nearestBranch
      })
      .catch(error => console.warn('[index]获取附近门店失败', error))
  }

  async function findTable(q?: string) {
    const code = tableCodeOf(q)
    if (!code) return undefined
    return getCodeInfoByCodeApi(code).catch(error => {
      console.error('[index]桌码无法识别', error)
      return undefined
    })
  }

  /** The tab that the address asks for; the first one when there is no such tab. */
  function positionOf({ index, navType }: PageQuery) {
    const position = navType === 'order' ? kinds.value.indexOf('order') : Number(index ?? 0)
    return kinds.value[position] === undefined ? 0 : position
  }

  async function start(query: PageQuery) {
    const loading = refreshTabs()
    const asksForTab = Boolean(query.index || query.navType || query.q)
    if (!asksForTab) return open(0)
    const [table] = await Promise.all([findTable(query.q), tabs.value.items.length ? undefined : loading])
    // The user may have chosen a tab meanwhile.
    if (opened.size) return
    const store = kinds.value.indexOf('store')
    if (table && store !== -1) return open(store, { table })
    open(positionOf(query))
    if (table) navPage(tablePage(table))
  }

  function handleReturn() {
    // Coming back from the wallet proves no payment: the orders are asked for their state.
    if (takeTngOrder()) contentOf('order')?.handleRefreshDataEvent?.()
    if (globalData.isChangeAddress) {
      globalData.isChangeAddress = false
      opened.clear()
      for (const key of contents.keys()) if (key !== 'home') contents.delete(key)
      refreshTabs()
      open(0)
      scrollTo('home', 0)
    } else showCurrent()
  }

  /** A link of the home that belongs to the single-store tab. */
  function handoffTabbar(link: string) {
    const { path } = parseUrl(link)
    const position = tabs.value.items.findIndex(item =>
      [path, 'store-page/product-showcase/template-1'].includes(parseUrl(item.path ?? '').path),
    )
    if (position !== -1) open(position, { deliveryType: deliveryTypeOf(link) })
  }

  function handleScroll(kind: TabKind | null, scrollTop: number) {
    if (kind === 'home') isHomeScrolled.value = scrollTop > TOP_THRESHOLD
    const operation = kind && OPERATIONS[kind].scroll
    if (operation) contentOf(kind)?.[operation]?.({ scrollTop })
  }

  function handleBottom(kind: TabKind | null) {
    const operation = kind && OPERATIONS[kind].bottom
    if (operation) contentOf(kind)?.[operation]?.()
  }

  const refreshOf = (kind: TabKind | null) => {
    const operation = kind && OPERATIONS[kind].refresh
    return operation ? async () => contentOf(kind)?.[operation]?.() : undefined
  }

  const scrollTo = (kind: TabKind, top: number) => contents.get(kind)?.scroller.scrollTo({ top })

  function restartHome() {
    if (!isHomeScrolled.value || kinds.value[current.value] !== 'home') return
    scrollTo('home', 0)
    contentOf('home')?.refreshPageData?.()
  }

  return {
    tabs,
    current,
    panes,
    isHomeScrolled,
    start,
    open,
    handleReturn,
    handleContentReady,
    handoffTabbar,
    handleScroll,
    handleBottom,
    refreshOf,
    scrollTo,
    restartHome,
  }
}
