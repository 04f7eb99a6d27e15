/*
 * Buys two kinds of membership. The personal one goes through a refused extra, a failed payment
 * and a second try from the balance; the company one has to collect the company's details before
 * it asks for money.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('the membership is bought from the personal centre, after a payment that failed', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await user.start()
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await top.getByRole('button', { name: /开通会员享受更多红包/ }).tap()

  await top.getByRole('button', { name: '三张加量包' }).tap()
  // The extra packs are refused to someone without a membership, and the page stays open for
  // buying one.
  await expect(page.getByText('需先开通会员才可购买加量红包')).toBeVisible()
  const buy = top.getByRole('button', { name: 'RM9.9 RM15 开通一个月会员' })
  await buy.tap()
  await expect(sheet.getByText('RM9.9', { exact: true })).toBeVisible()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '失败' }).tap()
  // A failed payment must leave no dialog about an open order behind, so the purchase can start
  // again from the same button.
  await expect(page.getByRole('dialog', { name: '订单待支付' })).toBeHidden()

  await buy.tap()
  await user.pay('余额支付')
  await user.confirm('恭喜您开通会员')
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await expect(top.getByText('您已开通超级会员。')).toBeVisible()
})

test('a company card asks for the company first', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await page.goto('/#/plugin-page/equityCard/index')
  await top.getByRole('button', { name: '50人' }).tap()
  await top.getByRole('button', { name: /6个月/ }).tap()
  await top.getByRole('button', { name: '开通企业卡' }).tap()
  // The same ten digits fill the four fields, as they also pass for a phone number.
  for (const field of ['公司名称', '公司地址', '联系人', '电话'])
    await sheet.getByPlaceholder(field).fill('0123456789')
  await sheet.getByRole('button', { name: '提交' }).tap()

  // The price appears in the sheet only now that the form is submitted.
  await expect(sheet.getByText('RM1999', { exact: true })).toBeVisible()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  // Once paid, the card's page is expected to be gone.
  await expect(top.getByText('企业权益卡')).toBeHidden()
})
