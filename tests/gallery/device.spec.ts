/*
 * Tests reading codes and using the camera on a gallery page. The codes are drawn by the app,
 * photographed and given back to its reader, so drawing and reading check each other.
 */
import { expect, test } from '../test'

// Chromium plays a made-up video as the camera and answers the permission prompt itself, so no
// hardware or person is needed.
test.use({
  permissions: ['camera'],
  launchOptions: {
    executablePath: process.env.CHROMIUM_PATH,
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

test('codes that the app draws are read as what they say', async ({ page }) => {
  await page.goto('/#/gallery/device')
  for (const [picture, text] of [
    ['二维码', 'velnora 付款码 28800412'],
    ['条形码', 'SF1234567890'],
  ] as const) {
    const code = page.getByRole('img', { name: picture })
    // The picture element may exist before its shapes do; a screenshot taken then would hold no
    // code.
    await expect(code.locator('path, rect').first()).toBeAttached()
    const buffer = await code.screenshot()
    await page.getByLabel('读图片').setInputFiles({ name: 'code.png', mimeType: 'image/png', buffer })
    await expect(page.getByText(`读到：${text}`)).toBeVisible()
  }
})

test('the camera shows, and takes a picture', async ({ page }) => {
  await page.goto('/#/gallery/device')
  await page.getByRole('button', { name: '打开相机' }).click()
  const isOn = () => page.locator('video').evaluate(video => 'srcObject' in video && video.srcObject !== null)
  await expect.poll(isOn).toBe(true)
  await page.getByRole('button', { name: '拍照' }).click()
  const photo = page.getByAltText('照片')
  await expect(photo).toBeVisible()
  // naturalWidth stays 0 until the image has really loaded, which being visible does not prove.
  const width = () => photo.evaluate(image => image instanceof HTMLImageElement && image.naturalWidth)
  await expect.poll(width).toBeGreaterThan(0)
})
