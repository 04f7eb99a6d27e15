import { expect, type Page, test } from '../test'
import { userOf } from './road'

/** The form stands open with a saved title; what comes back opens it again. */
async function invoiceWithTitle(page: Page) {
  const user = userOf(page)
  const { top, sheet } = user
  const apply = async () => {
    await top.getByText('南洋小厨').first().tap()
    await top.getByRole('button', { name: '去申请' }).tap()
  }
  await user.signIn()
  await page.goto('/#/plugin-page/invoice/order_invoicing')
  await apply()
  await top.getByRole('button', { name: '选择' }).tap()
  await sheet.getByText('Bintang Kreatif').tap()
  return apply
}

test('a title that was corrected between two visits is invoiced as it is now', async ({ page }) => {
  const { top, sheet } = userOf(page)
  const apply = await invoiceWithTitle(page)
  await top.getByPlaceholder('请填写电子邮箱').fill('bills@velnora.example')
  await page.goBack()

  await top.getByRole('button', { name: '管理抬头' }).tap()
  await top.getByText('Bintang Kreatif').tap()
  await sheet.getByPlaceholder('请填写公司税号').fill('C77777')
  await sheet.getByRole('button', { name: '提交' }).tap()
  await expect(top.getByText('C77777')).toBeVisible()
  await page.goBack()

  await apply()
  await expect(top.getByPlaceholder('请填写公司税号')).toHaveValue('C77777')
  await expect(top.getByPlaceholder('请填写电子邮箱')).toHaveValue('bills@velnora.example')

  // Another name for these orders leaves the title of the earlier ones alone.
  await top.getByPlaceholder('请填写公司抬头').fill('Langit Media')
  await top.getByRole('button', { name: '提交' }).tap()
  await expect(top.getByRole('listitem').filter({ hasText: 'Langit Media' })).toBeVisible()
  await page.goto('/#/plugin-page/invoice/manage_title')
  for (const name of ['Bintang Kreatif', 'Langit Media']) await expect(top.getByText(name)).toBeVisible()
})

test('an e-mail corrected after a way back is saved with its title', async ({ page }) => {
  const { top } = userOf(page)
  const apply = await invoiceWithTitle(page)
  await page.goBack()
  await apply()
  await top.getByPlaceholder('请填写电子邮箱').fill('bills@velnora.example')
  await top.getByRole('button', { name: '提交' }).tap()
  await expect(top.getByText('bills@velnora.example')).toBeVisible()
  await page.goto('/#/plugin-page/invoice/manage_title')
  await expect(top.getByText('Bintang Kreatif')).toHaveCount(1)
})

test('orders become an invoice with a new title', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/plugin-page/invoice/order_invoicing')

  await top.getByText('南洋小厨').first().tap()
  const total = await top.getByText(/^RM\d/).innerText()
  expect(total).not.toBe('RM0')
  await top.getByRole('button', { name: '去申请' }).tap()
  await expect(top.getByText(total)).toHaveCount(2)

  await top.getByText('个人/非企业单位').tap()
  await top.getByPlaceholder('请填写抬头').fill('林秋雨')
  // Back for another order
  await page.goBack()
  await top.getByText('南洋小厨').first().tap()
  await top.getByRole('button', { name: '去申请' }).tap()
  await expect(top.getByPlaceholder('请填写抬头')).toHaveValue('林秋雨')
  await top.getByRole('button', { name: '提交' }).tap()
  await expect(page.getByText('请填写正确的电子邮箱')).toBeVisible()
  await top.getByPlaceholder('请填写电子邮箱').fill('qiuyu@velnora.example')
  await top.getByRole('button', { name: '提交' }).tap()

  const record = top.getByRole('listitem').filter({ hasText: '林秋雨' })
  await expect(record).toContainText(total)
  await record.getByRole('button', { name: '取消申请' }).tap()
  await user.confirm('确定取消申请？')
  await expect(record.getByText('已取消')).toBeVisible()
  // The form takes another application now.
  await page.goBack()
  await expect(top.getByRole('button', { name: '提交' })).toBeEnabled()
})
