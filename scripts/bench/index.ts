// How fast the production build feels, each measure beside the same steps on a bare Vue page.
import { spawn } from 'node:child_process'
import { type Browser, chromium, type Page } from '@playwright/test'
import vue from '@vitejs/plugin-vue'
import { build, preview } from 'vite'

const RUNS = 5
/** The development server's store with 500 goods */
const BIG_MENU_STORE = 10
const MEASURES = {
  start: '启动到第一张商家卡',
  menu: '点商家到第一行菜单',
  plus: '点 + 到新数量',
  frame: '滚动 500 个商品时最长一帧',
} as const
type Times = Record<keyof typeof MEASURES, number>

/** Milliseconds from a tap on one element until another shows; both are looked up inside the page. */
const tapUntil = (page: Page, tapped: string, awaited: string, text = '') =>
  page.evaluate(
    ([tapped, awaited, text]) =>
      new Promise<number>((resolve, reject) => {
        const top = document.querySelector('.page:not([inert])') ?? document
        const element = top.querySelector<HTMLElement>(tapped)
        if (!element) return reject(new Error(`nothing to tap: ${tapped}`))
        const begin = performance.now()
        element.click()
        const look = () => {
          const place = document.querySelector('.page:not([inert])') ?? document
          const found = [...place.querySelectorAll(awaited)].some(({ textContent }) =>
            textContent?.includes(text),
          )
          if (found) resolve(performance.now() - begin)
          else requestAnimationFrame(look)
        }
        requestAnimationFrame(look)
      }),
    [tapped, awaited, text] as const,
  )

/** Milliseconds from the start of the navigation until an element shows. */
async function openUntil(page: Page, address: string, awaited: string) {
  await page.goto(address, { waitUntil: 'commit' })
  const shown = await page.waitForFunction(
    selector => document.querySelector(selector) && performance.now(),
    awaited,
    { polling: 'raf' },
  )
  return Number(await shown.jsonValue())
}

/** The longest frame while a list is scrolled from top to bottom, as long as it grows. */
const scrollThrough = (page: Page, scroller: string) =>
  page.evaluate(
    selector =>
      new Promise<number>((resolve, reject) => {
        const list = document.querySelector(selector)
        if (!list) return reject(new Error(`nothing scrolls: ${selector}`))
        let last = performance.now()
        let longest = 0
        let waited = 0
        const frame = () => {
          const now = performance.now()
          longest = Math.max(longest, now - last)
          last = now
          const before = list.scrollTop
          list.scrollTop += 120
          waited = list.scrollTop === before ? waited + 1 : 0
          if (waited < 60) requestAnimationFrame(frame)
          else resolve(longest)
        }
        requestAnimationFrame(frame)
      }),
    scroller,
  )

async function login() {
  const answer = await fetch(`${APP}/api/user.member.account/accountLogin`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ mobile: '0123456789', password: 'velnora123' }),
  })
  const { data } = await answer.json()
  return JSON.stringify({ data: data.token, expire: -1 })
}

async function newPage(browser: Browser, storage: Record<string, string>) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    geolocation: { latitude: 3.1478, longitude: 101.7137 },
    permissions: ['geolocation'],
  })
  await context.addInitScript(entries => {
    for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value)
  }, storage)
  // The runner names functions by this helper, which the page lacks.
  await context.addInitScript({ content: 'globalThis.__name = value => value' })
  return context.newPage()
}

async function measureApp(browser: Browser): Promise<Times> {
  await fetch(`${APP}/dev/reset`, { method: 'POST' })
  const page = await newPage(browser, { firstLogin: 'true', sv_token: await login() })
  const start = await openUntil(page, APP, '.store-card')
  // What follows the first card is fetched ahead by then, as for a user who looks at it.
  await page.waitForTimeout(1500)
  const menu = await tapUntil(page, '.store-card', '.goods')

  await openUntil(page, `${APP}/#/store-page/product-showcase/template-1?sid=${BIG_MENU_STORE}`, '.goods')
  await page.reload()
  await page.waitForSelector('.controls__plus')
  await page.waitForTimeout(1000)
  const plus = await tapUntil(page, '.controls__plus', '.controls__count', '1')
  const frame = await scrollThrough(page, '.page:not([inert]) .page__scroller')
  await page.context().close()
  return { start, menu, plus, frame }
}

async function measureBare(browser: Browser, address: string): Promise<Times> {
  const page = await newPage(browser, {})
  const start = await openUntil(page, address, '#store')
  const menu = await tapUntil(page, '#store', '.row')
  const plus = await tapUntil(page, '#plus', '#count', '1')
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
  for await (const text of server.stdout ?? []) {
    const [address] = /http:\S+/.exec(String(text)) ?? []
    if (address) return { server, address }
  }
  throw new Error('the development server does not start')
}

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
const { server, address: APP } = await serveApp()
const bareAddress = `${barePage.resolvedUrls?.local[0]}bare.html`
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH })

try {
  const app: Times[] = []
  const bases: Times[] = []
  for (let run = 0; run < RUNS; run++) {
    app.push(await measureApp(browser))
    bases.push(await measureBare(browser, bareAddress))
  }
  const median = (times: Times[], name: keyof Times) =>
    Math.round(times.map(time => time[name]).sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0)
  console.log(`| ms, median of ${RUNS} | Velnora | bare Vue |\n| --- | --- | --- |`)
  for (const name of ['start', 'menu', 'plus', 'frame'] as const)
    console.log(`| ${MEASURES[name]} | ${median(app, name)} | ${median(bases, name)} |`)
} finally {
  await browser.close()
  await barePage.close()
  server.kill()
}
