/*
 * Picks a delivery time, switches to 打包带走 and back to 骑手配送, and looks into the picker again. The
 * slot chosen before must no longer be marked there.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('the appointment that another way of ordering has dropped is not marked as chosen', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await page.goto('/#/store-page/product-showcase/template-1?sid=26')
  await top.getByRole('button', { name: '增加', exact: true }).first().tap()
  await top.getByRole('button', { name: '去结算' }).tap()

  const picker = page.getByRole('dialog', { name: '请选择上门服务时间' })
  const chosen = picker.locator('.slots [aria-pressed="true"]')
  const row = sheet.getByRole('button', { name: '上门时间' })
  await row.tap()
  await picker.locator('.days button').nth(1).tap()
  // From noon on the picker begins with the afternoon.
  await picker.getByRole('button', { name: '00:00-11:59' }).tap()
  await picker.getByRole('button', { name: /^10:00/ }).tap()
  await expect(chosen).toHaveCount(1)
  // Going back closes the picker and not the page: the row on the sheet beneath it is read next.
  await page.goBack()
  await expect(row).toContainText('10:00-11:00')
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  await sheet.getByRole('tab', { name: '骑手配送' }).tap()
  await row.tap()
  // A count of zero would also pass on a picker without slots, so one has to be visible first.
  await expect(picker.locator('.slots button').first()).toBeVisible()
  await expect(chosen).toHaveCount(0)
})
