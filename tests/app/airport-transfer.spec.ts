/*
 * Books an airport pickup as a guest who logs in halfway: flight, drop-off, car, payment and
 * finally the order page. The flight, the price and the passenger chosen on the way are looked for
 * again on the paid order.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a ride from the airport from the home icon to its paid order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const tapButton = (name: string) => top.getByRole('button', { name }).tap()

  await user.start()
  await top.getByText('机场接送').tap()
  await tapButton('查询')
  await user.confirm('请选择降落机场')

  await tapButton('降落的机场')
  const number = top.getByLabel('航班号')
  await number.tap()
  // As a keyboard composes a word: each letter comes with those before it.
  const keyboard = await page.context().newCDPSession(page)
  // The letters are typed in lower case, while the flight is expected as FM863 further down.
  for (const text of ['f', 'fm', 'fm8', 'fm86', 'fm863'])
    await keyboard.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    })
  await number.blur()
  await tapButton('起飞日期')
  // The 10th of next month lies ahead whatever day the test runs on.
  await user.showNextMonth()
  await sheet.getByRole('gridcell', { name: '10', exact: true }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await tapButton('查询')
  await sheet.getByRole('button', { name: '上海航空 FM863' }).tap()
  await expect(top.getByText('落地后用车')).toBeVisible()

  await tapButton('您在哪里下车')
  await user.login()
  // The first tap led a guest to the login, so the address has to be opened again.
  await tapButton('您在哪里下车')
  await sheet.getByText('陈小满').first().tap()
  await tapButton('查询')

  await tapButton('舒适七座')
  await expect(top.getByText('一口价 RM98')).toBeVisible()
  await tapButton('立即预约')
  // The dialog must ask for the same 98 that the car was offered at.
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('98')).toBeVisible()
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await expect(top.getByRole('heading', { name: '待派车' })).toBeVisible()
  await expect(top.getByText('RM98')).toBeVisible()
  await expect(top.getByText('FM863')).toBeVisible()
  await expect(top.getByText('陈小满')).toBeVisible()
})
