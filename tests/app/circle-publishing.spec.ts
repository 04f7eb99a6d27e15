/*
 * Publishes a post with pictures, place and topic, answers it and deletes it, then checks the
 * lists it was in. A second test follows a guest who is sent to the login, once to turn back and
 * once to go through with it. Both begin at openFeed, which opens the feed and hands over the
 * user's helpers.
 */
import { expect, type Page, test } from '../test'
import { PICTURE, userOf } from './road'

const TEXT = '今天的椰浆饭配了双份江鱼仔'

async function openFeed(page: Page) {
  await page.goto('/#/pages/index/pages/circle')
  return userOf(page)
}

test('a post tops its feed, is answered and leaves every list once deleted', async ({ page }) => {
  const { top, sheet, login, confirm, uploaded } = await openFeed(page)
  await top.getByRole('button', { name: '发动态' }).tap()
  await sheet.getByRole('button', { name: '美食探店' }).tap()
  await confirm('请先登录')
  await login()

  await top.getByPlaceholder('说点什么吧…').fill(TEXT)
  await top.getByRole('button', { name: '选择内容' }).tap()
  // The chooser is awaited before the tap that opens it; awaiting it afterwards could miss it.
  const chooser = page.waitForEvent('filechooser')
  await sheet.getByText('图片').tap()
  await (await chooser).setFiles([PICTURE, { ...PICTURE, name: 'drink.png' }])
  // A delete button for the second picture shows that both files were taken.
  await expect(top.getByRole('button', { name: '删除第2张图片' })).toBeVisible()
  await uploaded()
  await top.getByRole('button', { name: '你在哪里' }).tap()
  await sheet.getByPlaceholder('请输入地址').fill('双峰塔')
  await sheet.getByRole('button', { name: '吉隆坡双峰塔' }).first().tap()
  await top.getByRole('button', { name: '#深夜食堂' }).tap()
  await top.getByRole('button', { name: '提交' }).tap()
  await expect(page.getByText('发布成功，等待审核')).toBeVisible()

  // The locator finds the top post of whichever list is open, so it also serves on the community's
  // page and after the deletion.
  const first = top.locator('.posts > li').first()
  await expect(first).toContainText(`#深夜食堂#${TEXT}`)
  await expect(first).toContainText('待审核')
  await expect(first.locator('img[src*="/uploads/"]')).toHaveCount(2)

  await first.getByText(TEXT).tap()
  await expect(top.getByText('吉隆坡双峰塔')).toBeVisible()
  await top.getByPlaceholder('说点什么吧').fill('在哪家吃的？')
  await top.getByRole('button', { name: '发送' }).tap()
  await top.getByRole('button', { name: '回复' }).tap()
  await sheet.getByRole('textbox').fill('武吉免登巷子里')
  await sheet.getByRole('button', { name: '回 复' }).tap()
  await expect(top.getByText('武吉免登巷子里')).toBeVisible()
  await top.getByRole('button', { name: '返回' }).tap()

  // Deleted from the community's page, which stands on the feed.
  await page.goto('/#/circle-page/home/index')
  // The comment and the reply to it both count.
  await expect(first).toContainText('2评论')
  await first.getByText(TEXT).tap()
  await top.getByRole('button', { name: '删除' }).first().tap()
  await confirm('确定删除吗')
  // The list must be back on screen first; only then does the missing text say anything.
  await expect(top.getByRole('button', { name: '切换地区' })).toBeVisible()
  await expect(first).not.toContainText(TEXT)
  await page.goto('/#/pages/index/pages/circle')
  await expect(top.getByText('热门圈子')).toBeVisible()
  await expect(first).not.toContainText(TEXT)
})

test('a guest who leaves the login is back before the form; a comment outlives the login', async ({
  page,
}) => {
  const { top, sheet, confirm, login } = await openFeed(page)
  const loginPage = top.getByText('欢迎登录Velnora')
  await top.getByRole('button', { name: '发动态' }).tap()
  await sheet.getByRole('button', { name: '美食探店' }).tap()
  await confirm('请先登录')
  await expect(loginPage).toBeVisible()
  await top.getByRole('button', { name: '返回' }).tap()
  // Turning back passes over the form that had asked for the login and ends at the feed.
  await expect(top.getByText('热门圈子')).toBeVisible()

  await top.locator('.posts > li').first().getByRole('button').nth(2).tap()
  await top.getByPlaceholder('说点什么吧').fill('也想去')
  await top.getByRole('button', { name: '发送' }).tap()
  await expect(loginPage).toBeVisible()
  await login()
  // The login brings the guest back with the text kept but not sent, which is why the button is
  // tapped once more.
  await expect(top.getByPlaceholder('说点什么吧')).toHaveValue('也想去')
  await top.getByRole('button', { name: '发送' }).tap()
  await expect(top.getByText('也想去')).toBeVisible()
})
