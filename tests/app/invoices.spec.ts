/*
 * Turns finished orders into an invoice request, then cancels it. The total shown when the order
 * is picked is carried through the test as text and compared on the form and in the record.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('orders become an invoice with a new title', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/plugin-page/invoice/order_invoicing')

  await top.getByText('南洋小厨').first().tap()
  // The amount isn't written into the test, so it is read here; the check below rules out an empty
  // selection.
  const total = await top.getByText(/^RM\d/).innerText()
  expect(total).not.toBe('RM0')
  await top.getByRole('button', { name: '去申请' }).tap()
  await expect(top.getByText(total)).toHaveCount(2)

  await top.getByText('个人/非企业单位').tap()
  await top.getByPlaceholder('请填写抬头').fill('林秋雨')
  await top.getByRole('button', { name: '提交' }).tap()
  // The title alone isn't enough: the form stays open and asks for an email address.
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
