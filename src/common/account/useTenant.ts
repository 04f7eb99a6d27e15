import { shallowRef } from 'vue'
import { getUniacidInfoApi, type TenantInfo } from '@/api/home/uniacid'

const tenant = shallowRef<Partial<TenantInfo>>({})
let record: Promise<TenantInfo> | undefined

/** It doesn't change while the app runs. */
export async function loadTenant() {
  record ??= getUniacidInfoApi()
  try {
    tenant.value = await record
  } catch (error) {
    console.warn('[tenant]获取平台信息失败', error)
    record = undefined
  }
}

/** The platform's own name and logo: they stand where a user has none. */
export function useTenant() {
  loadTenant()
  return tenant
}
