/*
 * Buys one article by post, from the cart to the paid order, and watches the total follow the
 * address. The address is changed before the order is submitted, so the payment sheet has to ask
 * for the later total.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('goods are sent by post at the freight of the address', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await user.signIn()
  await page.goto('/#/store-page/goodsDetail/index?sid=10&id=100003')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  await page.goto('/#/order-page/submit-order/index?sid=10')
  await top.getByRole('tab', { name: '快递配送' }).tap()
  await expect(top.getByText('共计RM13.80')).toBeVisible()

  await top.getByPlaceholder('请输入备注').fill('请放管理处')
  await top.getByRole('button', { name: '陈小满' }).tap()
  await sheet.getByText('直落魏六路').tap()
  // The new address adds 2.00 to the earlier 13.80. The payment sheet drops the last zero, hence
  // "RM15.8" there.
  await expect(top.getByText('共计RM15.80')).toBeVisible()
  await top.getByRole('button', { name: '提交订单' }).tap()
  await expect(sheet.getByText('RM15.8')).toBeVisible()
  await user.pay('余额支付')

  await expect(top.getByText('待发货')).toBeVisible()
  await expect(top.getByText('请放管理处')).toBeVisible()
})
