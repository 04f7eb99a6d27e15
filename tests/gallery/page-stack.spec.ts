/*
 * Exercises the stack of open pages and the layers above them, using a gallery page that can open
 * copies of itself, a sheet and a question. Pages underneath stay in the document but are inert,
 * so the tests tell the top page by that attribute. Going back through the browser's history must
 * undo one thing at a time: first the layers, then the pages, each with its state as it was left.
 * The last test watches that opening a sheet scrolls nothing.
 */
import { expect, test } from '../test'

/**
 * Names match as substrings by default, so without exact a short name like 一 would also match
 * longer ones.
 */
const heading = (name: string) => ({ name, exact: true })

test('the same page open three times keeps three states and scroll positions', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  // Looked up anew at each use, this always means the page that is on top at that moment.
  const top = page.locator('[data-page="gallery/stack"]:not([inert])')

  await top.getByLabel('备注').fill('第一页的字')
  await top.getByText('第 40 行').scrollIntoViewIfNeeded()
  const scrollTop = () => top.locator('.page__scroller').evaluate(element => element.scrollTop)
  const firstScroll = await scrollTop()
  expect(firstScroll).toBeGreaterThan(500)

  for (const name of ['二', '三']) {
    await top.getByRole('button', heading(`打开${name}`)).click()
    await expect(top.getByRole('heading', heading(name))).toBeVisible()
    // The copy has a note of its own, empty although the first page's is filled.
    await expect(top.getByLabel('备注')).toHaveValue('')
  }
  await expect(page).toHaveURL(/name=/)

  await page.goBack()
  await expect(top.getByRole('heading', heading('二'))).toBeVisible()
  await top.getByRole('button', heading('返回上一页')).click()
  await expect(top.getByRole('heading', heading('一'))).toBeVisible()
  await expect(top.getByLabel('备注')).toHaveValue('第一页的字')
  expect(await scrollTop()).toBe(firstScroll)
  // Shown again but not loaded again: the first page was kept, not rebuilt.
  await expect(top.getByText('加载 1 次，显示 2 次')).toBeVisible()
})

test('the back key closes a sheet before it leaves the page, also after a reload', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  await page.getByRole('button', heading('打开二')).click()
  const sheet = page.getByRole('dialog')
  const second = page.getByRole('heading', heading('二'))

  await page.getByRole('button', heading('打开浮层')).click()
  await expect(sheet).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(second).toBeVisible()

  await page.reload()
  await expect(second).toBeVisible()
  // The closed sheet must leave no step behind in the history, or this press would be spent on it
  // and the second page would stay.
  await page.goBack()
  await expect(page.getByRole('heading', heading('一'))).toBeVisible()
})

test('two quick presses of the back key are one step', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  await page.getByRole('button', heading('打开二')).click()
  // Both pages have this button; leaving out the inert one keeps the locator to a single match.
  await page.locator('.page:not([inert])').getByRole('button', heading('打开浮层')).click()
  await expect(page.getByRole('dialog')).toBeFocused()
  // The presses are made inside the page, so the gap stays near 100 ms, with no round trip to the
  // test between them.
  await page.evaluate(async () => {
    history.back()
    await new Promise(resolve => setTimeout(resolve, 100))
    history.back()
  })
  await expect(page.getByRole('dialog')).toBeHidden()
  // Whatever the second press did has happened by then.
  await page.waitForTimeout(1000)
  await expect(page.getByRole('heading', heading('二'))).toBeVisible()
  // A later, separate press must work again, so the stack is not left blocked.
  await page.goBack()
  await expect(page.getByRole('heading', heading('一'))).toBeVisible()
})

test('Escape closes one layer at a time and gives the focus back', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  const opener = page.getByRole('button', heading('打开浮层'))
  const question = page.getByRole('button', heading('提问'))
  await opener.click()
  await question.click()
  await expect(page.getByRole('dialog').filter({ hasText: '继续吗?' })).toBeFocused()

  await page.keyboard.press('Escape')
  await expect(page.getByText('继续吗?')).toBeHidden()
  // Focus returns to the button that opened the closed layer: first the one in the sheet, then the
  // one on the page.
  await expect(question).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(question).toBeHidden()
  await expect(opener).toBeFocused()
})

test('an address typed by hand opens alone, and the back key returns to what was open', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  await page.getByRole('button', heading('打开二')).click()
  await expect(page.getByRole('heading', heading('二'))).toBeVisible()

  await page.goto('/#/gallery/stack?name=三')
  await expect(page.getByRole('heading', heading('三'))).toBeVisible()
  for (const name of ['二', '一']) {
    await page.goBack()
    // Only one page is in the document after each step, so the earlier one is opened by itself and
    // not uncovered from a stack.
    await expect(page.locator('[data-page]')).toHaveCount(1)
    await expect(page.getByRole('heading', heading(name))).toBeVisible()
    // The address holds the name percent-encoded: 二 appears as %E4%BA%8C.
    await expect(page).toHaveURL(new RegExp(encodeURIComponent(name)))
  }
})

test('a sheet slides up over a page that stands still', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  const opener = page.getByRole('button', heading('打开浮层'))
  // A page that has just opened takes no tap yet: waiting for that, the browser's driver scrolls.
  await opener.click({ trial: true })
  // Scroll events of elements do not bubble, so the listener has to capture them. It is added
  // after the trial click, whose own scrolling must not count.
  await page.evaluate(() =>
    document.addEventListener(
      'scroll',
      ({ target }) => target instanceof Element && target.classList.add('moved'),
      {
        capture: true,
      },
    ),
  )
  await opener.click()
  await expect(page.getByRole('dialog')).toBeFocused()
  await expect(page.getByRole('dialog')).toBeInViewport({ ratio: 1 })
  await expect(page.locator('.moved')).toHaveCount(0)
})
