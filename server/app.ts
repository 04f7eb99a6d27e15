/*
 * Builds one platform server: a Platform holds the state, a Hono app answers over it, and the
 * areas in AREAS contribute calls, web routes, seed data and catch-up work. The middleware for
 * /api comes first, then the areas' routes and the reset, then the duplicate check, and seeding
 * comes last.
 */
import { Hono } from 'hono'
import { AREAS } from './areas'
import { settings } from './areas/dev/settings'
import { Api, Refusal } from './kit/api'
import { inOtherWords } from './kit/dialect'
import { Platform, type PlatformOptions } from './kit/platform'

/** One independent platform server. In process, `app.request(...)` calls it without a port. */
export function createPlatform(options: PlatformOptions = {}) {
  const platform = new Platform(options)
  const app = new Hono()
  const api = new Api(app, platform)
  const seed = () => {
    for (const area of AREAS) area.seed?.(platform)
  }

  // Hono runs handlers in the order they were registered, so this has to stand before the areas'
  // routes. Catch-up work runs ahead of the call, which then sees state that is up to date.
  app.use('/api/*', async (context, next) => {
    for (const area of AREAS) area.catchUp?.(platform)
    await next()
    if (settings(platform).dialect) context.res = await inOtherWords(context.res)
  })
  for (const area of AREAS) {
    area.calls?.(api, platform)
    area.web?.(app, platform)
  }
  app.post('/dev/reset', context => {
    platform.forget()
    seed()
    return context.json({})
  })
  refuseDuplicates(app)

  app.notFound(context => {
    platform.log(`There is no ${context.req.method} ${context.req.path} yet`)
    return context.json({ code: 0, msg: '接口不存在' }, 404)
  })
  app.onError((error, context) => {
    // A Refusal is an ordinary answer with status 200 and its own code; other errors are logged
    // and become a 500.
    if (error instanceof Refusal) return context.json({ code: error.code, msg: error.message })
    console.error(`[${context.req.path}]`, error)
    return context.json({ code: 0, msg: '服务器繁忙，请稍后再试' }, 500)
  })
  seed()
  return Object.assign(platform, { app })
}

/** Of two answers to one path only the first would ever be given. */
function refuseDuplicates({ routes }: Hono) {
  const paths = routes.map(({ method, path }) => `${method} ${path}`)
  // indexOf gives the first place of a path, so for GET /a, POST /a, GET /a the last one has place
  // 2 but index 0 and is reported.
  const twice = paths.find((path, place) => paths.indexOf(path) < place)
  if (twice) throw new Error(`${twice} is registered twice`)
}
