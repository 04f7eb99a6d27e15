/*
 * Follows one parcel of food through a locker: the courier opens a box, pays for it from the
 * records after a reload, and the owner then opens it with the last digits of a phone number. Both
 * roles are played by the same logged-in user on the same page.
 */
import { expect, test } from '../test'
import { userOf } from './road'

const ENTRY = `/#/take-outCabinets-page/take-out-cabinets/take-out-cabinets?q=`
/**
 * Builds the address that a locker's code leads to. The inner link is encoded as a whole, so its
 * own ? and = stay inside the q parameter.
 */
const codeOf = (query: string) => ENTRY + encodeURIComponent(`https://velnora.example/locker?${query}`)

test('a courier leaves food in a locker and its owner takes it out', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  // Sets a balance that covers the RM0.8 due below.
  await page.request.post('/dev/balance', { data: { amount: 50 } })

  await page.goto(codeOf('lock_id=17'))
  await top.getByRole('button', { name: '存' }).tap()
  // A full number goes into a field for four digits; the deposit is later found under 4321, its
  // ending.
  await top.getByLabel('顾客手机号后4位').fill('012-987 4321')
  await top.getByRole('button', { name: '开小柜' }).tap()
  await top.getByRole('button', { name: '确定' }).tap()
  await sheet.getByRole('button', { name: '确认无误' }).tap()
  await sheet.getByRole('button', { name: '点击开柜' }).tap()
  await expect(top.getByRole('heading', { name: '号柜门已开' })).toBeVisible()
  await expect(top.getByRole('button', { name: '去支付' })).toBeEnabled()
  // A reload knows of no open door and makes no second order; the first one waits among the records.
  await page.reload()
  await top.getByRole('button', { name: '存件记录' }).tap()
  const deposit = top.getByRole('listitem').filter({ hasText: '4321' })
  // The exact name keeps buttons such as 去支付 from matching.
  await deposit.getByRole('button', { name: '支付', exact: true }).tap()
  await expect(top.getByText('应付：RM0.8')).toBeVisible()
  await top.getByRole('button', { name: '去支付' }).tap()
  await expect(sheet.getByText('RM0.8')).toBeVisible()
  await user.pay('余额')
  await expect(top.getByRole('heading', { name: '存件成功' })).toBeVisible()
  await top.getByRole('button', { name: '返回首页' }).tap()

  await top.getByRole('button', { name: '取' }).tap()
  await expect(sheet.getByText('待取订单')).toBeVisible()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  // Other digits take the place of wrong ones.
  await top.getByLabel('顾客手机号后4位').fill('1234')
  await top.getByLabel('顾客手机号后4位').tap()
  // The digits are typed without clearing the field, unlike fill, which would replace the old ones
  // by itself. The new four must push out 1234.
  await page.keyboard.type('4321')
  await top.getByRole('button', { name: '确定' }).tap()
  await sheet.getByRole('button', { name: '点击开柜' }).tap()
  await expect(top.getByText('取件后及时关门哦')).toBeVisible()
  await top.getByRole('button', { name: '重新开门' }).tap()
  await expect(page.getByText('柜门已重新打开，请留意')).toBeVisible()
})
