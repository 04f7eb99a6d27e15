import type { Hono } from 'hono'
import type { Area } from '../../kit/area'
import {
  avatar,
  type BannerText,
  backdrop,
  banner,
  brandLogo,
  cover,
  goodsPicture,
  gridIcon,
  hero,
  licence,
  noticeBar,
  poster,
  storefront,
  storeLogo,
} from '../../kit/pictures/art'
import { fixedPicture } from './fixed'
import { BANNERS, WELCOME } from './named'
import { qrCode } from './qr'

const HOUR = 3600
const DRAWN: Record<string, (icon: string, hue: number) => string> = {
  goods: goodsPicture,
  stores: storeLogo,
  storefronts: storefront,
  icons: gridIcon,
  covers: cover,
  avatars: avatar,
  codes: qrCode,
}
const PROMOTIONS: Record<string, (text: BannerText) => string> = {
  banners: text => banner(text),
  heroes: hero,
  posters: poster,
}
const BRAND: Record<string, () => string> = { logo: brandLogo, notice: noticeBar, licence }

/** Every picture is drawn when it is asked for, from its name alone. */
function pictures(app: Hono) {
  app.get('/static/:kind/:file', context => {
    const { kind } = context.req.param()
    const [name = ''] = context.req.param('file').split('.')
    const [, icon = name, hue = '36'] = /^(.+)-(-?\d+)$/.exec(name) ?? []
    const promotion = PROMOTIONS[kind]
    const svg =
      kind === 'backdrops'
        ? backdrop(Number(name))
        : promotion
          ? promotion(BANNERS[name] ?? WELCOME)
          : (DRAWN[kind]?.(icon, Number(hue)) ?? BRAND[name]?.())
    return svg ? context.body(svg, 200, headers) : context.notFound()
  })
  // The pictures that pages name themselves.
  app.get('/static/api/images/*', context => context.body(fixedPicture(context.req.path), 200, headers))
  app.get('/static/福袋背景图/card/*', context => context.body(gridIcon('credit-card', 40), 200, headers))
  app.get('/uploads/images/*', context => context.body(fixedPicture(context.req.path), 200, headers))
}

export const headers = {
  'Content-Type': 'image/svg+xml',
  'Cache-Control': `public, max-age=${HOUR}`,
  // The app on a phone draws some of them into a picture of its own.
  'Access-Control-Allow-Origin': '*',
}

export const picturesArea: Area = { web: pictures }
