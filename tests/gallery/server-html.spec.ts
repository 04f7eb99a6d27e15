/*
 * Shows that markup sent by the server, here posing as a login prompt, stays inside its card and
 * cannot lie over the rest of the page.
 */
import { expect, test } from '../test'

test('a text from the server covers nothing but its own place', async ({ page }) => {
  await page.goto('/#/gallery/services')
  const card = page.getByTestId('html')
  const fake = card.getByText('登录已过期，请输入密码')
  await expect(fake).toBeVisible()
  const [outer, title] = await Promise.all([
    card.boundingBox(),
    page.getByRole('heading').first().boundingBox(),
  ])
  const inner = await fake.boundingBox()
  // boundingBox gives null for an element that is not visible, and comparing positions would then
  // mean nothing.
  if (!outer || !inner || !title) throw new Error('nothing is drawn')
  expect(inner.y).toBeGreaterThan(outer.y)
  expect(inner.y + inner.height).toBeLessThan(outer.y + outer.height)
  // The bar above still takes its taps.
  const top = await page.evaluate(
    ([x, y]) => document.elementFromPoint(x ?? 0, y ?? 0)?.textContent,
    [title.x + 5, title.y + 5],
  )
  // The topmost element just inside the title's corner must be the title itself, with nothing laid
  // over it.
  expect(top).toBe('服务组件')
})
