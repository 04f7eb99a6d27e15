/*
 * Settles the carts of two stores with one payment while a third store is closed. On the way it
 * checks that a change of quantity keeps the choice of stores and that a red packet can be used by
 * one store only. Afterwards each store has its order, and the closed store is still in the cart.
 */
import { expect, test } from '../test'
import { userOf } from './road'

const SUSHI = '江户前寿司'
const NYONYA = '峇峇娘惹·外婆的厨房'
const CLOSED = '阿嬷云吞面'

test('two of three stores are paid together, and each order is found afterwards', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await page.request.post('/dev/balance', { data: { amount: 200 } })

  await user.start()
  await user.signIn()
  await page.goto('/#/order-page/shopping-cart/index')
  await expect(top.getByRole('button', { name: `选择${CLOSED}` })).toBeDisabled()
  await top.getByRole('button', { name: `选择${SUSHI}` }).tap()
  await top.getByText('全选').tap()
  // 全选 passes over the closed store: three stand in the cart and two are counted.
  await expect(top.getByText('共2个商家')).toBeVisible()

  // More of one dish brings a new total and takes no store off.
  await top.getByRole('button', { name: '增加' }).first().tap()
  await expect(top.getByText('合计：RM97.50')).toBeVisible()
  await expect(top.getByRole('heading', { name: SUSHI })).toHaveCount(1)
  await top.getByRole('button', { name: '一键结算' }).tap()

  // A red packet that one store takes is no longer there for the other.
  const packets = top.getByRole('button', { name: '平台红包' })
  await packets.first().tap()
  await sheet.getByRole('button', { name: '新人红包' }).tap()
  await expect(packets.first()).toContainText('-RM5')
  await packets.last().tap()
  // Shows that the sheet has its packets, so that the zero on the next line means a missing packet
  // and not an empty sheet.
  await expect(sheet.getByText('无门槛红包')).toBeVisible()
  await expect(sheet.getByText('新人红包')).toHaveCount(0)
  await sheet.getByRole('button', { name: '无门槛红包' }).tap()

  await top.getByRole('button', { name: '提交订单' }).tap()
  await expect(sheet.getByText('订单待支付')).toBeVisible()
  await expect(sheet.getByText('RM94.5')).toBeVisible()
  await user.pay('余额支付')
  await expect(top.getByText('待接单').first()).toBeVisible()

  await page.goto('/#/system-page/order/index')
  for (const store of [SUSHI, NYONYA]) await expect(top.getByText(store).first()).toBeVisible()
  await page.goto('/#/order-page/shopping-cart/index')
  // Proves that the cart has loaded. Otherwise the count of zero below could pass too early.
  await expect(top.getByRole('heading', { name: CLOSED })).toBeVisible()
  await expect(top.getByRole('heading', { name: SUSHI })).toHaveCount(0)
})
