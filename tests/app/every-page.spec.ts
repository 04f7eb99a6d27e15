import { ENTRY_PAGE, pagePaths } from '../../src/config/page-table'
import { DIALECTS, expect, type Page, speak, test } from '../test'
import { type Ask, MAIN_CALLS, PAGE_QUERIES } from './page-queries'

/** How many tests share the pages: enough to run side by side */
const SHARES = 16
/** Begin behind a printed code or after a payment on the web; the phone's own way back leads out. */
const WITHOUT_BUTTON = new Set([
  ENTRY_PAGE,
  'pages/index/pages/home',
  'store-page/tangshi/index',
  'take-outCabinets-page/take-out-cabinets/take-out-cabinets',
  'take-outCabinets-page/cabinetStatus/cabinetStatus',
  'tngRecharge/payOK',
])
/** Stands ready for links of the platform and has nothing to show yet. */
const WITHOUT_CONTENT = 'plugin-page/equityList/index'
const FAULTY_TEXT = /undefined|\bNaN\b|\[object|\bnull\b|参数错误|缺少必要参数|为空, 请检查/

/** What moves by itself between two looks */
const TIME = /\d+:\d\d(:\d\d)?|\(\d+s\)|\d+(\.\d+)?\s*(秒|分钟前)/g
/** Pages show many amounts as the server writes them: 7.50 in one dialect is 7.5 in the other. */
const DECIMALS = /\d+\.\d+/g
/** Show stores by chance, or messages that the first look has read */
const NEVER_TWICE_THE_SAME = new Set([ENTRY_PAGE, 'pages/index/pages/home', 'circle-page/news/index'])

/** So many looks show the same when nothing more comes: a long menu rests between its parts. */
const QUIET = 3

const START = '/#/system-page/agreement/index?name=member:privacy_policy'
const topOf = (page: Page) => page.locator('.page:not([inert])')

/** Opens the app as somebody who knows it and is logged in. */
async function enter(page: Page): Promise<Ask> {
  await page.goto(START)
  const login = await page.request.post('/api/user.member.account/accountLogin', {
    data: { username: '0123456789', mobile: '0123456789', password: 'velnora123' },
  })
  const user = (await login.json()).data
  await page.evaluate(user => {
    const keep = (key: string, data: unknown) =>
      localStorage.setItem(key, JSON.stringify({ data, expire: -1 }))
    localStorage.setItem('firstLogin', 'true')
    keep('sv_token', user.token)
    keep('sv_user-info', user)
  }, user)
  await page.reload()

  return async (call, mark, data) => {
    const [method, address] = call.split(' ')
    const answer = await page.request.fetch(`/${address}`, { method, data, headers: { token: user.token } })
    const found = mark.exec(await answer.text())?.[1]
    if (!found) throw new Error(`${call} lacks ${mark}`)
    return found
  }
}

async function addressOf(path: string, ask: Ask) {
  const given = PAGE_QUERIES[path] ?? {}
  const query = typeof given === 'function' ? await given(ask) : given
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `#/${path}?${pairs.join('&')}`
}

/** A busy machine draws late, and is idle only after that. */
const nextLook = () =>
  new Promise(resolve => setTimeout(() => requestAnimationFrame(() => requestIdleCallback(resolve)), 200))

/** Opens addresses in the running app, as a link does; answers with the text once everything stands still. */
function reader(page: Page) {
  const open = new Set<unknown>()
  page.on('request', request => open.add(request))
  page.on('requestfinished', request => open.delete(request))
  page.on('requestfailed', request => open.delete(request))

  return async (address: string) => {
    await page.evaluate(address => {
      // The same address once more would open nothing.
      history.replaceState(null, '', '#')
      location.hash = address
    }, address)
    let text = ''
    for (let quiet = 0; quiet < QUIET; quiet++) {
      await page.evaluate(nextLook)
      const before = text
      text = (await topOf(page).innerText())
        .replace(TIME, '')
        .replace(DECIMALS, amount => String(Number(amount)))
      if (open.size || text !== before) quiet = 0
    }
    return text
  }
}

/** What somebody who reads with larger text would take for another amount: "RM10" above "0" */
function brokenAmounts(page: Page) {
  return topOf(page).evaluate(top => {
    const { style } = document.documentElement
    style.setProperty('text-size-adjust', '170%')
    style.setProperty('--text-scale', '1.7')
    const broken: string[] = []
    const texts = document.createTreeWalker(top, NodeFilter.SHOW_TEXT)
    for (let text = texts.nextNode(); text; text = texts.nextNode())
      // Longer ones are the numbers of orders and tickets.
      for (const { 0: amount, index } of text.nodeValue?.matchAll(/(?<!\d)(RM)?\d[\d.]{1,8}(?!\d)/g) ?? []) {
        const range = new Range()
        range.setStart(text, index)
        range.setEnd(text, index + amount.length)
        if (new Set(Array.from(range.getClientRects(), ({ top }) => Math.round(top))).size > 1)
          broken.push(amount)
      }
    style.removeProperty('text-size-adjust')
    style.setProperty('--text-scale', '1')
    return broken
  })
}

test.use({
  launchOptions: {
    executablePath: process.env.CHROMIUM_PATH,
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

const paths = [...pagePaths]
for (let share = 0; share < SHARES; share++)
  test(`every page opens cleanly and has a way back (${share + 1} of ${SHARES})`, async ({ page }) => {
    test.setTimeout(600_000)
    // Lists bring as much as the screen asks for while it is built: here, all of it.
    await page.setViewportSize({ width: 390, height: 4000 })
    const read = reader(page)
    const ask = await enter(page)
    // The browser leaves out the text of cards that are just off the screen. The place of a running headline moves.
    const style =
      '* { content-visibility: visible !important } .headlines__crown { display: none !important }'
    await page.addStyleTag({ content: style })
    let complaints: string[] = []
    page.on('pageerror', error => complaints.push(error.message))
    page.on('console', message => message.type() === 'error' && complaints.push(message.text()))

    for (const path of paths.filter((_, index) => index % SHARES === share)) {
      await speak(page, 0)
      const address = await addressOf(path, ask)
      const texts: string[] = []
      // What the app keeps from one page to the next comes in either dialect.
      for (const dialect of share % 2 ? DIALECTS : DIALECTS.toReversed()) {
        const name = `${path} in dialect ${dialect}`
        await speak(page, dialect)
        complaints = []
        const text = await read(address)
        texts.push(text)
        const top = topOf(page)
        const drawn = await top.evaluate(element => {
          const content = element.querySelector('.page__scroller') ?? element
          return {
            blank:
              !content.textContent?.trim() &&
              !content.querySelector('img, svg, canvas, input, iframe, video'),
            wide: content.scrollWidth > content.clientWidth + 1,
            failed: Boolean(element.querySelector('.load-obstacle')),
          }
        })
        expect.soft(complaints, name).toEqual([])
        expect
          .soft({ ...drawn, faultyText: FAULTY_TEXT.exec(await page.locator('body').innerText())?.[0] }, name)
          .toEqual({
            faultyText: undefined,
            blank: path === WITHOUT_CONTENT,
            wide: false,
            failed: false,
          })
        const back = top.getByRole('button', { name: /返回|关闭/ }).first()
        expect.soft(WITHOUT_BUTTON.has(path) || (await back.isVisible()), `${name} has a way back`).toBe(true)
      }
      expect.soft(await brokenAmounts(page), `${path} keeps its amounts whole in larger text`).toEqual([])
      if (!NEVER_TWICE_THE_SAME.has(path))
        expect.soft(texts[0], `${path} is the same in both dialects`).toBe(texts[1])
    }
  })

for (const [path, [mainCall, thing, button]] of Object.entries(MAIN_CALLS))
  test(`${path} does without what stands beside the main thing`, async ({ page }) => {
    const address = await addressOf(path, await enter(page))
    await page.route('**/api/**', route =>
      mainCall.test(route.request().url())
        ? route.continue()
        : route.fulfill({ json: { code: 0, msg: '系统繁忙', data: null } }),
    )
    await page.goto(`/${address}`)
    await page.reload()
    await expect(topOf(page)).toContainText(thing)
    await expect(topOf(page).getByRole('button', { name: button }).first()).toBeVisible()
  })
