/*
 * Runs the branch finder against the test platform and checks where a chosen branch leads, when
 * the remembered one is opened at once and which search result is shown. Page, navigation and
 * transport are mocked, while storage and events are the real ones. Cases steer the page through
 * its query, the pages below it and the replaceable `answer`.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/common/events'
import { readBrandChoice } from '@/common/store/brand-choice'
import { type HttpRequest, httpRequest } from '@/platform/http'
import { clearStorageSync } from '@/platform/storage'
import { navBack, navPage } from '@/utils/route'
import { startTestPlatform } from '../../../../server/testing'
import { useBranchFinder } from './useBranchFinder'

/**
 * Hoisted for the mock factories. The objects stay the same throughout; cases change their
 * contents, which the mocks read at each call.
 */
const { page, below } = vi.hoisted(() => ({
  page: { query: {} as Record<string, string> },
  below: [] as { query: Record<string, string> }[],
}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  onLoad: (load: () => void) => load(),
  onShow: () => {},
  onUnload: () => {},
}))
// Only these two functions are replaced; the rest of the module stays real.
vi.mock('@/platform/pages', async original => ({
  ...(await original<object>()),
  currentPage: () => page,
  getCurrentPages: () => [...below, page],
}))
vi.mock('@/utils/route', async original => ({
  ...(await original<object>()),
  navPage: vi.fn(),
  navBack: vi.fn(),
}))
vi.mock('@/utils/toast')

/**
 * Looked up at each request, so a case can swap it while a finder is already running.
 */
let answer: (request: HttpRequest) => Promise<{ status: number; body: unknown }>
beforeEach(() => {
  // A branch remembered by one case would otherwise lead the next one away as it opens.
  clearStorageSync()
  vi.clearAllMocks()
  below.length = 0
  answer = startTestPlatform().answer
  vi.mocked(httpRequest).mockImplementation(request => answer(request))
})

async function open(query: Record<string, string> = {}) {
  page.query = query
  const finder = useBranchFinder()
  // Rows exist only after the first load, and choosing needs them.
  await vi.waitFor(() => expect(finder.list.loaded.value).toBe(true))
  const choose = async (title: string) => {
    const row = finder.rows.value.find(({ branch }) => branch.title.includes(title))?.row
    // Fails by name when no title matches, instead of letting the case go on without having
    // chosen.
    expect(row).toBeDefined()
    if (row) await finder.choose(row)
  }
  return { ...finder, choose, titles: () => finder.rows.value.map(({ branch }) => branch.title) }
}
const CHAIN = { system_brand_id: '1' }

// These pages were opened to pick a branch for another page: the id travels by event, the finder
// goes back, and neither a store page is opened nor a brand choice stored.
it.each([
  ['the tab', { ...CHAIN, tbrStor: 'true' }, '孟沙', 'updateSid'],
  ['the home', { ...CHAIN, isHome: 'branch' }, '孟沙', 'updateBranchId'],
  ['the tab of an outside brand', { tbrStor: 'true' }, '武吉免登', 'updateSid'],
] as const)('hands the branch back to %s and keeps nothing', async (_, query, title, event) => {
  const hear = vi.fn()
  const stop = appEvents.on(event, hear)
  const { choose } = await open(query)
  await choose(title)
  stop()
  expect(hear).toHaveBeenCalledExactlyOnceWith(expect.any(Number))
  expect(navBack).toHaveBeenCalledOnce()
  expect(navPage).not.toHaveBeenCalled()
  expect(readBrandChoice('mcdonalds', 'KL/02')).toBeNull()
})

it('leads back to the branch last ordered from, in its own chain and for who is not there yet', async () => {
  const { choose } = await open(CHAIN)
  await choose('孟沙')
  // The link opened by the first choice is what a later opening has to lead to.
  const [link = ''] = vi.mocked(navPage).mock.lastCall ?? []
  const leadsOn = async (query: Record<string, string>) => {
    // Cleared before each opening, so an undefined result means that this opening led nowhere.
    vi.mocked(navPage).mockClear()
    await open(query)
    return vi.mocked(navPage).mock.lastCall?.[0]
  }
  expect(await leadsOn(CHAIN)).toBe(link)
  expect(await leadsOn({ system_brand_id: '2' })).toBeUndefined()
  expect(await leadsOn({ ...CHAIN, isHome: 'branch' })).toBeUndefined()
  expect(await leadsOn({ ...CHAIN, tbrStor: 'true' })).toBeUndefined()
  // With the branch's own page already below, the user has just come back from it and must not be
  // sent there again.
  below.push({ query: { sid: /sid=(\d+)/.exec(link)?.[1] ?? '' } })
  expect(await leadsOn(CHAIN)).toBeUndefined()
  below.length = 0
  // One millisecond beyond the 43,200,000 for which a branch is remembered. The argument is
  // evaluated through the spy, which still returns the real time at that moment.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 43_200_001)
  expect(await leadsOn(CHAIN)).toBeUndefined()
  vi.mocked(Date.now).mockRestore()
})

it('shows the newest search, whichever answers last', async () => {
  const finder = await open()
  let release: (() => void) | undefined
  // Wraps the present answer, passed in as `own` because `answer` itself is being reassigned and
  // would call itself. Only the reply to the first search is held back until `release` is called.
  answer = (own => async request => {
    const body = await own(request)
    if (request.url.includes(encodeURIComponent('茨厂街')))
      await new Promise<void>(resolve => {
        release = resolve
      })
    return body
  })(answer)
  const old = finder.search('茨厂街')
  await finder.search('秋杰')
  // The first search must be waiting at the gate before it is opened, or there would be nothing to
  // release.
  await vi.waitFor(() => expect(release).toBeDefined())
  release?.()
  await old
  // The older reply came last, yet the rows and the single mark belong to the newer search.
  expect(finder.titles()).toEqual(['金堡汉堡（秋杰店）'])
  expect(finder.marks.value).toHaveLength(1)
})

it('shows all branches when a search finds none, and offers other cities where the brand has none', async () => {
  const { search, keywords, count, isElsewhere } = await open()
  await search('没有这家')
  // A search without a match clears the keywords and brings back all 12 branches instead of an
  // empty list.
  expect([keywords.value, count.value]).toEqual(['', 12])
  appEvents.emit('city', { cityId: 99, cityName: '伦敦' })
  await vi.waitFor(() => expect(isElsewhere.value).toBe(true))
  await vi.waitFor(() => expect(count.value).toBe(0))
})

it('finds what is near without the list of cities', async () => {
  // Keeps the warnings expected here out of the test output.
  vi.spyOn(console, 'warn').mockReturnValue()
  const { answer: real } = startTestPlatform()
  // Only the request for cities fails; the others get their real answers, so any branch listed was
  // found without it.
  answer = async request =>
    request.url.includes('getCity')
      ? { status: 200, body: { code: 0, msg: '城市获取失败', data: null } }
      : real(request)
  expect((await open()).titles().length).toBeGreaterThan(0)
})
