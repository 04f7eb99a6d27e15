/*
 * Covers both sides of the second-hand market. As a buyer, the user leaves an order unpaid, pays
 * it later and confirms its receipt; as a seller, the user offers goods and sends a parcel.
 * Requests to `/dev/` supply the money and move the clock on, while the rest is done on the
 * screen.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('second-hand goods are bought, paid later for the same amount, and received', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // The 500 have to cover the RM148.5 that are paid from the balance below.
  await page.request.post('/dev/balance', { data: { amount: 500 } })
  await user.signIn()
  await page.goto('/#/market-page/home/index')

  await top.getByRole('button', { name: '羽毛球拍' }).tap()
  await top.getByRole('button', { name: '立即购买' }).tap()
  await user.chooseFirstAddress()
  await expect(top.getByText('待支付RM148.5')).toBeVisible()
  await top.getByRole('button', { name: '提交订单' }).tap()

  const payment = page.getByRole('dialog', { name: '订单待支付' })
  await expect(payment.getByText('RM148.5')).toBeVisible()
  // Closing the payment keeps the order as 待付款. It is paid from its own page, where the amount
  // must still be RM148.5.
  await payment.getByRole('button', { name: '关闭' }).tap()
  await expect(top.getByRole('heading', { name: '待付款' })).toBeVisible()
  await top.getByRole('button', { name: '去支付' }).tap()
  await user.pay('余额支付')
  await expect(top.getByRole('heading', { name: '待发货' })).toBeVisible()
  await expect(top.getByRole('main').getByText('RM148.5')).toBeVisible()

  // The seller has sent them.
  await page.request.post('/dev/clock', { data: { advance: 120_000 } })
  await page.goto('/#/market-page/mine/order-list?status=2')
  const order = top.getByRole('listitem').filter({ hasText: '羽毛球拍' })
  await order.getByRole('button', { name: '收货' }).tap()
  await user.confirm('是否确认收货')
  // A received order leaves the list of this status.
  await expect(order).toBeHidden()
})

test('goods are put on the market with their pictures, and an order of them is sent', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await page.goto('/#/market-page/create/index')
  await top.getByPlaceholder('请输入商品名称').fill('胶片相机')
  await top.getByPlaceholder('请输入商品价格').fill('88.5')
  await top.getByText('请选择发货地').tap()
  await sheet.getByText('使用我的位置').tap()
  await top.getByText('商品分类').tap()
  await sheet.getByRole('button', { name: '数码' }).tap()
  // The wait begins before the tap. Begun after it, it could miss a chooser that has already
  // opened.
  const chooser = page.waitForEvent('filechooser')
  await top.getByRole('button', { name: '添加图片' }).first().tap()
  await (await chooser).setFiles({
    name: 'camera.png',
    mimeType: 'image/png',
    buffer: Buffer.from(
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
      'base64',
    ),
  })
  // Publishing has to wait until no upload is running, so that the form goes out with its picture.
  await user.uploaded()

  // A guest comes back from the login to the form as it was.
  await top.getByRole('button', { name: '发布', exact: true }).tap()
  await user.login()
  // The first tap only led the guest to the login, so the restored form is sent by a second one.
  await top.getByRole('button', { name: '发布', exact: true }).tap()
  await expect(page.getByText('帖子发布成功,等待审核中...')).toBeVisible()
  await page.goto('/#/market-page/mine/product-list?status=0')
  await expect(top.getByRole('listitem').filter({ hasText: '胶片相机' })).toContainText('RM88.5')

  await page.goto('/#/market-page/mine/order-list?status=1')
  // This order is not made by the test; the server has to hold it already.
  const order = top.getByRole('listitem').filter({ hasText: '小提琴' })
  await order.getByRole('button', { name: '发货' }).tap()
  const parcel = page.getByRole('dialog', { name: '物流发货' })
  await parcel.getByRole('button', { name: '物流发货' }).tap()
  // An empty number is refused and the dialog stays open, so the number can still be filled in.
  await expect(page.getByText('订单ID或物流单号不能为空')).toBeVisible()
  await parcel.getByPlaceholder('请输入物流单号').fill('MY88A2026')
  await parcel.getByRole('button', { name: '物流发货' }).tap()
  await expect(order).toBeHidden()
})
