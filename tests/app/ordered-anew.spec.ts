/*
 * Drives three orders whose payment was given up, for a pet washing, a phone top-up and a store
 * meal, and checks what the reorder button hands to the next form. Each test signs in, places an
 * order, abandons its payment and then reorders from that order, so every step relies on the page
 * the step before left open. The pet washing and the top-up must bring the earlier input back,
 * while the meal must come back with an empty remark.
 */
import { expect, test } from '../test'
import { userOf } from './road'

// Lines that take no second payment for an order: what is left is a new one.

test('an unpaid pet washing is ordered anew as it was filled in', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // The order is paid from the balance (余额) at the end of this test, so the amount has to be there
  // by then.
  await page.request.post('/dev/balance', { data: { amount: 500 } })
  await user.signIn()
  await page.goto('/#/cat/detail?id=2')
  await top.getByRole('button', { name: '立即预定' }).tap()

  await user.chooseFirstAddress()
  await top.getByLabel('宠物名字').fill('年糕')
  // A locator is looked up afresh at each use, so this one also finds the group in the reopened
  // forms below.
  const fleas = top.getByRole('radiogroup', { name: '是否有跳蚤' })
  await fleas.getByText('是', { exact: true }).tap()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '取消', exact: true }).tap()
  await user.confirm('取消')
  await user.payService('余额')
  await expect(top.getByText('该订单已无法支付')).toBeVisible()
  // Keeps the address of the refused order, because the loop comes back to it after leaving the
  // form.
  const unpaid = page.url()

  // Whoever leaves the form again finds it as it was the next time, too.
  for (const isOrdered of [false, true]) {
    await top.getByRole('button', { name: '重新下单' }).tap()
    await expect(top.getByLabel('宠物名字')).toHaveValue('年糕')
    await expect(fleas.getByLabel('是', { exact: true })).toBeChecked()
    await expect(top.getByText('陈小满')).toBeVisible()
    // The second pass stops here with the form still open, and the payment below starts from that
    // form.
    if (isOrdered) continue
    await page.goBack()
    await page.goto(unpaid)
  }
  await top.getByRole('button', { name: '立即支付' }).tap()
  await user.payService('余额')
  await user.confirm('支付成功')
  await expect(top.getByText('年糕')).toBeVisible()
  // The way back leads past the order that this one replaces.
  await page.goBack()
  await expect(top.getByRole('button', { name: '立即预定' })).toBeVisible()
})

test('an unpaid top-up is ordered anew for its own phone', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const phone = top.getByPlaceholder('请输入您的手机号')
  await user.signIn()
  await page.goto('/#/prepaidRecharge/index')
  await user.confirm('充值延迟属正常')
  const orders: string[] = []
  // Two orders with different numbers, so that a form filled from the last input could not pass
  // for one filled from the first order.
  for (const number of ['0123456789', '0163456789']) {
    await phone.fill(number)
    await phone.blur()
    await top.getByRole('button', { name: /RM20/ }).tap()
    // The wait starts before the payment is chosen; started afterwards, it could miss a quick
    // answer.
    const answer = page.waitForResponse(/PhoneRecharge\/submitAndPay/)
    await user.payService('支付宝')
    orders.push((await (await answer).json()).data.order_sn)
    await page.getByRole('button', { name: '取消', exact: true }).tap()
    await user.confirm('取消')
    await page.getByRole('dialog', { name: '支付' }).getByRole('button', { name: '关闭' }).tap()
  }
  await page.goto(`/#/prepaidRecharge/order/detail?order_sn=${orders[0]}`)
  await user.confirm('充值延迟属正常')
  await top.getByRole('button', { name: '重新下单' }).tap()
  await user.confirm('充值延迟属正常')
  await expect(phone).toHaveValue('0123456789')
  await expect(top.getByRole('button', { name: 'Hotlink' })).toBeVisible()
})

test('a meal whose payment was left is ordered anew, in a fresh form', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  await page.goto('/#/store-page/product-showcase/template-1?sid=5')
  await top.getByRole('button', { name: '去结算' }).tap()
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  await sheet.getByPlaceholder('请输入备注').fill('对花生过敏')
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await expect(sheet.getByText('订单待支付')).toBeVisible()
  await sheet.getByRole('button', { name: '关闭' }).tap()

  await top.getByRole('button', { name: '取消支付' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await top.getByRole('button', { name: '再来一单' }).tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  // The remark typed before the cancelled order, 对花生过敏, must not carry over.
  await expect(sheet.getByPlaceholder('请输入备注')).toHaveValue('')
})
