import { Hono } from 'hono'
import { Api, Refusal } from './api'
import { payRefunds } from './orders'
import { Platform, type PlatformOptions } from './platform'
import { accountRoutes } from './routes/account'
import { addressRoutes } from './routes/address'
import { bargainRoutes } from './routes/bargain'
import { cartRoutes } from './routes/cart'
import { checkoutRoutes } from './routes/checkout'
import { couponRoutes } from './routes/coupons'
import { devRoutes } from './routes/dev'
import { devPayRoutes } from './routes/dev-pay'
import { discountCardRoutes } from './routes/discount-cards'
import { favouriteRoutes } from './routes/favourite'
import { flashSaleRoutes } from './routes/flash-sale'
import { helpRoutes } from './routes/help'
import { homeRoutes } from './routes/home'
import { mapRoutes } from './routes/map'
import { memberRoutes } from './routes/member'
import { menuRoutes } from './routes/menu'
import { orderRoutes } from './routes/orders'
import { pageRoutes } from './routes/pages'
import { payRoutes } from './routes/pay'
import { pictureRoutes } from './routes/pictures'
import { reviewRoutes } from './routes/reviews'
import { storeRoutes } from './routes/store'
import { storeListRoutes } from './routes/store-list'
import { tableRoutes } from './routes/table'
import { tenantRoutes } from './routes/tenant'
import { uploadRoutes } from './routes/upload'

const CALLS = [
  tenantRoutes,
  homeRoutes,
  storeListRoutes,
  storeRoutes,
  menuRoutes,
  cartRoutes,
  checkoutRoutes,
  tableRoutes,
  payRoutes,
  orderRoutes,
  reviewRoutes,
  couponRoutes,
  discountCardRoutes,
  bargainRoutes,
  flashSaleRoutes,
  favouriteRoutes,
  accountRoutes,
  memberRoutes,
  addressRoutes,
  mapRoutes,
  helpRoutes,
]

/** One independent platform server. In process, `app.request(...)` calls it without a port. */
export function createPlatform(options: PlatformOptions = {}) {
  const platform = new Platform(options)
  const app = new Hono()
  const api = new Api(app, platform)
  app.use('/api/*', async (_, next) => {
    payRefunds(platform)
    await next()
  })
  for (const register of CALLS) register(api, platform)
  uploadRoutes(app, platform)
  pictureRoutes(app)
  pageRoutes(app)
  devRoutes(app, platform)
  devPayRoutes(app, platform)

  app.notFound(context => {
    platform.log(`There is no ${context.req.method} ${context.req.path} yet`)
    return context.json({ code: 0, msg: '接口不存在' }, 404)
  })
  app.onError((error, context) => {
    if (error instanceof Refusal) return context.json({ code: 0, msg: error.message })
    console.error(`[${context.req.path}]`, error)
    return context.json({ code: 0, msg: '服务器繁忙，请稍后再试' }, 500)
  })
  return Object.assign(platform, { app })
}
