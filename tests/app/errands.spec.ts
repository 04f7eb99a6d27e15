/*
 * Orders errands through their forms, with the server's clock set to the same hour before each
 * test. The first test runs once per dialect and follows one errand from the home page to the paid
 * order; the second collects parcels and leaves their order unpaid; the third reloads four forms
 * and looks for what was chosen. Fees are compared as fixed amounts, so they hold only for this
 * hour and these choices. All of them log in before they fill in a form, and the order of steps
 * inside a test matters.
 */
import { DIALECTS, expect, speak, test } from '../test'
import { userOf } from './road'

/**
 * The bytes are just the word "picture"; name and MIME type alone make it a PNG, which is enough
 * for a file chooser.
 */
const picture = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('picture') }

// At noon and in the evening a ride costs more.
test.beforeEach(async ({ page }) => {
  // The Swedish locale writes a date as year-month-day, which fits straight into the timestamp
  // below. The zone has to agree with its +08:00: at 20:00 UTC on the 1st it is already the 2nd
  // there, and the UTC date would set the clock a day back.
  const today = new Date().toLocaleDateString('sv', { timeZone: 'Asia/Kuala_Lumpur' })
  await page.request.post('/dev/clock', { data: { set: `${today}T13:40:00+08:00` } })
})

for (const dialect of DIALECTS)
  test(`an errand from the home icon to its order, in dialect ${dialect}`, async ({ page }) => {
    await speak(page, dialect)
    const user = userOf(page)
    const { top, sheet } = user
    // Locators search anew at each use, so these three still serve after the form was left and
    // opened again.
    const note = top.getByRole('textbox', { name: '物品描述' })
    const price = top.getByRole('button', { name: '跑腿费' })
    const delivery = top.getByRole('button', { name: /^收/ })

    await user.start()
    await top.getByText('跑腿代办').tap()
    await user.login()

    await top.getByRole('button', { name: '鲜花' }).tap()
    await note.fill('一束向日葵')
    // Not awaited here: the chooser opens only through the tap below, so waiting now would never
    // end, and listening after the tap could miss it.
    const chooser = page.waitForEvent('filechooser')
    await top.getByRole('button', { name: /添加|上传/ }).tap()
    await (await chooser).setFiles(picture)
    await top.getByRole('textbox', { name: '骑手小费' }).fill('3')
    await top.getByRole('button', { name: /^取/ }).tap()
    await sheet.getByText('双子星公寓').tap()
    await delivery.tap()
    await sheet.getByText('直落魏六路').tap()
    // An address out of range is refused with this message, and the list is then opened again for
    // another choice.
    await expect(page.getByText('所选地址不在服务范围')).toBeVisible()
    await delivery.tap()

    // Back from the address editor everything stands as it was.
    await sheet.getByRole('button', { name: '新增地址' }).tap()
    await expect(top.getByText('新增地址')).toBeVisible()
    await page.goBack()
    await expect(note).toHaveValue('一束向日葵')
    // The fee before any red packet. The one chosen below takes 2 off, 11.00 to 9.00, and the
    // payment sheet then has to ask for the same RM9.
    await expect(price).toContainText('11.00')
    await delivery.tap()
    await sheet.getByText('柏威年写字楼').tap()

    await top.getByRole('button', { name: /平台红包/ }).tap()
    await sheet.getByText('跑腿红包').tap()
    await expect(price).toContainText('9.00')
    await top.getByRole('button', { name: '立即下单' }).tap()
    await expect(sheet.getByText('RM9', { exact: true })).toBeVisible()
    await user.pay('余额')

    await expect(top.getByText('一束向日葵')).toBeVisible()
    await expect(top.getByRole('heading', { name: '待接单' })).toBeVisible()
    // Back from the order the form must be empty, with its fee at 6.00 again; otherwise the same
    // errand could easily be ordered twice.
    await page.goBack()
    await expect(note).toHaveValue('')
    await expect(price).toContainText('6.00')
  })

test('two parcels for the address that the errand block hands over', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.signIn()
  await page.goto('/#/diy-page/index?id=3')
  await top.getByRole('tab', { name: '代取快递' }).tap()
  await top.getByRole('button', { name: '填写送件地址' }).tap()
  await sheet.getByText('柏威年写字楼').tap()
  await top.getByRole('button', { name: '去下单' }).tap()
  // The address was chosen on the page with the block, not here, so it must have come along with
  // "去下单".
  await expect(top.getByRole('button', { name: /^收/ })).toContainText('柏威年写字楼')

  for (const [code, size] of [
    ['8-2-3016', '小件'],
    ['5-1-2207', '大件'],
  ] as const) {
    await top.getByRole('button', { name: '添加物品' }).tap()
    await sheet.getByRole('button', { name: /^取/ }).tap()
    await sheet.getByText('双子星公寓快递站').tap()
    await sheet.getByRole('textbox', { name: '取件码' }).fill(code)
    await sheet.getByRole('button', { name: size }).tap()
    await sheet.getByRole('button', { name: '确定' }).tap()
    // The code on the page shows that the sheet has handed its parcel over, before the next round
    // opens it again.
    await expect(top.getByText(code)).toBeVisible()
  }
  await page.reload()
  await expect(top.getByText('8-2-3016')).toBeVisible()

  await expect(top.getByRole('button', { name: '跑腿费' })).toContainText('8.00')
  await top.getByRole('button', { name: '立即下单' }).tap()
  await expect(sheet.getByText('RM8', { exact: true })).toBeVisible()
  // Closing the payment sheet does not undo the order: it stands there waiting for payment, and
  // the form behind it has let go of its parcels all the same.
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await expect(top.getByRole('heading', { name: '待付款' })).toBeVisible()
  await page.goBack()
  await expect(top.getByText('8-2-3016')).toBeHidden()
})

test('what was chosen for an errand outlives the app', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  // The forms name this button in one of two ways, and one pattern covers both.
  const fee = top.getByRole('button', { name: /^(跑腿费|预估费用)/ })
  const openForm = async (path: string) => {
    // Going from form to form changes only the hash, which loads no new document, so the visible
    // fee button is what is waited for.
    await page.goto(`/#/plugin-page/${path}`)
    await expect(fee).toBeVisible()
  }
  // Picks the slot on the last day offered and returns the text that the form's button must show
  // after a reload. If that day reads "5月3日", the result is "5月3日 18:00-19:00".
  const chooseTime = async (title: string) => {
    await top.getByRole('button', { name: title }).tap()
    const day = sheet.getByRole('button', { name: /月/ }).last()
    const time = `${await day.innerText()} 18:00-19:00`
    await day.tap()
    await sheet.getByRole('button', { name: '18:00-19:00' }).tap()
    return time
  }
  await user.signIn()

  await openForm('errander/index?pageId=1')
  await top.getByRole('button', { name: '蛋糕' }).tap()
  await top.getByRole('button', { name: '保温箱' }).tap()
  const delivery = await chooseTime('配送时间')
  await expect(fee).toContainText('14.00')
  await top.getByRole('button', { name: /红包/ }).tap()
  await sheet.getByText('可用').first().tap()
  // 14.00 less 2.00 for the red packet. Seeing 12.00 again after the reload means that the red
  // packet was kept along with the choices that make up the fee.
  await expect(fee).toContainText('12.00')
  await page.reload()
  await expect(fee).toContainText('12.00')
  await expect(top.getByRole('button', { name: '配送时间' })).toContainText(delivery)

  await openForm('express-delivery/express-delivery?pageId=5')
  const pickup = await chooseTime('取件时间')
  for (const [title, choice] of [
    ['物品规格', '中号箱'],
    ['包装要求', '防水袋'],
  ] as const) {
    await top.getByRole('button', { name: title }).tap()
    await sheet.getByRole('button', { name: choice }).tap()
    await sheet.getByRole('button', { name: '确定' }).tap()
  }
  await page.reload()
  await expect(top.getByRole('button', { name: '物品规格' })).toContainText('中号箱')
  await expect(top.getByRole('button', { name: '包装要求' })).toContainText('防水袋')
  await expect(top.getByRole('button', { name: '取件时间' })).toContainText(pickup)

  await openForm('take-express/index?pageId=6')
  await top.getByRole('button', { name: '添加物品' }).tap()
  await sheet.getByRole('button', { name: /^取/ }).tap()
  await sheet.getByText('双子星公寓快递站').tap()
  await sheet.getByRole('button', { name: '中件' }).tap()
  // Reloads while the sheet is still open and "确定" was not pressed: even a parcel that is only
  // half described has to come back.
  await page.reload()
  await top.getByRole('button', { name: '添加物品' }).tap()
  await expect(sheet.getByRole('button', { name: /^取/ })).toContainText('双子星公寓快递站')
  await expect(sheet.getByRole('button', { name: '中件' })).toHaveAttribute('aria-pressed', 'true')

  await openForm('errander/index3?pageId=3')
  // On this form the choices are in a sheet that needs no tap to open, neither now nor after the
  // reload.
  await sheet.getByRole('button', { name: '生鲜' }).tap()
  await sheet.getByRole('button', { name: '汽车空间' }).tap()
  await page.reload()
  await expect(sheet.getByRole('button', { name: '生鲜' })).toHaveAttribute('aria-pressed', 'true')
  await expect(sheet.getByRole('button', { name: '汽车空间' })).toHaveAttribute('aria-pressed', 'true')
})
