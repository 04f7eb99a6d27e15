import { expect, test } from '@playwright/test'

const heading = (name: string) => ({ name, exact: true })

test('the same page open three times keeps three states and scroll positions', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  const top = page.locator('[data-page="gallery/stack"]:not([inert])')

  await top.getByLabel('备注').fill('第一页的字')
  await top.getByText('第 40 行').scrollIntoViewIfNeeded()
  const scrollTop = () => top.locator('.page__scroller').evaluate(element => element.scrollTop)
  const firstScroll = await scrollTop()
  expect(firstScroll).toBeGreaterThan(500)

  for (const name of ['二', '三']) {
    await top.getByRole('button', heading(`打开${name}`)).click()
    await expect(top.getByRole('heading', heading(name))).toBeVisible()
    await expect(top.getByLabel('备注')).toHaveValue('')
  }
  await expect(page).toHaveURL(/name=/)

  await page.goBack()
  await expect(top.getByRole('heading', heading('二'))).toBeVisible()
  await top.getByRole('button', heading('返回上一页')).click()
  await expect(top.getByRole('heading', heading('一'))).toBeVisible()
  await expect(top.getByLabel('备注')).toHaveValue('第一页的字')
  expect(await scrollTop()).toBe(firstScroll)
  await expect(top.getByText('加载 1 次，显示 2 次')).toBeVisible()
})

test('the back key closes a sheet before it leaves the page, also after a reload', async ({ page }) => {
  await page.goto('/#/gallery/stack?name=一')
  await page.getByRole('button', heading('打开二')).click()
  const sheet = page.getByRole('dialog')
  const second = page.getByRole('heading', heading('二'))

  await page.getByRole('button', heading('打开浮层')).click()
  await expect(sheet).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(second).toBeVisible()

  await page.reload()
  await expect(second).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', heading('一'))).toBeVisible()
})
