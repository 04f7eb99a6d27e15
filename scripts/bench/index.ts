// How fast the production build feels, each measure beside the same steps on a bare Vue page.
import { spawn } from 'node:child_process'
import { type Browser, chromium } from '@playwright/test'
import vue from '@vitejs/plugin-vue'
import { build, preview } from 'vite'
import { memoryAfter } from './memory'
import { moveUntil, openUntil, scrollThrough, tapUntil } from './steps'

/**
 * An even number would leave no single middle time for the median.
 */
const RUNS = 5
/** The development server's store with 500 goods */
const BIG_MENU_STORE = 10
const LONG_LIST = 200
/** What is measured, and the step of the bare page that does the least of it */
const MEASURES = {
  start: ['启动到第一张商家卡', 'start'],
  menu: ['点商家到第一行菜单', 'menu'],
  plus: ['点 + 到新数量', 'plus'],
  frame: ['滚动 500 个商品时最长一帧', 'frame'],
  stores: [`${LONG_LIST} 家商家：启动到第一张卡`, 'start'],
  storesFrame: [`滚动 ${LONG_LIST} 家商家时最长一帧`, 'frame'],
  orders: ['打开订单中心到第一张订单', 'menu'],
  circle: ['打开圈子到第一条动态', 'menu'],
  circleFrame: ['滚动圈子时最长一帧', 'frame'],
  seats: ['点场次到座位图', 'menu'],
  seat: ['点座位到选中', 'plus'],
} as const
/**
 * The second entry of each row in MEASURES must be one of these keys, because the report picks the
 * bare time by it.
 */
type BareTimes = Record<'start' | 'menu' | 'plus' | 'frame', number>
type Times = Record<keyof typeof MEASURES, number>

/**
 * Returns the JSON text that newUser stores unchanged under `sv_token`, not the bare token.
 */
async function login() {
  const answer = await fetch(`${APP}/api/user.member.account/accountLogin`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ mobile: '0123456789', password: 'velnora123' }),
  })
  const { data } = await answer.json()
  return JSON.stringify({ data: data.token, expire: -1 })
}

/**
 * A context of its own lets each page start without the storage and cache of earlier runs. The
 * caller closes the context, not just the page.
 */
async function newPage(browser: Browser, storage: Record<string, string>) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    geolocation: { latitude: 3.1478, longitude: 101.7137 },
    permissions: ['geolocation'],
  })
  // Init scripts run before the page's own scripts and again on every load, so the app finds these
  // entries at its first start and after a reload.
  await context.addInitScript(entries => {
    for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value)
  }, storage)
  // The runner names functions by this helper, which the page lacks.
  await context.addInitScript({ content: 'globalThis.__name = value => value' })
  return context.newPage()
}

async function post(path: string, data: object = {}) {
  const { ok } = await fetch(`${APP}/dev/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(data),
  })
  // fetch also resolves for answers such as 404 or 500. Unchecked, a setting that was never made
  // would still yield believable times.
  if (!ok) throw new Error(`the development server refuses ${path}`)
}

const newUser = async (browser: Browser) => newPage(browser, { firstLogin: 'true', sv_token: await login() })

async function measureOrdering(browser: Browser) {
  const page = await newUser(browser)
  const start = await openUntil(page, APP, '.store-card')
  // What follows the first card is fetched ahead by then, as for a user who looks at it.
  await page.waitForTimeout(1500)
  const menu = await tapUntil(page, '.store-card', '.goods')

  // Only the hash differs from the open page, so this moves within the running document, and the
  // returned time, counted from the first load, is dropped. The reload then starts the app at this
  // address.
  await openUntil(page, `${APP}/#/store-page/product-showcase/template-1?sid=${BIG_MENU_STORE}`, '.goods')
  await page.reload()
  await page.waitForSelector('.controls__plus')
  await page.waitForTimeout(1000)
  const plus = await tapUntil(page, '.controls__plus', '.controls__count', '1')
  const frame = await scrollThrough(page)
  await page.context().close()
  return { start, menu, plus, frame }
}

async function measureLists(browser: Browser) {
  await post('settings', { storesAround: LONG_LIST })
  const page = await newUser(browser)
  const stores = await openUntil(page, APP, '.store-card')
  await page.waitForTimeout(1500)
  const storesFrame = await scrollThrough(page)
  // From here the app is already running: moveUntil only changes the hash, so orders and circle
  // contain no start-up time, unlike stores.
  const orders = await moveUntil(page, 'system-page/order/index', '.order')
  const circle = await moveUntil(page, 'pages/index/pages/circle', '.post')
  await page.waitForTimeout(1000)
  const circleFrame = await scrollThrough(page)
  await page.context().close()
  return { stores, storesFrame, orders, circle, circleFrame }
}

async function measureCinema(browser: Browser) {
  const page = await newUser(browser)
  // A locator is looked up anew at each use, so this means whichever page is not inert at that
  // moment, even after a tap has opened another.
  const top = page.locator('.page:not([inert])')
  await page.goto(`${APP}/#/cinema-page/index`)
  await top.getByRole('button', { name: /深夜列车/ }).tap()
  await top.getByRole('button', { name: /GSC 谷中城美佳广场/ }).tap()
  // Today's shows may be over.
  await top.getByRole('navigation', { name: '日期' }).getByRole('button').nth(1).tap()
  // tapUntil does not wait for its target but fails at once without one, so the shows of the
  // chosen day must stand by then.
  await page.waitForTimeout(500)
  const seats = await tapUntil(page, '.shows button:enabled', '.seat')
  await page.waitForTimeout(500)
  const seat = await tapUntil(page, '.seat:enabled', '.seat[aria-pressed=true]')
  await page.context().close()
  return { seats, seat }
}

/**
 * The awaits in the literal run one after another, so measureOrdering is finished before
 * measureLists changes the number of stores.
 */
async function measureApp(browser: Browser): Promise<Times> {
  await post('reset')
  return {
    ...(await measureOrdering(browser)),
    ...(await measureLists(browser)),
    ...(await measureCinema(browser)),
  }
}

/** Pages that were left must leave nothing behind but their code. */
async function measureMemory(browser: Browser) {
  await post('reset')
  const page = await newUser(browser)
  await page.goto(APP)
  // memoryAfter starts at the top of its list each time, so the second call opens the first ten
  // pages again before it reaches new ones.
  const few = await memoryAfter(page, 10)
  const many = await memoryAfter(page, 100)
  await page.context().close()
  return { few, many }
}

async function measureBare(browser: Browser, address: string): Promise<BareTimes> {
  const page = await newPage(browser, {})
  const start = await openUntil(page, address, '#store')
  // The steps build on one another: `#plus` and `#menu` exist only after this tap.
  const menu = await tapUntil(page, '#store', '.row')
  const plus = await tapUntil(page, '#plus', '#count', '1')
  // 500 rows of 100 px in a window of 844 px take about 410 frames at 120 px each; 60 frames
  // without movement then end the measure.
  const frame = await scrollThrough(page, '#menu')
  await page.context().close()
  return { start, menu, plus, frame }
}

/** A server of its own on a free port, so that nobody else's state is touched. */
async function serveApp() {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', '--dist'], {
    env: { ...process.env, PORT: '0', HOST: '127.0.0.1' },
    stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
  })
  // With port 0 the system picks the port, so the address comes from the server's output. The loop
  // runs out only when that output closes, as when the server exits early, and then the error
  // follows.
  for await (const text of server.stdout ?? []) {
    const [address] = /http:\S+/.exec(String(text)) ?? []
    if (address) return { server, address }
  }
  throw new Error('the development server does not start')
}

/**
 * Counted from the root `scripts/bench`, so it lands in the project's node_modules. Vite does not
 * empty a folder outside the root unasked, hence emptyOutDir.
 */
const outDir = '../../node_modules/.cache/bench'
const bare = {
  root: 'scripts/bench',
  configFile: false as const,
  logLevel: 'warn' as const,
  plugins: [vue()],
}
await build({
  ...bare,
  build: { outDir, emptyOutDir: true, rolldownOptions: { input: 'scripts/bench/bare.html' } },
})
const barePage = await preview({ ...bare, build: { outDir }, preview: { port: 0 } })
/**
 * The functions above read APP when called, so it must be set before the first measure runs.
 */
const { server, address: APP } = await serveApp()
const bareAddress = `${barePage.resolvedUrls?.local[0]}bare.html`
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH })

try {
  const app: Times[] = []
  const bases: BareTimes[] = []
  // App and bare page take turns, so a slow spell of the machine tends to touch both columns.
  for (let run = 0; run < RUNS; run++) {
    app.push(await measureApp(browser))
    bases.push(await measureBare(browser, bareAddress))
  }
  // Without the compare function sort would order the numbers as text. Of 210, 180, 400, 190 and
  // 205 the result is 205, so one outlier does not move it.
  const median = (times: number[]) => Math.round(times.sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0)
  console.log(`| ms, median of ${RUNS} | Velnora | bare Vue |\n| --- | --- | --- |`)
  for (const [name, [title, base]] of Object.entries(MEASURES) as [
    keyof Times,
    (typeof MEASURES)[keyof Times],
  ][])
    console.log(
      `| ${title} | ${median(app.map(times => times[name]))} | ${median(bases.map(times => times[base]))} |`,
    )

  const { few, many } = await measureMemory(browser)
  console.log('\n| 打开又关闭 | 10 个页面后 | 100 个页面后 |\n| --- | --- | --- |')
  console.log(`| 内存 MB | ${few.megabytes.toFixed(1)} | ${many.megabytes.toFixed(1)} |`)
  console.log(`| DOM 节点 / 监听器 | ${few.nodes} / ${few.listeners} | ${many.nodes} / ${many.listeners} |`)
} finally {
  // This runs after a failed measure too. The two servers would otherwise hold the process open
  // after the last table.
  await browser.close()
  await barePage.close()
  server.kill()
}
