/*
 * Follows the ways that lead to a store or a dish: search, bargain list, category, catalogue and a
 * direct link. Two tests begin as a guest and log in only once a dish is wanted, then check that
 * the store can take the order. Two others first change the server's settings through its
 * development address, which has to happen before the page that depends on them is opened.
 */
import { expect, test } from '../test'
import { userOf } from './road'

test('a search from the home ends in a store that takes the order', async ({ page }) => {
  const user = userOf(page)
  const { top, sheet } = user

  await user.start()
  await top.getByRole('button', { name: '搜索' }).first().tap()
  await top.getByPlaceholder('请输入要搜索的内容').fill('奶绿')
  await top.getByRole('button', { name: '搜 索' }).tap()
  await top.getByRole('button', { name: '切到 商品' }).tap()
  // The button names the list it would switch to, so its new name tells that the goods are showing
  // now.
  await expect(top.getByRole('button', { name: '切到 店铺' })).toBeVisible()
  await top
    .getByRole('button', { name: /茉莉奶绿/ })
    .first()
    .tap()
  await user.addWithSpecs('大杯')
  await user.login()
  await sheet.getByRole('button', { name: '增加' }).tap()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await expect(top.getByRole('button', { name: '去结算' })).toBeVisible()

  await page.goBack()
  await page.goBack()
  // Two steps back, past the store and the results, the field is empty but the search is kept as a
  // button. `exact` keeps longer names that contain the same word out of the match.
  await expect(top.getByPlaceholder('请输入要搜索的内容')).toHaveValue('')
  await top.getByRole('button', { name: '奶绿', exact: true }).tap()
  await expect(top.getByRole('heading', { name: '茶里茶气' }).first()).toBeVisible()
})

test('past the daily limit a bargain costs its regular price, if the user agrees', async ({ page }) => {
  const user = userOf(page)
  const { top } = user
  // With none left the limit is reached at the very first tap, and no bargains have to be bought
  // beforehand.
  await page.request.post('/dev/settings', { data: { bargainsLeft: 0 } })

  await page.goto('/#/store-page/god-price-list/index')
  const bargain = top.getByRole('article').filter({ hasText: '榴莲糯米饭' }).first()
  await bargain.getByRole('button', { name: '马上抢' }).tap()
  await user.confirm('如继续下单会以原价下单')
  await user.login()
  // The consent given before the login does not count afterwards: the dish has to be tapped and
  // the question answered once more.
  await bargain.getByRole('button', { name: '马上抢' }).tap()
  await user.confirm('如继续下单会以原价下单')
  await expect(top.getByRole('button', { name: '去结算' })).toBeVisible()
  await expect(top.getByText('RM16.90', { exact: true }).last()).toBeVisible()
})

test('a category lists its stores by kind and by name', async ({ page }) => {
  const { top } = userOf(page)

  await page.goto('/#/pages/home/category?cid=1')
  await top.getByRole('button', { name: '火锅', exact: true }).tap()
  await expect(top.getByRole('heading', { name: '川渝里' })).toBeVisible()
  // Hidden also holds for what is not there at all, so the store that does belong to the kind is
  // awaited first.
  await expect(top.getByRole('heading', { name: '大师傅西餐厅' })).toBeHidden()
  await top.getByPlaceholder('请输入店铺名进行搜索').fill('没有这家店')
  await top.getByRole('button', { name: '搜索', exact: true }).tap()
  await expect(top.getByText('暂无店铺')).toBeVisible()
})

test('all classes of the catalogue unfold, and everything on the screen still takes taps', async ({
  page,
}) => {
  const { top, start } = userOf(page)
  await page.request.post('/dev/settings', { data: { diyTabs: 1 } })

  await start()
  await top.getByRole('button', { name: '分类', exact: true }).tap()
  const panel = top.getByRole('region', { name: '全部分类' })
  await top.getByRole('button', { name: '展开' }).tap()
  await panel.getByRole('button', { name: '奶茶' }).tap()
  await expect(panel.getByRole('button', { name: '奶茶' })).toHaveAttribute('aria-pressed', 'true')
  await panel.getByRole('button', { name: '收起' }).tap()
  await expect(panel).toBeHidden()

  await top.getByRole('button', { name: '展开' }).tap()
  await expect(panel).toBeVisible()
  // The panel is still unfolded here. A tap waits until its target really receives it, so a panel
  // or backdrop lying over the tab bar would make this step fail. Changing the tab must also fold
  // the panel, and it stays folded on the return.
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await expect(panel).toBeHidden()
  await top.getByRole('button', { name: '分类', exact: true }).tap()
  await expect(top.getByRole('button', { name: '展开' })).toBeVisible()
})

test('a link opens the menu of a store at its category', async ({ page }) => {
  await userOf(page).start()
  await page.goto('/#/store-page/product-showcase/template-1?sid=1&cid=103')
  await expect(page.getByRole('button', { name: '饭面粉' })).toHaveAttribute('aria-current', 'true')
})
