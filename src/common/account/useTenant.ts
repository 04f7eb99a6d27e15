import { shallowRef } from 'vue'
import { getUniacidInfoApi, type TenantInfo } from '@/api/home/uniacid'

let record: Promise<TenantInfo> | undefined

/** The platform's own name and logo: they stand where a user has none. */
export function useTenant() {
  const tenant = shallowRef<Partial<TenantInfo>>({})
  record ??= getUniacidInfoApi()
  record.then(
    answer => {
      tenant.value = answer
    },
    error => {
      console.warn('[tenant]获取平台信息失败', error)
      record = undefined
    },
  )
  return tenant
}
