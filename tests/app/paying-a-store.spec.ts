/*
 * Pays a store in three ways: by an amount typed on the keypad, by an order the store made, and by
 * a code that carries the amount. The first and third tests count the requests that create an
 * order, to tell a wanted new order from an accidental second one. All three pay from the balance
 * and end by going back to an empty amount.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('an amount for a store is typed, kept over the login, and ordered anew after a closed payment', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  const pay = top.getByRole('button', { name: '付款' })

  await page.goto('/#/plugin-page/paybill/index?sid=3')
  for (const key of ['1', '2', '.', '5']) await top.getByRole('button', { name: key, exact: true }).tap()
  await pay.tap()
  await user.login()
  await expect(top.getByLabel('金额')).toHaveText('12.5')

  const sheet = page.getByRole('dialog', { name: '订单待支付' })
  const orders: string[] = []
  // Listens only from here on, so the tap before the login is not counted.
  page.on('request', request => {
    if (request.url().endsWith('paybill/submit')) orders.push(request.url())
  })
  await pay.tap()
  await expect(sheet.getByText('RM12.5')).toBeVisible()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await pay.tap()
  await user.pay('余额支付')
  await expect(top.getByRole('heading', { name: '已支付' })).toBeVisible()
  await expect(top.getByText('12.50')).toBeVisible()
  // One order from the payment that was closed and one from the payment that went through.
  expect(orders).toHaveLength(2)
  await page.goBack()
  await expect(top.getByLabel('金额')).toHaveText('输入金额')
})

test("a store's own order is offered until it is paid, and then no more", async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await page.request.post('/dev/balance', { data: { amount: 100 } })
  // Encoding keeps the inner ? and = inside the single parameter q.
  await page.goto(
    `/#/plugin-page/paybill/index2?q=${encodeURIComponent('https://velnora.example/?order_id=454')}`,
  )
  await user.login()

  await user.pay('余额支付')
  await expect(top.getByText('38.80')).toBeVisible()
  await page.goBack()
  await expect(top.getByLabel('金额')).toHaveText('输入金额')
  await expect(page.getByRole('dialog', { name: '订单待支付' })).toBeHidden()
})

test('a code that was paid is not ordered anew by a reload', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const orders: string[] = []
  // Set before the page opens, because the code leads to the payment without a tap on 付款.
  page.on('request', request => {
    if (request.url().endsWith('paybill/submit')) orders.push(request.url())
  })
  await user.signIn()
  await page.goto(`/#/plugin-page/paybill/index?q=${encodeURIComponent('imei=869003&total_fee=250')}`)
  await user.pay('余额支付')
  await expect(top.getByRole('heading', { name: '已支付' })).toBeVisible()
  await page.reload()
  await expect(top.getByRole('heading', { name: '已支付' })).toBeVisible()
  await page.goBack()
  await expect(top.getByLabel('金额')).toHaveText('输入金额')
  await expect(top.getByRole('heading', { name: '榴香满屋' })).toBeVisible()
  // Neither the reload nor the way back may send a second order.
  expect(orders).toHaveLength(1)
})
