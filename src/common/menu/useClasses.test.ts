/*
 * Runs the two-level catalogue against the test platform, which answers in place of the HTTP
 * layer. Every request passes through one function that can hold back or fail the goods of a
 * class, so that the tests decide the order in which answers arrive. Each test opens a catalogue
 * first and then switches classes or reads the red packet offer.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { type HttpRequest, httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../server/testing'
import { useClasses } from './useClasses'

// The catalogue against the development server.

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
/** Holds back or fails the goods of one class. */
let before: (cid: string) => unknown

/**
 * Only calls for a class's goods wait for the hook; the list of classes and the red packet calls
 * pass straight through. The hook runs after the platform has been asked, so a delay holds back an
 * answer that already exists, and a rejection replaces it.
 */
const answer = async (call: HttpRequest) => {
  const cid = call.url.includes('plugin_goods') ? new URL(call.url).searchParams.get('cid') : null
  const result = platform.answer(call)
  if (cid) await before(cid)
  return result
}

// A fresh platform and an empty hook for each test keep an exchanged red packet or a held class
// from reaching the next one.
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  platform = startTestPlatform()
  before = () => {}
  vi.mocked(httpRequest).mockImplementation(answer)
})

async function open() {
  const catalogue = useClasses({ sid: '6' })
  await catalogue.load()
  // The load ends with the choice of the first class but doesn't wait for its goods, so they are
  // awaited here.
  await vi.waitFor(() => expect(catalogue.loaded.value).toBe(true))
  const titles = () => catalogue.goodsData.value.map(({ title }) => title)
  const position = (name: string) =>
    catalogue.classes.data.value?.findIndex(({ title }) => title === name) ?? -1
  return { ...catalogue, titles, position }
}

it('opens the first class with all its goods on the menu', async () => {
  const { goodsData } = await open()
  const [section] = goodsData.value
  expect(section?.goods.length).toBeGreaterThan(1)
  expect(section).toMatchObject({ missing: 0, thumb: expect.stringContaining('/static/') })
})

it('shows the class that was tapped last, whichever answers last', async () => {
  const { selectTopClass, position, titles, loading, classes } = await open()
  let release = () => {}
  const slow = String(classes.data.value?.[position('火锅')]?.id)
  // Only the first class tapped gets a promise to wait for; for any other class the hook yields
  // false and the answer goes on at once.
  before = cid => cid === slow && new Promise<void>(resolve => (release = resolve))
  selectTopClass(position('火锅'))
  selectTopClass(position('奶茶'))
  await vi.waitFor(() => expect(loading.value).toBe(false))
  const shown = titles()
  release()
  // The late answer has to arrive in full before the check, or the test would pass without having
  // tried it. The timeout lets the handlers that follow the requests run as well.
  await Promise.all(vi.mocked(httpRequest).mock.results.map(({ value }) => value))
  await new Promise(resolve => setTimeout(resolve))
  expect(titles()).toEqual(shown)
  expect(shown).not.toContain('锅底')
})

it('says that a class failed instead of showing it empty, and loads it again', async () => {
  const { selectTopClass, loaded, failed, loadGoods, titles, position } = await open()
  before = () => Promise.reject(new TypeError('Failed to fetch'))
  selectTopClass(position('火锅'))
  // Choosing a class clears the former answer, so the goods of the class before can't pass for
  // loaded ones.
  await vi.waitFor(() => expect([loaded.value, failed.value]).toEqual([false, true]))
  before = () => {}
  await loadGoods()
  expect(failed.value).toBe(false)
  expect(titles()).toContain('锅底')
})

it('offers a larger red packet once: after the exchange it belongs to the store', async () => {
  const { expansion_data } = await open()
  // The offer is checked beside the classes and not awaited by the load, so it may come later than
  // the goods.
  await vi.waitFor(() => expect(expansion_data.value?.data).toBe(1))
  const { checkExchangeApi, exchangeApi } = await import('@/api/meal-redpacket')
  const { redpacket, exchange } = expansion_data.value ?? {}
  await exchangeApi({
    sid: 6,
    redpacket_id: redpacket?.id ?? 0,
    mealRedpacket_id: exchange?.redpacketid ?? 0,
  }).transmit()
  expect((await checkExchangeApi(6)).data).toBe(0)
})
