/*
 * Three journeys through homestay booking: a short stay from the home icon to its paid order, a
 * payment whose answer never reaches the app, and room types whose choices are kept while others
 * are opened. Dates are picked in the next month, so they lie ahead on whatever day the tests run.
 * The second test holds its repeated steps in two local functions, because it orders and pays
 * twice.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a homestay from the home icon to its paid order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.signIn()
  await user.start()
  await top.getByText('民宿预订').tap()
  await top.getByRole('button', { name: /双峰塔云景公寓/ }).tap()
  await top.getByRole('button', { name: /塔景大床房/ }).tap()

  // Two nights instead of one
  await sheet.getByRole('button', { name: /入住.*离店/ }).tap()
  // The stay begins with one night. Checking this first shows that the two nights below come from
  // the taps on the calendar.
  await expect(top.getByText('共1', { exact: true })).toBeVisible()
  await user.showNextMonth()
  // The pattern is tied to the start only, since a day's name may go on after its number.
  await top.getByRole('gridcell', { name: /^10/ }).tap()
  await top.getByRole('gridcell', { name: /^12/ }).tap()
  await expect(top.getByText('共2晚')).toBeVisible()
  await top.getByRole('button', { name: '确定' }).tap()
  await sheet.getByRole('button', { name: '预订房间' }).tap()

  // Twice 268 and the deposit
  await expect(top.getByText('费用总计:RM636.00')).toBeVisible()
  // Three digits must be refused with a message and leave the form open, so that the same button
  // works once the number is corrected.
  await top.getByLabel('身份证号').fill('123')
  await top.getByRole('button', { name: '立即支付' }).tap()
  await expect(page.getByText('请输入有效身份证号')).toBeVisible()
  await top.getByLabel('身份证号').fill('110101199003078515')
  await top.getByRole('button', { name: '立即支付' }).tap()
  // The payment sheet has to ask for the total of the form: 2 × 268 = 536, and a deposit of 100
  // makes 636.
  await expect(sheet.getByText('636')).toBeVisible()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()

  await expect(top.getByRole('heading', { name: '待入住' })).toBeVisible()
  await expect(top.getByText('RM636')).toBeVisible()
  await expect(top.getByRole('button', { name: '去支付' })).toBeHidden()
})

test('a stay that was paid when the phone ended the app is not paid again unawares', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()

  // Books one room of the long-stay type up to the payment. The remark carries the room number, as
  // in 1808加床, so the two orders can be told apart at the end.
  async function order(room: string) {
    await page.goto('/#/tour-page/detail/index?store_id=1')
    await top.getByRole('button', { name: /长住单间/ }).tap()
    await sheet.getByRole('button', { name: room }).tap()
    await sheet.getByRole('button', { name: '预订房间' }).tap()
    // In the second round this proves that the first order's remark hasn't slipped into the new
    // form.
    await expect(top.getByLabel('备注')).toHaveValue('')
    await top.getByLabel('入住人').fill('陈小满')
    await top.getByLabel('身份证号').fill('110101199003078515')
    await top.getByLabel('备注').fill(`${room}加床`)
    await top.getByRole('button', { name: '立即支付' }).tap()
  }
  // Pays so that the server hears of it and the page doesn't: the handler forwards the request but
  // never fulfils the route, which leaves the page's own call pending.
  async function payUnheard() {
    await user.pay('支付宝')
    let isPaid = false
    await page.route('**/dev/pay', async route => {
      await route.fetch()
      isPaid = true
    })
    await page.getByRole('button', { name: '完成' }).tap()
    // The flag is set after the server has answered, so nobody leaves the page before the payment
    // is really made.
    await expect.poll(() => isPaid).toBe(true)
  }

  await order('1808')
  await payUnheard()
  // Leaving for a blank page ends the app while its payment is still unanswered. Only then is the
  // route removed, so the next order starts without the old handler.
  await page.goto('about:blank')
  await page.unrouteAll()

  // The room is taken now, by the user's own order.
  await order('1815')
  const question = page.getByRole('dialog').filter({ hasText: '上次的订单已支付。是否重新下单？' })
  // The app has found out that the last order was paid and asks first. The test chooses to order
  // again, which must lead to a separate order.
  await question.getByRole('button', { name: '重新下单' }).tap()
  await payUnheard()
  // This time the app is reloaded in place, and it has to open the order of the second payment,
  // recognised by 1815 in its remark.
  await page.reload()
  await expect(top.getByRole('heading', { name: /待入住|已入住/ })).toBeVisible()
  await expect(top.getByText('1815加床')).toBeVisible()
})

test('a room type that is opened again stands as it was left', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const open = (name: RegExp) => top.getByRole('button', { name }).tap()
  const close = () => sheet.getByRole('button', { name: '关闭' }).tap()
  // One pattern covers start, length and end, so it finds the stay in any room type's sheet that
  // shows the 10th to the 12th.
  const nights = sheet.getByRole('button', { name: /10日.*2晚.*12日/ })
  await page.goto('/#/tour-page/detail/index?store_id=1')

  await open(/长住单间/)
  await sheet.getByRole('button', { name: '1815' }).tap()
  await sheet.getByRole('button', { name: /选择入住时间/ }).tap()
  await user.showNextMonth()
  await sheet.getByRole('gridcell', { name: /^20/ }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await sheet.getByRole('button', { name: /选择租住时间/ }).tap()
  await sheet.getByRole('button', { name: '3个月' }).tap()
  // The month isn't fixed here; the name must end its date with the chosen 20th.
  const start = sheet.getByRole('button', { name: /选择入住时间.*-20/ })
  await expect(start).toBeVisible()
  await close()

  await open(/塔景大床房/)
  await sheet.getByRole('button', { name: /入住.*离店/ }).tap()
  await user.showNextMonth()
  await top.getByRole('gridcell', { name: /^10/ }).tap()
  await top.getByRole('gridcell', { name: /^12/ }).tap()
  await top.getByRole('button', { name: '确定' }).tap()
  await expect(nights).toBeVisible()
  await close()

  // Another room type has been opened and given its own dates in between. Room, start and term
  // must still be those chosen here before.
  await open(/长住单间/)
  await expect(sheet.getByRole('button', { name: '1815', pressed: true })).toBeVisible()
  await expect(start).toBeVisible()
  await expect(sheet.getByRole('button', { name: /选择租住时间.*3个月/ })).toBeVisible()
  await expect(sheet.getByRole('button', { name: '预订房间' })).toBeVisible()
  await close()

  // Who compares finds the same nights there, too.
  await open(/家庭两房公寓/)
  await expect(nights).toBeVisible()
  await close()
  await open(/塔景大床房/)
  await expect(nights).toBeVisible()
})
