/*
 * Plays a position search on fake timers, with a phone that answers only when `tellPosition` is
 * called and a network lookup set per test. The phone gets 10 s before the network is asked; a
 * later answer is still kept if the cached coordinates have not changed since.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { locationByIpApi } from '@/api/address'
import { appEvents } from '@/common/events'
import { getLocation } from '@/platform/location'
import { clearCacheLocationInfo, getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'
import { checkHasPositionInfo } from './authorizationLocation'

vi.mock('@/api/address')
vi.mock('@/platform/location', () => ({ isLocationAllowed: async () => true, getLocation: vi.fn() }))

const NETWORK = { lat: 3.14, lng: 101.69, address: '吉隆坡' }
const HOME = { lat: 3.2, lng: 101.7, address: '家' }
let answerQuestion: (position: Awaited<ReturnType<typeof getLocation>>) => void
const located = vi.fn()
appEvents.on('located', located)

beforeEach(() => {
  vi.resetAllMocks()
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  // A usable position left in the cache would end `checkHasPositionInfo` before it searched.
  clearCacheLocationInfo()
  vi.mocked(getLocation).mockReturnValue(
    new Promise(resolve => {
      answerQuestion = resolve
    }),
  )
})
const tellPosition = () => {
  answerQuestion({ latitude: 3.139, longitude: 101.6869, altitude: null })
  return vi.advanceTimersByTimeAsync(0)
}

it("goes on where the network is while the phone's question stays open, and takes the answer", async () => {
  vi.mocked(locationByIpApi).mockImplementation(
    () => new Promise(resolve => setTimeout(resolve, 5000, NETWORK)),
  )
  const check = checkHasPositionInfo()
  await vi.advanceTimersByTimeAsync(9000)
  expect(locationByIpApi, 'the phone may still tell').not.toHaveBeenCalled()
  // 10 s of waiting for the phone and 5 s for the network make the 15 s reached here.
  await vi.advanceTimersByTimeAsync(6000)
  await check
  expect(getLocationInfoFromCache()).toMatchObject(NETWORK)
  // Only the coordinates are compared, so a new address at the same point doesn't keep the phone's
  // answer out.
  setLocationInfoToCache({ ...NETWORK, address: '双峰塔' })

  await tellPosition()
  expect(getLocationInfoFromCache().lat).toBeCloseTo(3.138388, 5)
  expect(located).toHaveBeenCalledOnce()
})

it('tells that nothing is known when the network says nothing either', async () => {
  vi.mocked(locationByIpApi).mockResolvedValue({ data: false })
  // The expectation is attached before the clock moves, so the rejection finds a handler.
  const check = expect(checkHasPositionInfo()).rejects.toEqual({ closeAppLocation: true })
  await vi.advanceTimersByTimeAsync(15_000)
  await check

  setLocationInfoToCache(HOME)
  await tellPosition()
  expect(getLocationInfoFromCache(), 'chosen by the user meanwhile').toMatchObject(HOME)
  expect(located).not.toHaveBeenCalled()
})
