/*
 * Checks two things the page relies on: that useStoreMenu fetches goods ahead in growing chunks,
 * and that agentTitle renames a store. The menu talks to the test platform through a mocked
 * httpRequest, and the tests read the paging back from the URLs of the recorded calls. Fake timers
 * let them step through the pauses between chunks.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useStoreMenu } from '@/common/menu/useStoreMenu'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { agentTitle } from './brand-title'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
afterEach(() => void vi.useRealTimers())

const SUPERMARKET = 10
/**
 * One [offset, psize] pair for each request sent, in order, so a request of another kind would
 * show up here too.
 */
const chunks = () =>
  vi.mocked(httpRequest).mock.calls.map(([{ url }]) => {
    const query = new URL(url).searchParams
    return [Number(query.get('offset')), Number(query.get('psize'))]
  })

function open() {
  // Promises stay real, so answers still arrive while the clock stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.mocked(httpRequest).mockReset().mockImplementation(startTestPlatform().answer)
  const scope = effectScope()
  const menu = scope.run(() => useStoreMenu(() => ({ sid: SUPERMARKET }), { whole: true }))
  if (!menu) throw new Error('no menu')
  return { menu, scope }
}

it('fetches 500 goods ahead in chunks that grow, each once', async () => {
  const { menu } = open()
  await menu.restart()
  await menu.loadMore()
  // One millisecond short of the pause: loadMore alone has not sent a second request.
  await vi.advanceTimersByTimeAsync(299)
  expect(chunks()).toEqual([[0, 20]])
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(300)
    expect(menu.categoriesNow.value.some(({ missing }) => missing)).toBe(false)
  })
  // Each offset is the sum of the sizes before it: 20, then 20 + 100 = 120, then 120 + 200 = 320.
  expect(chunks()).toEqual([
    [0, 20],
    [20, 100],
    [120, 200],
    [320, 200],
  ])
  const ids = menu.categoriesNow.value.flatMap(({ goods }) => goods.map(({ id }) => id))
  expect(new Set(ids).size).toBe(500)
})

it('asks for nothing more once the page is left', async () => {
  const { menu, scope } = open()
  await menu.restart()
  // Stopping the scope stands for leaving the page; the chunk that was due must not follow.
  scope.stop()
  await vi.advanceTimersByTimeAsync(1000)
  expect(chunks()).toHaveLength(1)
})

const AGENTS = 'Tavolin咖啡代购'
it.each([
  ['the picked branch', { stored: '山猫咖啡孟沙店', own: '门店', brand: 'lk' }, true, `${AGENTS}孟沙店`],
  ['the platform’s own title', { stored: '', own: '山猫咖啡', brand: 'lk' }, false, AGENTS],
  ['a title without the brand', { stored: '', own: '孟沙店', brand: 'lk' }, false, `${AGENTS}孟沙店`],
  ['another brand as it is', { stored: '', own: '大叔面馆', brand: 'mian' }, true, '大叔面馆'],
])('names %s', (_, names, isPicked, title) => {
  // The brand is passed in, so the cases do not depend on the configured one.
  expect(agentTitle(names, { isPicked, coffeeBrand: '山猫咖啡' })).toBe(title)
})
