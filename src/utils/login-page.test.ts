import { expect, it, vi } from 'vitest'
import { navigateBack, reLaunch } from '@/platform/pages'
import { LOGIN_PAGE, leaveLoginPage } from './login-page'

const stack = vi.hoisted(() => ({ pages: [] as object[] }))
vi.mock('@/platform/pages', () => ({
  getCurrentPages: () => stack.pages,
  navigateBack: vi.fn(),
  reLaunch: vi.fn(),
}))

const FORM = { path: 'cat/pay', query: {} }
const REGISTER = { path: 'user-info-page/login/register', query: {} }
const asked = { path: LOGIN_PAGE, query: { from: 'expireLogin' } }
const chosen = { path: LOGIN_PAGE, query: {} }

it.each([
  ['the page that asked', [FORM, asked], 1],
  ['the page that asked, from the registration', [FORM, asked, REGISTER], 2],
  ['a new start, when nobody asked', [FORM, chosen], 0],
  ['a new start, when the page that asked is gone', [asked], 0],
])('leads to %s', (_, pages, steps) => {
  vi.resetAllMocks()
  stack.pages = pages
  leaveLoginPage()
  expect(vi.mocked(navigateBack).mock.calls).toEqual(steps ? [[steps]] : [])
  expect(vi.mocked(reLaunch).mock.calls).toEqual(steps ? [] : [['pages/index/index']])
})
