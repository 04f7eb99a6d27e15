import { expect, type Page, test } from '../test'
import { userOf } from './road'

const TABLE = '/#/store-page/tangshi/index?sid=5&table_id=3'

async function sitDown(page: Page) {
  const user = userOf(page)
  await page.goto('/#/user-info-page/login/login')
  await user.login()
  await page.goto(TABLE)
  await page.getByRole('button', { name: '开始点餐' }).tap()
  return user
}

test('two guests order together, one pays and both learn it', async ({ page, browser, context }) => {
  const other = await browser.newContext({ storageState: await context.storageState() })
  const friendPage = await other.newPage()
  const guest = await sitDown(page)
  const friend = await sitDown(friendPage)

  await guest.top.getByRole('button', { name: '增加' }).first().tap()
  await expect(friend.top.getByRole('button', { name: '购物车，1件商品，RM5.50' })).toBeVisible()
  await friend.top.getByRole('button', { name: '增加' }).first().tap()
  await expect(guest.top.getByRole('button', { name: '购物车，2件商品，RM11.00' })).toBeVisible()

  await guest.top.getByRole('button', { name: '去结算' }).tap()
  await guest.top.getByRole('button', { name: '堂食' }).tap()
  await expect(guest.top.getByText('实付')).toContainText('11.00')
  await guest.top.getByRole('button', { name: '提交订单' }).tap()
  await expect(guest.sheet.getByText('订单待支付')).toBeVisible()

  // What is unpaid leads the friend to the table's checkout, once.
  await friend.top.getByText('已下单菜品').tap()
  await expect(friend.top.getByText('未支付')).toBeVisible()
  await guest.pay('余额支付')
  await expect(guest.top.getByText('待接单').first()).toBeVisible()
  await expect(friend.top.getByText('已支付')).toBeVisible()
  await friend.top.getByRole('button', { name: '继续点餐' }).tap()
  await expect(friend.top.getByRole('button', { name: '请选择商品' })).toBeVisible()
  await other.close()
})
