import { expect, it, vi } from 'vitest'
import { getBottomTabbarDataApi } from '@/api/home'
import { setCache } from '@/utils/cache'
import { useTabShell } from './useTabShell'

vi.mock('@/api/home')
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

it.each([
  ['follows the open tab to its new place', [HOME, CART, ORDER, HOME], 2, 'order'],
  ['returns to the home when the open tab is gone', [HOME, CART, HOME], 0, 'home'],
])('%s when the operators have changed the tabs', async (_, paths, position, kind) => {
  setCache('sv_tabbar-menu', menu([HOME, ORDER, HOME]))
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
