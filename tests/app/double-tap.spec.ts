import type { Locator } from '@playwright/test'
import { expect, test } from '../test'
import { userOf } from './road'

/**
 * Taps like an impatient finger: again and again on the same place, until something has opened there and
 * stood for a moment. The page measures the time itself, so that a slow machine changes nothing.
 */
const tapAgain = async (button: Locator) => {
  await button.tap({ trial: true })
  await button.evaluate(async (element: HTMLElement) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    const press = () =>
      document
        .elementFromPoint(x + width / 2, y + height / 2)
        ?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    const open = () =>
      [...document.querySelectorAll('.page, [role=dialog]')].filter(view => view.checkVisibility())
    const before = new Set(open())
    press()
    for (let openedAt = 0; ; ) {
      await new Promise(requestAnimationFrame)
      if (!openedAt && open().some(view => !before.has(view))) openedAt = performance.now()
      if (openedAt && performance.now() > openedAt + 300) return
      if (openedAt) press()
    }
  })
}

/** What goes out only when somebody means it */
const STEPS = /orderCreate\/submit|initiatePayment|order\/cancel/

test('a second tap presses nothing that has just opened', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const sent: string[] = []
  page.on('request', request => {
    const [step] = STEPS.exec(request.url()) ?? []
    if (step) sent.push(step)
  })
  await user.start()
  await page.goto('/#/user-info-page/login/login')
  await user.login()

  // A page, whose button comes to lie under the finger
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await tapAgain(top.getByRole('button', { name: '去结算' }).last())
  await expect(page.getByRole('button', { name: '提交订单' })).toBeVisible()
  expect(sent).toEqual([])

  // A sheet with wallets
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  await page.goto('/#/store-page/product-showcase/template-1?sid=5')
  await tapAgain(top.getByRole('button', { name: '去结算' }))
  expect(sent).toEqual([])
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  await tapAgain(sheet.getByRole('button', { name: '提交订单' }))
  await expect(sheet.getByText('订单待支付')).toBeVisible()
  expect(sent).toEqual(['orderCreate/submit'])
  await sheet.getByRole('button', { name: '关闭' }).tap()

  // A question
  await tapAgain(top.getByRole('button', { name: '取消支付' }))
  await expect(page.getByText('订单未支付，是否确认取消订单？')).toBeVisible()
  expect(sent).toEqual(['orderCreate/submit'])
})

test('a second tap on "加入购物车" takes nothing out again', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await page.goto('/#/user-info-page/login/login')
  await user.login()
  await user.openStore('茶里茶气（柏威年店）')
  await top.getByRole('button', { name: '选规格' }).first().tap()
  for (const choice of ['大杯', '少冰', '珍珠']) await sheet.getByRole('button', { name: choice }).tap()
  const add = sheet.getByRole('button', { name: '增加' })
  await add.tap({ trial: true })
  await add.evaluate(async (element: HTMLElement) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    // Where "−" comes up
    const press = () =>
      document
        .elementFromPoint(x + width / 3, y + height / 2)
        ?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    press()
    await new Promise(resolve => setTimeout(resolve, 200))
    press()
  })
  await page.waitForTimeout(1000)
  await expect(sheet.getByRole('button', { name: '数量 1' })).toBeVisible()
})
