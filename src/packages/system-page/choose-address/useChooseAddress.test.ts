import { beforeEach, expect, it, vi } from 'vitest'
import * as api from '@/api/address'
import { checkHasPositionInfo } from '@/common/address/authorizationLocation'
import { globalData } from '@/state'
import { navBack } from '@/utils/route'
import {
  getLocationInfoFromCache,
  setLocationInfoToCache,
  setSubmitOrderChooseAddressId,
  wantedAddressId,
} from '@/utils/user-cache'
import { useChooseAddress } from './useChooseAddress'

const { hooks } = vi.hoisted(() => ({ hooks: { load: () => {}, unload: () => {} } }))
vi.mock('@/api/address')
vi.mock('@/common/address/authorizationLocation')
vi.mock('@/utils/route')
vi.mock('@/platform/page-hooks', () => ({
  onLoad: (hook: () => void) => {
    hooks.load = hook
  },
  onUnload: (hook: () => void) => {
    hooks.unload = hook
  },
  onShow: () => {},
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  useView: () => ({}),
  usePage: () => ({}),
}))

const here = { lat: 3.15, lng: 101.71 }
const tower = { location_x: 3.16, location_y: 101.72, address: '双峰塔' }
const centre = { title: '市中心', geofence: { map: { lat: 3.1, lng: 101.7 } } }
const settle = () => new Promise(resolve => setTimeout(resolve))

async function openPicker() {
  const picker = useChooseAddress()
  hooks.load()
  await settle()
  return picker
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  globalData.isChangeAddress = false
  vi.mocked(checkHasPositionInfo).mockResolvedValue()
  vi.mocked(navBack).mockImplementation(() => hooks.unload())
  vi.mocked(api.getNearAreaApi).mockResolvedValue([])
  vi.mocked(api.getAddressByIpApi).mockResolvedValue([centre])
})

it('locates again instead of storing an unknown position', async () => {
  vi.mocked(checkHasPositionInfo).mockRejectedValue({ closeAppLocation: true })
  const picker = await openPicker()
  expect([picker.isLocating.value, picker.currentAddress.value]).toEqual([false, ''])
  expect(picker.nearArea.value).toEqual([{ lat: 3.1, lng: 101.7, address: '市中心' }])
  picker.chooseCurrentAddress()
  expect(picker.checkHasLocationPermission.value).toBe(true)
  expect(navBack).not.toHaveBeenCalled()
  expect(localStorage).toHaveLength(0)
})

it('names the located point and takes it without a change of place', async () => {
  setLocationInfoToCache(here)
  vi.mocked(api.getNearAddressPoisApi).mockResolvedValue({ address: '柏威年广场', pois: [tower] })
  const picker = await openPicker()
  expect(picker.nearAddress.value).toMatchObject([{ lat: 3.16, lng: 101.72, address: '双峰塔' }])
  picker.chooseCurrentAddress()
  expect(getLocationInfoFromCache()).toMatchObject({ ...here, address: '柏威年广场' })
  expect(globalData.isChangeAddress).toBe(false)
})

it('keeps the chosen place when the name of the located point arrives later', async () => {
  setLocationInfoToCache(here)
  let answer = (_: { address: string }) => {}
  vi.mocked(api.getNearAddressPoisApi).mockReturnValue(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  const picker = await openPicker()
  picker.chooseAddressEvent({ lat: 3.16, lng: 101.72, address: '双峰塔' })
  answer({ address: '柏威年广场' })
  await settle()
  expect(getLocationInfoFromCache()).toMatchObject({ lat: 3.16, lng: 101.72, address: '双峰塔' })
  expect(globalData.isChangeAddress).toBe(true)
})

it('has orders go to the saved address where the home stands, not to that of an abandoned one', async () => {
  setSubmitOrderChooseAddressId(2)
  vi.mocked(api.getUserAddressListApi).mockResolvedValue({})
  const picker = await openPicker()
  const saved = { id: 3, address: '孟沙直落魏六路', number: '9 号', username: '', mobile: '', sex: '' }
  picker.chooseSavedAddress({ ...saved, lat: 3.13, lng: 101.67 })
  expect(getLocationInfoFromCache()).toMatchObject({ lat: 3.13, lng: 101.67, address: '孟沙直落魏六路' })
  expect(wantedAddressId()).toBe(3)

  picker.chooseAddressEvent({ lat: 3.16, lng: 101.72, address: '双峰塔' })
  expect(wantedAddressId()).toBe('')
})
