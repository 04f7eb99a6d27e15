import { getMallConfigApi, type MallConfig } from '@/api/home'
import { service as getService } from '@/api/service'
import { removeStorageSync, setStorageSync } from '@/platform/storage'
import { removeExpired } from '@/utils/cache'
import {
  clearSubmitOrderChooseAddressId,
  clearTangshiCacheInfoData,
  setUserAddressAuthMin,
} from '@/utils/user-cache'
import { loadTheme } from './themes/handoff-theme'

let config: Promise<MallConfig | undefined> | undefined

async function initMallConfigApi() {
  try {
    const answer = await getMallConfigApi()
    if (answer.loading_logo) setStorageSync('LOADING_LOGO', answer.loading_logo)
    if (answer.order_filter?.length) setStorageSync('store_order_filter', answer.order_filter)
    setUserAddressAuthMin(answer.user_address_auth_min ?? 0)
    return answer
  } catch (error) {
    console.error('初始化配置信息失败', error)
    // Whoever needs it next asks again.
    config = undefined
  }
}

/** The tenant's settings, asked for once a start; undefined when the server doesn't answer. */
export const getLaunchConfig = () => {
  config ??= initMallConfigApi()
  return config
}

async function service() {
  setStorageSync('service', await getService())
}

/** The records that only the launch writes; called again after everything on the device was cleared. */
export function loadLaunchRecords() {
  config = initMallConfigApi()
  loadTheme().catch(error => console.warn('[launch]获取主题失败', error))
  service().catch(error => console.warn('[launch]获取客服信息失败', error))
}

/** Nothing here holds up the first page. */
export function launch() {
  // What was typed into a form and left there may name a passport.
  removeExpired()
  removeStorageSync('shop')
  removeStorageSync('preview_image')
  clearTangshiCacheInfoData()
  clearSubmitOrderChooseAddressId()
  loadLaunchRecords()
}
