import { test as base } from '@playwright/test'

export { expect, type Page } from '@playwright/test'

/** Every test has a platform of its own behind the shared port, with its own state and clock. */
export const test = base.extend({
  context: async ({ context, baseURL }, use, { testId, retry }) => {
    await context.addCookies([{ name: 'world', value: `${testId}-${retry}`, url: baseURL }])
    await use(context)
  },
})
