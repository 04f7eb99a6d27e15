/*
 * Buys cinema tickets and checks what becomes of an unpaid order when the user goes back to the
 * hall, reloads, changes seats or looks at another show. The tests share openHall, which signs in
 * and ends on the seat plan, and backToHall, which returns there from later pages. Requests to
 * createOrder are recorded to prove that an unpaid order is taken up again instead of being made
 * twice.
 */
import { expect, type Page, test } from '../test'
import { userOf } from './road'

/** A user chooses a show of tomorrow. */
async function openHall(page: Page) {
  const user = userOf(page)
  const { top } = user
  // Several shows have a button of the same name; the first one is taken.
  const press = (name: string | RegExp) => top.getByRole('button', { name }).first().tap()

  await user.signIn()
  await page.goto('/#/cinema-page/index')
  await press(/深夜列车/)
  // Counting starts at 0, so this is the second day in the row.
  const tomorrow = top.getByRole('navigation', { name: '日期' }).getByRole('button').nth(1)
  await tomorrow.tap()
  await press(/GSC 谷中城美佳广场/)
  await expect(top.getByRole('button', { name: '购票' }).first()).toBeVisible()
  // Opening the cinema must not throw the chosen day back to the first.
  await expect(tomorrow).toHaveAttribute('aria-current', 'true')
  await press('购票')
  await press('知道了')
  return { user, top, press }
}

/**
 * Goes back one step at a time and tries again until the address is that of the seat plan. Already
 * there, it takes no step. The hall must lie behind the present page in the history.
 */
const backToHall = (page: Page) =>
  expect(async () => {
    if (!page.url().includes('selectSeat')) await page.goBack()
    expect(page.url()).toContain('selectSeat')
  }).toPass()

test('cinema tickets from the film to the code at the door', async ({ page }) => {
  const { user, top, press } = await openHall(page)

  // Two prices in one order
  await press('2排5座')
  await press('4排5座')
  const seats = await top.getByRole('button', { name: /确认座位/ }).innerText()
  // Takes the first number with two decimals from the button.
  const [amount = ''] = /\d+\.\d\d/.exec(seats) ?? []
  await press(/确认座位/)

  await top.getByPlaceholder('请填写手机号').fill('0123456789')
  await press('立即付款')
  await expect(page.getByText('请阅读购票须知')).toBeVisible()
  await press(/购票须知/)
  await press('立即付款')
  await expect(page.getByText(`实付金额：${amount}`)).toBeVisible()
  await page.getByRole('button', { name: '确认购票' }).tap()

  // Left unpaid, also by an app that was ended: the seats and their order are still there.
  await expect(user.sheet.getByRole('button', { name: '支付宝' })).toBeVisible()
  const orders: string[] = []
  // Recording starts after the first order was made, so the list must stay empty through both
  // rounds below.
  page.on('request', request => request.url().endsWith('/createOrder') && orders.push(request.url()))
  for (const reload of [false, true]) {
    await backToHall(page)
    if (reload) {
      // The reload drops what the app held in memory, so the seats must come back from somewhere
      // else.
      await page.reload()
      await press('知道了')
    }
    // The name "取消" marks a seat that is chosen at present.
    await expect(top.getByRole('button', { name: '取消4排5座' })).toBeVisible()
    await press(/确认座位/)
    await press(/购票须知/)
    await press('立即付款')
    await page.getByRole('button', { name: '确认购票' }).tap()
    await expect(user.sheet.getByRole('button', { name: '支付宝' })).toBeVisible()
  }
  expect(orders).toEqual([])
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()

  await expect(top.getByRole('heading', { name: '竞价中' })).toBeVisible()
  // Number drops closing zeros, as the order page does: "58.50" would be looked for as RM58.5.
  await expect(top.getByText(`RM${Number(amount)}`)).toBeVisible()
  await page.request.post('/dev/clock', { data: { advance: 120_000 } })
  await expect(top.getByRole('heading', { name: '已出票' })).toBeVisible()
  await expect(top.getByRole('img', { name: '取票码' })).toBeVisible()
})

test('whoever changes one seat of an unpaid order hears that the other goes too', async ({ page }) => {
  const { user, top, press } = await openHall(page)
  await press('4排5座')
  await press('4排6座')
  await press(/确认座位/)
  const mobile = top.getByPlaceholder('请填写手机号')
  await mobile.fill('0123456789')
  await press(/购票须知/)
  await press('立即付款')
  await page.getByRole('button', { name: '确认购票' }).tap()
  await expect(user.sheet.getByRole('button', { name: '支付宝' })).toBeVisible()
  await backToHall(page)

  // Giving up one seat clears both, so the single seat chosen next makes 1 ticket and not 2.
  await press('取消4排6座')
  await expect(page.getByText('待付订单的座位需一起购买，已全部取消选择')).toBeVisible()
  await press('2排5座')
  await press(/确认座位/)
  await expect(top.getByText('1张')).toBeVisible()
  await expect(mobile).toHaveValue('0123456789')

  // What was chosen for the tickets goes along to other seats, too.
  const fast = top.getByRole('button', { name: /极速出票/ })
  const change = top.getByRole('switch')
  await fast.tap()
  // The switch starts out on, so this tap turns it off.
  await change.tap()
  await backToHall(page)
  await press('2排6座')
  await press(/确认座位/)
  // The seat from before is still chosen, and the new one makes two.
  await expect(top.getByText('2张')).toBeVisible()
  await expect(change).not.toBeChecked()
  await expect(fast).toHaveAttribute('aria-pressed', 'true')
})

test('a no to other seats comes back with the seats of the unpaid order', async ({ page }) => {
  const { user, top, press } = await openHall(page)
  // A locator is looked up afresh at each use, so this one serves for both shows.
  const change = top.getByRole('switch')
  const buy = async () => {
    await press(/确认座位/)
    await press(/购票须知/)
    await press('立即付款')
    await page.getByRole('button', { name: '确认购票' }).tap()
    await expect(user.sheet.getByRole('button', { name: '支付宝' })).toBeVisible()
  }
  await press('4排5座')
  await change.tap()
  await press(/确认座位/)
  await top.getByPlaceholder('请填写手机号').fill('0123456789')
  await backToHall(page)
  await buy()
  await backToHall(page)

  await page.goBack()
  await top.getByRole('button', { name: '购票' }).nth(1).tap()
  await press('知道了')
  // The no was given for the first show; another show starts with the switch on again.
  await expect(change).toBeChecked()
  await press('2排5座')
  // This show gets a seat but no order, so it must not replace the unpaid one of the first show.
  await press(/确认座位/)
  await backToHall(page)
  await page.goBack()

  const orders: string[] = []
  page.on('request', request => request.url().endsWith('/createOrder') && orders.push(request.url()))
  // Back in the list, the first button leads to the first show, whose seats and refusal must
  // return together.
  await press('购票')
  await press('知道了')
  await expect(top.getByRole('button', { name: '取消4排5座' })).toBeVisible()
  await expect(change).not.toBeChecked()
  await buy()
  expect(orders).toEqual([])
})
