/*
 * Checks what real key presses do to number and text fields that already hold something. A tap
 * into a field must make the next typing replace its contents, while a further tap during typing
 * must only place the caret. Keys are sent through the keyboard and not with fill, which would
 * replace the value by itself and prove nothing. The first test visits many pages with one helper;
 * the other two follow a single amount through its corrections.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from '../test'
import { userOf } from './road'

test('what is typed takes the place of what stands there', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const type = async (field: Locator, text: string) => {
    await field.tap()
    await page.keyboard.type(text)
    await expect(field).toHaveValue(text)
  }
  // After a refusal
  await page.goto('/#/user-info-page/login/login')
  const password = top.getByPlaceholder('请输入密码')
  await type(password, 'velnora12')
  await password.blur()
  // The field still holds velnora12; were the old text kept, the result would be longer than the
  // ten characters expected.
  await type(password, 'velnora123')
  await user.signIn()

  await page.goto('/#/spread-page/spread/account')
  const account = top.getByLabel('支付宝账号')
  await type(account, 'me@velnora.example')
  await account.blur()
  await type(account, '0123456789')

  // The user's own phone is only proposed for a new address.
  await page.goto('/#/system-page/add-address/index')
  // Without the replacement, the new number would be added to the proposed one.
  await type(top.getByLabel('手机号'), '0167782045')

  await page.goto('/#/plugin-page/errander/index?pageId=1')
  await type(top.getByLabel('骑手小费'), '2')

  await page.goto('/#/ticket-page/ticket/index')
  await top.getByRole('button', { name: /云顶天空缆车/ }).tap()
  await top.getByRole('button', { name: '预订标准车厢' }).tap()
  await type(top.getByRole('spinbutton', { name: '数量' }), '2')

  await page.goto('/#/store-page/tangshi/index?sid=5&table_id=3')
  await type(page.getByLabel('就餐人数', { exact: true }), '8')
  await page.getByRole('button', { name: '开始点餐' }).tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '数量 1' }).tap()
  await type(page.getByLabel('商品数量'), '3')
  // Beside the dialog, to put the keyboard away
  await page.touchscreen.tap(195, 60)
  await expect(page.getByLabel('商品数量')).toHaveValue('3')
  await page.getByRole('button', { name: '修改' }).tap()
  await expect(top.getByRole('button', { name: '购物车，3件商品' })).toBeVisible()
})

test('an amount is typed over and corrected, goes out as it stands, and is gone once paid out', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/spread-page/spread/withdraw')
  // This fills in an amount first, so that the 20 typed next has something to replace.
  await top.getByRole('button', { name: '全部提现' }).tap()
  const amount = top.getByLabel('提现金额')
  await amount.tap()
  await page.keyboard.type('20')
  // In a field that is being typed in, a tap places the caret.
  await amount.tap()
  // The 20 must survive the second tap: with the caret behind it, .5 gives 20.5, whereas a fresh
  // selection would leave only .5.
  await page.keyboard.type('.5')
  await expect(amount).toHaveValue('20.5')
  // The keyboard comes and is put away; the field keeps the focus.
  await page.setViewportSize({ width: 390, height: 500 })
  await page.setViewportSize({ width: 390, height: 844 })
  // Though the focus never left, this tap counts as a new start: 30 replaces 20.5 instead of
  // joining it.
  await amount.tap()
  await page.keyboard.type('30')
  await expect(amount).toHaveValue('30')
  await top.getByRole('button', { name: '申请提现' }).tap()
  await expect(top.getByText('可提现金额（元）284.00')).toBeVisible()
  await expect(amount).toHaveValue('')
})

test('a comma on the decimal keys is the point; a pasted amount stays as it is', async ({ page }) => {
  await page.goto('/#/physicalDistribution/estimateFreight/index')
  const weight = page.getByLabel('重量')
  await weight.tap()
  await page.keyboard.type('125')
  // The caret moves from the end of 125 to between 2 and 5, so the keys give 12 + .0 + 5 = 12.05.
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.type(',0')
  await expect(weight).toHaveValue('12.05')
  await weight.fill('')
  // insertText fires an input event without any key presses, as a paste would, so the comma stays
  // a comma.
  await page.keyboard.insertText('1,234.50')
  await expect(weight).toHaveValue('1,234.50')
})
