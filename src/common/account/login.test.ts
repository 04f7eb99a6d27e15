/*
 * Checks what a new sign-in finds after a login has expired: user 7 signs in, the login is taken
 * away, and then 7 or 8 signs in again. The real page stack and storage are used, so both pages
 * and records can be compared.
 */
import { expect, it, vi } from 'vitest'
import { currentPage, getCurrentPages, navigateBack, navigateTo, reLaunch } from '@/platform/pages'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import {
  clearCacheToken,
  clearCacheUserInfo,
  getLocationInfoFromCache,
  getTangshiCacheInfoData,
  getTokenFromCache,
  setLocationInfoToCache,
  setTangshiInfoDataToCache,
  wantedAddressId,
} from '@/utils/user-cache'
import { storeLogin } from './login'

vi.mock('@/common/launch')
// Pages open as empty modules; only their place in the stack matters.
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))

const HOME = 'pages/index/index'
const ADDRESS = 'system-page/add-address/index'
const LOGIN = 'user-info-page/login/login'

/**
 * The returned function keeps the login page it was opened on, so it can sign in after that page
 * has been left.
 */
async function openLogin() {
  await reLaunch(ADDRESS)
  await navigateTo(LOGIN)
  const page = currentPage()
  if (!page) throw new Error('no page')
  return (uid: number | string) =>
    storeLogin({ token: `t${uid}`, avatar: '', nickname: '', mobile: '', uid }, page)
}

// The uid "7" is text on purpose: it must count as the same user as the number 7.
it.each([
  ['finds pages and records as they were', '7', false, true, [ADDRESS, LOGIN]],
  ['never sees the pages and records of another', 8, false, false, [LOGIN]],
  ['does not see them after going back from the login either', 8, true, false, [HOME]],
])('whoever signs in after an expired login %s', async (_, uid, goesBack, isSame, pages) => {
  localStorage.clear()
  ;(await openLogin())(7)
  setStorageSync('lastMDACFormData', { passport_no: 'E12345678' })
  // An expired login removes just these two; unlike a log-out, it leaves the other records behind.
  clearCacheToken()
  clearCacheUserInfo()
  setLocationInfoToCache({ lat: 3.15, lng: 101.71, address: '安邦路', addressId: 3 })
  setTangshiInfoDataToCache(true, 13, 5)

  const login = await openLogin()
  if (goesBack) navigateBack()
  login(uid)
  expect(getTokenFromCache()).toBe(`t${uid}`)
  expect(getStorageSync('lastMDACFormData') !== null).toBe(isSame)
  // Place and table describe where the phone is, so they outlast a change of user. The saved
  // address 3 belongs to user 7 and is forgotten for 8.
  expect([getLocationInfoFromCache().address, getTangshiCacheInfoData().tableId]).toEqual(['安邦路', 5])
  expect(wantedAddressId()).toBe(isSame ? 3 : '')
  expect(getCurrentPages().map(({ path }) => path)).toEqual(pages)
})
