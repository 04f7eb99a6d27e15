/*
 * Mounts the tab bar under a parent that keeps the chosen position, as v-model would, and logs its
 * events. Navigation is mocked and time is faked, so switching, opening pages and double taps can
 * be told apart.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { navPage } from '@/utils/route'
import Tabbar from './Tabbar.vue'

vi.mock('@/utils/route', () => ({ navPage: vi.fn() }))

const heard: string[] = []
const current = ref(0)
let taps: HTMLButtonElement[] = []

function open(paths: (string | undefined)[]) {
  const data = paths.map((path, id) => ({ id, title: `${id}`, path, icon: 'home', activeIcon: 'home-fill' }))
  const root = document.createElement('div')
  createApp({
    render: () =>
      h(Tabbar, {
        data,
        modelValue: current.value,
        'onUpdate:modelValue': (position: number) => {
          current.value = position
        },
        onChange: (position: number) => heard.push(`change ${position}`),
        onDoubleClick: (position: number) => heard.push(`double ${position}`),
      }),
  }).mount(root)
  taps = [...root.querySelectorAll('button')]
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(navPage).mockClear()
  // The log and the position outlive a test, so both start afresh here.
  heard.length = 0
  current.value = 0
})

it('switches tabs in place and opens every other path on top', () => {
  open([undefined, '/pages/order/order', '/plugin-page/ticket/index', 'miniProgram:appId_wx1'])
  for (const tap of taps) tap.click()
  // The first tap hits the tab already chosen and the last two open pages, so one change remains.
  expect(heard).toEqual(['change 1'])
  expect(current.value).toBe(1)
  expect(vi.mocked(navPage).mock.calls).toEqual([['/plugin-page/ticket/index'], ['miniProgram:appId_wx1']])
})

it('hears two quick taps on the chosen tab as one double tap', () => {
  open(['', ''])
  // The third tap must not pair with the second, and the one 600 ms later comes too late to pair
  // with the third.
  for (let tap = 0; tap < 3; tap++) taps[0]?.click()
  vi.advanceTimersByTime(600)
  taps[0]?.click()
  expect(heard).toEqual(['double 0'])
})
