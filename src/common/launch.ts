import { getMallConfigApi } from '@/api/home'
import { service as getService } from '@/api/service'
import { removeStorageSync, setStorageSync } from '@/platform/storage'
import { clearSubmitOrderChooseAddressId, clearTangshiCacheInfoData } from '@/utils/user-cache'
import { loadTheme } from './themes/handoff-theme'

export async function initMallConfigApi() {
  try {
    const { loading_logo, order_filter } = await getMallConfigApi()
    if (loading_logo) setStorageSync('LOADING_LOGO', loading_logo)
    if (order_filter?.length) setStorageSync('store_order_filter', order_filter)
  } catch (error) {
    console.error('初始化配置信息失败', error)
  }
}

async function service() {
  setStorageSync('service', await getService())
}

/** The records that only the launch writes; called again after everything on the device was cleared. */
export function loadLaunchRecords() {
  initMallConfigApi()
  loadTheme().catch(error => console.warn('[launch]获取主题失败', error))
  service().catch(error => console.warn('[launch]获取客服信息失败', error))
}

/** Nothing here holds up the first page. */
export function launch() {
  removeStorageSync('shop')
  clearTangshiCacheInfoData()
  clearSubmitOrderChooseAddressId()
  loadLaunchRecords()
}
