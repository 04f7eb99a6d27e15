/*
 * Small helpers to reach somebody: a phone call, the customer service or a web page.
 */
import { staticUrl } from '@/config'
import { isText, recordOf } from '@/platform/shape'
import { getStorageSync } from '@/platform/storage'
import { openWebPage } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { callPhone } from '@/utils/util'

export function callPeople(phone?: string | number) {
  // An empty or missing number does nothing.
  if (phone) callPhone(phone)
}

export const kefuImg = () => `${staticUrl}api/images/20250625/images_1750845950.png`

const isService = recordOf<{ service_url: string }>({ service_url: isText })

/** Opens the customer service ("kefu") or a web address. */
export function WeChatTo(target: string) {
  if (target !== 'kefu') return openWebPage(target)
  const service = getStorageSync('service', isService)
  // The service address comes from storage, so it may not be there yet; then the user is told to
  // enter again.
  if (service?.service_url) openWebPage(service.service_url)
  else showModal({ title: '提示', content: '客服信息加载失败，请尝试重新进入小程序或APP' })
}
