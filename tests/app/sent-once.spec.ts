/*
 * Breaks the line between the app and the server at the moment of ordering or paying, and checks
 * that nothing is ordered, paid or cancelled behind the user's back. `loseAnswers` lets the server
 * act while the page sees a failure, and `countOf` records what the page has sent. Most tests end
 * by comparing that record with the number of orders or payments the user has really asked for.
 */
import { expect, type Page, test } from '../test'
import { userOf } from './road'

const STORE = '/#/store-page/product-showcase/template-1?sid=5'

/** The server does what it is asked, and its answer never arrives. */
const loseAnswers = (page: Page, url: string) =>
  page.route(url, async route => {
    // The request reaches the server and is answered before the page's side is broken off. With
    // `abort` alone there would be no order to find again.
    await route.fetch()
    await route.abort()
  })

/**
 * Returns a live array that grows with each matching request, so it is created before the steps to
 * be counted and read at the end. Requests that a route answers or aborts count as well, since the
 * page has sent them. The listener stays on the page through a reload.
 */
const countOf = (page: Page, url: string) => {
  const calls: string[] = []
  page.on('request', request => request.url().includes(url) && calls.push(url))
  return calls
}

async function openCheckout(page: Page) {
  // `login` can be taken out of the object because it doesn't use `this`. `signIn` calls
  // `this.login()` and would fail here, so its two steps are written out.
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
  // The list of orders fails too. The page can't look up what became of the order and has to admit
  // that it doesn't know.
  await page.route('**/user.order.order/list*', route => route.abort())
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await expect(page.getByText('暂时无法确认订单是否已提交')).toBeVisible()

  // Both routes must be gone before the reload, or the page could not find the order that the
  // server has made.
  await page.unrouteAll()
  await page.reload()
  await top.getByText('订单已提交，查看订单').tap()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await pay('余额支付')
  await expect(top.getByText('待确认').first()).toBeVisible()
  // One submit in all: the order that was paid is the first one, found again and not made anew.
  expect(submits).toHaveLength(1)
})

test('an order that was left in the wallet is not paid again unasked after a reload', async ({ page }) => {
  const { top, sheet, pay } = userOf(page)
  const payments = countOf(page, 'initiatePayment')
  await openCheckout(page)
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await pay('支付宝')
  // The wallet is open and gets neither 完成 nor 取消, so the reload leaves the payment undecided.
  await expect(page.getByRole('button', { name: '完成' })).toBeVisible()

  await page.reload()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await pay('余额支付')
  const question = page.getByRole('dialog').filter({ hasText: '可能已经扣款。是否继续支付？' })
  await question.getByRole('button', { name: '取消', exact: true }).tap()
  // The tap on 余额支付 may only raise the question. After 取消 the payment from before the reload is
  // still the only one.
  expect(payments).toHaveLength(1)
})

test('a membership that Alipay took money for is not cancelled when its answer gets lost', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  const cancels = countOf(page, 'cancelOrder')
  await user.signIn()
  await page.goto('/#/user-info-page/becomeMember/becomeMember')
  const buy = top.getByRole('button', { name: '开通一个月会员' })
  await buy.tap()
  await user.pay('支付宝')
  // Set up only now, so that the order and the start of its payment go through. What gets lost is
  // the answer to 完成, after the server has dealt with the payment.
  await loseAnswers(page, '**/dev/pay')
  await page.getByRole('button', { name: '完成' }).tap()
  // A string must match the whole class attribute, so `bought` has to be the button's only class.
  await expect(buy).toHaveClass('bought')
  expect(cancels).toEqual([])
})

test('a top-up whose money the server has heard of late is bought again without a question', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/prepaidRecharge/index')
  await user.confirm('充值延迟属正常')
  await top.getByPlaceholder('请输入您的手机号').fill('0163456789')
  await top.getByPlaceholder('请输入您的手机号').blur()
  // Buys one top-up for RM20, expects its order under the heading `state` and returns the order's
  // number, which is found as a text of nothing but 16 or more digits. No step answers a question
  // about an earlier order, so such a question would stop the purchase.
  const buy = async (state: string) => {
    await top.getByRole('button', { name: /RM20/ }).tap()
    await user.payService('支付宝')
    await page.getByRole('button', { name: '完成' }).tap()
    await user.confirm('支付成功')
    await user.confirm('充值延迟属正常')
    await expect(top.getByRole('heading', { name: state })).toBeVisible()
    return top.getByText(/^\d{16,}$/).innerText()
  }

  // The page is told that the payment went well while the server hears nothing of it. The body is
  // kept in `paid`, and the first order therefore still shows 待付款.
  let paid: unknown
  await page.route('**/dev/pay', route => {
    paid = route.request().postDataJSON()
    return route.fulfill({ json: {} })
  })
  const first = await buy('待付款')
  await page.unrouteAll()
  // Now the server learns of the first payment, before the second purchase begins. That purchase
  // has to bring an order with another number.
  await page.request.post('/dev/pay', { data: paid })
  await page.goBack()
  expect(await buy('充值中')).not.toBe(first)
})

test('after a cancelled payment a new form takes another way to pay, and orders anew', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const orders = countOf(page, 'submitAndPay')
  await user.signIn()
  // Opens the form afresh and fills it in each time, so the second order can't lean on what the
  // first has left on the screen.
  const order = async (method: string) => {
    await page.goto('/#/cat/detail?id=1')
    await top.getByRole('button', { name: '立即预定' }).tap()
    await user.chooseFirstAddress()
    await top.getByPlaceholder('请填写宠物名字').fill('咪咪')
    await top.getByRole('button', { name: '立即支付' }).tap()
    await user.payService(method)
  }
  await order('支付宝')
  await page.getByRole('button', { name: '取消', exact: true }).tap()
  await user.confirm('取消支付')

  await order('微信支付')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')
  await expect(top.getByRole('heading', { name: '待确认' })).toBeVisible()
  // One order for each way to pay: the cancelled one was not taken up again for 微信支付.
  expect(orders).toHaveLength(2)
})

test('a card whose money may be with the wallet is asked about once, and another card never', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  const orders = countOf(page, 'discountCard.order/createOrder')
  const payment = page.getByRole('dialog', { name: '订单待支付' })
  await user.signIn()
  const order = async (card: RegExp) => {
    await page.goto('/#/plugin-page/equityCard/index?type=individual')
    await top.getByRole('button', { name: card }).tap()
    await top.getByRole('button', { name: '开通Brivanta卡' }).tap()
  }
  await order(/^3个月/)
  await user.pay('TNG钱包')
  await expect(top.getByTitle('网页')).toBeVisible()
  // Leaves the wallet without an outcome, so the money for this card may have been taken.
  await page.goBack()
  await user.confirm('省钱卡待支付确认')

  await order(/^12个月/)
  // The payment opens directly: the doubt about the 3个月 card raises no question for the 12个月 card.
  await expect(payment.getByText('99')).toBeVisible()
  await payment.getByRole('button', { name: '关闭' }).tap()
  await order(/^3个月/)
  const question = page.getByRole('dialog').filter({ hasText: '上次的订单可能已经支付。是否重新下单？' })
  await question.getByRole('button', { name: '重新下单' }).tap()
  await expect(payment.getByText('29.9')).toBeVisible()
  await payment.getByRole('button', { name: '关闭' }).tap()
  // The order made after the question was closed before any way to pay was chosen. Nothing is in
  // doubt any more, and the payment opens without a question.
  await order(/^3个月/)
  await expect(payment.getByText('29.9')).toBeVisible()
  // Four calls of `order` make four orders: 3个月, 12个月, and 3个月 twice more.
  expect(orders).toHaveLength(4)
})
