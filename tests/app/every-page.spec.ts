import { ENTRY_PAGE, pagePaths } from '../../src/config/page-table'
import { expect, type Page, speak, test } from '../test'
import { type Ask, PAGE_QUERIES } from './page-queries'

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
const TIME = /\d+:\d\d(:\d\d)?|\(\d+s\)|\d+(\.\d+)?\s*秒/g
/** Show stores by chance, or messages that the first look has read */
const NEVER_TWICE_THE_SAME = new Set([ENTRY_PAGE, 'pages/index/pages/home', 'circle-page/news/index'])

const encoded = (query: object) =>
  Object.entries(query)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')

/** Opens the app as somebody who knows it and is logged in. */
async function enter(page: Page): Promise<Ask> {
  await page.goto('/#/system-page/agreement/index?name=member:privacy_policy')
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

  return async (call, mark, data) => {
    const [method, address] = call.split(' ')
    const answer = await page.request.fetch(`/${address}`, { method, data, headers: { token: user.token } })
    const found = mark.exec(await answer.text())?.[1]
    if (!found) throw new Error(`${call} lacks ${mark}`)
    return found
  }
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
    const ask = await enter(page)
    let complaints: string[] = []
    page.on('pageerror', error => complaints.push(error.message))
    page.on('console', message => message.type() === 'error' && complaints.push(message.text()))

    const shownText = async (path: string, query: string, dialect: 0 | 1) => {
      await speak(page, dialect)
      await page.goto('about:blank')
      await page.goto(`/#/${path}?${query}`)
      await page.waitForLoadState('networkidle')
      return (await page.locator('body').innerText()).replace(TIME, '')
    }

    for (const path of paths.filter((_, index) => index % SHARES === share)) {
      const given = PAGE_QUERIES[path] ?? {}
      const query = typeof given === 'function' ? await given(ask) : given
      complaints = []
      const text = await shownText(path, encoded(query), 0)
      const top = page.locator('.page:not([inert])')
      const drawn = await top.evaluate(element => {
        const content = element.querySelector('.page__scroller') ?? element
        return {
          blank:
            !content.textContent?.trim() && !content.querySelector('img, svg, canvas, input, iframe, video'),
          wide: content.scrollWidth > content.clientWidth + 1,
          failed: Boolean(element.querySelector('.load-obstacle')),
        }
      })
      expect.soft(complaints, path).toEqual([])
      expect.soft({ ...drawn, faultyText: FAULTY_TEXT.exec(text)?.[0] }, path).toEqual({
        faultyText: undefined,
        blank: path === WITHOUT_CONTENT,
        wide: false,
        failed: false,
      })

      const back = top.getByRole('button', { name: /返回|关闭/ }).first()
      expect.soft(WITHOUT_BUTTON.has(path) || (await back.isVisible()), `${path} has a way back`).toBe(true)

      complaints = []
      const textOfOther = await shownText(path, encoded(query), 1)
      expect.soft(complaints, `${path} in the other dialect`).toEqual([])
      if (!NEVER_TWICE_THE_SAME.has(path)) expect.soft(textOfOther, `${path} in the other dialect`).toBe(text)
      await speak(page, 0)
    }
  })
