/*
 * Receives red packets and a voucher and follows them to the place where they can be spent. The
 * first test opens the shared link as a guest, so `login` fills in the form that the link leads
 * to, without a visit to the login page of its own. Its packets are then merged and looked up in
 * the user's list.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a shared link brings a red packet, and several become one', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await page.goto('/#/plugin-page/sharepacket/index?id=1&parent_uid=7')
  await user.login()

  await expect(top.getByText('6元', { exact: true })).toBeVisible()
  await top.getByRole('button', { name: '合成我的红包' }).tap()
  await expect(top.getByText('12元', { exact: true })).toBeVisible()
  await top.getByRole('tab', { name: '邀请失败' }).tap()
  await expect(top.getByText('Mei Ling')).toBeVisible()

  await top.getByRole('button', { name: '合并红包' }).tap()
  await sheet.getByRole('button', { name: '确定合并红包' }).tap()
  // Confirming with nothing checked only asks for a choice. The sheet stays open for the loop
  // below.
  await expect(page.getByText('请选择红包')).toBeVisible()
  await expect(page.getByText('请选择红包')).toBeHidden()
  for (const packet of await sheet.getByRole('checkbox').all()) await packet.check()
  await sheet.getByRole('button', { name: '确定合并红包' }).tap()
  await expect(page.getByText('合并成功')).toBeVisible()

  await page.goto('/#/plugin-page/redpacket/index')
  const merged = top.getByRole('listitem').filter({ hasText: '合成红包' })
  // The check also fails if two items match, so there has to be exactly one merged packet.
  await expect(merged).toContainText('18.00')
  await merged.getByRole('button', { name: '立即使用' }).tap()
  await expect(top.getByRole('button', { name: '立即进入' })).toBeVisible()
})

test('a voucher is claimed and leads to its store', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/plugin-page/ticket/index?index=0')

  const offer = top.getByRole('listitem').filter({ hasText: '小菜园生鲜超市' })
  await offer.getByRole('button', { name: '立即领券' }).tap()
  await expect(page.getByText('领取优惠卷成功')).toBeVisible()
  // The same locator serves both tabs: the offer leaves this one and is found again under 待使用.
  await expect(offer).toBeHidden()
  await top.getByRole('tab', { name: '待使用' }).tap()
  await offer.getByRole('button', { name: '立即使用' }).tap()
  await expect(top.getByRole('heading', { name: '小菜园生鲜超市' }).first()).toBeVisible()
})
