/*
 * Buys a travel card for Japan, gives it a name of its own and tops it up once. The choices of
 * country, data and days must come back in the order's text and price, and both purchases go
 * through the same service payment. The top-up is then counted into the card's total.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a travel card from the shop to its first top-up', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.signIn()
  await page.goto('/#/SIM/index')
  await top.getByRole('button', { name: '立即购买' }).nth(1).tap()
  await top.getByRole('button', { name: /选择国家/ }).tap()
  await top.getByPlaceholder('请输入国家').fill('日')
  // Typing 日 narrows the list: 泰国 has to vanish before 日本 is chosen.
  await expect(top.getByRole('button', { name: '泰国' })).toBeHidden()
  await top.getByRole('button', { name: '日本' }).tap()
  await expect(top.getByRole('button', { name: /选择国家.*日本/ })).toBeVisible()
  await top.getByRole('button', { name: '总流量' }).tap()
  await top.getByRole('button', { name: '10GB', exact: true }).tap()
  // Without `exact`, 15 would match every button whose name merely contains it.
  await top.getByRole('button', { name: '15', exact: true }).tap()
  await top.getByRole('button', { name: '立即购买' }).tap()

  await expect(top.getByText('10GB x 15天')).toBeVisible()
  await expect(top.getByText('订单总额:RM40.9')).toBeVisible()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await user.confirm('概不退款')
  // Looks inside the payment dialog, since the page beneath it shows the same amount.
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('40.9')).toBeVisible()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByText('扫描二维码激活')).toBeVisible()
  await expect(top.getByText('RM40.9').last()).toBeVisible()
  await top.getByPlaceholder('可自定义编辑').fill('妈妈使用')
  await top.getByRole('button', { name: '确定' }).tap()
  await user.confirm('提交成功')
  await expect(top.getByText('妈妈使用')).toBeVisible()

  await top.getByRole('button', { name: '补充流量' }).tap()
  await sheet.getByRole('button', { name: '3GB' }).tap()
  await sheet.getByRole('button', { name: '确认支付' }).tap()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')
  await expect(top.getByText('加油包1')).toBeVisible()
  // The 10GB of the purchase and the 3GB of the top-up make 13GB.
  await expect(top.getByText('/共 13GB')).toBeVisible()
})
