/*
 * Mounts the search box under a small parent that holds the text, and logs what the box emits in
 * order. Fake timers make its waiting exact: typed text is reported after a pause, searches are
 * limited in rate.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type App, createApp, h, nextTick, ref } from 'vue'
import SearchBox from './SearchBox.vue'

let app: App
beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

function show(props = {}) {
  const keyword = ref('')
  const heard: string[] = []
  const root = document.createElement('div')
  document.body.append(root)
  app = createApp({
    render: () =>
      h(SearchBox, {
        modelValue: keyword.value,
        'onUpdate:modelValue': (text: string) => {
          keyword.value = text
          heard.push(`input ${text}`)
        },
        onChange: (text: string) => heard.push(`change ${text}`),
        onSearchBtnClick: () => heard.push(`search ${keyword.value}`),
        ...props,
      }),
  })
  app.mount(root)
  const field = root.querySelector('input')
  const type = (text: string) => {
    if (field) field.value = text
    field?.dispatchEvent(new Event('input'))
  }
  const button = root.querySelector('button')
  return { keyword, heard, field, type, button }
}

it('reports the text once the keys rest, and follows its parent', async () => {
  const { keyword, heard, field, type } = show()
  // 20 ms between keys is too short to count as rest. At 60 ms nothing has been heard; 70 ms after
  // the last key the final text arrives once.
  for (const text of ['鸡', '鸡饭', '鸡饭店']) {
    type(text)
    vi.advanceTimersByTime(20)
  }
  expect(heard).toEqual([])
  vi.advanceTimersByTime(50)
  expect(heard).toEqual(['input 鸡饭店', 'change 鸡饭店'])
  // This tick hands the typed text to the box as its modelValue. Without it, setting and emptying
  // the ref would fall into one render and the box would see no change.
  await nextTick()
  keyword.value = ''
  await nextTick()
  expect(field?.value).toBe('')
})

it('searches for the whole text, at most once in 250 ms', async () => {
  const { heard, type, button } = show()
  type('叻沙')
  button?.click()
  await vi.advanceTimersByTimeAsync(100)
  button?.click()
  await vi.advanceTimersByTimeAsync(100)
  // The second click, at 100 ms, is held back and not dropped: its search is the fourth entry, at
  // 250 ms.
  expect(heard).toEqual(['input 叻沙', 'change 叻沙', 'search 叻沙'])
  await vi.advanceTimersByTimeAsync(50)
  expect(heard).toHaveLength(4)
})

it('can be emptied by the search it starts', async () => {
  const { keyword, field, type, button } = show({ onSearchBtnClick: () => (keyword.value = '') })
  type('叻沙')
  button?.click()
  await vi.advanceTimersByTimeAsync(100)
  expect(field?.value).toBe('')
})

it('has no button without a text for it', () => {
  expect(show({ buttonText: '' }).button).toBeNull()
})
