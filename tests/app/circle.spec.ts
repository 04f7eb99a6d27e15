/*
 * Plays the circle from the screen, as somebody with a finger would. One post goes from its feed
 * through a comment, an answer to it and the shielding; another is opened by address without a
 * login, and its follow button leads to the login page and back. The steps of the first test build
 * on each other, so one that fails leaves the rest without ground.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a post is answered, liked and shielded, and is gone from its feed', async ({ page }) => {
  const { top, ...user } = userOf(page)
  await page.goto('/#/pages/index/pages/circle')
  await top.locator('header').getByRole('button', { name: '主页' }).tap()
  await user.login()
  await expect(top.getByRole('heading', { name: '陈小满' })).toBeVisible()
  await top.getByRole('button', { name: '返回' }).tap()
  await top.getByRole('button', { name: /周末去哪儿/ }).tap()

  // The middle of the card is its video.
  await top.getByRole('listitem').filter({ hasText: '风筝一下就上去了' }).tap()
  await top.getByText('暂时没有人评论，快来抢个沙发吧').waitFor()
  await top.getByRole('textbox', { name: '评论' }).fill('下周也想去')
  await top.getByRole('button', { name: '发送' }).tap()
  await expect(top.getByText('下周也想去')).toBeVisible()

  // Without `exact` the name would match as a part of longer ones, and two matches make the tap
  // fail.
  await top.getByRole('button', { name: '回复', exact: true }).tap()
  await page.getByRole('textbox', { name: '回复:陈小满' }).fill('自己顶一下')
  await page.getByRole('button', { name: '回 复' }).tap()
  await expect(top.getByText('自己顶一下')).toBeVisible()

  await top.getByRole('button', { name: '更多' }).tap()
  await page.getByText('屏蔽此条内容').tap()
  await page.getByText('屏蔽成功').waitFor()
  await page.getByRole('button', { name: '确认' }).tap()
  // Another post has to show first: a count of zero would also hold while the feed is still empty.
  await expect(top.getByRole('button', { name: /九点下山吃早餐/ })).toBeVisible()
  await expect(page.getByText(/风筝一下就上去了/)).toHaveCount(0)
})

test('a guest who follows an author gets to the login, and back to the post', async ({ page }) => {
  const { top } = userOf(page)
  await page.goto('/#/circle-page/detail/index?id=2')
  await top.getByRole('button', { name: '+ 关注' }).tap()
  await expect(page).toHaveURL(/login/)
  await page.goBack()
  await expect(top.getByRole('button', { name: '+ 关注' })).toBeVisible()
})
