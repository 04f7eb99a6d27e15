/*
 * Tops up a balance through Alipay, finds the gift in the records and then asks for the money
 * back. The refund part first cuts off the request for running trays, to show that the page stays
 * locked until that request gets through.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a balance is filled with a gift on top, and paid back without it', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await top.getByRole('button', { name: '登录/注册' }).tap()
  await user.login()
  await top.getByRole('button', { name: '余额充值' }).tap()

  await top.getByRole('button', { name: '确认充值' }).tap()
  await expect(page.getByText('请输入金额')).toBeVisible()
  await top.getByRole('button', { name: 'RM100 赠送8元' }).tap()
  await expect(sheet.getByText('RM100', { exact: true })).toBeVisible()
  // A top-up cannot be paid from the balance itself, so that choice must be missing.
  await expect(sheet.getByRole('button', { name: '余额支付' })).toBeHidden()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  // The 100 paid and the 8 given make 108, so the balance stood at 28.50 before.
  await expect(top.getByRole('button', { name: '136.50 余额' })).toBeVisible()

  await top.getByRole('button', { name: '136.50 余额' }).tap()
  await expect(top.getByText('RM+108.00').first()).toBeVisible()

  // As long as nobody says whether a tray is out, nothing is paid back.
  const runningTray = '**/user.tray.tray_order/getIngOrder'
  await page.route(runningTray, route => route.abort())
  await page.goto('/#/system-page/balance-recharge/refund')
  const retry = top.getByRole('button', { name: '加载失败，点击重试' })
  await expect(retry).toBeVisible()
  await expect(top.getByRole('button', { name: '确认退款' })).toBeDisabled()
  // The block has to go before the retry, or the second request would fail like the first.
  await page.unroute(runningTray)
  await retry.tap()
  await expect(top.getByText('RM125.50')).toBeVisible()
  await top.getByRole('button', { name: '确认退款' }).tap()
  await user.confirm('当前可退款金额125.50元')
  await expect(page.getByText('退款成功')).toBeVisible()
  await expect(top.getByText('附近商家')).toBeVisible()
})
