/*
 * Takes one scarf from the login through the form, its photographs and the order to a quote and
 * the acceptance of it. The price is set by a request to `/dev/recycling-quote`, between two looks
 * at the same page. The description typed into the form is what finds the order later, so it ties
 * the form to the list.
 */
import { expect, test } from '../test'
import { PICTURE, userOf } from './road'

test('a scarf is photographed, offered, quoted and sold', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  // Listens before the first step, so that every chooser which the album opens is answered with
  // the picture at once.
  page.on('filechooser', chooser => chooser.setFiles(PICTURE))

  await user.signIn()
  await page.goto('/#/plugin-page/recycling/submitGoods')
  await top.getByRole('button', { name: '添加回收物品' }).tap()
  await sheet.getByRole('button', { name: '配饰' }).tap()
  await sheet.getByRole('button', { name: '选择品牌' }).tap()
  await top.getByPlaceholder('请输入品牌名称').fill('鹿')
  await top.getByRole('button', { name: '鹿鸣', exact: true }).tap()
  await expect(sheet.getByText('重选品牌')).toBeVisible()

  // Two views, one after the other.
  await sheet.getByRole('button', { name: '整体*' }).tap()
  // Round one photographs 整体* and ends with 标签* pressed; round two photographs 标签*, which stays
  // pressed. That is why both rounds expect the same name.
  for (const next of ['标签*', '标签*']) {
    await top.getByRole('button', { name: '相册' }).tap()
    await expect(top.getByRole('button', { name: '重拍' })).toBeVisible()
    await top.getByRole('button', { name: '完成' }).tap()
    await expect(top.getByRole('button', { name: next, pressed: true })).toBeVisible()
    // 重拍 has to be gone here, or the next round's wait for it would pass on the previous picture.
    await expect(top.getByRole('button', { name: '重拍' })).toBeHidden()
    await expect(page.getByText('上传成功')).toBeHidden()
  }
  await top.getByRole('button', { name: '完成' }).tap()

  await sheet.getByPlaceholder('请填写商品描述').fill('真丝方巾，只戴过一次')
  await sheet.getByPlaceholder('请输入联系电话').fill('012-345 6789')
  await sheet.getByRole('button', { name: '提交' }).tap()
  await expect(page.getByText('添加成功')).toBeHidden()
  await expect(top.getByText('真丝方巾，只戴过一次')).toBeVisible()
  await top.getByRole('button', { name: '提交订单' }).tap()

  const record = top.getByRole('listitem').filter({ hasText: '真丝方巾，只戴过一次' }).first()
  await expect(record.getByText('待处理')).toBeVisible()
  await page.request.post('/dev/recycling-quote', { data: { price: 288, remark: '成色很好' } })
  await record.getByRole('button', { name: '鹿鸣' }).tap()
  await expect(top.getByText('RM288.00')).toBeVisible()
  await top.getByRole('button', { name: '接受报价' }).tap()
  await page.getByRole('button', { name: '确定', exact: true }).tap()
  await expect(top.getByRole('heading', { name: '已接受' })).toBeVisible()
  await expect(top.getByRole('button', { name: '接受报价' })).toBeHidden()
  await page.goBack()
  // `record` is looked up anew at each use, so it reads the list as it stands after the return.
  await expect(record.getByText('已接受')).toBeVisible()
})
