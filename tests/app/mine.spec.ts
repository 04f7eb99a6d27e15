/*
 * A guest logs in from the personal centre, finds a store among the favourites and stops following
 * it on a dish's page. The store's own page must show the change on return.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a guest logs in on the personal centre and finds the stores they follow', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.start()
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await top.getByRole('button', { name: '登录/注册' }).tap()
  await user.login()
  await expect(top.getByText('uid: 1000086')).toBeVisible()
  await expect(top.getByRole('button', { name: '28.50 余额' })).toBeVisible()

  await top.getByRole('button', { name: '我的收藏' }).tap()
  await expect(top.getByText('暂无收藏店铺')).toBeVisible()
  // The store is followed by a direct call with the app's own token, so the open list knows
  // nothing of it until the tab is tapped again.
  await page.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('sv_token') ?? '{}').data
    await fetch('/api/user.member.favorite/operate?sid=1&type=1', { headers: { token } })
  })
  await top.getByRole('tab', { name: '店铺' }).tap()
  await top.getByRole('button', { name: /南洋小厨/ }).tap()
  await expect(top.getByRole('button', { name: '选规格' }).first()).toBeVisible()

  const star = top.getByRole('button', { name: '收藏店铺' })
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await top.getByRole('button', { name: '海南白切鸡饭', exact: true }).tap()
  await top.getByRole('button', { name: '取消关注' }).tap()
  await user.confirm('已取消收藏')
  await page.goBack()
  // The star was pressed before the dish was opened; going back must not bring that old state with
  // it.
  await expect(star).toHaveAttribute('aria-pressed', 'false')
})
