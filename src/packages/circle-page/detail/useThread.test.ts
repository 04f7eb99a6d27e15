/*
 * Runs useThread against a test platform behind the mocked httpRequest, so comments are stored
 * there and can be counted. The tests check when a text counts as sent: after an answer without
 * data, and after a lost connection that left the comment stored or not. Comment, word to the post
 * and reply go through the same scenario.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getBlogCommentApi, getListData } from '@/api/circle'
import { httpRequest } from '@/platform/http'
import { showModal, showToast } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { useThread } from './useThread'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/base/useLoadOnShow')
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
let tid: number
beforeEach(async () => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const { list } = await getListData({ cate_id: 0, page: 1, limit: 20 })
  // Somebody else's post that has comments already: the reply needs an entry to answer.
  tid = list.find(({ isself, comment_num }) => !isself && comment_num > 0)?.id ?? 0
})

/** The server gets what is sent, or doesn't; the app never hears of it. */
const loseAnswers = (arrives: boolean) =>
  vi.mocked(httpRequest).mockImplementation(async request => {
    // Only sending is cut off. The list can still be loaded, and it is what shows whether the
    // comment arrived.
    if (!request.url.endsWith('tocomment')) return platform.answer(request)
    if (arrives) await platform.answer(request)
    throw new TypeError('connection lost')
  })

it('a comment counts only when the answer has something to show for it', async () => {
  const thread = useThread(tid)
  thread.comment.value = '好吃'
  // Holds for one request only; the second send reaches the platform again.
  vi.mocked(httpRequest).mockResolvedValueOnce({ status: 200, body: { code: 1, msg: '', data: null } })
  expect(await thread.send()).toBe(false)
  expect(thread.comment.value).toBe('好吃')
  expect(await thread.send()).toBe(true)
  expect(thread.comment.value).toBe('')
})

const ways: [string, (thread: ReturnType<typeof useThread>) => Promise<() => Promise<unknown>>][] = [
  [
    'comment',
    async thread => {
      // The blank at the end must survive in the field, while the entries are compared without it.
      thread.comment.value = '好吃 '
      return thread.send
    },
  ],
  [
    'word to the post from its icon',
    async thread => {
      thread.startAnswer()
      thread.answer.value = '好吃 '
      return thread.sendAnswer
    },
  ],
  [
    'reply',
    async thread => {
      const [entry] = (await getBlogCommentApi({ tid })).list
      if (!entry) throw new Error('no comment')
      thread.startAnswer(entry)
      thread.answer.value = '好吃 '
      return thread.sendAnswer
    },
  ],
]

it.each(ways)('a %s without an answer goes out once more only if it is missing', async (_, write) => {
  const countSent = async () =>
    (await getBlogCommentApi({ tid })).list
      .flatMap(entry => [entry, ...entry.children])
      .filter(({ details }) => details === '好吃').length

  // First the comment is lost, then only its answer. In the second round the same words already
  // stand there from the first, so finding them proves nothing; only a higher count does.
  for (const arrives of [false, true]) {
    const thread = useThread(tid)
    const send = await write(thread)
    const before = await countSent()
    loseAnswers(arrives)
    vi.mocked(showModal).mockClear().mockResolvedValue(true)
    await send()
    expect(thread.comment.value || thread.answer.value).toBe('好吃 ')
    vi.mocked(httpRequest).mockImplementation(platform.answer)
    await send()
    expect(await countSent()).toBe(before + 1)
    // A comment that arrived is recognised by the second send without another dialog. A missing
    // one takes a second dialog, and the mocked yes lets it go out again.
    expect(showModal).toHaveBeenCalledTimes(arrives ? 1 : 2)
    expect(thread.comment.value || thread.answer.value).toBe('')
    if (arrives) expect(showToast).toHaveBeenLastCalledWith({ title: '评论已经发布' })
  }
})
