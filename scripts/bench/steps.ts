import type { Page } from '@playwright/test'

// What the app and the bare page are measured by. All of it is looked up inside the page.

/** Milliseconds from a tap on one element until another shows. */
export const tapUntil = (page: Page, tapped: string, awaited: string, text = '') =>
  page.evaluate(
    ([tapped, awaited, text]) =>
      new Promise<number>((resolve, reject) => {
        const top = document.querySelector('.page:not([inert])') ?? document
        const element = top.querySelector<HTMLElement>(tapped)
        if (!element) return reject(new Error(`nothing to tap: ${tapped}`))
        const begin = performance.now()
        element.click()
        const look = () => {
          const place = document.querySelector('.page:not([inert])') ?? document
          const found = [...place.querySelectorAll(awaited)].some(({ textContent }) =>
            textContent?.includes(text),
          )
          if (found) resolve(performance.now() - begin)
          else requestAnimationFrame(look)
        }
        requestAnimationFrame(look)
      }),
    [tapped, awaited, text] as const,
  )

/** Milliseconds from the start of the navigation until an element shows. */
export async function openUntil(page: Page, address: string, awaited: string) {
  await page.goto(address, { waitUntil: 'commit' })
  const shown = await page.waitForFunction(
    selector => document.querySelector(selector) && performance.now(),
    awaited,
    { polling: 'raf' },
  )
  return Number(await shown.jsonValue())
}

/** Milliseconds from another address in the running app until an element of its page shows. */
export const moveUntil = (page: Page, path: string, awaited: string) =>
  page.evaluate(
    ([path, awaited]) =>
      new Promise<number>(resolve => {
        const begin = performance.now()
        location.hash = `#/${path}`
        const look = () => {
          if (document.querySelector(`.page[data-page="${path}"]:not([inert]) ${awaited}`))
            resolve(performance.now() - begin)
          else requestAnimationFrame(look)
        }
        requestAnimationFrame(look)
      }),
    [path, awaited] as const,
  )

/** The longest frame while a list is scrolled from top to bottom, as long as it grows. */
export const scrollThrough = (page: Page, scroller = '.page:not([inert]) .page__scroller') =>
  page.evaluate(
    selector =>
      new Promise<number>((resolve, reject) => {
        const list = document.querySelector(selector)
        if (!list) return reject(new Error(`nothing scrolls: ${selector}`))
        let last = performance.now()
        let longest = 0
        let waited = 0
        const frame = () => {
          const now = performance.now()
          longest = Math.max(longest, now - last)
          last = now
          const before = list.scrollTop
          list.scrollTop += 120
          waited = list.scrollTop === before ? waited + 1 : 0
          if (waited < 60) requestAnimationFrame(frame)
          else resolve(longest)
        }
        requestAnimationFrame(frame)
      }),
    scroller,
  )
