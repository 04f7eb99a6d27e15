/*
 * Runs the app inside the played phone, once for each system, from a fresh install or a sign-in to
 * a placed order. `userOf` supplies the user's steps and the parts of the screen, and the `phone`
 * fixture answers the app's native calls and requests, also in tests that don't name it.
 * `openCheckout` leaves the checkout open, ready for 提交订单.
 */
import type { Page } from '@playwright/test'
import { userOf } from '../app/road'
import { expect } from '../test'
import { SYSTEMS, test } from './phone'

const STORE = '茶里茶气（柏威年店）'
/** Days in their order are a piece of it. */
const WEEK = '周一周二周三周四周五周六周日周一周二'

/** From a fresh install to the checkout of one drink */
async function openCheckout(page: Page) {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await user.openStore(STORE)
  await user.addWithSpecs()
  await user.login()
  await sheet.getByRole('button', { name: '增加' }).tap()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  // By them the app tells later what has become of an order.
  const earlierOrders = page.waitForResponse(/order\.order%2Flist/)
  // The wait is set up before this tap, since a response that arrives before `waitForResponse` is
  // called would be missed.
  await top.getByRole('button', { name: '去结算' }).tap()
  await earlierOrders
}

for (const system of SYSTEMS)
  test.describe(system, () => {
    // Replaces the default "ios" of the option, from which the `phone` fixture picks the bridge
    // and its behaviour.
    test.use({ system })

    test('from a fresh install to a paid delivery, with its days in order', async ({ page }) => {
      const { top, sheet, pay } = userOf(page)
      await openCheckout(page)
      await sheet.getByText('配送时间').tap()
      const days = sheet.getByRole('button', { name: /周.$/ })
      await expect(days).toHaveCount(3)
      // Keeps the last two characters of each day and joins them: from a Sunday on, 周日周一周二 is
      // found thanks to the two days repeated at the end. Reversed days such as 周三周二周一 are not.
      expect(WEEK).toContain((await days.allInnerTexts()).map(day => day.slice(-2)).join(''))
      await days.last().tap()
      await sheet
        .getByRole('button', { name: /^\d\d:/ })
        .first()
        .tap()

      await sheet.getByRole('button', { name: '提交订单' }).tap()
      await pay('余额支付')
      await expect(page.getByText('支付成功')).toBeVisible()
      await expect(top.getByText('待接单').first()).toBeVisible()
    })

    test('a picture from the album in an order', async ({ page }) => {
      const user = userOf(page)
      const { top, sheet } = user
      await user.signIn()
      await page.goto('/#/plugin-page/errander/index?pageId=1')
      await top.getByRole('textbox', { name: '物品描述' }).fill('一束向日葵')
      await top.getByRole('button', { name: '添加' }).tap()
      await user.uploaded()
      await top.getByRole('button', { name: /^取/ }).tap()
      await sheet.getByText('双子星公寓').tap()
      await top.getByRole('button', { name: /^收/ }).tap()
      await sheet.getByText('柏威年写字楼').tap()
      await top.getByRole('button', { name: '立即下单' }).tap()
      await user.pay('余额')
      await expect(top.getByRole('heading', { name: '待接单' })).toBeVisible()
      // An image that fails to load has a `naturalWidth` of 0, so 1 shows that the picture came
      // back and was decoded.
      await expect(top.locator('img[src*="/uploads/"]')).toHaveJSProperty('naturalWidth', 1)
    })

    test('an order whose call was given up never arrives', async ({ page, phone }) => {
      const { top, sheet, confirm, pay } = userOf(page)
      const submit = sheet.getByRole('button', { name: '提交订单' })
      await openCheckout(page)
      // Not awaited yet: the promise settles only when the request is made, which takes the tap
      // below.
      const held = phone.hold('/api/user.order.orderCreate/submit')
      await submit.tap()
      const { options, release } = await held
      expect(options).toMatchObject({ connectTimeout: 30_000, readTimeout: 30_000 })
      // 60000 is not below the limit of 30000 from `connectTimeout`, so the phone rejects with a
      // timeout and never passes the request on.
      await release(60_000)
      await confirm('订单没有提交成功')

      // The hold was used up by the first request, so this one reaches the platform.
      await submit.tap()
      await pay('余额支付')
      await expect(page.getByText('支付成功')).toBeVisible()
      await page.goto('/#/system-page/order/index')
      const orders = top.getByRole('listitem').filter({ hasText: STORE, hasNotText: '已完成' })
      // Had the first submission arrived as well, two open orders would be listed.
      await expect(orders).toHaveCount(1)
    })
  })
