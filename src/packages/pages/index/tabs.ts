import { getBottomTabbarDataApi, type TabbarItem, type TabbarMenu } from '@/api/home'
import { isStoreTab } from '@/components/tabbar/in-place'
import { isText, listOf, maybe, numberOf, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'

interface TabList {
  /** The tabs' paths choose their contents; otherwise the first three have fixed ones. */
  byPath: boolean
  color: string
  selectedColor: string
  items: TabbarItem[]
}

/** What a tab shows. */
export type TabKind = 'home' | 'order' | 'meal' | 'circle' | 'tray' | 'cart' | 'category' | 'store' | 'mine'

const FIXED: TabKind[] = ['home', 'order', 'mine']
const KINDS: Record<string, TabKind> = {
  '/pages/order/order': 'order',
  '/user-info-page/becomeMember/becomeMember': 'meal',
  '/pages/index/pages/circle': 'circle',
  '/tray-page/tray/index': 'tray',
  '/cart-page/cart/index': 'cart',
  '/store-page/category/category': 'category',
}
const kindOf = (path = '') => (isStoreTab(path) ? 'store' : (KINDS[path] ?? null))

/** The content of every tab; null for a tab that shows none. */
export function tabKinds({ byPath, items }: TabList): (TabKind | null)[] {
  if (!byPath) return items.map((_, position) => FIXED[position] ?? null)
  const kinds = items.map(({ path }, position) => {
    if (position === 0) return 'home'
    return position === items.length - 1 ? 'mine' : kindOf(path)
  })
  // Each content lives once: in the last tab that names it.
  return kinds.map((kind, position) => (kinds.lastIndexOf(kind) === position ? kind : null))
}

/** Before any answer: only the home. */
export const NO_TABS: TabList = { byPath: false, color: '#080808', selectedColor: '#FFB701', items: [] }

const item = (id: number, title: string, icon: string): TabbarItem => ({
  id,
  title,
  icon,
  activeIcon: `${icon}-fill`,
})
const USUAL_ITEMS = [item(1, '首页', 'home'), item(2, '订单', 'order'), item(3, '我的', 'my')]

const toTabList = ({ isTabbarDiy, color, selectedColor, data }: TabbarMenu): TabList => ({
  byPath: isTabbarDiy === 1,
  color,
  selectedColor,
  items: data.map(({ id, text, path, iconPath, selectedIconPath }) => ({
    id,
    title: text,
    path: path ?? '',
    icon: iconPath ?? '',
    activeIcon: selectedIconPath ?? '',
    selectedColor,
  })),
})

const MENU_KEY = 'sv_tabbar-menu'
const isMenu = recordOf<TabbarMenu>({
  data: listOf(
    recordOf<TabbarMenu['data'][number]>({
      path: maybe(isText),
    }),
  ),
})

/** The tabs of the last start, so that the bar stands at once. */
export function rememberedTabs(): TabList {
  const menu = getCache(MENU_KEY, isMenu)
  return menu ? toTabList({ ...menu, isTabbarDiy: numberOf(menu.isTabbarDiy) }) : NO_TABS
}

/** The server's tabs; without its answer those in use, or the usual three. */
export async function loadTabs(current: TabList): Promise<TabList> {
  try {
    const menu = (await getBottomTabbarDataApi()).menu.data
    const tabs = toTabList(menu)
    if (!tabs.items.length) throw new Error('没有导航')
    setCache(MENU_KEY, menu)
    return tabs
  } catch (error) {
    console.error('[index]获取底部导航图标数据失败', error)
    return current.items.length ? current : { ...current, items: USUAL_ITEMS }
  }
}
