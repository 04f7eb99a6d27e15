/*
 * Answers the questions the app asks about the tenant: name and logo, theme, tab bar, agreements
 * and message templates. Nearly everything is constant; the development settings pick the theme,
 * the layout of the personal page and the tabs. Those settings are read inside the handlers, so a
 * change shows with the next call. Tabs are built once as shared constants, apart from the one
 * that leads to a chosen store.
 */
import type { MallConfig, TabbarMenu } from '@/api/home'
import type { TenantInfo } from '@/api/home/uniacid'
import type { MessageTemplates } from '@/api/template'
import type { Api } from '../../kit/api'
import type { Area } from '../../kit/area'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { agreements } from './agreements'

/**
 * Split at spaces only, so a kind with a slash such as 电商/接龙 stays one entry; a kind with a space
 * in its name would break in two.
 */
const ORDER_KINDS =
  '外卖 签证 租车 手机充值 地陪 跑腿 接送机 洗猫 家政 积分商城 当面付 电商/接龙 电影票 自助餐'.split(' ')

/**
 * The chosen state is drawn with the icon of the same name plus "-fill", so a plain tab needs an
 * icon that exists in both forms.
 */
const tab = (id: number, text: string, path: string, icon: string) => ({
  id,
  text,
  path,
  iconPath: icon,
  selectedIconPath: `${icon}-fill`,
})
const HOME = tab(1, '首页', '/pages/index/index', 'home')
const ORDERS = tab(2, '订单', '/pages/order/order', 'order')
const MINE = tab(3, '我的', '/pages/mine/mine', 'my')
const CART = tab(4, '购物车', '/cart-page/cart/index', 'shopping-cart')

/** Its icon is the same picture whether it is chosen or not. */
const picturedTab = (id: number, text: string, path: string, icon: string) => {
  const picture = gridIconPath(icon, 44)
  return { ...tab(id, text, path, picture), selectedIconPath: picture }
}
const CATALOGUE = picturedTab(5, '分类', '/store-page/category/category', 'card-index-dividers')
const MEMBERSHIP = picturedTab(6, '会员', '/user-info-page/becomeMember/becomeMember', 'crown')
const CANTEEN = picturedTab(8, '餐盘', '/tray-page/tray/index', 'fork-and-knife-with-plate')
const CIRCLE = picturedTab(9, '圈子', '/pages/index/pages/circle', 'speech-balloon')

/**
 * One setting carries two meanings by its sign: 7 opens store 7, and -2 opens the chain with brand
 * 2. Zero stands for no store tab, and the caller has to rule it out first.
 */
const storeTab = (store: number) => {
  const query = store > 0 ? `sid=${store}` : `system_brand_id=${-store}`
  return picturedTab(7, '点餐', `/store-page/product-showcase/template-1?${query}`, 'bento-box')
}

/** By the setting `diyTabs` */
const TABS = [
  [HOME, ORDERS, MINE],
  [HOME, ORDERS, CATALOGUE, CART, MINE],
  [HOME, ORDERS, MEMBERSHIP, CART, MINE],
  [HOME, CANTEEN, ORDERS, MINE],
  [HOME, ORDERS, CIRCLE, CART, MINE],
]

/**
 * Picked by position through the theme setting, so new themes belong at the end.
 */
const THEMES = [
  { name: 'default', theme_color: '#FFCA28', font_color: '#080808' },
  { name: 'green', theme_color: '#FFCA28', font_color: '#080808' },
  { name: 'diy', theme_color: '#111111', font_color: '#FFFFFF' },
  { name: 'diy', theme_color: '#1A3FD0', font_color: '#FFFFFF' },
  { name: 'diy', theme_color: '#FFFFFF', font_color: '#111111' },
]

/** What the app asks for when it starts: settings, theme, tabs and texts of the tenant. */
function startCalls({ open }: Api, platform: Platform) {
  open.get('api/user.home.home/getMallConfig', ({ origin }): MallConfig => {
    const logo = `${origin}/static/brand/logo.svg`
    return {
      title: 'Velnora',
      logo,
      user_address_auth_min: 30,
      version: 1,
      default_sid: '',
      loading_logo: logo,
      order_filter: ORDER_KINDS,
      mine_page_layout: settings(platform).mineLayout || 1,
      ios_audit: 0,
    }
  })

  open.get('api/user.home.home/getUniacidInfo', ({ origin }): TenantInfo => {
    const logo = `${origin}/static/brand/logo.svg`
    return {
      name: 'Velnora',
      logo,
      login_logo: logo,
      is_refund: 1,
      user_mobile_auth: 0,
      is_message: 0,
      is_wechat_login: 1,
    }
  })

  // A setting beyond the list falls back to the first theme, so the app always gets colours.
  open.get('api/user.home.Home/getThemeStyle', () => THEMES[settings(platform).theme] ?? THEMES[0])
  open.get('api/user.home.home/getInternationalDefaultSet', () => ({ currency: 'RM' }))
  open.get('api/user.home.home/getAuthButtons', () => ({ show_in_mine: 0 }))
  open.get('api/user.home.home/getCopyRight', () => ({
    copyright: '© Velnora 一站式生活综合服务平台',
    title: 'Velnora',
  }))
  // An unknown name gives empty text, not a refusal.
  open.post('api/text/getAgreement', ({ input }) => ({ value: agreements[input.text('name')] ?? '' }))
  open.post('api/user.home.home/kefu', ({ origin }) => ({ service_url: `${origin}/api/service` }))
  open.get(
    'api/system.template.WxTemplate/templateList',
    (): MessageTemplates => ({
      order: { delivery_assign: 'order-rider', cancel: 'order-cancelled', end: 'order-done' },
      tangshi: { pay: 'table-paid', end: 'table-done', pickup_notice: 'table-ready' },
    }),
  )

  open.get('api/user.system.diypageMenu/defaultMenu', (): { menu: { data: TabbarMenu } } => {
    // Renamed to store because storeTab is also the function that is called on the next line;
    // under its own name the number would hide it.
    const { diyTabs, storeTab: store } = settings(platform)
    // A store tab takes precedence over the chosen set of tabs, and a set that doesn't exist falls
    // back to the three basic ones.
    const data = store ? [HOME, storeTab(store), ORDERS, MINE] : (TABS[diyTabs] ?? [HOME, ORDERS, MINE])
    // isTabbarDiy is 0 only when both settings are 0, which is the case of the plain home, orders
    // and mine tabs.
    return {
      menu: {
        data: { isTabbarDiy: store || diyTabs ? 1 : 0, color: '#8A8A8A', selectedColor: '#151515', data },
      },
    }
  })
}

export const tenantArea: Area = { calls: startCalls }
