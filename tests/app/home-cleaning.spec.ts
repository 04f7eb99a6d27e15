/*
 * Two journeys through service forms, driven by the helper that userOf builds around the page. The
 * first books a home cleaning as a guest, logs in on the way, gives up one payment, finishes the
 * next and reviews the order. The second loses its login in the middle of a pet form and checks
 * that the entries survive. The steps build on the page the previous one left, so their order
 * matters.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a home cleaning from the home icon to its review', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const book = top.getByRole('button', { name: '预约项目' }).nth(1)

  await user.start()
  await top.getByText('家政保洁').tap()
  await book.tap()
  // The tap came from a guest, so the shop asks for a login before it opens the form.
  await user.confirm('请先登录')
  await user.login()

  // Back in the shop that asked for the login.
  await book.tap()
  await expect(top.getByText('订单总额:RM159')).toBeVisible()
  await top.getByRole('button', { name: '立即支付' }).tap()
  // Without an address the pay button brings up this request instead of the payment dialog.
  await user.confirm('请选择地址')
  await user.chooseFirstAddress()

  await top.getByRole('button', { name: '立即支付' }).tap()
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('159')).toBeVisible()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '取消', exact: true }).tap()
  await user.confirm('取消支付')
  // The form has placed its order: another try leads there.
  await page.getByRole('button', { name: '立即支付' }).last().tap()
  await top.getByRole('button', { name: '支付' }).tap()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByRole('heading', { name: '待确认' })).toBeVisible()
  await expect(top.getByText('RM159').first()).toBeVisible()
  await expect(top.getByRole('button', { name: '支付' })).toBeHidden()
  // The number is read now because the list of orders is later searched for it. innerText fails if
  // more than one text on the page consists of 16 or more digits.
  const orderNumber = await top.getByText(/^\d{16,}$/).innerText()

  // The order still stood at 待确认 above. The server's clock moves on before the list is opened,
  // where the review button is expected.
  await page.request.post('/dev/clock', { data: { advance: 600_000 } })
  await page.goBack()
  await top.getByRole('button', { name: '我的订单' }).tap()
  const order = top.getByRole('listitem').filter({ hasText: orderNumber })
  await order.getByRole('button', { name: '评价' }).tap()
  await top.getByRole('button', { name: '打扫仔细' }).tap()
  await top.getByRole('button', { name: '准时上门' }).tap()
  await top.getByRole('button', { name: '提交评价' }).tap()
  await user.confirm('提交成功')

  // The locator is evaluated anew at every use, so this looks for the same order number in the
  // list as it stands after the review.
  await expect(order).toBeVisible()
  await expect(order.getByRole('button', { name: '评价' })).toBeHidden()
  await order.tap()
  // The two tags come back as one text, joined by a comma in the order they were tapped.
  await expect(top.getByText('打扫仔细,准时上门')).toBeVisible()
})

test('a login that expires under a form leaves it as it was filled in', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const name = top.getByPlaceholder('请填写宠物名字')

  await user.signIn()
  await page.goto('/#/cat/detail?id=1')
  await top.getByRole('button', { name: '立即预定' }).tap()
  await user.chooseFirstAddress()
  await name.fill('咪咪')
  await top.getByRole('radiogroup', { name: '是否有跳蚤' }).getByText('是', { exact: true }).tap()

  // Only the stored token goes. The page isn't reloaded, so the form keeps running with its
  // entries, and the tap on the address is the first step to meet the missing login.
  await page.evaluate(() => localStorage.removeItem('sv_token'))
  await top.getByRole('button', { name: /陈小满/ }).tap()
  await user.login()

  await expect(name).toHaveValue('咪咪')
  await expect(top.getByRole('radiogroup', { name: '是否有跳蚤' }).getByLabel('是')).toBeChecked()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await expect(sheet.getByText('余额支付')).toBeVisible()
})
