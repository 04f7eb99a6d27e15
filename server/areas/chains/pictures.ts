/*
 * Supplies the pictures of a chain's member home: addresses for its backgrounds and navigation
 * entries, and an SVG drawn in code. homePictures names that SVG by its path, and waysPicture is
 * the handler that answers with it.
 */
import type { Context } from 'hono'
import type { ChainHomePictures } from '@/api/store/member'
import { svg } from '../../kit/pictures/art'
import { icon } from '../../kit/pictures/icons'
import { bannerPath, gridIconPath } from '../../kit/pictures/paths'
import type { Store } from '../stores/catalog'

/**
 * Navigation entries are written with the name of an icon. The map at the end swaps it for a
 * picture address, so the name itself isn't sent.
 */
export const homePictures = (store: Store, origin: string): ChainHomePictures => ({
  top_bg_image: origin + store.front,
  bg1_image: origin + bannerPath('group'),
  bg2_image: `${origin}/static/chains/ways.svg`,
  nav_detail: [
    {
      title: '在线点餐',
      icon: 'mobile-phone',
      url: `/store-page/product-showcase/template-1?sid=${store.id}`,
    },
    { title: '券码核销', icon: 'admission-tickets', url: '/order-page/write-off/index' },
    { title: '外部门店', icon: 'hamburger', url: '/store-page/linkage/linkpage' },
    { title: '我的订单', icon: 'receipt', url: '/system-page/order/index' },
  ].map(({ icon: name, ...entry }) => ({ ...entry, image: origin + gridIconPath(name, 40) })),
})

/**
 * x and y set the baseline of the title, and the note follows 36 lower: a title at 62 has its note
 * at 98. Both texts go into the markup as they are, so they mustn't contain < or &.
 */
const way = (title: string, note: string, x: number, y: number) =>
  `<text x="${x}" y="${y}" font-size="32" font-weight="700" fill="#2a2110">${title}</text>
   <text x="${x}" y="${y + 36}" font-size="20" fill="#6f5a2c">${note}</text>`

/** Three ways into a store, where the member home has its three places to tap */
const drawWays = () =>
  svg(
    690,
    340,
    `<g font-family="PingFang SC, Noto Sans CJK SC, sans-serif"><rect width="690" height="340" fill="#fff"/>
    <rect x="14" y="6" width="254" height="320" rx="20" fill="#ffe9b0"/>
    <rect x="284" y="6" width="392" height="154" rx="20" fill="#fff1d2"/>
    <rect x="284" y="172" width="392" height="154" rx="20" fill="#fde5dc"/>
    ${way('到店自取', '提前点，不排队', 38, 62)}${way('外卖点餐', '送到手边', 312, 70)}${way('团购优惠', '到店更划算', 312, 238)}
    ${icon('shopping-bags', { x: 190, y: 240, size: 130 })}${icon('motor-scooter', { x: 600, y: 84, size: 110 })}${icon('admission-tickets', { x: 600, y: 250, size: 110 })}</g>`,
  )

/**
 * The drawing depends on nothing in the request, so caches may share it between users for an hour.
 */
export const waysPicture = (context: Context) =>
  context.body(drawWays(), 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'public, max-age=3600' })
