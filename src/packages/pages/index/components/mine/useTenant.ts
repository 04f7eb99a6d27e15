import { computed } from 'vue'
import { getUniacidInfoApi } from '@/api/home/uniacid'
import { noted, useAnswer } from './useAnswer'

/** Name and logo stand in for those that the user hasn't given. */
export function useTenant() {
  const { answer, load } = useAnswer(getUniacidInfoApi, noted('获取平台信息失败'))
  const tenant = computed(() => answer.value ?? { name: '', logo: '' })
  const refundsBalance = computed(() => Boolean(answer.value?.is_refund))
  /** It doesn't change while the app runs. */
  const loadTenant = async () => answer.value ?? load()
  return { tenant, refundsBalance, loadTenant }
}
