import { beforeEach, expect, it, vi } from 'vitest'
import { getDefaultAgentApi, getNearAddressPoisApi } from '@/api/address'
import { getLocationInfoFromCache, setLocationInfoToCache, setUserAddressAuthMin } from '@/utils/user-cache'
import { useHomeLocation } from './useHomeLocation'

vi.mock('@/api/address')
vi.mock('@/platform/location', () => ({ isLocationAllowed: async () => false }))

const onMove = vi.fn()
const KLCC = { lat: 3.1572, lng: 101.7124 }

beforeEach(() => {
  vi.resetAllMocks()
  vi.useRealTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'info').mockReturnValue()
})

it('asks for an unknown position once and never takes it for a place', async () => {
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  expect(home.isLocating.value).toBe(true)
  await vi.waitFor(() => expect(home.needsHelp.value).toBe(true))

  // Refused: the dialog does not come back with every visit.
  home.needsHelp.value = false
  home.takePosition()
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.isLocating.value).toBe(false))
  expect([home.needsHelp.value, home.position.value]).toEqual([false, null])
  expect(onMove).not.toHaveBeenCalled()
})

it('finds the address of a new position and keeps it', async () => {
  vi.mocked(getNearAddressPoisApi).mockResolvedValue({ address: '双峰塔' })
  setLocationInfoToCache(KLCC)
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  expect(onMove).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(home.address.value).toBe('双峰塔'))
  expect(getLocationInfoFromCache()).toMatchObject({ ...KLCC, address: '双峰塔' })

  home.updateAddressInfo()
  expect(onMove).toHaveBeenCalledOnce()
  setLocationInfoToCache({ ...KLCC, lat: 3.2, address: '家' })
  home.updateAddressInfo()
  expect(onMove).toHaveBeenCalledTimes(2)
  expect(home.address.value).toBe('家')
})

it('names the service area while the address cannot be found', async () => {
  vi.mocked(getNearAddressPoisApi).mockRejectedValue({ code: 0, msg: '连接错误' })
  vi.mocked(getDefaultAgentApi).mockResolvedValue({ title: '吉隆坡' })
  setLocationInfoToCache(KLCC)
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.address.value).toBe('吉隆坡'))
  expect(home.isSearching.value).toBe(false)

  vi.mocked(getNearAddressPoisApi).mockResolvedValue({ address: '双峰塔' })
  home.updateAddressInfo()
  await vi.waitFor(() => expect(home.address.value).toBe('双峰塔'))
  expect(onMove).toHaveBeenCalledOnce()
})

it('forgets a position that has expired and asks again', () => {
  vi.useFakeTimers()
  setUserAddressAuthMin(30)
  setLocationInfoToCache({ ...KLCC, address: '双峰塔' })
  const home = useHomeLocation(onMove)
  home.updateAddressInfo()
  vi.advanceTimersByTime(31 * 60_000)
  home.updateAddressInfo()
  expect(getLocationInfoFromCache().lat).toBe(1)
  expect([home.isLocating.value, home.position.value]).toEqual([true, null])
})
