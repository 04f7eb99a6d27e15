/*
 * Orders in the store tab after switching from the branch it was set up with to another one. The
 * test listens to the requests as well as to the screen, because the branch's code has to travel
 * with both the menu and the order. The settings and the balance are posted before the app is
 * opened.
 */
import { expect, type Page, test } from '../test'
import { userOf } from './road'

const CHOSEN = '金堡汉堡（武吉免登店）'
const CODE = 'KL/02'

/** The platform's store for a branch of the outside brand */
async function storeOf(page: Page, storeCode: string) {
  // Asks the API directly, without a page; the result is the store's number on the platform, which
  // the setting for the tab needs.
  const answer = await page.request.get('/api/user.store.store/getOrderDinnerStoreId', {
    params: { type: 'mcdonalds', storeCode },
  })
  return (await answer.json()).data.sid
}

test('orders in the store tab from another branch than the tab’s own', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  const sid = await storeOf(page, 'KL/01')
  await page.request.post('/dev/settings', { data: { storeTab: sid, storeHeader: 1, storeLayout: 2 } })
  await page.request.post('/dev/balance', { data: { amount: 200 } })
  const offers: string[] = []
  // Listens before the app starts, so requests from the home count as well as those from either
  // branch.
  page.on('request', request => request.url().includes('/checkExchange') && offers.push(request.url()))
  await user.start()
  await user.signIn()
  await page.goto('/#/pages/index/index')
  await top.getByRole('button', { name: '点餐' }).tap()
  await expect(top.getByRole('heading', { name: '金堡汉堡（KLCC店）' }).first()).toBeVisible()

  await top.getByRole('button', { name: '切换' }).tap()
  // Waits from before the tap on the branch. `searchParams` decodes its values, so the code
  // compares as `KL/02` even where the address has its slash encoded.
  const menu = page.waitForRequest(request => {
    const query = new URL(request.url()).searchParams
    return request.url().includes('store.goods/goods?') && query.get('storeCode') === CODE
  })
  await top.getByText(CHOSEN).first().tap()
  // `toMatchObject` checks the named parameters and lets the request carry others.
  expect(Object.fromEntries(new URL((await menu).url()).searchParams)).toMatchObject({
    api_brand: 'mcdonalds',
    page: '1',
    cid: '',
  })
  await expect(top.getByRole('heading', { name: CHOSEN }).first()).toBeVisible()

  await top.getByRole('button', { name: '小食' }).tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  await expect(top.getByText(CHOSEN).first()).toBeVisible()
  const order = page.waitForRequest(request => request.url().includes('orderCreate/submit'))
  await top.getByRole('button', { name: '提交订单' }).last().tap()
  // The order must name the chosen branch, not `KL/01`, which the tab was set up with.
  expect((await order).postDataJSON()).toMatchObject({ storeCode: CODE, api_brand: 'mcdonalds' })
  await user.pay('余额支付')
  await expect(top.getByText('待接单').first()).toBeVisible()
  await expect(top.getByText(CHOSEN).first()).toBeVisible()
  // The red packet that grows is on offer once, not anew in each branch.
  expect(offers).toHaveLength(1)
})
