import { expect, test } from '../test'
import { userOf } from './road'

const DETAIL = '**/reportDetail*'

test('a diner reads what the meals of a day and of a week were made of', async ({ page }) => {
  const { top, sheet, login } = userOf(page)
  // A Wednesday in March: the year has weeks to go back to.
  await page.clock.setFixedTime('2026-03-04T12:00:00+08:00')
  await page.goto('/#/user-info-page/login/login')
  await login()

  await page.goto('/#/tray-page/order/orderAnalysis')
  await expect(top.getByText('经典均衡饮食')).toBeVisible()
  await top.getByRole('button', { name: '2026-3-4' }).tap()
  await sheet.getByRole('gridcell', { name: '3', exact: true }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await expect(top.getByRole('button', { name: '2026-3-3' })).toBeVisible()
  await top.getByRole('button', { name: '开启饮食营养报告' }).tap()
  await expect(top.getByText('你今日用餐')).toBeVisible()

  // The day's figures don't stay under the week's heading.
  await page.route(DETAIL, route => route.abort())
  await top.getByRole('tab', { name: '营养周报' }).tap()
  const retry = top.getByRole('button', { name: '加载失败，点击重试' })
  await expect(retry).toBeVisible()
  await expect(top.getByText('用餐')).toBeHidden()
  await page.unroute(DETAIL)
  await retry.tap()
  await expect(top.getByText('每周建议摄入热量：13400-16422kcal')).toBeVisible()

  // A week that was looked at but not confirmed isn't shown, but the arrows go on from it.
  await top.getByRole('button', { name: '2026-03-02 - 2026-03-08' }).tap()
  await sheet.getByRole('button', { name: '2026-01-12至2026-01-18' }).tap()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await expect(top.getByRole('button', { name: '2026-03-02 - 2026-03-08' })).toBeVisible()
  await top.getByRole('button', { name: '上一周' }).tap()
  await expect(top.getByRole('button', { name: '2026-01-05 - 2026-01-11' })).toBeVisible()
  await expect(top.getByText('你本周用餐')).toBeVisible()
})
