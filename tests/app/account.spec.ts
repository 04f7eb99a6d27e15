/*
 * Drives the account pages in a browser. One test edits a profile step by step and logs out, one
 * pastes padded text and reads the requests that leave, and one deletes reviews and opens a help
 * entry. They start at a hash address instead of the home page and log in on the way. Steps within
 * a test build on what the earlier ones saved, so their order matters.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a user changes name, number and password, and logs out', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await page.goto('/#/user-info-page/user-info/index?is_invited=2&invited=')
  await user.login()
  await top.getByRole('button', { name: /陈小满/ }).tap()
  await sheet.getByPlaceholder('请输入昵称').fill('小满满')
  await sheet.getByRole('button', { name: '保 存' }).tap()
  await expect(top.getByText('小满满')).toBeVisible()

  await top.getByRole('button', { name: /手机号码/ }).tap()
  // The sheet opens with the present number, so the later fill replaces a value.
  await expect(sheet.getByPlaceholder('请输入手机号码')).toHaveValue('0123456789')
  await sheet.getByRole('button', { name: '输入模式' }).tap()
  await sheet.getByPlaceholder('请输入手机号码').fill('0187654321')
  await sheet.getByRole('button', { name: '保 存' }).tap()
  await user.confirm('请确认您的手机号')
  await expect(top.getByText('0187654321')).toBeVisible()

  await top.getByRole('button', { name: /登录密码/ }).tap()
  await sheet.getByPlaceholder('请输入旧密码').fill('velnora123')
  await sheet.getByPlaceholder('请输入6-15位的数字和字母').fill('xiaoman99')
  // The last digit differs from the new password on purpose, to bring up the mismatch message.
  await sheet.getByPlaceholder('请确认密码').fill('xiaoman98')
  await sheet.getByRole('button', { name: '保 存' }).tap()
  await expect(page.getByText('两次密码输入不一样')).toBeVisible()
  // With the first message gone, the second save is judged without leftovers.
  await expect(page.getByText('两次密码输入不一样')).toBeHidden()
  await sheet.getByPlaceholder('请确认密码').fill('xiaoman99')
  await sheet.getByRole('button', { name: '保 存' }).tap()
  await expect(page.getByText('成功', { exact: true })).toBeVisible()

  await top.getByRole('button', { name: /邀请码/ }).tap()
  await sheet.getByPlaceholder('请输入邀请码').fill('1234567')
  await sheet.getByRole('button', { name: '提 交' }).tap()
  await user.confirm('邀请码无效')
  // A refused code stays in the field, where the user can correct it.
  await expect(sheet.getByPlaceholder('请输入邀请码')).toHaveValue('1234567')

  await page.goto('/#/system-page/system-setting/index')
  await top.getByRole('button', { name: '退出登录' }).tap()
  await expect(top.getByText('附近商家')).toBeVisible()
  // getItem gives null for a missing key, so logging out has to remove the token, not just blank
  // it.
  expect(await page.evaluate(() => localStorage.getItem('sv_token'))).toBeNull()
})

test('what is pasted with blanks goes out without them', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // Unlike `fill`, it obeys the field's own limits.
  const paste = async (name: string, text: string) => {
    const field = top.getByRole('textbox', { name })
    await field.clear()
    // insertText goes to whatever has the focus, so the field is tapped first.
    await field.tap()
    await page.keyboard.insertText(text)
  }
  // The whole address must end with the path; a request with a query behind it would not match.
  const sent = (path: string) => page.waitForRequest(request => request.url().endsWith(path))

  await page.goto('/#/user-info-page/login/login')
  await top.getByRole('button', { name: '手机登录' }).tap()
  // The area code is split off, and blanks and hyphen go: "+60" and "129876543" are expected
  // below.
  await paste('请输入手机号', ' +60 12-987 6543 ')
  await paste('请输入验证码', ' 123 456 ')
  await top.getByText('我已阅读并同意').tap()
  // Listening starts before the tap, as a request sent earlier would be missed.
  const login = sent('mobileLoginAutoRegister')
  await top.getByRole('button', { name: '登 录', exact: true }).tap()
  expect((await login).postDataJSON()).toMatchObject({
    mobile: '129876543',
    phone_area: '+60',
    code: '123456',
  })

  await page.reload()
  await user.login()
  await page.goto('/#/spread-page/spread/account')
  await paste('支付宝真实姓名', ' 陈小满 ')
  // Two blanks count as no account at all, so the form asks for one.
  await paste('支付宝账号', '  ')
  await top.getByRole('button', { name: '设置' }).tap()
  await expect(page.getByText('请输入支付宝账号')).toBeVisible()
  await paste('支付宝账号', ' me@velnora.example ')
  const account = sent('setAccount')
  await top.getByRole('button', { name: '设置' }).tap()
  // toEqual allows no further fields, unlike toMatchObject above.
  expect((await account).postDataJSON()).toEqual({ realname: '陈小满', account: 'me@velnora.example' })
})

test('own reviews go when their writer says so, and help is a tap away', async ({ page }) => {
  const user = userOf(page)
  const { top } = user

  await page.goto('/#/system-page/my-comment/index')
  await user.login()
  const reviews = top.getByRole('listitem')
  await expect(reviews).toHaveCount(2)
  for (const rest of [1, 0]) {
    await reviews.first().getByRole('button', { name: '删除' }).tap()
    await user.confirm('确定删除该评论吗？')
    // Waiting for the count, 1 and then 0, keeps the next round from tapping a review that is just
    // leaving.
    await expect(reviews).toHaveCount(rest)
  }
  await expect(top.getByText('暂无评论')).toBeVisible()

  await page.goto('/#/system-page/help-center/index')
  await top.getByRole('button', { name: '怎么申请退款？' }).tap()
  await expect(top.getByText('款项原路退回')).toBeVisible()
})
