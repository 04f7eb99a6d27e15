/*
 * Books a service by choosing the time before the craftsman, and cancels it. The visitor begins as
 * a guest and logs in only when the booking is sent, so the note has to outlive both the way back
 * to the times and the login. The start time is read from the page and later finds the booking in
 * the list.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a service booked by its time, and cancelled', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const confirmTime = top.getByRole('button', { name: '确认时间' })
  // Takes the value right behind its label, and so the chosen time rather than a slot's button.
  const start = top.getByText('服务开始时间：').locator('+ dd')

  await page.request.post('/dev/settings', { data: { homeBlocks: 1 } })
  await user.start()
  await top.getByRole('button', { name: '预约儿童烘焙课堂' }).tap()
  await expect(top.getByText('正在预约儿童烘焙课堂(120分钟)')).toBeVisible()
  await top.getByRole('button', { name: '先服务时间' }).tap()

  // A slot belongs to its day: another day begins with the server's proposal.
  const days = top.getByRole('button', { name: /周.$/ })
  await days.nth(3).tap()
  await top.getByRole('button', { name: '18:30' }).tap()
  await expect(start).toContainText('18:30')
  await days.nth(4).tap()
  // 18:30 was chosen on the day with index 3. On the day with index 4 that slot exists too, but
  // the start is 10:00 and 18:30 is not pressed.
  await expect(start).toContainText('10:00')
  await expect(top.getByRole('button', { name: '18:30' })).toHaveAttribute('aria-pressed', 'false')
  await confirmTime.tap()
  const craftsman = top.getByRole('button', { name: '约TA 林佩珊' })
  await craftsman.tap()
  await top.getByPlaceholder('备注').fill('对坚果过敏')

  // Another time leaves the note as it is.
  await page.goBack()
  // Makes sure that the first step back has arrived before the second is taken.
  await expect(craftsman).toBeVisible()
  await page.goBack()
  await top.getByRole('button', { name: '15:00' }).tap()
  const time = await start.innerText()
  await confirmTime.tap()
  await craftsman.tap()
  await expect(top.getByText(time)).toBeVisible()
  await expect(top.getByPlaceholder('备注')).toHaveValue('对坚果过敏')
  await top.getByRole('button', { name: '立即预约' }).tap()
  // A guest's tap leads to the login and books nothing yet, so the button is tapped again
  // afterwards.
  await user.login()
  await expect(top.getByPlaceholder('备注')).toHaveValue('对坚果过敏')
  await top.getByRole('button', { name: '立即预约' }).tap()
  await expect(top.getByText('记得及时到店享受服务哦')).toBeVisible()

  // The confirmation still stands below; the same hours are not booked twice.
  await page.goBack()
  await top.getByRole('button', { name: '立即预约' }).tap()
  await page
    .getByRole('dialog')
    .filter({ hasText: '该时段已被预约' })
    .getByRole('button', { name: '确定' })
    .tap()

  await page.goto('/#/reservation-page/reservation/myreserv')
  await top.getByRole('tab', { name: '已预约' }).tap()
  // Without its hour the text still names the day, and that is enough to find the booking in the
  // list.
  const booking = top.getByRole('listitem').filter({ hasText: time.replace(' 15:00', '') })
  await booking.getByRole('button', { name: '儿童烘焙课堂' }).tap()
  await expect(top.getByText('对坚果过敏')).toBeVisible()
  await page.goBack()
  await booking.getByRole('button', { name: '取消' }).tap()
  await user.confirm('是否取消预约')
  await expect(booking).toBeHidden()
  await top.getByRole('tab', { name: '历史预约' }).tap()
  await expect(booking.getByText('已取消')).toBeVisible()
})
