/*
 * Covers how links are parsed back into queries and which reason a page's show hooks hear. The
 * parsing cases call `parseUrl` alone; the last one drives the shared page stack by hand through
 * open, hidden and visible.
 */
import { expect, it, vi } from 'vitest'
import { decodeRecord, pageUrl } from '@/utils/route'
import { currentPage, parseUrl, reLaunch, settlePages } from './pages'

vi.mock('./page-files', () => ({ pageFile: () => async () => ({}) }))

it.each([
  ['a show id with signs', 'a/b?c&d=1%20+#'],
  ['a time', '2026/03/05 09:30'],
  ['a record', JSON.stringify({ img: 'https://x.test/a%2Fb.png?w=1&h=2', name: '100% 面' })],
])('reads %s from a link as it was put there', (_, text) => {
  expect(parseUrl(pageUrl('/a/b', { text, sid: 7 }))).toEqual({ path: 'a/b', query: { text, sid: '7' } })
})

it('takes what was never encoded as it stands', () => {
  const { query } = parseUrl('/a?off=50%&title=使用教程&data={"id":1}&flag')
  expect(query).toEqual({ off: '50%', title: '使用教程', data: '{"id":1}', flag: '' })
  expect(decodeRecord(query.data)).toEqual({ id: 1 })
})

it('takes what the browser has encoded of a typed address', () => {
  // `encodeURI` makes "50%25+"; putting the bare "%" back makes the first decoding fail, so the
  // parser has to escape it and decode again.
  const typed = encodeURI('咖啡 50%+茶').replace('%25', '%')
  expect(parseUrl(`/a?keyword=${typed}`).query).toEqual({ keyword: '咖啡 50%+茶' })
})

it.each([
  ['a look at the camera', 4, 'resume'],
  ['half an hour', 30, 'return'],
])('comes back after %s', async (_, minutes, reason) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await reLaunch('/pages/index/index')
  const page = currentPage()
  if (!page) throw new Error('no page')
  // Nothing mounts the page here, and `settlePages` shows none that isn't ready.
  page.ready = true
  const reasons: string[] = []
  page.hooks.show.add(shown => reasons.push(shown))
  settlePages()
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  settlePages()
  // The limit is five minutes: after 4 the reason stays "resume", after 30 it becomes "return".
  vi.setSystemTime(Date.now() + minutes * 60_000)
  visibility.mockRestore()
  settlePages()
  vi.useRealTimers()
  expect(reasons).toEqual(['open', reason])
})
