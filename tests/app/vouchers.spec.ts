/*
 * Covers what is bought for use at a restaurant: a voucher kept for later and then refunded, a
 * voucher used at once through the cart, and a booked table. Each test pays or orders through the
 * page and checks the effect where the customer would see it. The second also listens to the
 * requests, because emptying the cart too early would not show on the page.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a voucher is bought and its code shown', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await page.goto('/#/store-page/tuangouquan/couponCenter/list')

  const offer = top.getByRole('listitem').filter({ hasText: '四人欢聚券' })
  await offer.getByRole('button', { name: '领取' }).tap()
  await top.getByRole('button', { name: '先囤后用' }).tap()
  await sheet.getByRole('button', { name: '周末场' }).tap()
  await expect(sheet.getByText('RM328.00')).toBeVisible()
  await sheet.getByRole('button', { name: '增加' }).tap()
  const payment = page.getByRole('dialog', { name: '订单待支付' })
  await expect(payment.getByText('328')).toBeVisible()
  await payment.getByRole('button', { name: '支付宝' }).tap()
  await page.getByRole('button', { name: '完成' }).tap()
  await expect(page.getByText('支付成功')).toBeVisible()

  // The request below is made outside the page and does not see its storage, so the token is read
  // here and sent as a header.
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('sv_token') ?? '{}').data)
  const held = await page.request.get('/api/user.member.coupon/list', { headers: { token } })
  const [voucher] = (await held.json()).data.coupons
  await page.goto(`/#/store-page/tuangouquan/couponCenter/couponQrCode?id=${voucher.aid}`)
  await expect(top.getByRole('heading', { name: '四人欢聚券' })).toBeVisible()
  await expect(top.getByText(/^\d{15}$/)).toBeVisible()
  await expect(top.getByRole('img', { name: '二维码' })).toBeVisible()
  await top.getByRole('button', { name: '详细信息' }).tap()
  await expect(top.getByText('实付金额: 328.00')).toBeVisible()

  await page.goto('/#/plugin-page/ticket/index?index=1')
  const toUse = top.getByRole('tab', { name: '待使用' })
  // innerText reads once and does not wait, so the number must have arrived in the tab before it
  // is taken.
  await expect(toUse).toHaveText(/\d$/)
  const count = Number((await toUse.innerText()).match(/\d+/)?.[0])
  await top.getByRole('button', { name: '售后退款' }).tap()
  await user.confirm('确定提交申请退款吗')
  // With 3 vouchers before, the tab must read 待使用2 after the refund.
  await expect(toUse).toHaveText(`待使用${count - 1}`)
})

test('a voucher to use at once replaces the cart only after its choice is made', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  const emptied: string[] = []
  // Listening starts before the page opens, so no request to empty the cart can slip by.
  page.on('request', request => {
    if (request.url().includes('goods/truncate')) emptied.push(request.url())
  })
  await page.goto('/#/store-page/tuangouquan/detail?sid=36&id=360003')

  await top.getByRole('button', { name: '抢券并使用' }).tap()
  await expect(sheet.getByText('已选规格: 平日场')).toBeVisible()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  // Closing the sheet without a choice must leave the cart alone.
  expect(emptied).toEqual([])
  await top.getByRole('button', { name: '抢券并使用' }).tap()
  await sheet.getByRole('button', { name: '增加' }).tap()
  await expect(top.getByText('四人欢聚券').first()).toBeVisible()
  await expect(top.getByRole('button', { name: '提交订单' })).toBeVisible()
  // The order page is already showing, so the request has been made by now, and it must have been
  // made just once.
  expect(emptied).toHaveLength(1)
})

test('a table is booked, paid and confirmed', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.start()
  await top.getByText('餐厅订座').tap()

  // Counting starts at 0, so this is the second date on offer.
  await top.getByRole('group', { name: '日期' }).getByRole('button').nth(1).tap()
  await top.getByRole('button', { name: '19:30' }).tap()
  await top.getByRole('button', { name: '包间' }).tap()
  await top.getByRole('button', { name: '8人' }).tap()
  const next = top.getByRole('button', { name: '下一步' })
  // The button carries the price: 下一步 RM50 would leave 50, which the payment dialog must show
  // again.
  const price = (await next.innerText()).replace('下一步 RM', '')
  await next.tap()
  await user.login()
  // The first tap led to the login; the second goes on with the choices made before it.
  await next.tap()
  const payment = page.getByRole('dialog', { name: '订单待支付' })
  await expect(payment.getByText(price)).toBeVisible()
  await payment.getByRole('button', { name: '支付宝' }).tap()
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('19:30 包间 8人')
  await expect(top.getByText('附近商家')).toBeVisible()
})
