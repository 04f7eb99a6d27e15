/*
 * Drives the shell from start to a later change and checks which tab is open and whose table is
 * kept. The API modules are mocked and the home's component is an empty object, so only the
 * shell's state is exercised. Each test fills the menu cache before useTabShell runs, because the
 * shell reads the remembered tabs once, while it is being set up.
 */
import { expect, it, vi } from 'vitest'
import { getBottomTabbarDataApi } from '@/api/home'
import { getCodeInfoByCodeApi } from '@/api/store'
import { noteTableUse } from '@/common/cart/table-visit'
import { globalData } from '@/state'
import { setCache } from '@/utils/cache'
import { useTabShell } from './useTabShell'

vi.mock('@/api/home')
vi.mock('@/api/store')
vi.mock('@/platform/page-hooks', () => ({ usePage: () => ({ shown: true }) }))
vi.mock('./components/home/HomeTab.vue', () => ({ default: {} }))

const menu = (paths: string[]) => ({
  isTabbarDiy: 1,
  color: '',
  selectedColor: '',
  data: paths.map((path, id) => ({ id, text: '', path, iconPath: 'home', selectedIconPath: 'home' })),
})
const HOME = '/pages/index/index'
const ORDER = '/pages/order/order'
const CART = '/cart-page/cart/index'

// Both cases open place 1, which is "order" in the cached menu. The first new list has "order" at
// 2, so the position moves there; the second has none, so the shell opens 0.
it.each([
  ['follows the open tab to its new place', [HOME, CART, ORDER, HOME], 2, 'order'],
  ['returns to the home when the open tab is gone', [HOME, CART, HOME], 0, 'home'],
])('%s when the operators have changed the tabs', async (_, paths, position, kind) => {
  setCache('sv_tabbar-menu', menu([HOME, ORDER, HOME]))
  // Holds back the server's answer until the test calls it. With cached tabs start does not wait
  // for the request, so the old place can be checked before the new menu arrives.
  let answer = () => {}
  vi.mocked(getBottomTabbarDataApi).mockReturnValue(
    new Promise(resolve => {
      answer = () => resolve({ menu: { data: menu(paths) } })
    }),
  )
  const shell = useTabShell()
  await shell.start({ index: '1' })
  expect(shell.current.value).toBe(1)
  answer()
  await vi.waitFor(() => expect(shell.current.value).toBe(position))
  expect(shell.panes.value.find(pane => pane.position === position)?.kind).toBe(kind)
})

// The columns are hours from scan to dish, hours from dish to return, whether an address was
// chosen, and the table expected. In the first case six hours pass since the scan, yet the table
// stays because the dish at hour three counts anew.
it.each([
  ['stays while dishes are ordered', 3, 3, false, 5],
  ['ends four hours after the last dish', 3, 4.1, false, undefined],
  ['ends when an address for a delivery is chosen', 0, 0, true, undefined],
])('a table in the store tab %s', async (_, untilDish, sinceDish, isAddressChosen, table) => {
  vi.useFakeTimers()
  const wait = (hours: number) => vi.setSystemTime(Date.now() + hours * 3_600_000)
  vi.mocked(getCodeInfoByCodeApi).mockResolvedValue({ sid: 7, table_id: 5 })
  // Never settles, so the cached menu with the store at place 1 stays in force for the whole test.
  vi.mocked(getBottomTabbarDataApi).mockReturnValue(new Promise(() => {}))
  setCache('sv_tabbar-menu', menu([HOME, '/store-page/product-showcase/template-1?sid=7', HOME]))
  const shell = useTabShell()
  await shell.start({ q: 'https://example.com/?code=abc' })
  expect(shell.storeParameters.value.table_id).toBe(5)
  wait(untilDish)
  noteTableUse('7')
  wait(sinceDish)
  globalData.isChangeAddress = isAddressChosen
  shell.handleReturn()
  // Without a table the parameters carry an empty string, which is turned into undefined to match
  // the column.
  expect(shell.storeParameters.value.table_id || undefined).toBe(table)
  vi.useRealTimers()
})
