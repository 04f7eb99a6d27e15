/*
 * Follows food orders from the store to the paid order. The main road runs once per dialect and
 * covers specs, login, a new address, delivery time and a coupon. The others look at trouble on
 * the way: a payment that is left, a reload, a double tap and a sheet closed before its answer
 * comes. orderPickup brings the page to an open payment for two of them, and amountIn turns shown
 * prices into numbers for comparing.
 */
import { DIALECTS, expect, type Page, speak, test } from '../test'
import { userOf } from './road'

const STORE = '茶里茶气（柏威年店）'

for (const dialect of DIALECTS)
  test(`from a fresh install to a paid delivery, in dialect ${dialect}`, async ({ page }) => {
    // The dialect is set before the app is first opened.
    await speak(page, dialect)
    const user = userOf(page)
    const { top, sheet } = user

    await user.start()
    await user.openStore(STORE)
    await user.addWithSpecs('大杯', '少冰', '珍珠')
    await user.login()

    // The choice has outlived the login.
    await sheet.getByRole('button', { name: '增加' }).tap()
    // The cart still holds the drink chosen as a guest, at the price of its specs.
    await expect(sheet.getByText('RM16.90')).toBeVisible()
    await sheet.getByRole('button', { name: '关闭' }).tap()
    await top.getByRole('button', { name: '去结算' }).tap()

    await sheet.getByText('陈小满').tap()
    await sheet.getByRole('button', { name: '新增地址' }).tap()
    await top.getByText('选择收货地址').tap()
    await sheet.getByText('亚罗街夜市').tap()
    await top.getByPlaceholder('详细地址').fill('8 楼 12 室')
    await top.getByPlaceholder('收货人').fill('林小美')
    await top.getByRole('button', { name: '保 存 地 址' }).tap()
    await expect(sheet.getByText('林小美')).toBeVisible()

    await sheet.getByText('配送时间').tap()
    // Late in the evening today has no second time left.
    await sheet.locator('.times__day').nth(1).tap()
    const slot = sheet.getByText(/^\d\d:\d\d-\d\d:\d\d/).nth(1)
    // A slot such as 11:30-11:45 takes 5 + 1 + 5 = 11 characters; whatever follows the time in the
    // row is cut off.
    const time = (await slot.innerText()).slice(0, 11)
    await slot.tap()
    await expect(sheet.getByText(time)).toBeVisible()

    const submit = sheet.getByRole('button', { name: '提交订单' })
    // The label and its amount are separate, so the search goes from the last 实付 up to the parent,
    // whose text holds both.
    const payable = sheet.getByText('实付').last().locator('..')
    const before = amountIn(await payable.innerText())
    await sheet.getByText('平台红包').tap()
    await page
      .getByRole('dialog', { name: '选择优惠' })
      .getByText(/可用|无门槛/)
      .first()
      .tap()
    // The new price may take a moment to arrive, so it is read again until it has dropped. The
    // size of the discount isn't fixed here.
    await expect.poll(async () => amountIn(await payable.innerText())).toBeLessThan(before)
    const amount = amountIn(await payable.innerText())
    await submit.tap()

    await expect(sheet.getByText('订单待支付')).toBeVisible()
    // The amount to pay must equal the last one the checkout showed, coupon included.
    expect(amountIn(await sheet.innerText())).toBe(amount)
    await user.pay('余额支付')
    await expect(page.getByText('支付成功')).toBeVisible()

    await expect(top.getByText('待接单').first()).toBeVisible()
    await expect(top.getByText('8 楼 12 室')).toBeVisible()
    // Going back from the paid order leads to the home page and not into the finished checkout.
    await page.goBack()
    await expect(top.getByText('附近商家')).toBeVisible()
  })

test('a pickup whose payment was left is paid from the order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await user.signIn()
  await user.openStore(STORE)
  await user.addWithSpecs()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  const pickup = sheet.getByRole('tab', { name: '打包带走' })
  await pickup.tap()
  // Whoever looks at the menu once more finds their choice again.
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  // The way of getting the food was chosen before the sheet was closed, and it must still be
  // selected when it opens again.
  await expect(pickup).toHaveAttribute('aria-selected', 'true')
  await sheet.getByRole('button', { name: '提交订单' }).tap()

  await expect(sheet.getByText('订单待支付')).toBeVisible()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await expect(page.getByText('取消支付')).toBeVisible()

  // Closing the payment doesn't drop the order: it waits here unpaid and can be settled with its
  // own button.
  await expect(top.getByText('待付款').first()).toBeVisible()
  await top.getByRole('button', { name: '立即支付' }).tap()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(top.getByText('待确认').first()).toBeVisible()
})

/** A user logs in and orders one dish to take away; its payment is open. */
async function orderPickup(page: Page) {
  const { top, sheet, login } = userOf(page)
  // Logging in first keeps the login from cutting into the order below.
  await page.goto('/#/user-info-page/login/login')
  await login()
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  // The dish was added on its own page, while the checkout is reached from the store's menu, where
  // the cart must already hold it.
  await page.goto('/#/store-page/product-showcase/template-1?sid=5')
  await top.getByRole('button', { name: '去结算' }).tap()
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  await sheet.getByRole('button', { name: '提交订单' }).tap()
  await expect(sheet.getByText('订单待支付')).toBeVisible()
}

test('a reload during the payment opens the order', async ({ page }) => {
  const { top } = userOf(page)
  await orderPickup(page)
  // The sheet with the payment is lost in the reload, but the order exists on the server, so its
  // page has to open with a way to pay.
  await page.reload()
  await expect(top.getByRole('button', { name: '立即支付' })).toBeVisible()
})

/**
 * Reads the first RM amount in a text: "实付 RM12.50" gives 12.5. A text without one gives NaN,
 * which equals no expected price. It stands below its first use, which works because the tests run
 * after the file has loaded.
 */
const amountIn = (text: string) => Number(/RM\s*([\d.]+)/.exec(text)?.[1])

test('a double tap pays once from the balance', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  // The balance is set to a known sum, so that what is left can be checked to the cent.
  await page.request.post('/dev/balance', { data: { amount: 20 } })
  const starts: string[] = []
  page.on('request', request => request.url().includes('initiatePayment') && starts.push(request.url()))

  await user.start()
  await orderPickup(page)
  expect(amountIn(await sheet.innerText())).toBe(12.5)

  const balanceRow = sheet.getByRole('button', { name: '余额支付' })
  // Both clicks happen within one call in the page, so no answer from the server can come between
  // them. Two separate taps would leave time for the sheet to change.
  await balanceRow.evaluate((row: HTMLElement) => {
    row.click()
    row.click()
  })
  await expect(page.getByText('支付成功')).toHaveCount(1)
  await expect(top.getByText('待确认').first()).toBeVisible()
  // One success message could hide a second payment, so the calls that start one are counted as
  // well.
  expect(starts).toHaveLength(1)

  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('sv_token') ?? '{}').data)
  const answer = await page.request.get('/api/user.member.mine/index', { headers: { token } })
  // The server's own figure confirms a single charge: 20 − 12.5 = 7.5. A second one would not even
  // be covered.
  expect((await answer.json()).data.userInfo.credit2).toBe(7.5)
})

test("the checkout's sheet follows the store page's switch, and once closed leaves the page alone", async ({
  page,
}) => {
  const { top, sheet, login } = userOf(page)
  await page.goto('/#/user-info-page/login/login')
  await login()
  await page.goto('/#/store-page/product-showcase/template-1?sid=5')
  await top.getByRole('button', { name: '增加' }).first().tap()
  // Opens the checkout and expects the given way to be selected; the sheet stays open for the
  // caller to close.
  const opened = async (way: string) => {
    await top.getByRole('button', { name: '去结算' }).tap()
    await expect(sheet.getByRole('tab', { name: way })).toHaveAttribute('aria-selected', 'true')
  }
  const close = () => sheet.getByRole('button', { name: '关闭' }).tap()

  await top.getByRole('switch').tap()
  await opened('堂食用餐')
  await sheet.getByRole('tab', { name: '骑手配送' }).tap()
  await close()
  // A way picked inside the sheet has to outlast its closing, although the switch on the page had
  // asked for 堂食用餐.
  await opened('骑手配送')
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  // The phone ends the app.
  await page.reload()
  // The choice is also kept across the reload, so it can't live in the page's memory alone.
  await opened('打包带走')
  await close()
  await top.getByRole('switch').tap()
  await opened('打包带走')
  await close()
  await top.getByRole('switch').tap()
  await opened('骑手配送')
  await close()

  // Filled in by the promise below, so that the test decides when the refusal goes out.
  let refuse = () => {}
  const isClosed = new Promise<void>(resolve => {
    refuse = resolve
  })
  // Holds the call that creates the order and then answers it with a refusal in the app's own
  // format, without asking the server.
  await page.route('**/user.order.orderCreate/index', async route => {
    await isClosed
    await route.fulfill({ json: { code: 0, msg: '商品已下架', data: [] } })
  })
  await top.getByRole('button', { name: '去结算' }).tap()
  await close()
  await expect(sheet).toBeHidden()
  // Listening starts before the refusal is released, so the response can't be missed.
  const refused = page.waitForResponse('**/user.order.orderCreate/index')
  refuse()
  await refused
  await page.unroute('**/user.order.orderCreate/index')
  // The refusal reached a sheet that was already closed. The store page must be unharmed, and the
  // checkout must open as before, now with real answers again.
  await opened('骑手配送')
})
