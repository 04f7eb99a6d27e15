import { test as base, type Page } from '@playwright/test'

export { expect, type Page } from '@playwright/test'

/** 1: the platform writes whole numbers as text, amounts as numbers and everything empty as null, as other servers do. */
export const DIALECTS = [0, 1] as const
export const speak = (page: Page, dialect: (typeof DIALECTS)[number]) =>
  page.request.post('/dev/settings', { data: { dialect } })

/** Two quick presses of the back key are one: whoever means another step takes a moment. */
const takeMoment = () =>
  new Promise<void>(resolve => void requestAnimationFrame(() => setTimeout(resolve, 600)))

/** Every test has a platform of its own behind the shared port, with its own state and clock. */
export const test = base.extend({
  context: async ({ context, baseURL }, use, { testId, retry }) => {
    await context.addCookies([{ name: 'world', value: `${testId}-${retry}`, url: baseURL }])
    await use(context)
  },
  page: async ({ page }, use) => {
    const goBack = page.goBack.bind(page)
    page.goBack = async options => {
      const response = await goBack(options)
      await page.evaluate(takeMoment)
      return response
    }
    await use(page)
  },
})
