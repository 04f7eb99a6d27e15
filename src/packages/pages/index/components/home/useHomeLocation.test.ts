/*
 * Follows useHomeLocation through an unknown, a new, an unnamed and an expired position. The
 * address calls are mocked and the permission is refused, while the position goes through the real
 * cache functions. A test therefore prepares the cache first and then calls updateAddressInfo, as
 * a visit would.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getDefaultAgentApi, getNearAddressPoisApi } from '@/api/address'
import { getLocationInfoFromCache, setLocationInfoToCache, setUserAddressAuthMin } from '@/utils/user-cache'
import { useHomeLocation } from './useHomeLocation'

vi.mock('@/api/address')
// A plain function, not a mock, so the reset before each test cannot take its answer away.
vi.mock('@/platform/location', () => ({ isLocationAllowed: async () => false }))

const onMove = vi.fn()
const KLCC = { lat: 3.1572, lng: 101.7124 }

beforeEach(() => {
  // onMove is shared, so its calls must be forgotten for the counts below to hold.
  vi.resetAllMocks()
  vi.useRealTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'info').mockReturnValue()
})

it('asks once for an unknown position, and shows the default area to who declines', async () => {
  vi.mocked(getDefaultAgentApi).mockResolvedValue({ title: '吉隆坡' })
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  expect(home.isSearching.value).toBe(true)
  await vi.waitFor(() => expect(home.needsHelp.value).toBe(true))
  expect(onMove).not.toHaveBeenCalled()

  // Closing the dialog is all it takes: the composable watches this flag and then takes whatever
  // the cache holds.
  home.needsHelp.value = false
  await vi.waitFor(() => expect(home.address.value).toBe('吉隆坡'))
  // Without a position the cache answers with the point 1, 1.
  expect(home.position.value).toMatchObject({ lat: 1, lng: 1 })
  // The dialog does not come back with every visit.
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.isSearching.value).toBe(false))
  expect(home.needsHelp.value).toBe(false)
  // Going from null to 1, 1 was the one move; the second visit finds the same point.
  expect(onMove).toHaveBeenCalledOnce()
  expect(getNearAddressPoisApi, 'the point lies in the sea').not.toHaveBeenCalled()
})

it('finds the address of a new position and keeps it', async () => {
  vi.mocked(getNearAddressPoisApi).mockResolvedValue({ address: '双峰塔' })
  setLocationInfoToCache(KLCC)
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  // The move is reported at once, before the address is known.
  expect(onMove).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(home.address.value).toBe('双峰塔'))
  expect(getLocationInfoFromCache()).toMatchObject({ ...KLCC, address: '双峰塔' })

  home.updateAddressInfo()
  expect(onMove).toHaveBeenCalledOnce()
  // The latitude differs, so this is a move; the address comes along from the cache and is shown
  // without a lookup.
  setLocationInfoToCache({ ...KLCC, lat: 3.2, address: '家' })
  home.updateAddressInfo()
  expect(onMove).toHaveBeenCalledTimes(2)
  expect(home.address.value).toBe('家')
})

it('names the service area while the address cannot be found', async () => {
  // The failed lookup is caught, and the default area lends its title instead.
  vi.mocked(getNearAddressPoisApi).mockRejectedValue({ code: 0, msg: '连接错误' })
  vi.mocked(getDefaultAgentApi).mockResolvedValue({ title: '吉隆坡' })
  setLocationInfoToCache(KLCC)
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.address.value).toBe('吉隆坡'))
  expect(home.isSearching.value).toBe(false)

  // The cached position still has no address, so the next visit looks it up again, without
  // counting as a move.
  vi.mocked(getNearAddressPoisApi).mockResolvedValue({ address: '双峰塔' })
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.address.value).toBe('双峰塔'))
  expect(onMove).toHaveBeenCalledOnce()
})

it('forgets a position that has expired and asks again', () => {
  // Fake timers move Date.now() as well, which the expiry is compared with.
  vi.useFakeTimers()
  setUserAddressAuthMin(30)
  setLocationInfoToCache({ ...KLCC, address: '双峰塔' })
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  // One minute past the 30 that were allowed.
  vi.advanceTimersByTime(31 * 60_000)
  home.updateAddressInfo()
  expect(getLocationInfoFromCache().lat).toBe(1)
  // Finding starts before the first await, so both values can be read without waiting.
  expect([home.isSearching.value, home.position.value]).toEqual([true, null])
})
