import type { Locator } from '@playwright/test'
import { expect, type Page, test } from '../test'
import { userOf } from './road'

interface Place {
  x: number
  y: number
}

/**
 * Taps like an impatient finger, again and again on the same place, or `beside` it: for half a second, or until
 * something has opened there, or what it `awaits` is shown, and has stood for a moment. With a `pause` (ms) it taps
 * just twice. The page measures the time itself, so that a slow machine changes nothing.
 */
const tapAgain = (page: Page, place: Place, { opens = true, awaits = '', beside = 0, pause = 0 } = {}) =>
  page.evaluate(
    async ([{ x, y }, opens, awaits, beside, pause]) => {
      const press = (y: number) => {
        const at = { clientX: x, clientY: y, bubbles: true }
        const target = document.elementFromPoint(x, y)
        target?.dispatchEvent(new PointerEvent('pointerdown', at))
        target?.dispatchEvent(new MouseEvent('click', at))
      }
      const views = () =>
        [...document.querySelectorAll('.page, [role=dialog]')].filter(view => view.checkVisibility())
      const before = new Set(views())
      const hasCome = () =>
        awaits ? document.querySelector(awaits)?.checkVisibility() : views().some(view => !before.has(view))
      press(y)
      if (pause) {
        await new Promise(resolve => setTimeout(resolve, pause))
        return press(y)
      }
      for (let since = opens ? 0 : performance.now(); ; ) {
        await new Promise(requestAnimationFrame)
        if (!since && hasCome()) since = performance.now()
        if (since && performance.now() > since + 450) return
        // What comes down there before would only be another first tap.
        const isUp = !beside || document.elementFromPoint(x, y + beside)?.closest('[role=dialog] button')
        if (since && isUp) press(y + beside)
      }
    },
    [place, opens, awaits, beside, pause] as const,
  )

/** Where a finger presses a button; `share`: how far from its left edge */
async function placeOf(button: Locator, share = 1 / 2): Promise<Place> {
  await button.tap({ trial: true })
  const box = await button.boundingBox()
  if (!box) throw new Error('the button is not on the screen')
  return { x: box.x + box.width * share, y: box.y + box.height / 2 }
}

/** What goes out only when somebody means it */
const STEPS = /orderCreate\/submit|initiatePayment|order\/cancel/

test('a second tap presses nothing that has just come under the finger', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const sent: string[] = []
  page.on('request', request => {
    const [step] = STEPS.exec(request.url()) ?? []
    if (step) sent.push(step)
  })
  await user.start()
  await user.signIn()

  // A page, whose button comes to lie under the finger
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await tapAgain(page, await placeOf(top.getByRole('button', { name: '去结算' }).last()))
  // What takes the tap away ends with the screen: it must not scroll.
  expect(await page.locator('.app').evaluate(app => app.scrollHeight - app.clientHeight)).toBe(0)
  await expect(page.getByRole('button', { name: '提交订单' })).toBeVisible()
  expect(sent).toEqual([])

  // A sheet
  await page.goto('/#/store-page/goodsDetail/index?sid=5&id=50011')
  await top.getByRole('button', { name: '加入购物车' }).last().tap()
  await page.goto('/#/store-page/product-showcase/template-1?sid=5')
  await tapAgain(page, await placeOf(top.getByRole('button', { name: '去结算' })))
  expect(sent).toEqual([])

  // What a sheet has covered: the times lie over the button.
  await sheet.getByRole('tab', { name: '打包带走' }).tap()
  const submit = await placeOf(sheet.getByRole('button', { name: '提交订单' }))
  await sheet.getByText('自取时间').tap()
  const times = page.getByRole('dialog').filter({ has: page.locator('.times__day') })
  await times.locator('.times__day').nth(1).tap()
  await times
    .getByText(/^\d\d:\d\d-\d\d:\d\d/)
    .nth(6)
    .tap({ trial: true })
  await tapAgain(page, submit, { opens: false })
  await expect(times).toBeHidden()
  expect(sent).toEqual([])

  // Ways to pay
  await tapAgain(page, await placeOf(sheet.getByRole('button', { name: '提交订单' })))
  await expect(sheet.getByText('订单待支付')).toBeVisible()
  expect(sent).toEqual(['orderCreate/submit'])
  await sheet.getByRole('button', { name: '关闭' }).tap()

  // A question
  await tapAgain(page, await placeOf(top.getByRole('button', { name: '取消支付' })))
  await expect(page.getByText('订单未支付，是否确认取消订单？')).toBeVisible()
  expect(sent).toEqual(['orderCreate/submit'])
})

test('a finger that taps until the bill of a table comes orders nothing', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  const sent: string[] = []
  page.on('request', request => {
    if (/table\/submit/.test(request.url())) sent.push(request.url())
  })
  await user.signIn()
  await page.goto('/#/store-page/tangshi/index?sid=8&table_id=3')
  await sheet.getByRole('button', { name: '立即点餐' }).tap()
  await sheet.getByRole('button', { name: '开始点餐' }).tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  // No bill comes before that.
  const priced = Date.now() + 2000
  await page.route(/store\.table\/create/, async route => {
    await new Promise(resolve => setTimeout(resolve, priced - Date.now()))
    await route.continue()
  })
  await tapAgain(page, await placeOf(top.getByRole('button', { name: '去结算' }).last()), {
    awaits: '.bill',
  })
  await page.waitForTimeout(1000)
  expect(sent).toEqual([])
})

test('a second tap on "加入购物车" neither takes a dish out again nor adds another', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await user.signIn()
  await user.openStore('茶里茶气（柏威年店）')
  await top.getByRole('button', { name: '选规格' }).first().tap()
  for (const choice of ['大杯', '少冰', '珍珠']) await sheet.getByRole('button', { name: choice }).tap()
  // "−" comes up at the left, "+" at the right.
  for (const share of [1 / 3, 9 / 10]) {
    await tapAgain(page, await placeOf(sheet.getByRole('button', { name: '增加' }), share), { opens: false })
    await page.waitForTimeout(1000)
    await expect(sheet.getByRole('button', { name: '数量 1' })).toBeVisible()
    // The last "−" leaves its place to the label.
    await tapAgain(page, await placeOf(sheet.getByRole('button', { name: '减少' })), { opens: false })
    await expect(sheet.getByText('加入购物车')).toBeVisible()
  }
})

/** RM1 for a store, one tap before the ways to pay; `paid`: what has been asked for since */
async function enterAmount(page: Page) {
  const user = userOf(page)
  const paid: string[] = []
  page.on('request', request => {
    if (request.url().includes('initiatePayment')) paid.push(request.url())
  })
  await user.signIn()
  await page.goto('/#/plugin-page/paybill/index?sid=3')
  await user.top.getByRole('button', { name: '1', exact: true }).tap()
  return { user, payButton: user.top.getByRole('button', { name: '付款' }), paid }
}

test('a second tap beside the first pays nothing', async ({ page }) => {
  const { user, payButton, paid } = await enterAmount(page)
  // The button is as high as two rows of ways to pay.
  const place = await placeOf(payButton)
  await tapAgain(page, { ...place, y: place.y + 50 }, { beside: -60 })
  await expect(user.sheet.getByText('订单待支付')).toBeVisible()
  expect(paid).toEqual([])
})

test('a tap that was meant for the page pays nothing', async ({ page }) => {
  const { user, payButton, paid } = await enterAmount(page)
  const phone = await page.context().newCDPSession(page)
  const setPace = (playbackRate: number) => phone.send('Animation.setPlaybackRate', { playbackRate })
  await phone.send('Animation.enable')
  // Half a second lasts ten, so that a slow machine's finger is in time.
  await setPace(0.05)
  await payButton.tap()
  const box = await user.sheet.getByRole('button', { name: '余额支付' }).boundingBox()
  const row = { x: (box?.x ?? 0) + 40, y: (box?.y ?? 0) + 20 }
  // Later than a second tap on "付款", which is taken in any case
  await page.waitForTimeout(700)
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [row] })
  // The finger lifts when the half second is over.
  await setPace(1000)
  await page.waitForTimeout(100)
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.waitForTimeout(500)
  expect(paid).toEqual([])

  await page.touchscreen.tap(row.x, row.y)
  await expect(page.getByText('支付成功')).toBeVisible()
})

test('a double tap on the way back is one step, and two taps are two', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  await user.start()
  await user.openStore('茶里茶气（柏威年店）')
  for (const [pause, left] of [
    [100, 'store-page/product-showcase/template-1'],
    [600, 'pages/index/index'],
  ] as const) {
    await top.getByText('杨枝甘露').first().tap()
    await expect(top).toHaveAttribute('data-page', 'store-page/goodsDetail/index')
    await tapAgain(page, await placeOf(top.getByRole('button', { name: '返回' })), { pause })
    await expect(top).toHaveAttribute('data-page', left)
  }
})

test('a second tap removes no other row', async ({ page }) => {
  const user = userOf(page)
  await user.start()
  await user.signIn()
  await page.goto('/#/order-page/write-off/index')
  for (const code of ['1111', '2222', '3333', '4444']) {
    await user.top.getByRole('textbox').last().fill(code)
    await user.top.getByRole('button', { name: '添加' }).last().tap()
  }
  await tapAgain(page, await placeOf(user.top.getByRole('button', { name: '删除' }).first()), {
    opens: false,
  })
  const codes = user.top.getByRole('textbox')
  await expect(codes).toHaveCount(4)
  await expect(codes.nth(1)).toHaveValue('3333')
})

test('a second tap on the welcome opens no tab', async ({ page }) => {
  const { top } = userOf(page)
  await page.goto('/')
  await tapAgain(page, await placeOf(top.getByRole('button', { name: '立即进入' })), { opens: false })
  await expect(top.getByText('附近商家')).toBeVisible()
})
