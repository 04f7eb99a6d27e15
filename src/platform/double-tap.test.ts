/*
 * Runs the page stack and the tap guard on fake timers, so that the time between two taps is
 * exact. Each test starts from a relaunch, because the stack is shared by the whole module.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getCurrentPages, navigateBack, navigateTo, openForResult, reLaunch } from './pages'
import { followTaps } from './second-tap'

vi.mock('./page-files', () => ({ pageFile: () => async () => ({}) }))

const WALLET = '/tngRecharge/index'
const opened = () => getCurrentPages().map(({ url }) => url)

beforeEach(async () => {
  vi.useFakeTimers()
  await reLaunch('/pages/index/index')
})
afterEach(() => vi.useRealTimers())

it.each([
  ['a page', navigateTo],
  ['a page that answers', openForResult],
])('opens %s once for two quick taps', async (_, open) => {
  // Not awaited: the second tap has to come while the first opening may still be under way.
  open(WALLET)
  vi.advanceTimersByTime(200)
  open(WALLET)
  expect(opened()).toEqual(['pages/index/index', 'tngRecharge/index'])
})

it('opens the same page again for whoever wants it twice', () => {
  navigateTo(WALLET)
  vi.advanceTimersByTime(1000)
  navigateTo(WALLET)
  navigateTo(`${WALLET}?id=2`)
  navigateBack()
  navigateBack()
  navigateBack()
  // Three pages were opened and three closed, so this one opens over the index page, although the
  // clock has not moved since WALLET was last opened.
  navigateTo(WALLET)
  expect(opened()).toEqual(['pages/index/index', 'tngRecharge/index'])
})

it('presses nothing with a finger that came down on the shield and lifts when that is gone', () => {
  followTaps()
  document.body.innerHTML = '<i class="tapped"></i><button></button>'
  const [shield, button] = document.body.children
  const pay = vi.fn()
  button?.addEventListener('click', pay)
  // The spy's count runs on through both rounds: the press on the shield leaves it at 0, the press
  // on the button makes it 1.
  for (const [pressed, times] of [
    [shield, 0],
    [button, 1],
  ] as const) {
    pressed?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    button?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
    expect(pay).toHaveBeenCalledTimes(times)
  }
})
