/*
 * Follows a branch from the search in the finder to the paid order. The requests for the menu and
 * for the order are caught on their way out, and both must carry the code of the branch that was
 * tapped.
 */
import { expect, type Page, test } from '../test'
import { userOf } from './road'

const BRANCH = '金堡汉堡（武吉免登店）'
const CODE = 'KL/02'

/** What the app sends with the next call to a path */
async function sent(page: Page, path: string) {
  const request = await page.waitForRequest(request => request.url().includes(path))
  // A GET has its values in the query, where decoding turns KL%2F02 back into KL/02; other calls
  // have a JSON body.
  return request.method() === 'GET'
    ? Object.fromEntries(new URL(request.url()).searchParams)
    : request.postDataJSON()
}

test('the branch chosen in the finder gets the order', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // The balance is filled beforehand because the order is paid from it.
  await page.request.post('/dev/balance', { data: { amount: 200 } })
  await user.start()
  await user.signIn()

  await page.goto('/#/store-page/linkage/linkpage')
  await expect(top.getByText('附近餐厅(12)')).toBeVisible()
  const search = top.getByPlaceholder('搜索门店')
  await search.fill('武吉免登')
  await search.blur()
  await expect(top.getByText('附近餐厅(1)')).toBeVisible()

  // The promise is made before the tap and read after it, so the request cannot be missed.
  const menu = sent(page, 'store.goods/goods?')
  await top.getByText(BRANCH).tap()
  expect(await menu).toMatchObject({ storeCode: CODE, api_brand: 'mcdonalds' })
  await expect(top.getByRole('heading', { name: BRANCH }).first()).toBeVisible()

  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '增加' }).first().tap()
  await top.getByRole('button', { name: '去结算' }).tap()
  await expect(page.getByText(BRANCH).last()).toBeVisible()
  const order = sent(page, 'orderCreate/submit')
  await page.getByRole('button', { name: '提交订单' }).last().tap()
  expect(await order).toMatchObject({ storeCode: CODE, api_brand: 'mcdonalds', api_store_title: BRANCH })
  await user.pay('余额支付')
  await expect(top.getByText('待接单').first()).toBeVisible()
  await expect(top.getByText(BRANCH).first()).toBeVisible()
})
