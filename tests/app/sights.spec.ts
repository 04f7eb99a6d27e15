/*
 * Buys two tickets for a cable car, with a visitor entered on the way, and follows the order until
 * the tickets are issued. The price shown before paying is kept and compared with the one on the
 * order. At the end the clock moves on under an open page, whose offer of a refund is then out of
 * date.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('tickets to a sight, from the list to the code at the gate', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.signIn()
  await page.goto('/#/ticket-page/ticket/index')
  await top.getByRole('button', { name: /云顶天空缆车/ }).tap()
  await top.getByRole('button', { name: '预订标准车厢' }).tap()

  // One step up from a single ticket; the order later says 张数：2.
  await top.locator('.van-stepper__plus').tap()
  await top.getByRole('button', { name: /^明天/ }).tap()
  await top.getByRole('button', { name: '新增/更换' }).tap()
  await sheet.getByRole('button', { name: '新增游客' }).tap()
  await page.getByPlaceholder('请填写姓名').fill('陈小满')
  await page.getByPlaceholder('请输入身份证号').fill('A1234567')
  await page.getByPlaceholder('请填写手机号').fill('13800138000')
  await page.getByRole('dialog', { name: '编辑游客' }).getByRole('button', { name: '完成' }).tap()
  const amount = await top.locator('.page-foot .price').innerText()
  await top.getByRole('button', { name: '去支付' }).tap()
  await user.pay('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()

  await expect(top.getByText('张数：2').first()).toBeVisible()
  await top.getByRole('button', { name: '云顶天空缆车' }).first().tap()
  await expect(top.getByRole('heading', { name: '待出票' })).toBeVisible()
  // Spaces are taken out of the amount, as the order writes it in one piece and `exact` allows no
  // difference.
  await expect(top.getByText(amount.replace(/\s/g, ''), { exact: true })).toBeVisible()
  await expect(top.getByText('正在出票中！')).toBeVisible()

  // The tickets are issued while the page stands open: it shows them once the server has refused.
  await page.request.post('/dev/clock', { data: { advance: 600_000 } })
  await top.getByRole('button', { name: '申请退款' }).tap()
  await user.confirm('确定取消订单？')
  // The first dialog asks for consent, the second brings the refusal. After it the page has to
  // show the new state.
  await user.confirm('已出票')
  await expect(top.getByRole('heading', { name: '已出票' })).toBeVisible()
  await expect(top.getByRole('button', { name: '申请退款' })).toBeHidden()
})
