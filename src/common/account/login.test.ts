import { expect, it, vi } from 'vitest'
import type { OpenPage } from '@/platform/pages'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { clearCacheToken, clearCacheUserInfo, getTokenFromCache } from '@/utils/user-cache'
import { storeLogin } from './login'

const ADDRESS = 'system-page/add-address/index'
const LOGIN = 'user-info-page/login/login'
const stack = vi.hoisted(() => ({ pages: [] as Pick<OpenPage, 'path'>[] }))
vi.mock('@/common/launch')
vi.mock('@/platform/pages', () => ({
  getCurrentPages: () => stack.pages,
  currentPage: () => stack.pages.at(-1),
  closePage(page: OpenPage) {
    stack.pages = stack.pages.filter(other => other !== page)
  },
}))

const login = (uid: number | string) =>
  storeLogin({ token: `t${uid}`, avatar: '', nickname: '', mobile: '', uid })

it.each([
  ['finds pages and records as they were', '7', true],
  ['never sees the pages and records of another', 8, false],
])('whoever signs in after an expired login %s', (_, uid, isSame) => {
  localStorage.clear()
  login(7)
  setStorageSync('lastMDACFormData', { passport_no: 'E12345678' })
  clearCacheToken()
  clearCacheUserInfo()
  stack.pages = [{ path: ADDRESS }, { path: LOGIN }]

  login(uid)
  expect(getTokenFromCache()).toBe(`t${uid}`)
  expect(getStorageSync('lastMDACFormData') !== null).toBe(isSame)
  expect(stack.pages.map(({ path }) => path)).toEqual(isSame ? [ADDRESS, LOGIN] : [LOGIN])
})
