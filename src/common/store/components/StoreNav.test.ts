/*
 * Mounts the store's navigation bar in a real DOM and records each search it emits, to show that
 * submitting and clearing search while typing doesn't.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { type App, createApp, h } from 'vue'
import StoreNav from './StoreNav.vue'

let app: App
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

it('asks for the whole menu once its search is cleared, and never while a text is typed', async () => {
  vi.useFakeTimers()
  const searched: string[] = []
  const root = document.createElement('div')
  app = createApp({ render: () => h(StoreNav, { onSearch: (text: string) => searched.push(text) }) })
  app.mount(root)
  document.body.append(root)
  // The faked clock moves 300 ms after each action, so anything emitted with a delay up to then is
  // recorded as well.
  const press = async (selector: string) => {
    root.querySelector<HTMLElement>(selector)?.click()
    await vi.advanceTimersByTimeAsync(300)
  }
  const type = async (text: string) => {
    const field = root.querySelector('input')
    if (field) field.value = text
    field?.dispatchEvent(new Event('input'))
    await vi.advanceTimersByTimeAsync(300)
  }

  // Nothing was searched yet, so clearing has no filtered menu to undo.
  await type('披萨')
  await press('[aria-label="清除"]')
  expect(searched).toEqual([])

  await type('披萨')
  await press('[type="submit"]')
  // Emptying the field by hand is still typing; only the clear button after a search asks for the
  // whole menu with an empty text.
  await type('')
  await type('鸡饭')
  expect(searched).toEqual(['披萨'])
  await press('[aria-label="清除"]')
  expect(searched).toEqual(['披萨', ''])
})
