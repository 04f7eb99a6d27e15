/*
 * Rents a car from the home icon to the paid order, with the mistakes a user may make on the way:
 * no pickup place, an incomplete time, no driver. The driver is added by hand in the middle of the
 * booking and must survive a look back at the car list. The total is compared on the form, in the
 * payment dialog and on the order.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a rented car from the home icon to its paid order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const tapButton = (name: string) => top.getByRole('button', { name }).tap()

  await user.start()
  await top.getByText('租车自驾').tap()
  await top.getByText('送车上门').tap()
  await tapButton('去选车')
  await user.confirm('请选择取车地点')
  await top.getByRole('button', { name: '取车地点' }).tap()
  await user.login()
  await top.getByRole('button', { name: '取车地点' }).tap()
  await sheet.getByText('陈小满').first().tap()

  await tapButton('租车时间')
  await tapButton('重置')
  await top.getByLabel('还车时间').getByRole('button', { name: '10:00' }).tap()
  // The reset also takes back the hour just chosen, so confirming now must complain.
  await tapButton('重置')
  await tapButton('确定')
  await expect(page.getByText('请选择完整的租车时间')).toBeVisible()
  await user.showNextMonth()
  await top.getByRole('gridcell', { name: '10', exact: true }).tap()
  await top.getByRole('gridcell', { name: '12', exact: true }).tap()
  await expect(top.getByText('2天', { exact: true })).toBeVisible()
  // From the 10th to the 12th makes 2 days while both hours are equal. A return at 10:00 adds one
  // hour, so the pickup stands at 09:00.
  await top.getByLabel('还车时间').getByRole('button', { name: '10:00' }).tap()
  await expect(top.getByText('2天1小时')).toBeVisible()
  await tapButton('确定')
  await expect(top.getByText('共2天1小时')).toBeVisible()

  await tapButton('去选车')
  await top.getByLabel('商品分类').getByText('SUV').tap()
  await top.getByRole('button', { name: '宝腾 X50' }).tap()
  await tapButton('立即支付')
  await user.confirm('请选择驾驶员')
  await tapButton('添加驾驶员信息')
  await tapButton('手动新增')
  await top.getByLabel('真实姓名').fill('林志明')
  await top.getByLabel('身份证号').fill('880808145533')
  await top.getByLabel('手机号').fill('13800138000')
  await tapButton('保存')
  await user.confirm('添加成功')
  await top.getByRole('button', { name: '林志明' }).tap()
  // The first three and last four digits of 13800138000 stay readable.
  await expect(top.getByText('138****8000')).toBeVisible()
  // Whoever looks at the other cars once more has still said who drives.
  await page.goBack()
  await top.getByRole('button', { name: '宝腾 X50' }).tap()
  await expect(top.getByText('138****8000')).toBeVisible()

  // Two and a half days, the deposit and the fees
  await expect(top.getByText('订单总额:RM855')).toBeVisible()
  await tapButton('立即支付')
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('855')).toBeVisible()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByRole('heading', { name: '待取车' })).toBeVisible()
  await expect(top.getByText('RM855')).toBeVisible()
  await expect(top.getByText('林志明')).toBeVisible()
})
