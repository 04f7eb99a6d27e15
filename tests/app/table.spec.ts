/*
 * Seats guests at tables and checks that what belongs to the table is shared by every phone there:
 * the cart, the note, the unpaid order and the news of its payment. `friendPage` is a second
 * browser context, so the two phones can meet only through the server. `sitDown` opens a table
 * that pays at once, while other tests enter by a scanned code, the store tab or a table that pays
 * after the meal. Several checks read a phone on which nobody has tapped since, as the change has
 * to arrive by itself.
 */
import type { WebSocketRoute } from '@playwright/test'
import { test as base, expect, type Page } from '../test'
import { userOf } from './road'

const TABLE = '/#/store-page/tangshi/index?sid=5&table_id=3'
const TABLE_PAID_LATER = '/#/store-page/tangshi/index?sid=8&table_id=3'

/** `friendPage` is another phone at the table. */
const test = base.extend<{ friendPage: Page }>({
  // The state is copied before the test's own steps, so a login made on `page` later is not in it.
  // What follows `use` runs when the test has ended and closes the second phone.
  friendPage: async ({ browser, context }, use) => {
    const other = await browser.newContext({ storageState: await context.storageState() })
    await use(await other.newPage())
    await other.close()
  },
})

/**
 * Two phones that both call this share one account, because `login` types the same number each
 * time. A test that needs two different people uses `enterAsStranger` for the second.
 */
async function sitDown(page: Page) {
  const user = userOf(page)
  await user.signIn()
  await page.goto(TABLE)
  await page.getByRole('button', { name: '开始点餐' }).tap()
  return user
}

/** Logs in with an account of its own, which has money. */
async function enterAsStranger(page: Page) {
  const login = await page.request.post('/api/user.member.account/openidLoginAutoRegister', {
    data: { openid: 'friend' },
  })
  const { token, uid } = (await login.json()).data
  // The `uid` directs the money to the friend's account.
  await page.request.post('/dev/balance', { data: { uid, amount: 100 } })
  // `localStorage` belongs to an origin, so a page of the app has to be open before the token can
  // be written.
  await page.goto('/#/system-page/agreement/index')
  await page.evaluate(data => localStorage.setItem('sv_token', JSON.stringify({ data, expire: -1 })), token)
}

test('two guests order together, one pays and both learn it', async ({ page, friendPage }) => {
  const guest = await sitDown(page)
  const friend = await sitDown(friendPage)

  await guest.top.getByRole('button', { name: '增加' }).first().tap()
  // The friend has tapped nothing: the dish comes from the guest's phone. With the friend's own
  // dish, 5.50 becomes 11.00 on both.
  await expect(friend.top.getByRole('button', { name: '购物车，1件商品，RM5.50' })).toBeVisible()
  await friend.top.getByRole('button', { name: '增加' }).first().tap()
  await expect(guest.top.getByRole('button', { name: '购物车，2件商品，RM11.00' })).toBeVisible()

  await guest.top.getByRole('button', { name: '去结算' }).tap()
  await guest.top.getByRole('button', { name: '堂食' }).tap()
  await expect(guest.top.getByText('实付')).toContainText('11.00')
  await guest.top.getByRole('button', { name: '提交订单' }).tap()
  await expect(guest.sheet.getByText('订单待支付')).toBeVisible()

  // What is unpaid leads the friend to the table's checkout, once.
  await friend.top.getByText('已下单菜品').tap()
  await expect(friend.top.getByText('未支付')).toBeVisible()
  await guest.pay('余额支付')
  await expect(guest.top.getByText('待接单').first()).toBeVisible()
  // The friend's page changes from 未支付 to 已支付 through the guest's payment alone.
  await expect(friend.top.getByText('已支付')).toBeVisible()
  await friend.top.getByRole('button', { name: '继续点餐' }).tap()
  // The paid dishes are gone from the cart, and the table can order afresh.
  await expect(friend.top.getByRole('button', { name: '请选择商品' })).toBeVisible()

  // The meal is paid: the home no longer leads back to the table, whoever paid.
  for (const { top } of [guest, friend]) {
    // `top.page()` leads from the locator back to its own phone, so one loop serves both.
    await top.page().goto('/#/pages/index/index')
    await top.getByRole('button', { name: '立即进入' }).tap()
    await expect(top.getByText('附近商家')).toBeVisible()
  }
})

test('what a table was told holds for the visit, and its unpaid order tells another phone', async ({
  page,
  browser,
}) => {
  const guest = userOf(page)
  const { top, sheet } = guest
  const phone = top.getByLabel('联系电话')
  await page.goto('/#/user-info-page/login/login')
  await guest.login()
  await page.goto(TABLE)
  // The number of guests, given only on this phone. It comes back as 5人 on the other phone's
  // order.
  await page.getByRole('button', { name: '5', exact: true }).tap()
  await page.getByRole('button', { name: '开始点餐' }).tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: /^购物车，1件/ }).tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  await top.getByRole('button', { name: '堂食' }).tap()
  await phone.fill('0198765432')
  await top.getByText('联系电话').tap()
  await top.getByLabel('备注').fill('对花生过敏')
  await top.getByRole('button', { name: '继续点餐' }).tap()
  // The sheet with what is chosen no longer covers the menu.
  await expect(top.getByRole('button', { name: '清空购物车' })).toBeHidden()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  // The phone number and the note have to survive the way to the menu and back to the checkout.
  await expect(phone).toHaveValue('0198765432')
  await expect(top.getByLabel('备注')).toHaveValue('对花生过敏')
  await top.getByRole('button', { name: '提交订单' }).tap()
  await expect(sheet.getByText('订单待支付')).toBeVisible()

  // The new context gets the cookies but not the `localStorage` of the first. The note and 堂食 can
  // therefore not come from what the first phone has stored there.
  const other = await browser.newContext()
  await other.addCookies(await page.context().cookies())
  const second = userOf(await other.newPage())
  await second.top.page().goto('/#/user-info-page/login/login')
  await second.login()
  await second.top.page().goto(TABLE)
  await expect(second.top.getByLabel('备注')).toHaveValue('对花生过敏')
  await expect(second.top.getByRole('button', { name: '堂食' })).toHaveAttribute('aria-pressed', 'true')
  await second.top.getByRole('button', { name: '继续点餐' }).tap()
  // No number of guests is chosen here, so the 5人 below must come from the first phone's visit.
  await second.top.getByRole('button', { name: '开始点餐' }).tap()
  await second.top.getByRole('button', { name: '增加' }).first().tap()
  await second.top.getByRole('button', { name: '去结算' }).tap()
  await second.top.getByRole('button', { name: '提交订单' }).tap()
  await second.pay('余额支付')
  await expect(second.top.getByText('5人')).toBeVisible()
  await expect(second.top.getByText('对花生过敏')).toBeVisible()
  // This phone was opened by hand and not by the fixture, so the test closes it itself.
  await other.close()
})

test('a guest whose connection breaks sees the dishes of the table again', async ({ page, friendPage }) => {
  // `line` is the friend's latest connection, kept so that it can be cut. `isBroken` is read at
  // each new connection and decides whether that one reaches the server.
  let line: WebSocketRoute | undefined
  let isBroken = false
  // Has to be set up before the friend sits down, since sockets that are already open are not
  // routed.
  await friendPage.routeWebSocket(/table-cart/, socket => {
    line = socket
    if (isBroken) socket.close()
    else socket.connectToServer()
  })
  const guest = await sitDown(page)
  const friend = await sitDown(friendPage)
  await guest.top.getByRole('button', { name: '增加' }).first().tap()
  await expect(friend.top.getByRole('button', { name: '购物车，1件商品' })).toBeVisible()

  isBroken = true
  await line?.close()
  // The answer proves that the server has the second dish while the friend is cut off. Without
  // this wait the line could be back before the dish was added, and nothing would have been
  // missed.
  const added = page.waitForResponse(answer => answer.url().includes('table/cart'))
  await guest.top.getByRole('button', { name: '增加' }).first().tap()
  await added
  // Still one dish: the news has not reached the friend by another way.
  await expect(friend.top.getByRole('button', { name: '购物车，1件商品' })).toBeVisible()
  isBroken = false
  // The pauses between the tries grow.
  const cart = friend.top.getByRole('button', { name: '购物车，2件商品' })
  // The message about the second dish went out while the line was down, so the friend has to catch
  // up with the cart after connecting again.
  await expect(cart).toBeVisible()
})

test('at a table that pays after the meal the second guest adds a dish and pays for all', async ({
  page,
  friendPage,
}) => {
  const guest = userOf(page)
  const friend = userOf(friendPage)
  await page.goto('/#/user-info-page/login/login')
  await guest.login()
  await enterAsStranger(friendPage)
  // Passes the two sheets in front of the menu and waits for the button of an empty cart, so the
  // next step can't tap too early. The guest needs it again when adding dishes.
  const enterMenu = async ({ top, sheet }: typeof guest) => {
    await sheet.getByRole('button', { name: '立即点餐' }).tap()
    await sheet.getByRole('button', { name: '开始点餐' }).tap()
    await expect(top.getByRole('button', { name: '请选择商品' })).toBeVisible()
  }
  await page.goto(TABLE_PAID_LATER)
  await enterMenu(guest)
  await friendPage.goto(TABLE_PAID_LATER)
  await enterMenu(friend)

  await guest.top.getByRole('button', { name: '增加' }).first().tap()
  await expect(friend.top.getByRole('button', { name: '购物车，1件商品，RM32.00' })).toBeVisible()
  await guest.top.getByRole('button', { name: '去结算' }).tap()
  await guest.top.getByRole('button', { name: '提交订单' }).tap()
  await guest.confirm('下单成功')
  await guest.top.getByRole('button', { name: '去加菜' }).tap()
  await enterMenu(guest)
  // Brings the guest back from the menu to the table's order, where the friend's dish and the
  // payment are awaited below.
  await page.goBack()
  // What any guest may pay leads them to the table's checkout, once.
  await friend.top.getByRole('button', { name: '继续点餐' }).tap()
  await expect(friend.top.getByRole('button', { name: '请选择商品' })).toBeVisible()

  await friend.top.getByRole('button', { name: '增加' }).first().tap()
  await friend.top.getByRole('button', { name: '去结算' }).tap()
  // The dish that the guest has already ordered for 32 and the friend's for another 32 make 64.00,
  // so the friend's checkout holds the whole table's meal.
  await expect(friend.top.getByText('实付')).toContainText('64.00')
  await friend.top.getByRole('button', { name: '提交订单' }).tap()
  // The guest's open page takes up the new sum without a tap.
  await expect(guest.top.getByText('实付')).toContainText('64')

  // Submitting has only added the dish to the order at this table; paying is a step of its own.
  await friend.top.getByRole('button', { name: '立即结算' }).tap()
  await friend.top.getByRole('button', { name: '去结算' }).tap()
  await friend.pay('余额支付')
  // The friend has paid, yet both phones must report it.
  await expect(guest.top.getByText('支付成功，等待商家接单').first()).toBeVisible()
  await expect(friend.top.getByText('支付成功，等待商家接单').first()).toBeVisible()
})

test('all that a guest chooses in the store tab is one order of the table', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  // Set before the app starts, so that the tab opens with the store whose table is scanned below.
  await page.request.post('/dev/settings', { data: { storeTab: 13 } })
  await page.request.post('/dev/balance', { data: { amount: 200 } })
  await user.start()
  await user.signIn()
  // The scanned link travels as the value of `q`. It is encoded because its own `?` and `=` would
  // otherwise mix with those of the route.
  await page.goto(`/#/pages/index/index?q=${encodeURIComponent('https://velnora.test/?code=13-3')}`)
  await top.getByRole('button', { name: '开始点餐' }).tap()

  await top.getByRole('article').filter({ hasText: '双层牛肉芝士套餐' }).getByText('选规格').tap()
  for (const part of ['汽水', '洋葱圈', '洋葱圈'])
    await sheet.getByRole('button', { name: part }).first().tap()
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await expect(top.getByRole('button', { name: '购物车，1件商品' })).toBeVisible()

  await top.getByRole('button', { name: '鱼柳堡', exact: true }).tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  await expect(top.getByText('大厅A3')).toBeVisible()
  await top.getByRole('button', { name: '继续点餐' }).tap()
  // The set meal with its parts counts as one dish and 鱼柳堡 as the other, and the checkout has not
  // emptied the cart.
  await expect(top.getByRole('button', { name: '购物车，2件商品' })).toBeVisible()

  // Leaving the tab and returning must keep both the dishes and the table.
  await top.getByRole('button', { name: '订单' }).tap()
  await top.getByRole('button', { name: '点餐' }).tap()
  await expect(top.getByRole('button', { name: '购物车，2件商品' })).toBeVisible()
  await top.getByRole('button', { name: '去结算' }).tap()
  await expect(top.getByText('大厅A3')).toBeVisible()
  await top.getByRole('button', { name: '提交订单' }).tap()
  await user.pay('余额支付')
  await expect(top.getByText('待接单').first()).toBeVisible()
  // Both dishes stand on one order, whether they came through the sheet of choices or by a single
  // tap.
  for (const dish of ['双层牛肉芝士套餐', '鱼柳堡']) await expect(top.getByText(dish).first()).toBeVisible()
})

test('whoever scans another table sits there, wherever they sat before', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user
  await user.start()
  await user.signIn()
  // The second round starts while the user still sits at A3. Scanning `5-5` must replace that
  // table by A5, without leaving it first.
  for (const [code, table] of [
    ['5-3', 'A3'],
    ['5-5', 'A5'],
  ]) {
    await page.goto(`/#/pages/index/index?q=${encodeURIComponent(`https://velnora.test/?code=${code}`)}`)
    // The fallback is there for the type alone: both rows above name a table.
    await expect(sheet.getByText(table ?? '', { exact: true })).toBeVisible()
    await sheet.getByRole('button', { name: '开始点餐' }).tap()
    await expect(top.getByText(new RegExp(`桌号 :.*${table}`))).toBeVisible()
  }
})

test('a table of the store page pays its own cart where the store shares its carts with others', async ({
  page,
}) => {
  // Set up before the store is opened. The server's real answer is fetched and only one field of
  // it changed, so the rest of the store stays as it is.
  await page.route('**/api/user.store.store/index?**', async route => {
    const response = await route.fetch()
    const answer = await response.json()
    answer.data.store.multiple_cart_is_open = 1
    // `response` supplies the status and the headers, and `json` takes the place of the body.
    await route.fulfill({ response, json: answer })
  })
  const user = userOf(page)
  await user.signIn()
  await page.goto('/#/store-page/product-showcase/template-1?sid=5&table_id=3')
  await page.getByRole('button', { name: '开始点餐' }).tap()
  await user.top.getByRole('button', { name: '增加' }).first().tap()
  await user.top.getByRole('button', { name: '去结算' }).tap()
  await user.top.getByRole('button', { name: '堂食' }).tap()
  // One dish for 5.50 in the table's own cart is the whole amount, even with the shared carts
  // switched on.
  await expect(user.top.getByText('实付')).toContainText('5.50')
})

test('the last dish of the menu can be added while the way to the orders floats above the cart', async ({
  page,
}) => {
  const user = userOf(page)
  const { top } = user
  await user.signIn()
  await page.goto('/#/store-page/tangshi/index?sid=2&table_id=15')
  await top.getByRole('button', { name: '开始点餐' }).tap()
  await expect(top.getByRole('button', { name: '选规格' }).first()).toBeVisible()
  // Brings the end of the menu to the lower edge, where the last dishes and the floating button
  // come closest.
  await page.locator('.menu__goods').evaluate(menu => menu.scrollIntoView({ block: 'end' }))
  // Builds the locator from the dish's article, so the button 增加 is the one of that dish and not
  // of its neighbour.
  const add = (dish: string) =>
    top.getByRole('article').filter({ hasText: dish }).getByRole('button', { name: '增加' })
  await add('鸡蛋仔').tap()
  await expect(top.getByRole('button', { name: '购物车，1件商品' })).toBeVisible()
  // The floating button has to be there before the next tap, or the test would not meet the case
  // it is about.
  await expect(top.getByRole('button', { name: '我的订单' })).toBeVisible()
  // A finger doesn't wait until the way is free.
  await add('芝士奶盖泡芙').tap({ force: true })
  // `force` skips the check for something lying on top. Had 我的订单 covered the spot, it would have
  // taken the tap and the cart would have stayed at one.
  await expect(top.getByRole('button', { name: '购物车，2件商品' })).toBeVisible()
})
