/*
 * Mounts the list with one category of two children, then checks which child tab is marked as
 * selected and what a tap on the first one emits.
 */
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import OneCategoryList from './OneCategoryList.vue'

vi.mock('@/platform/page-hooks', () => ({ useView: () => ({ scroller: null }) }))
vi.mock('@/base/useListScroll', () => ({
  useListScroll: () => ({ offset: { value: 0 }, scrollTo: () => {} }),
}))
vi.mock('./ProductsList.vue', () => ({ default: { render: () => null } }))

// A first child with id 51 is a real part, so a tap emits category 3 and child 51. Id 0 stands for
// all goods, which show already, so the same tap must emit nothing.
it.each([
  ['a part of the goods can be chosen', 51, '热饮', [[3, 51]]],
  ['all goods show from the start', 0, '全部', []],
])('takes the first child for what it is: %s', (_, id, marked, chosen) => {
  const chooseChild = vi.fn()
  const element = document.createElement('div')
  const child = [
    { id, title: id ? '热饮' : '全部' },
    { id: 52, title: '冷饮' },
  ]
  const app = createApp(OneCategoryList, {
    data: [{ id: 3, title: '饮料', goods: [], missing: 0, child }],
    stickyHeight: 0,
    store: { sid: 7, tableId: '', isRest: false },
    counts: () => 0,
    onChooseChild: chooseChild,
  })
  app.component('van-icon', { render: () => null })
  app.mount(element)
  expect(element.querySelector('[aria-selected="true"]')?.textContent).toBe(marked)
  element.querySelector<HTMLElement>('[role="tab"]')?.click()
  expect(chooseChild.mock.calls).toEqual(chosen)
  app.unmount()
})
