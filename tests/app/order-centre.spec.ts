/*
 * Tests the list that gathers the different kinds of orders. openCentre logs in, opens it and
 * hands out small functions for picking a kind and a card, which two tests share. One test carries
 * orders through their next steps, one looks up each kind, and two stand apart: an anonymous
 * review and a login from the order tab. The steps of the long test run on one page, so each has
 * to find its way back to the list.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../test'
import { userOf } from './road'

async function openCentre(page: Page) {
  const user = userOf(page)
  const { top } = user
  // Finds an order by a text on its card. It is looked up at every use, so it also works after
  // coming back from a detail page, and the first match is taken if several carry the text.
  const card = (text: string) => top.getByRole('listitem').filter({ hasText: text }).first()
  const choose = (kind: string) => top.getByRole('tab', { name: kind, exact: true }).tap()
  await user.signIn()
  await page.goto('/#/system-page/order/index')
  return { user, top, card, choose }
}

test('the next step of an order does what it says', async ({ page }) => {
  const { user, top, card, choose } = await openCentre(page)
  const heading = (name: string) => top.getByRole('heading', { name, exact: true })
  const press = (name: string) => top.getByRole('button', { name, exact: true }).tap()
  // Buttons of the same name may exist out of sight, so the search is narrowed to what is visible;
  // tap would otherwise fail on several matches.
  const agree = (name = '确认') =>
    page.getByRole('button', { name, exact: true }).locator('visible=true').tap()

  await test.step('an errand: paid, given up for a fee, appealed', async () => {
    await choose('跑腿')
    await card('帮买两杯拿铁').getByRole('button', { name: '立即支付' }).tap()
    await user.pay('余额支付')
    await expect(heading('待接单')).toBeVisible()
    await page.goBack()

    await card('文件送到公司').tap()
    await press('取消订单')
    // The fee is announced in a first dialog and the cancellation itself asked for in a second, so
    // two answers are needed.
    await expect(page.getByText('现在取消订单将扣除3元，确定取消吗？')).toBeVisible()
    await agree('确定')
    await user.confirm('确认需要取消订单吗?')
    await expect(heading('已取消')).toBeVisible()
    await page.goBack()

    await card('代取快递（两件）').tap()
    await press('订单申诉')
    await top.getByPlaceholder('请填写申诉金额').fill('9')
    await top.getByPlaceholder('请填写申诉原因').fill('少了一件')
    await press('提交申诉')
    await user.confirm('提交申诉成功,请耐心等待处理')
    await expect(heading('已完成')).toBeVisible()
    // After the appeal the order keeps its state, but a second appeal is no longer offered.
    await expect(top.getByRole('button', { name: '订单申诉' })).toBeHidden()
    await page.goBack()
  })

  await test.step('goods by post: followed, received, reviewed', async () => {
    await choose('电商/接龙')
    await card('三合一白咖啡').tap()
    await press('查看物流')
    await expect(top.getByText('正在派送')).toBeVisible()
    await page.goBack()
    await press('确认收货')
    await agree('确定')
    // Receiving the goods moves the order to 待评价, and only the review brings it to 已完成.
    await expect(heading('待评价')).toBeVisible()
    await press('去评价')
    await press('提交评价')
    await expect(heading('已完成')).toBeVisible()
    await page.goBack()
  })

  await test.step('a canteen meal: paid', async () => {
    await choose('自助餐')
    // This button is pressed in the list itself, without opening the order, and the list must have
    // a single one.
    await press('立即支付')
    await user.pay('余额支付')
    await expect(top.getByRole('button', { name: '立即支付' })).toBeHidden()
    // Any number of matches above zero will do. The check shows that the pay button vanished
    // because the meal was paid and not because the list came up empty.
    await expect(top.getByText('双峰塔员工餐厅')).not.toHaveCount(0)
  })

  await test.step('a reload code: its PIN only after the notices', async () => {
    await choose('手机充值')
    await top.getByRole('button', { name: '点击查看', exact: true }).first().tap()
    const notice = page.getByRole('dialog').filter({ hasText: '客户须知' })
    // While the button asks to wait it can't be pressed, so the notice can't be skipped at once.
    await expect(notice.getByRole('button', { name: /请等待/ })).toBeDisabled()
    await notice.getByRole('button', { name: '查看图片1' }).tap()
    // The picture lies over the notice and both have a 关闭 button. The last one belongs to the
    // picture; the next line closes the notice.
    await page.getByRole('button', { name: '关闭', exact: true }).last().tap()
    await notice.getByRole('button', { name: '关闭', exact: true }).tap()
    await user.confirm('604 277 1933')
  })
})

test('an anonymous review stands in the store without its writer', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/order-page/appraise-order/index?id=107')
  await top.getByRole('checkbox', { name: '匿名提交' }).tap()
  await top.getByRole('textbox', { name: '评价' }).fill('珍珠很有嚼劲')
  await top.getByRole('button', { name: '提交评价' }).tap()
  await expect(page.getByText('添加评论成功')).toBeVisible()

  await page.goto('/#/store-page/template-skyline/template-skyline?sid=2')
  await top.getByText('评价', { exact: true }).tap()
  const review = top.getByRole('listitem').filter({ hasText: '珍珠很有嚼劲' })
  await expect(review).toContainText('匿名用户')
  // Without an image in the entry, no portrait can give the writer away next to the anonymous
  // name.
  await expect(review.locator('img')).toHaveCount(0)
})

test('every kind of order is found in one place', async ({ page }) => {
  const { top, card, choose } = await openCentre(page)
  // Each row holds the tab, a text on the card and a text that must appear in the opened order.
  // `as const` keeps the rows as tuples, so the loop gets three strings.
  const details = [
    ['外卖', '南洋小厨', '南洋小厨'],
    ['洗猫', '长毛猫上门洗护', '宠物信息'],
    ['家政', '全屋深度清洁', '服务信息'],
    ['当面付', '南洋小厨', '已支付'],
    ['租车', '丰田 Vios', '押金信息'],
    ['地陪', '吉隆坡老街寻味', '出发时间'],
  ] as const
  for (const [kind, order, shown] of details)
    await test.step(`${kind}: opens its order`, async () => {
      await choose(kind)
      await card(order).tap()
      await expect(top.getByRole('heading', { name: '订单详情' })).toBeVisible()
      await expect(top.getByText(shown).first()).toBeVisible()
      await page.goBack()
    })

  // For these kinds the test stops at the card in the list and opens no order.
  for (const [kind, order] of [
    ['签证', '中国旅游签证'],
    ['接送机', '吉隆坡-送机'],
    ['积分商城', '折叠晴雨伞'],
    ['电影票', '云上的裁缝'],
  ] as const)
    await test.step(`${kind}: shows its orders`, async () => {
      await choose(kind)
      await expect(card(order)).toBeVisible()
    })
})

test('the order tab begins at its first kind for whoever logs in there', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.start()
  await top.getByText('订单', { exact: true }).first().tap()
  await expect(top.getByText('欢迎登录Velnora')).toBeVisible()
  await page.goBack()
  // The guest picks another tab on purpose: after the login the list must stand at 外卖 and not at
  // 签证.
  await top.getByRole('tab', { name: '签证' }).tap()
  await user.login()
  await expect(top.getByRole('tab', { name: '外卖', selected: true })).toBeVisible()
})
