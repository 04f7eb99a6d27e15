/*
 * Drives the real page stack through sign-ins and compares the pages left open with the expected
 * ones. Each case opens its pages from the bottom up, takes the top one as the place of the
 * sign-in, and passes it to `leaveLoginPage`.
 */
import { expect, it, vi } from 'vitest'
import { getCurrentPages, navigateBack, navigateTo, reLaunch } from '@/platform/pages'
import { LOGIN_PAGE, leaveLoginPage } from './login-page'

// Empty modules stand for the page files: only the stack matters here.
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))

const HOME = 'pages/index/index'
const FORM = 'cat/pay'
const SEARCH = 'store-page/search/index'
const REGISTER = 'user-info-page/login/register'
const ASKED = `${LOGIN_PAGE}?from=expireLogin`

async function open([first = '', ...others]: string[]) {
  await reLaunch(first)
  for (const url of others) await navigateTo(url)
}
const opened = () => getCurrentPages().map(({ url }) => url)

it.each([
  ['the page that asked', [FORM, ASKED], [FORM]],
  ['the page that asked, from the registration', [FORM, ASKED, REGISTER], [FORM]],
  ['a new start, when nobody asked', [FORM, LOGIN_PAGE], [HOME]],
  ['a new start, when the page that asked is gone', [ASKED], [HOME]],
])('leads to %s', async (_, pages, left) => {
  await open(pages)
  const signedIn = getCurrentPages().at(-1)
  if (signedIn) leaveLoginPage(signedIn)
  expect(opened()).toEqual(left)
})

it.each([
  ['went back from the login', ASKED, true],
  ['went on from the login', ASKED, false],
  ['went on from a login that nobody had asked for', LOGIN_PAGE, false],
])('leaves a user where they are who %s before the answer', async (_, login, goesBack) => {
  await open([FORM, login])
  // Taken before the user moves on, as the sign-in's answer still refers to this page when it may
  // be closed or covered.
  const signedIn = getCurrentPages().at(-1)
  if (goesBack) navigateBack()
  await navigateTo(SEARCH)
  if (signedIn) leaveLoginPage(signedIn)
  expect(opened()).toEqual([FORM, SEARCH])
})
