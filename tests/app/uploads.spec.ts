/*
 * Follows pictures and films whose upload fails, in three ways: a broken connection, a format that
 * is refused, and a login that has expired. A retry button must be offered after the first and the
 * last, and must be missing after a refusal, where sending the same file again could not help.
 */
import { expect, test } from '../test'
import { PICTURE, userOf } from './road'

test('a refused picture or film says why; only a lost one can be sent again', async ({ page }) => {
  const { top, sheet, login } = userOf(page)
  await page.goto('/#/user-info-page/login/login')
  await login()
  await page.goto('/#/circle-page/create/index?id=1')

  const retry = top.getByRole('button', { name: '点击重试' })
  async function pick(kind: string, file: typeof PICTURE) {
    await top.getByRole('button', { name: '选择内容' }).tap()
    const chooser = page.waitForEvent('filechooser')
    await sheet.getByText(kind).tap()
    await (await chooser).setFiles(file)
  }

  // Only one request is cut off, so the retry reaches the server.
  await page.route('**/api/upload/image', route => route.abort(), { times: 1 })
  await pick('图片', PICTURE)
  await retry.tap()
  await expect(retry).toBeHidden()

  // Same bytes as the good picture; only the name and the type differ.
  const drawing = { ...PICTURE, name: 'menu.svg', mimeType: 'image/svg+xml' }
  for (const kind of ['图片', '视频']) {
    await pick(kind, drawing)
    await expect(top.getByRole('alert')).toHaveText('不支持的文件格式')
    await expect(retry).toBeHidden()
  }
  await top.getByRole('button', { name: '删除视频' }).tap()
  await expect(top.getByRole('alert')).toBeHidden()
})

test('a picture that meets an expired login is sent again after the login', async ({ page }) => {
  const { top, login, uploaded } = userOf(page)
  await page.goto('/#/market-page/create/index')
  // Storage belongs to the site's origin, so the page must be open before the old token can be put
  // there.
  await page.evaluate(() => localStorage.setItem('sv_token', JSON.stringify({ data: 'old', expire: -1 })))
  const chooser = page.waitForEvent('filechooser')
  await top.getByRole('button', { name: '添加图片' }).first().tap()
  await (await chooser).setFiles(PICTURE)

  await login()
  const retry = top.getByRole('button', { name: '点击重试' })
  // The login does not send the picture by itself; the button is still there to be tapped.
  await retry.tap()
  await expect(retry).toBeHidden()
  await uploaded()
})
