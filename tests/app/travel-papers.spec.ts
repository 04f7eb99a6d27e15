/*
 * Takes two travel papers through their whole course: a paid visa, whose pictures are sent after
 * the payment, and a free arrival card, whose form is partly filled from a passport picture. In
 * both, a first submit with something missing must name what is missing before the complete one
 * goes through. The card test ends with a reload, to show that the answers outlive the page.
 */
import { expect, test } from '../test'
import { PICTURE, userOf } from './road'

test('a visa from the home icon to its papers at the embassy', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const pay = top.getByRole('button', { name: '立即支付' })

  await user.signIn()
  await user.start()
  await top.getByText('签证办理').tap()
  await top.getByRole('listitem').filter({ hasText: '泰国旅游签证' }).getByRole('button').tap()
  await top.getByRole('button', { name: '展开完整流程' }).tap()
  await expect(top.getByText('材料齐全后当天递交')).toBeVisible()
  await top.getByRole('button', { name: '立即办理' }).tap()

  await expect(top.getByText('订单总额:RM168')).toBeVisible()
  // The name is still empty, so this tap must bring the refusal and not the payment dialog.
  await pay.tap()
  await user.confirm('请输入姓名')
  await top.getByLabel('姓名').fill('CHEN XIAOMAN')
  await top.getByLabel('护照号').fill('E12345678')
  await pay.tap()
  await expect(page.getByRole('dialog', { name: '支付' }).getByText('168')).toBeVisible()
  // The balance is refused first, and the same order must still be payable by another service.
  await user.payService('余额')
  await user.confirm('余额不足')
  await user.payService('支付宝')
  await page.getByRole('button', { name: '完成' }).tap()
  await user.confirm('支付成功')

  await top.getByRole('button', { name: '提交' }).tap()
  await user.confirm('请上传护照')
  for (const place of [0, 1]) {
    // The wait begins before the tap and is awaited after it; begun later, it could miss the
    // event.
    const chooser = page.waitForEvent('filechooser')
    await top.getByRole('button', { name: '添加图片' }).nth(place).tap()
    await (await chooser).setFiles(PICTURE)
    // Waiting for the count, 1 and then 2, makes sure each picture has arrived before the next is
    // chosen.
    await expect(top.getByRole('button', { name: '查看第1张图片' })).toHaveCount(place + 1)
  }
  await user.uploaded()
  await top.getByRole('button', { name: '提交' }).tap()
  await user.confirm('提交成功')

  await expect(top.getByRole('heading', { name: '使馆审核中' })).toBeVisible()
  await expect(top.getByText('RM168')).toHaveCount(3)
  await expect(top.getByText('E12345678')).toBeVisible()
  await expect(top.getByRole('button', { name: '上传资料' })).toBeHidden()
})

test('an arrival card, read from the passport and kept for the next traveller', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  // The label on the button begins with a star; the doubled backslash leaves one in the pattern,
  // so the star is matched literally.
  const row = (label: string) => top.getByRole('button', { name: new RegExp(`^\\*${label}`) })
  const submit = top.getByRole('button', { name: '提交' })

  await user.signIn()
  await page.goto('/#/MDAC-page/detail')
  await top.getByRole('button', { name: '免费办理' }).tap()
  await top.getByRole('button', { name: '免费办理' }).tap()

  const chooser = page.waitForEvent('filechooser')
  await top.getByRole('button', { name: '添加图片' }).tap()
  await (await chooser).setFiles(PICTURE)
  const passport = page.getByRole('dialog', { name: '护照信息确认' })
  await passport.getByLabel('姓名').fill('CHEN XIAOMAN')
  await passport.getByRole('button', { name: '确认', exact: true }).tap()
  // The test never enters a birth date, so this one can only come from the picture; the day stands
  // first.
  await expect(row('出生日期')).toContainText('18/06/1994')

  await submit.tap()
  await user.confirm('电子邮箱不能为空')
  for (const [label, text] of [
    ['电子邮箱', 'xiaoman@velnora.example'],
    ['确认邮箱', 'xiaoman@velnora.example'],
    ['手机号码', '0123456789'],
    ['航班号', 'MH371'],
    ['住宿地址', '183 Jalan Ampang'],
    ['邮政编码', '50450'],
  ] as const)
    await top.getByLabel(label).fill(text)
  for (const label of ['出发日期', '离境日期']) {
    await row(label).tap()
    await sheet.getByRole('button', { name: '确认' }).tap()
    // The sheet is confirmed as it opens, so only the shape of the date is checked and the test
    // does not depend on the current day.
    await expect(row(label)).toHaveText(/\d\d\/\d\d\/\d{4}$/)
  }
  for (const [label, name] of [
    ['旅行方式', '飞机'],
    ['住宿类型', '亲友住所'],
    ['地区', '槟城'],
    ['城市', '乔治市'],
  ] as const) {
    await row(label).tap()
    await sheet.getByRole('button', { name }).tap()
  }
  await submit.tap()
  await user.confirm('提交成功')

  await page.reload()
  await expect(row('城市')).toContainText('乔治市')
  // Like the birth date, this was never entered by hand, so what was read from the passport is
  // kept as well.
  await expect(row('性别')).toContainText('女')
  await expect(top.getByLabel('确认邮箱')).toHaveValue('xiaoman@velnora.example')
})
