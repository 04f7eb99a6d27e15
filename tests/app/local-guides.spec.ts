/*
 * Books a day with a local guide from the home icon to the paid order. The form is submitted
 * before it is complete, so its requests for an address and a departure time are met on the way,
 * and one payment fails before another succeeds.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a tour with a local guide from the home icon to its paid order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const pay = top.getByRole('button', { name: '立即支付' })

  await user.signIn()
  await user.start()
  await top.getByText('当地向导').tap()
  await top.getByRole('button', { name: '马六甲古城一日' }).tap()
  await top.getByRole('button', { name: '含娘惹午餐' }).tap()
  // Takes the second of the days on offer, not the first.
  await top.getByRole('button', { name: /^周/ }).nth(1).tap()
  await top.getByRole('button', { name: '立即预定' }).tap()

  await expect(top.getByText('订单总额:RM640')).toBeVisible()
  await pay.tap()
  await user.confirm('请选择地址')
  await user.chooseFirstAddress()
  await pay.tap()
  // With the address settled, the next missing entry is named; the form asks for one thing at a
  // time.
  await user.confirm('请选择出发时间')
  await top.getByRole('button', { name: '选择出发时间' }).tap()
  await sheet.getByRole('button', { name: '09:30' }).tap()
  await pay.tap()
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('640')).toBeVisible()
  await user.payService('余额')
  // The balance doesn't cover 640, and after this notice another service can be chosen for the
  // same order.
  await user.confirm('余额不足')
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByRole('heading', { name: '待出行' })).toBeVisible()
  await expect(top.getByText(/09:30（当地时间）/)).toBeVisible()
  await expect(top.getByText('RM640')).toHaveCount(2)
  await expect(top.getByRole('button', { name: '支付' })).toBeHidden()
})
