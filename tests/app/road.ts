import { expect, type Page } from '@playwright/test'

/** What the phone's album hands to a form */
export const PICTURE = {
  name: 'picture.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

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
      await expect(top.getByText('欢迎登录Velnora')).toBeHidden()
    },

    /** For roads that begin behind the login */
    async signIn() {
      await page.goto('/#/user-info-page/login/login')
      await this.login()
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

    async chooseFirstAddress() {
      await top.getByRole('button', { name: '请选择地址' }).tap()
      await sheet.getByText('陈小满').first().tap()
      await expect(top.getByRole('button', { name: '请选择地址' })).toBeHidden()
    },

    /** Turns to a calendar's next month: its name comes after its days. */
    async showNextMonth() {
      const calendar = page.locator('.van-calendar').locator('visible=true').last()
      const name = calendar.locator('.van-calendar__header-subtitle')
      const shown = await name.innerText()
      await calendar.locator('.van-calendar__header-action').nth(2).tap()
      await expect(name).not.toHaveText(shown)
    },

    /** Waits for the pictures that were just added. */
    async uploaded() {
      await expect(top.getByRole('button', { name: /^删除第.*张图片$/ }).last()).toBeVisible()
      await expect(top.getByRole('status', { name: '上传中' })).toHaveCount(0)
    },

    /** On the sheet of the service lines */
    async payService(method: string) {
      const payment = page.getByRole('dialog', { name: '支付' })
      await payment.getByRole('button', { name: method }).tap()
      await payment.getByRole('button', { name: '立即支付' }).tap()
    },

    /** Reads a dialog and closes it. */
    async confirm(text: string) {
      const dialog = page.getByRole('dialog').filter({ hasText: text })
      await dialog.getByRole('button', { name: '确认', exact: true }).tap()
      await expect(dialog).toBeHidden()
    },

    async pay(method: string) {
      await sheet.getByRole('button', { name: method }).tap()
    },
  }
}
