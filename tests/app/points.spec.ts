/*
 * Earns and spends a user's points, enters a shared draw and completes a stamp card. Every test
 * opens its page through openAsUser, which logs in on the page itself and hands back the helpers
 * for that user. The tests check the result on screen after each step, and in the first one each
 * balance follows from the one before.
 */
import { expect, type Page, test } from '../test'
import { userOf } from './road'

/**
 * The page is opened first and the login follows there, so the test goes on from the page in path
 * without opening it again.
 */
async function openAsUser(page: Page, path: string) {
  const user = userOf(page)
  await page.goto(`/#/${path}`)
  await user.login()
  return user
}

test('points are collected by signing in and exchanged, with the rest paid in cash', async ({ page }) => {
  const { top, sheet, ...user } = await openAsUser(page, 'supermall-page/supermall-home/index')
  await top.getByRole('button', { name: '立即签到' }).tap()
  await expect(top.getByText('今日已签到')).toBeVisible()
  await expect(top.getByText('1290.00', { exact: true })).toBeVisible()

  // 2600 points are more than the 1290 at hand, so the exchange must fail even after it was
  // confirmed.
  await top.getByRole('button', { name: '购买头戴式耳机' }).tap()
  await user.confirm('确认消耗2600积分+99元兑换吗？')
  await expect(page.getByText('积分不足')).toBeVisible()

  await top.getByRole('button', { name: '购买双层保温饭盒' }).tap()
  await sheet.getByRole('button', { name: '双人' }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await user.confirm('确认消耗500积分+12元兑换吗？')
  await expect(sheet.getByText('RM12', { exact: true })).toBeVisible()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await expect(page.getByText('兑换成功！')).toBeVisible()
  // 1290 - 500 = 790: the refused exchange took nothing. The voucher below leaves 790 - 100 = 690.
  await expect(top.getByText('790.00', { exact: true })).toBeVisible()

  await top.getByRole('button', { name: /无门槛红包 兑换/ }).tap()
  await user.confirm('确认消耗100积分兑换吗？')
  await expect(top.getByText('690.00', { exact: true })).toBeVisible()
})

test('a draw that was shared takes part by one tap', async ({ page }) => {
  // The server refuses to credit a user for their own share: the draw opens all the same.
  const { top, sheet } = await openAsUser(page, 'draw-page/index?uid=1000086&id=1')
  await top.getByRole('button', { name: '参与抽奖' }).tap()
  await sheet.getByText('参与抽奖成功').waitFor()
  await sheet.getByRole('button', { name: '确 认' }).tap()
  await expect(top.getByText('等待开奖')).toBeVisible()
})

test('the last stamp earns the voucher', async ({ page }) => {
  const { top } = await openAsUser(page, 'plugin-page/collectionSeal/collectionSeal?id=1')
  await expect(top.getByText('还差1“个“')).toBeVisible()
  // A stamp touches where the login's button has just been.
  await expect(page.locator('.tapped')).toHaveCount(0)
  const screen = await page.context().newCDPSession(page)
  // The stamp is four fingers at once, on the corners of a square with sides of 100 pixels. Each
  // point gets its index as id, which keeps the touches apart.
  const corners = [
    { x: 100, y: 500 },
    { x: 100, y: 400 },
    { x: 200, y: 400 },
    { x: 200, y: 500 },
  ].map((point, id) => ({ ...point, id }))
  // Sent over the DevTools protocol, since a Playwright tap is a single touch; this needs a
  // Chromium browser.
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: corners })
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })

  await expect(top.getByText('您已集齐')).toBeVisible()
  await top.getByRole('button', { name: '立即领取' }).tap()
  await expect(page.getByText('领取成功')).toBeVisible()
  // Once the voucher is claimed, the count starts over at five missing stamps.
  await expect(top.getByText('还差5“个“')).toBeVisible()
})
