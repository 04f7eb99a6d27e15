/*
 * Drives a gallery of pages in the browser and checks how they stack, go back, ask, answer and
 * wait. Each test calls `open` to load the page 一, then moves on by button presses and steps back.
 * Covered pages stay in the document marked `inert`, so `top` narrows presses and headings to the
 * page in front, while a plain `.page` locator counts the whole stack. `goBack` is the wrapped one
 * from '../test', which pauses after each step so that two in a row count as two.
 */
import { expect, type Page, test } from '../test'

const top = (page: Page) => page.locator('.page:not([inert])')
const press = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true }).click()
/**
 * Without `exact`, 一 would also match the heading 下一页, and a check for being back on the first
 * page would pass too early.
 */
const heading = (page: Page, name: string) => top(page).getByRole('heading', { name, exact: true })
/** Lets happen what the page does late. */
const goOn = (page: Page) => page.keyboard.press('Shift')
/**
 * The query follows the name directly, so it has to begin with "&", as in "&once=7&keep=1".
 */
const open = (page: Page, query = '') => page.goto(`/#/gallery/ways?name=一${query}`)

test('every way back asks a page that took it over', async ({ page }) => {
  await open(page)
  await press(page, '下一页')
  await top(page).getByLabel('草稿').check()
  const question = page.getByText('放弃编辑?')

  // Each round cancels, so the page and its ticked 草稿 are still there for the next way back.
  for (const back of [() => page.goBack(), () => press(page, '返回')]) {
    await back()
    await expect(question).toBeVisible()
    await press(page, '取消')
    await expect(question).toBeHidden()
    await expect(heading(page, '下一页')).toBeVisible()
  }
  // The key closes the question itself first.
  await page.goBack()
  await expect(question).toBeVisible()
  await page.goBack()
  await expect(question).toBeHidden()

  // The step before only closed the question, so this one asks anew, and the confirmation lets the
  // page go.
  await page.goBack()
  await press(page, '确认')
  await expect(heading(page, '一')).toBeVisible()
  await expect(page).toHaveURL(/name=%E4%B8%80$/)
  // The ； belongs to the expected text: a further entry after "return" would fail here, so the
  // cancelled steps back must not count as returns.
  await expect(top(page).getByText('显示：open,return；')).toBeVisible()
})

test('a page answers the one that opened it, once, also from under another page', async ({ page }) => {
  await open(page)
  await press(page, '去选择')
  await press(page, '下一页')
  await page.goBack()
  await press(page, '选甲')
  await expect(top(page).getByText('回答：甲')).toBeVisible()
  await expect(page.locator('.page')).toHaveCount(1)

  // A second opening must not get the earlier answer: left by the back key, it yields 没有选 and not
  // 甲.
  await press(page, '去选择')
  await expect(heading(page, '选择')).toBeVisible()
  await page.goBack()
  await expect(top(page).getByText('回答：没有选')).toBeVisible()
})

test('a value that counts once is gone after a reload', async ({ page }) => {
  await open(page, '&once=7&keep=1')
  await expect(page.getByText('一次：7')).toBeVisible()
  await expect(page).toHaveURL(/keep=1$/)
  await page.reload()
  // The ； right after the colon demands an empty value; without it 一次：7 would match too.
  await expect(page.getByText('一次：；')).toBeVisible()
})

test('after a reload with a sheet open the first step back leaves the page', async ({ page }) => {
  await open(page)
  await press(page, '下一页')
  await press(page, '打开浮层')
  await expect(page.getByText('浮层内容')).toBeVisible()
  await page.reload()
  await expect(heading(page, '下一页')).toBeVisible()
  // A history entry left over from the sheet would use up this step, and the heading would still
  // be 下一页.
  await page.goBack()
  await expect(heading(page, '一')).toBeVisible()
})

test('a question stays on its page, and is answered no when the page goes', async ({ page }) => {
  await open(page)
  await press(page, '提问后登录')
  const question = page.getByText('删除吗?')
  await expect(question).toBeVisible()
  await goOn(page)
  await expect(heading(page, '登录')).toBeVisible()
  await expect(question).toBeHidden()
  await press(page, '重新开始')
  await expect(heading(page, '新开')).toBeVisible()
  // `toBeHidden` also holds for an element that is merely covered by hiding its page; a count of 0
  // demands that it has left the document.
  await expect(question).toHaveCount(0)
  expect(await page.evaluate(() => window.name)).toBe('false')
})

test('two waits end with the second, and leave the way back free', async ({ page }) => {
  await open(page)
  await press(page, '下一页')
  await press(page, '等待两次')
  const wait = top(page).locator('.van-toast')
  await expect(wait).toBeVisible()
  await goOn(page)
  await expect(wait).toHaveText('二')
  await goOn(page)
  await expect(wait).toBeHidden()

  // No `goOn` follows, so the waits are still open when 返回 is clicked. A toast lying over the
  // button would keep the click from going through.
  await press(page, '等待两次')
  await top(page).getByRole('button', { name: '返回', exact: true }).click()
  await expect(heading(page, '一')).toBeVisible()
})

test('the entry page never stands on another page', async ({ page }) => {
  await open(page)
  await press(page, '首页')
  await expect(page.locator('[data-page="pages/index/index"]')).toBeVisible()
  await expect(page.locator('.page')).toHaveCount(1)
})

test('a field stays in view when the keyboard takes half of the screen', async ({ page }) => {
  await open(page)
  const field = page.getByLabel('留言')
  await field.focus()
  await page.setViewportSize({ width: 390, height: 300 })
  await expect(field).toBeInViewport({ ratio: 1 })
  // `evaluate` reads the height just once, so `poll` repeats it until the layout has followed the
  // smaller viewport.
  await expect.poll(() => page.locator('body').evaluate(body => body.clientHeight)).toBe(300)
})

test('a late answer changes only the page that waits for it', async ({ page }) => {
  await open(page)
  await press(page, '下一页')
  await press(page, '慢慢回答')
  await press(page, '去选择')
  await expect(page.locator('.page')).toHaveCount(3)
  await goOn(page)
  const result = page.locator('.page').filter({ hasText: '结果' })
  await expect(result).toHaveCount(1)
  await expect(heading(page, '选择')).toBeVisible()
  // 结果 now stands where 下一页 stood, in the middle of the three pages, so the way back passes it
  // before 一.
  for (const name of ['结果', '一']) {
    await page.goBack()
    await expect(heading(page, name)).toBeVisible()
  }
})

test('a page opened right after going back stays, however slow the browser is', async ({ page }) => {
  // An init script only affects documents loaded after it, so it has to come before `open`.
  await page.addInitScript(() => {
    // `go` must stay bound to `history`: called by the timer without it, the browser would throw.
    const go = history.go.bind(history)
    history.go = steps => void setTimeout(go, 1200, steps)
  })
  await open(page)
  await press(page, '下一页')
  await press(page, '返回')
  await expect(heading(page, '一')).toBeVisible()
  await press(page, '去选择')
  await expect(page).toHaveURL(new RegExp(encodeURIComponent('选择')))
  await expect(heading(page, '选择')).toBeVisible()
  await page.goBack()
  await expect(heading(page, '一')).toBeVisible()
})

test('a picture tapped twice opens once, and its page lives on', async ({ page }) => {
  await open(page)
  await press(page, '看图两次')
  const close = page.getByRole('button', { name: '关闭' })
  await expect(close).toHaveCount(1)
  await close.click()
  await press(page, '下一页')
  await expect(heading(page, '下一页')).toBeVisible()
})

test('a question asked while its page opens is shown', async ({ page }) => {
  await open(page, '&asks=1')
  await expect(page.getByText('一进来就问')).toBeVisible()
})
