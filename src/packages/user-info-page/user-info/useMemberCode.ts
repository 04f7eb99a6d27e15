/*
 * Gets the code and the starting balance in one answer, then, for a brand id that is a nonzero
 * number, keeps asking for the balance until the scope ends, the answer is -1 or a request fails.
 * Both steps write the one balance ref that callers receive.
 */
import { onScopeDispose, ref } from 'vue'
import { currentCredit2Api, myAuthcode } from '@/api/user'
import type { Amount } from '@/api/wire'
import { usePageData } from '@/base/usePageData'
import { showToast } from '@/utils/toast'

const PAUSE = 3000

/** A code that a cashier scans. The balance of a brand is watched, so that the user sees the payment. */
export function useMemberCode(brandId: string) {
  const hasBrand = Boolean(Number(brandId))
  const balance = ref<Amount>()
  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
  })

  async function watchBalance() {
    while (isOpen) {
      await new Promise(resolve => setTimeout(resolve, PAUSE))
      if (!isOpen) return
      const { data } = await currentCredit2Api({ brandId })
      // The scope may have ended while the request was under way, so isOpen is read again before
      // anything is shown.
      if (Number(data) === -1 || !isOpen) return
      if (Number(data) === Number(balance.value)) continue
      balance.value = data
      showToast({ title: '余额发生变动' })
    }
  }

  const code = usePageData(
    async () => {
      const answer = await myAuthcode({ brandId: brandId || 0 })
      balance.value = answer.credit2
      // Not awaited: the code would otherwise appear only after the watching had ended.
      if (hasBrand) watchBalance().catch(error => console.warn('[member-code]余额查询失败', error))
      return answer
    },
    { log: '[member-code]获取付款码失败', onlyOnce: true },
  )

  return { code, balance }
}
