/*
 * Drives two purchases from sign-in to result: reload codes bought by quantity, and phone credit
 * bought for a typed number. Both open their page by its hash address, pay through the shared user
 * helper and then read the outcome off the page. The first runs on a fake clock, so its
 * five-second waits take no real time.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('reload codes for a wallet: read the notice, buy two, copy one', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await page.clock.install()
  await user.signIn()
  await page.goto('/#/tngRecharge/index')

  const close = page.getByRole('dialog').getByRole('button', { name: '关闭', exact: true })
  await expect(page.getByRole('button', { name: '请等待(5s)' })).toBeDisabled()
  // Nothing moves the fake clock but this call, which lets the countdown on the button run out.
  await page.clock.runFor(5000)
  await close.tap()

  await top.getByRole('button', { name: '充值', exact: true }).tap()
  await user.confirm('请选择充值卡')
  await top.getByRole('button', { name: /RM10 售10.2RM/ }).tap()
  await top.getByRole('button', { name: '增加' }).tap()
  await top.getByRole('button', { name: '充值', exact: true }).tap()
  // Two cards at 10.2 each: 2 × 10.2 = 20.4.
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('20.4')).toBeVisible()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByText('RM20.4').first()).toBeVisible()
  await expect(top.getByText('PIN过期时间')).toHaveCount(2)
  await top.getByText('PIN', { exact: true }).first().tap()
  await page.clock.runFor(5000)
  // A locator is looked up anew at each use, so this finds the button of the dialog now open.
  await close.tap()
  await user.confirm('请点击查看两张图片')
})

test('credit for a prepaid phone, from the number to the order', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/prepaidRecharge/index')
  await user.confirm('充值延迟属正常')

  const phone = top.getByPlaceholder('请输入您的手机号')
  await phone.fill('0123456789')
  await phone.blur()
  await expect(top.getByRole('button', { name: 'Hotlink' })).toBeVisible()
  await phone.fill('0163456789')
  // Typing alone must leave no price on show; the operator of the new number appears only after
  // the blur.
  await expect(top.getByText('售20RM')).toBeHidden()
  await phone.blur()
  await expect(top.getByRole('button', { name: 'CelcomDigi' })).toBeVisible()
  await top.getByRole('button', { name: /RM20/ }).tap()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')
  await user.confirm('充值延迟属正常')

  await expect(top.getByRole('heading', { name: '充值中' })).toBeVisible()
  await expect(top.getByText('+60 0163456789')).toBeVisible()
  await expect(top.getByText('RM20').first()).toBeVisible()
})
