/*
 * Takes a diner through a canteen meal: binding a plate, watching the dishes arrive, paying from
 * the balance, reading the order and asking for a refund. Dev calls set the balance, the tabs and
 * the clock before the app is opened. The total is read from the page once and then looked for at
 * payment, in the list and on the order.
 */
import { expect, test } from '../test'
import { PICTURE, userOf } from './road'

test('a diner binds a plate, pays the meal, reads it and asks for a refund', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const scan = async (text: string) => {
    await sheet.getByRole('textbox').fill(text)
    await sheet.getByRole('button', { name: '完成' }).tap()
  }
  await user.start()
  await user.signIn()
  await page.request.post('/dev/balance', { data: { amount: 50 } })
  await page.request.post('/dev/settings', { data: { diyTabs: 3 } })
  // The scales are done two minutes after the last dish.
  await page.request.post('/dev/clock', { data: { advance: -180_000 } })

  // A new address that differs in its hash alone does not reload a page. The added "?" makes the
  // browser load the app afresh, after the settings were posted.
  await page.goto('/?#/pages/index/index')
  await top.getByRole('button', { name: '餐盘', exact: true }).tap()
  await scan('https://velnora.example/tray?plate_no=3005')
  await sheet.getByRole('button', { name: '确认' }).tap()
  await expect(sheet.getByText('本餐次已结束')).toBeVisible()
  // The notice about the ended meal must be closed before another plate can be scanned.
  await sheet.getByRole('button', { name: '确定' }).tap()

  await top.getByRole('button', { name: '餐盘', exact: true }).tap()
  await scan('https://velnora.example/tray?plate_no=1004')
  await expect(sheet.getByText('1004')).toBeVisible()
  await sheet.getByRole('button', { name: '确认' }).tap()
  await expect(top.getByText('可以取餐啦！')).toBeVisible()

  await page.request.post('/dev/clock', { data: { advance: 30_000 } })
  await expect(top.getByText('蒸水蛋')).toBeVisible()
  const total = await top.getByText('总计').textContent()
  // "总计" is cut off and the amount with its RM stays. A missing text becomes empty and fails the
  // pattern below, before it could be used to search the page.
  const amount = total?.replace('总计', '').trim() ?? ''
  expect(amount).toMatch(/^RM\d+\.\d+$/)
  await top.getByRole('button', { name: '结算' }).tap()
  await expect(sheet.getByText(amount).first()).toBeVisible()
  await user.pay('余额支付')

  await expect(top.getByRole('button', { name: '餐盘', exact: true })).toBeVisible()
  // The app's own steps in the history would abort a typed address.
  await expect(page).toHaveURL(/#\/pages\/index\/index$/)
  await page.goto('/#/tray-page/order/tray-order-list')
  await top.getByText(amount).first().tap()
  await expect(top.getByText('已支付')).toBeVisible()
  await expect(top.getByText(amount).first()).toBeVisible()
  await top.getByRole('button', { name: '返回' }).last().tap()

  await top.getByRole('button', { name: '立即退款' }).first().tap()
  await top.getByRole('checkbox').first().tap()
  await top.getByPlaceholder('请输入内容').fill('虾不新鲜')
  await top.getByRole('button', { name: '提交申请' }).tap()
  await expect(page.getByText('请上传图片')).toBeVisible()
  // The handler is in place before the button opens the chooser, and it stays for the rest of the
  // test.
  page.on('filechooser', chooser => chooser.setFiles(PICTURE))
  await top.getByRole('button', { name: '添加图片' }).tap()
  await user.uploaded()
  await top.getByRole('button', { name: '提交申请' }).tap()
  await expect(top.getByText('退款审核中')).toBeVisible()
})
