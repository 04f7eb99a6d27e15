/*
 * Buys together with others in two ways: a shared meal at a group price, and a group chain that
 * anybody with its link can open. Each test logs in first and reaches its page by address. The
 * first two go on to pay with the balance and then look for the buyer's place in the group; the
 * third stops at the cart.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a meal is ordered together with neighbours, at the price for groups', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await user.signIn()
  await page.goto('/#/plugin-page/eatmerge/index')
  await top.getByRole('button', { name: '发起拼单' }).first().tap()
  const order = sheet.getByRole('button', { name: '立即下单' })
  await expect(order).toBeVisible()
  // Reads the amount off the button, so the test needs no fixed price. A text with "RM12.50" gives
  // 12.5, and the later search for "RM12.5" still finds "RM12.50", since it matches parts of a
  // text.
  const price = Number((await order.innerText()).match(/[\d.]+/)?.[0])
  const labels = sheet.locator('.spec-picker section').filter({ hasText: /辣度|饭量|粉面/ })
  // Only a dish with such choices refuses the first tap. Each group then gets its first option,
  // and the tap after this block is the one that counts.
  if (await labels.count()) {
    await order.tap()
    await expect(page.getByText('请选择规格或属性')).toBeVisible()
    for (const group of await labels.all()) await group.getByRole('button').first().tap()
  }
  await order.tap()

  await expect(top.getByText('拼饭起送时间')).toBeVisible()
  await expect(top.getByText(`RM${price}`).first()).toBeVisible()
  await top.getByRole('button', { name: '提交订单' }).tap()
  await user.pay('余额支付')
  await expect(sheet.getByText('还差2人拼单成功')).toBeVisible()
})

test('who joins a group chain is among its buyers', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await user.signIn()
  await page.goto('/#/jielong-page/index/index?jielong_id=1')
  await sheet.getByRole('button', { name: '关闭' }).tap()
  // With nothing chosen yet, joining brings only a message; the same button works once a dish has
  // been added.
  await top.getByRole('button', { name: '参与下单' }).tap()
  await expect(page.getByText('请先购买商品')).toBeVisible()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '参与下单' }).tap()

  await top.getByPlaceholder('请写明群昵称').fill('B座小满')
  await top.getByRole('button', { name: '提交订单' }).tap()
  await user.pay('余额支付')
  await expect(top.getByText('待发货')).toBeVisible()

  await page.goto('/#/jielong-page/index/index?jielong_id=1')
  // The list shows the name of the account, not the nickname typed into the order.
  await expect(top.getByText('陈小满')).toBeVisible()
})

test('a chain offers its first goods to who has other dishes of the store in the cart', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await user.signIn()
  await page.goto('/#/store-page/product-showcase/template-1?sid=3')
  // Fills the cart from another category first, so that the chain does not start from an empty one
  // and still has to open its sheet by itself.
  await top.getByRole('button', { name: '烘焙' }).tap()
  await top.getByRole('button', { name: '增加' }).last().tap()
  await expect(top.getByRole('button', { name: '减少' })).toBeVisible()

  await page.goto('/#/jielong-page/index/index?jielong_id=2')
  await expect(sheet.getByText('D24 榴莲冰淇淋')).toBeVisible()
  await sheet.getByRole('button', { name: '增加' }).tap()
  await expect(top.getByRole('button', { name: '减少' })).toBeVisible()
})
