/*
 * Checks what happens when a server's answer arrives after the user has moved on. holdBack keeps a
 * call waiting, the test leaves the page, and the returned function then lets the answer in. The
 * cases are a store that opens, a ride that is paid and a table that is booked.
 */
import { expect, type Page, test } from '../test'
import { TRANSFER } from './page-queries'
import { userOf } from './road'

/** Holds back the answers to a call; the returned function lets them go and waits until they have come. */
async function holdBack(page: Page, url: string) {
  // A placeholder for the type checker; the promise below replaces it at once, as its executor
  // runs synchronously.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(url, async route => {
    await released
    await route.continue()
  })
  return async () => {
    // The wait is set up before the release, or a quick response could pass unnoticed.
    const answered = page.waitForResponse(url)
    release()
    await (await answered).finished()
  }
}

test('a store that opens too late leaves the user with the search', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.start()
  await page.goto('/#/diy-page/index?id=3')
  const buy = top.getByRole('button', { name: '去抢购' }).first()
  // The guest's tap only leads to the login. The second tap, after it, makes the call that is held
  // back.
  await buy.tap()
  await user.login()

  const answer = await holdBack(page, '**/user.store.goods/cart')
  await buy.tap()
  await top.getByText('搜一道想吃的菜').tap()
  const search = top.getByPlaceholder('请输入要搜索的内容')
  await search.fill('汤')
  await answer()
  // The answer has come by now. Had it opened the store over the search, this field would be out
  // of reach and going back would not end at the first page.
  await search.fill('汤面')
  await page.goBack()
  await expect(buy).toBeVisible()
})

test('a ride that is paid late takes the place of its form, below the page in front', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  const booking = { ...TRANSFER, flight_id: `FM863_${TRANSFER.date}` }
  await page.goto(`/#/airportPickup/chooseCard?data=${encodeURIComponent(JSON.stringify(booking))}`)
  await top.getByRole('button', { name: '立即预约' }).tap()
  await user.payService('支付宝')
  await user.login()
  await user.payService('支付宝')

  // From here on the payment is under way, while its sheet is closed and another page is opened on
  // top.
  const answer = await holdBack(page, '**/dev/pay')
  await page.getByRole('button', { name: '完成' }).tap()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await top.getByRole('button', { name: '当地向导' }).tap()
  const guide = top.getByText('马六甲古城一日')
  await expect(guide).toBeVisible()
  await answer()
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(guide).toBeVisible()
  await expect(page.getByText('支付成功')).toBeHidden()
  // Behind the guide lies the ride's order and behind that the home page, so the order has
  // replaced the form in the history instead of being added to it.
  await page.goBack()
  await expect(top.getByRole('heading', { name: '待派车' })).toBeVisible()
  await page.goBack()
  await expect(top.getByText('附近商家')).toBeVisible()
})

test('a table whose page is left is booked only if its order was out, and says so', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const next = top.getByRole('button', { name: '下一步 RM0' })
  const orders: string[] = []
  // Counts the calls that create an order; && serves as a short if.
  page.on('request', request => request.url().endsWith('orderTable.index/createOrder') && orders.push(''))
  await page.request.post('/dev/clock', { data: { set: '2026-03-04T10:00:00+08:00' } })
  await user.start()
  await user.signIn()

  // Leaves the booking page while the call to `url` is out. Waiting for the request before going
  // back makes sure it was really sent, and the answer is let in only once the home page shows.
  const leaveBefore = async (url: string) => {
    await page.goto('/#/store-page/booking/booking?sid=1')
    await expect(next).toBeEnabled()
    const answer = await holdBack(page, url)
    const asked = page.waitForRequest(url)
    await next.tap()
    await asked
    await page.goBack()
    await expect(top.getByText('附近商家')).toBeVisible()
    await answer()
    await page.unroute(url)
  }
  await leaveBefore('**/user.orderTable.index/index*')
  await leaveBefore('**/user.orderTable.index/createOrder')
  await expect(page.getByText('订座成功')).toBeVisible()
  // Leaving during the first call must create no order and leaving during the second must keep its
  // one, so two rounds give a single request.
  expect(orders).toHaveLength(1)
})
