import { expect, type Page } from '@playwright/test'

/** The steps of a user, by what stands on the screen. */
export function userOf(page: Page) {
  const top = page.locator('.page:not([inert])')
  const sheet = page.getByRole('dialog').locator('visible=true').last()

  return {
    top,
    sheet,

    async start() {
      await page.goto('/')
      await top.getByRole('button', { name: '立即进入' }).tap()
      await expect(top.getByText('附近商家')).toBeVisible()
    },

    async login() {
      await top.getByPlaceholder('请输入账号(手机号)').fill('0123456789')
      await top.getByPlaceholder('请输入密码').fill('velnora123')
      await top.getByText('我已阅读并同意').tap()
      await top.getByRole('button', { name: '登 录', exact: true }).tap()
      await expect(top.getByText('附近商家')).toBeVisible()
    },

    async openStore(name: string) {
      await top.getByRole('heading', { name }).first().tap()
      await expect(top.getByRole('button', { name: '选规格' }).first()).toBeVisible()
    },

    /** Opens the first goods with specs, makes the choices and adds one. */
    async addWithSpecs(...choices: string[]) {
      await top.getByRole('button', { name: '选规格' }).first().tap()
      for (const choice of choices) await sheet.getByRole('button', { name: choice }).tap()
      await sheet.getByRole('button', { name: '增加' }).tap()
    },

    async pay(method: string) {
      await sheet.getByRole('button', { name: method }).tap()
    },
  }
}

/** Forgets what earlier tests did to the server. */
export const freshServer = (page: Page) => page.request.post('/dev/reset')
