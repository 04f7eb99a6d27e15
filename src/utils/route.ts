import { WEB_URL } from '@/config'
import { callPhone } from '@/platform/device'
import { openMiniProgram } from '@/platform/mini-program'
import {
  getCurrentPages,
  handleBackKey,
  navigateBack,
  navigateTo,
  redirectTo,
  reLaunch,
} from '@/platform/pages'
import { showModal, showToast } from './toast'

type Mode = 'nav' | 'redirect' | 'reLaunch' | 'phone'

const HOME = '/pages/index/index'
const WEB_PAGE = '/system-page/webview/webview?url='

/** Only pages of the web open in the in-app web page: no scripts, files or app schemes. */
export function isWebAddress(address: string) {
  if (!/^https?:\/\/\S/i.test(address.trim())) return false
  try {
    return Boolean(new URL(address))
  } catch {
    return false
  }
}

export function openWebPage(address: string, isFromOutside = false) {
  if (isWebAddress(address)) openPage(WEB_PAGE + encodeURIComponent(address.trim()), isFromOutside)
  else console.error('[webview]地址无效', address)
}

const logged = (tag: string) => (error: unknown) => console.error(tag, error)

/** No tap stays without an answer, also when the platform's link names a page that this app doesn't have. */
const missing = (tag: string) => (error: unknown) => {
  console.error(tag, error)
  showToast({ title: '敬请期待' })
}
export const tellMissingPage = missing('[redirectTo]跳转页面失败')

/** Opens a page path or, in the default mode, any link string that the server supplies. */
export function navPage(text: string, mode: Mode = 'nav') {
  if (!text) return
  if (mode === 'nav') openLink(text)
  else if (mode === 'redirect') redirectTo(text).catch(tellMissingPage)
  else if (mode === 'reLaunch') reLaunch(text).catch(missing('[reLaunch]跳转页面失败'))
  else if (mode === 'phone') callPhone(text).catch(logged('[phone]拨打电话失败'))
}

const after = (text: string, mark: string) => text.slice(text.indexOf(mark) + mark.length)

const openPage = (url: string, isFromOutside: boolean) =>
  void navigateTo(url, { isFromOutside }).catch(missing('[navigateTo]跳转页面失败'))

function openLink(link: string, isFromOutside = false) {
  if (link.includes('miniProgram')) navMiniProgram(link)
  else if (link.includes('webview:')) openWebPage(after(link, 'webview:'), isFromOutside)
  else if (link.includes('tel:')) navPage(after(link, 'tel:'), 'phone')
  else openPage(link, isFromOutside)
}

/** Opens a link in a text that a merchant may have written: it proves no more than one from outside the app. */
export function openTextLink(link: string) {
  if (isWebAddress(link)) openWebPage(link, true)
  else openLink(link, true)
}

/**
 * An address of the web build that another app or the phone's scanner has called: codes and shared pages carry
 * them. The page that it names opens on top.
 */
export function openWebBuildAddress(address: string) {
  const { host, hash } = new URL(address)
  if (hash && host === new URL(WEB_URL).host) openPage(hash.slice(1), true)
}

export function navBack(path = HOME, count = 1) {
  if (getCurrentPages().length > 1) navigateBack(count)
  else navPage(path, 'reLaunch')
}

/** What a back button does: the same as the phone's key, so a sheet or the page itself may take it. */
export async function pressBack() {
  if (!(await handleBackKey())) navBack()
}

/** `miniProgram:appId_wx1,path_pages/a/b`: pairs, each split at its first "_". */
export async function navMiniProgram(link: string) {
  const [, pairs = ''] = link.split(':')
  const fields = Object.fromEntries(
    pairs.split(',').map(pair => {
      const [key = '', ...value] = pair.split('_')
      return [key, value.join('_')]
    }),
  )
  try {
    await openMiniProgram({
      appId: fields.appId ?? '',
      path: fields.path ?? '',
      half: link.includes('half_'),
    })
  } catch (error) {
    console.error('[miniProgram]打开小程序失败', error)
    if (String(error).includes('is not in navigateToMiniProgramAppIdList'))
      showModal({ title: '提示', content: '跳转小程序出错了' })
  }
}

/** A page path with its query; values are encoded once, absent ones left out. */
export function pageUrl(path: string, query: Record<string, string | number | undefined>) {
  const pairs = Object.entries(query).flatMap(([key, value]) =>
    value === undefined ? [] : [`${key}=${encodeURIComponent(value)}`],
  )
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}

/** A record that travels in a query as JSON; undefined when it is none. */
export function decodeRecord<T extends object>(text = ''): Partial<T> | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined
  }
}
