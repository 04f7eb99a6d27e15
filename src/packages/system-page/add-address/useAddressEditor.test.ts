/*
 * Drives the address editor from opening to saving, with the address and account calls, location,
 * page and toast modules mocked. The draft rules, the user cache and the global state are real, so
 * the tests can check both what is sent to the server and what is left behind for the checkout.
 * Each test sets its answers first, since the editor starts loading as soon as it is created.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import * as account from '@/api/account'
import * as api from '@/api/address'
import { checkHasPositionInfo } from '@/common/address/authorizationLocation'
import { getLocation } from '@/platform/location'
import { closePage, openForResult } from '@/platform/pages'
import { globalData } from '@/state'
import { showToast } from '@/utils/toast'
import {
  getSubmitOrderChooseAddressId,
  setLocationInfoToCache,
  setSubmitOrderChooseAddressId,
} from '@/utils/user-cache'
import { useAddressEditor } from './useAddressEditor'

/**
 * Hoisted so that the mock factories can use it; openEditor changes its query before each editor
 * is created.
 */
const { page } = vi.hoisted(() => ({ page: { query: {} as Record<string, string> } }))
vi.mock('@/api/account')
vi.mock('@/api/address')
vi.mock('@/common/address/authorizationLocation')
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page, usePageQuery: () => page.query }))
// With a web map on hand, the server's setting alone decides whether a tap opens the map.
vi.mock('@/common/address/web-map', () => ({ hasWebMap: true }))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, openForResult: vi.fn(), closePage: vi.fn() }))
vi.mock('@/platform/location')
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const here = { lat: 3.15, lng: 101.71 }
const place = { ...here, address: '安邦路', name: '双峰塔' }
const contact = { number: '18-06', realname: '陈小满', mobile: '0123456789' }
const region = { id: 1, title: '校园', address_type: 1, area: [{ id: 3, title: 'A 座' }] }
/**
 * A timer fires after the pending promise callbacks, so the mocked answers have reached the editor
 * by then.
 */
const settle = () => new Promise(resolve => setTimeout(resolve))

async function openEditor(query: Record<string, string> = {}) {
  page.query = query
  const editor = effectScope().run(useAddressEditor)
  if (!editor) throw new Error('no editor')
  await settle()
  return editor
}

beforeEach(() => {
  // Also drops the answers set by earlier tests, which is why the common ones are set again below.
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  globalData.isAddAddress = false
  vi.mocked(checkHasPositionInfo).mockResolvedValue()
  vi.mocked(account.getI18nApi).mockResolvedValue([{ is_google_map: 0 }])
  // With type 0 the editor ignores the areas and offers the search for a place; tests that need
  // the areas answer with the region itself.
  vi.mocked(api.getAddressAreaListDataApi).mockResolvedValue({ ...region, address_type: 0 })
})

it('adds one address however often the button is tapped, and tells the checkout', async () => {
  // An address chosen earlier at the checkout, which the new one must displace.
  setSubmitOrderChooseAddressId(5)
  const editor = await openEditor({ from: 'order' })
  editor.choosePlace(place)
  Object.assign(editor.draft, contact)
  // Both calls start before the first is answered, and one request must come of them.
  await Promise.all([editor.submitAddressInfo(), editor.submitAddressInfo()])

  expect(api.addAddressApi).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ ...contact, location_x: 3.15, location_y: 101.71, address: '安邦路' }),
  )
  // The earlier choice is gone and the flag is up that an address was added.
  expect([getSubmitOrderChooseAddressId(), globalData.isAddAddress]).toEqual([null, true])
  expect(closePage).toHaveBeenCalledOnce()
})

it('changes the address it was opened for, and keeps the form when the server refuses', async () => {
  vi.mocked(api.getAddressInfoWithIDApi).mockResolvedValue({
    data: { id: 7, location_x: 3.1, location_y: 101.6, address: '旧址', sex: '女士', ...contact },
  })
  // Refused once; the second attempt further down gets the mock's plain answer and succeeds.
  vi.mocked(api.editAddressApi).mockRejectedValueOnce({ code: 0, msg: '超出配送范围' })
  const editor = await openEditor({ id: '7' })
  editor.choosePlace(place)
  await editor.submitAddressInfo()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '超出配送范围' })
  expect(closePage).not.toHaveBeenCalled()
  // The place chosen after loading replaces the old address, while the contact from the server
  // stays.
  expect(editor.draft).toMatchObject({ ...place, ...contact, sex: '女士' })

  await editor.submitAddressInfo()
  // The id is the string from the page's query, not the number in the server's record.
  expect(api.editAddressApi).toHaveBeenLastCalledWith(expect.objectContaining({ id: '7', name: '双峰塔' }))
  expect(api.addAddressApi).not.toHaveBeenCalled()
  expect(closePage).toHaveBeenCalledOnce()
  // The flag is for new addresses; a change leaves it down.
  expect(globalData.isAddAddress).toBe(false)
})

// The second case is told the point 1, 1, which does not count as a position: the address is still
// saved, with 0.995 and 1 in its place.
it.each([
  ['where the user is', here, [3.15, 101.71]],
  ['without a position when nobody knows it', { lat: 1, lng: 1 }, [0.995, 1]],
])('saves an address from the list of areas %s', async (_, told, [location_x, location_y]) => {
  vi.mocked(api.getAddressAreaListDataApi).mockResolvedValue(region)
  const editor = await openEditor()
  editor.confirmAreaSelectModalEvent({ id: 3, title: 'A 座' })
  Object.assign(editor.draft, contact)
  // The area was picked while the position was unknown, so the editor asks for it; the point told
  // next completes the draft.
  expect(editor.checkLocationPermission.value).toBe(true)
  editor.handleLocationSuccess(told)
  await editor.submitAddressInfo()
  // The address is the region's title followed by the area's.
  expect(api.addAddressApi).toHaveBeenCalledWith(
    expect.objectContaining({ location_x, location_y, address: '校园A 座', area_id: 3 }),
  )
})

it('opens the choice that the platform offers, also for a tap before it has answered', async () => {
  // Replaced by the promise's resolve function as soon as the mock below is set up, so the test
  // decides when the server answers.
  let answer = (_: typeof region) => {}
  vi.mocked(api.getAddressAreaListDataApi).mockReturnValue(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  setLocationInfoToCache({ ...here, address: '' })
  const editor = await openEditor()
  // Not awaited yet: the tap has to wait for the list of areas, which arrives on the next line.
  const opened = editor.clickChooseAddress()
  answer(region)
  await opened
  expect([editor.showAreaAddressChooseModal.value, editor.showPlaceChooseModal.value]).toEqual([true, false])
})

it('takes a place from the map into the address that is being changed', async () => {
  vi.mocked(getLocation).mockResolvedValue({ latitude: 3.2, longitude: 101.7, altitude: null })
  vi.mocked(account.getI18nApi).mockResolvedValue([{ is_google_map: 1 }])
  vi.mocked(api.getAddressInfoWithIDApi).mockResolvedValue({
    data: { id: 7, location_x: 3.1, location_y: 101.6, address: '旧址', sex: '女士', ...contact },
  })
  const editor = await openEditor({ id: '7' })
  // Typed by the user after loading; taking a place from the map must not undo it.
  editor.draft.number = '20-01'
  // The first visit to the map ends without a choice, the second with a place.
  vi.mocked(openForResult).mockResolvedValueOnce(undefined).mockResolvedValueOnce(place)
  await editor.clickChooseAddress()
  // The map opens at the user's location, not at that of the address being changed.
  expect(openForResult).toHaveBeenCalledWith('/system-page/add-address/google?lat=3.2&lng=101.7')
  expect(editor.draft.address).toBe('旧址')
  await editor.clickChooseAddress()
  await editor.submitAddressInfo()
  expect(api.editAddressApi).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ id: '7', address: '安邦路', number: '20-01', realname: '陈小满' }),
  )
})
