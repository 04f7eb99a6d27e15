/*
 * Follows two parcels through the app as one user: announced, received in the warehouse, joined
 * into one shipment, priced and paid. The stages build on each other, and moving the server's
 * clock takes the place of waiting between them. The price is read from the page and then compared
 * in the payment dialog and in the list, so no fixed amount is assumed.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a parcel from China from its announcement to the paid shipment', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // Moves the server's clock on by so many milliseconds: 600_000 is ten minutes, 30_000 half a
  // minute.
  const advance = (ms: number) => page.request.post('/dev/clock', { data: { advance: ms } })

  await user.signIn()
  await page.goto('/#/physicalDistribution/index')
  await top.getByRole('button', { name: '包裹预报' }).tap()
  await top.getByPlaceholder('请输入包裹快递单号').fill('SF100\nSF200')
  await top.getByRole('button', { name: '物品品类' }).tap()
  const categories = page.getByRole('dialog', { name: '物品品类' })
  await categories.getByRole('button', { name: '衣服' }).tap()
  await categories.getByRole('button', { name: '确定' }).tap()
  await top.getByRole('button', { name: '确认并添加' }).tap()
  await user.confirm('报备成功')
  await page.goBack()

  await top.getByRole('button', { name: '待入库' }).tap()
  await expect(top.getByText('SF200')).toBeVisible()
  await page.goBack()
  await advance(600_000)
  await top.getByRole('button', { name: '已入库' }).tap()
  // Ticked in the reverse of the order they were announced in; the form below lists them as
  // ticked, SF200 first.
  await top.getByRole('checkbox', { name: 'SF200' }).tap()
  await top.getByRole('checkbox', { name: 'SF100' }).tap()
  await expect(top.getByText('全选(2)')).toBeVisible()
  await top.getByRole('button', { name: '提交' }).tap()

  await expect(top.getByText('SF200,SF100')).toBeVisible()
  await top.getByPlaceholder('收件人姓名(拼音)').fill('CHEN XIAOMAN')
  await top.getByPlaceholder('请输入详细地址(英文)').fill('183 Jalan Ampang')
  await top.getByPlaceholder('请输入收件人电话').fill('123456789')
  await top.getByPlaceholder('请输入邮编').fill('50450')
  await top.getByPlaceholder('请输入物品名').fill('衣服')
  await top.getByPlaceholder('请输入物品价值').fill('120')
  // Sent without a line first, to see the refusal; the same button succeeds once a line is chosen.
  await top.getByRole('button', { name: '确定' }).tap()
  await user.confirm('集运线路不能为空')
  await top.getByRole('button', { name: '选择路线' }).tap()
  const lines = page.getByRole('dialog', { name: '选择路线' })
  await lines.getByRole('button', { name: '空运普货专线' }).tap()
  await top.getByRole('button', { name: '确定' }).tap()
  await user.confirm('提交成功')

  await advance(30_000)
  await top.getByRole('button', { name: '我的快递' }).tap()
  const order = top.locator('.shipment').first()
  const price = await order.getByText(/^RM[\d.]+$/).innerText()
  await order.getByRole('button', { name: '去付款' }).tap()
  // The dialog shows the amount without its currency, so the first two characters are cut off:
  // RM35.5 would be looked up as 35.5.
  await expect(
    page.getByRole('dialog', { name: '支付' }).getByText(price.slice(2), { exact: true }),
  ).toBeVisible()
  await expect(top.getByRole('main').getByText(price, { exact: true })).toBeVisible()
  // Given up in the wallet, the same order is paid another way without a word about a second one.
  await user.payService('支付宝')
  await page.getByRole('button', { name: '取消', exact: true }).tap()
  await user.confirm('取消支付')
  await user.payService('微信支付')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')
  await expect(order.getByText('待发货')).toBeVisible()
  await expect(order.getByText(price)).toBeVisible()

  await page.goBack()
  await top.getByRole('button', { name: '已入库' }).tap()
  // Parcels that were sent on must no longer be offered for another shipment.
  await expect(top.getByText('全选(0)')).toBeVisible()
  await expect(top.getByText('SF200')).toBeHidden()
})
