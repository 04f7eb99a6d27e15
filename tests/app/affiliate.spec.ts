/*
 * Takes a promoter from the profile page through a withdrawal: a sum below the minimum is refused,
 * then the whole commission goes to Alipay and turns up in the list as pending. At the end the
 * invitation poster is saved as a download.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a promoter withdraws commission and keeps the invitation', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await top.getByRole('button', { name: '登录/注册' }).tap()
  await user.login()
  await top.getByRole('button', { name: '邀请好友' }).first().tap()
  await top.getByRole('button', { name: '申请提现' }).tap()

  const amount = top.getByLabel('提现金额')
  await expect(amount).toBeFocused()
  await amount.fill('9.99')
  await top.getByRole('button', { name: '申请提现' }).tap()
  await expect(page.getByText('提现金额不能小于最低可提现金额')).toBeVisible()
  await top.getByRole('button', { name: '全部提现' }).tap()
  await top.getByRole('button', { name: '提现至' }).tap()
  await sheet.getByRole('button', { name: '支付宝' }).tap()
  await page.goBack()
  // After the step back the form must still hold the full amount and the payee, or this tap could
  // not submit them.
  await top.getByRole('button', { name: '申请提现' }).tap()
  await expect(page.getByText('已提交提现申请')).toBeVisible()
  await expect(top.getByText('可提现金额（元）0.00')).toBeVisible()

  await top.getByRole('button', { name: '返回' }).tap()
  await top.getByRole('button', { name: '314.00 提现中(元)' }).tap()
  await expect(top.getByText('申请佣金:314.00')).toBeVisible()
  await top.getByRole('tab', { name: '已撤销' }).tap()
  await expect(top.getByText('申请佣金:120.00')).toBeVisible()

  await top.getByRole('button', { name: '返回' }).tap()
  // The download is awaited before the tap that causes it, so that it cannot slip by.
  const download = page.waitForEvent('download')
  await top.getByRole('button', { name: '分享拉新' }).tap()
  await user.confirm('海报已存入相册')
  expect((await download).suggestedFilename()).toBe('velnora.png')
})
