import { expect, type Page, test } from '../test'
import { userOf } from './road'

const STORE = '/#/store-page/product-showcase/template-1?sid=5'

/** The server does what it is asked, and its answer never arrives. */
const loseAnswers = (page: Page, url: string) =>
  page.route(url, async route => {
    await route.fetch()
    await route.abort()
  })

const countOf = (page: Page, url: string) => {
  const calls: string[] = []
  page.on('request', request => request.url().includes(url) && calls.push(url))
  return calls
}

async function openCheckout(page: Page) {
  const { start, login, top, sheet } = userOf(page)
  await start()
  await page.goto('/#/user-info-page/login/login')
  await login()
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  await page.goto(STORE)
  await top.getByRole('button', { name: '去结算' }).tap()
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
}

test('an order whose answer was lost is found after a reload, and paid', async ({ page }) => {
  const { top, sheet, pay } = userOf(page)
  const submits = countOf(page, 'orderCreate/submit')
  await openCheckout(page)
  await loseAnswers(page, '**/user.order.orderCreate/submit')
  await page.route('**/user.order.order/list*', route => route.abort())
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await expect(page.getByText('暂时无法确认订单是否已提交')).toBeVisible()

  await page.unrouteAll()
  await page.reload()
  await top.getByText('订单已提交，查看订单').tap()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await pay('余额支付')
  await expect(top.getByText('待确认').first()).toBeVisible()
  expect(submits).toHaveLength(1)
})

test('an order that was left in the wallet is not paid again unasked after a reload', async ({ page }) => {
  const { top, sheet, pay } = userOf(page)
  const payments = countOf(page, 'initiatePayment')
  await openCheckout(page)
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await pay('支付宝')
  await expect(page.getByRole('button', { name: '完成' })).toBeVisible()

  await page.reload()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await pay('余额支付')
  const question = page.getByRole('dialog').filter({ hasText: '可能已经扣款。是否继续支付？' })
  await question.getByRole('button', { name: '取消', exact: true }).tap()
  expect(payments).toHaveLength(1)
})
