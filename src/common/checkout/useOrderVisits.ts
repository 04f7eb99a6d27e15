import { onShow } from '@/platform/page-hooks'
import { isLoggedIn } from '@/utils/auth'
import { showToast } from '@/utils/toast'
import type { useOrderAddresses } from './useOrderAddresses'
import type { useOrderSubmit } from './useOrderSubmit'

interface Visit {
  addresses: ReturnType<typeof useOrderAddresses>
  submit: () => Pick<ReturnType<typeof useOrderSubmit>, 'orderId' | 'followOrder' | 'mayExist'>
  price: () => void
  /** Being shown again is a reason to price the order anew. */
  isDue: () => boolean
  onReload?: () => void
}

/** The user comes back to a checkout: from the login, from the address editor, from a wallet. */
export function useOrderVisits({ addresses, submit, price, isDue, onReload }: Visit) {
  let addressesLoaded: Promise<void> = Promise.resolve()

  /** The price doesn't wait for the address list, unless an address is being added that it depends on. */
  async function reload() {
    const isAdding = addresses.isAwaitingAddress()
    addressesLoaded = addresses.getAddressList()
    if (isAdding) await addressesLoaded.catch(error => console.error('[submit-order]获取地址列表失败', error))
    price()
  }

  /** An address may be deleted elsewhere; the order is then priced for one that exists. True if it was so. */
  async function leaveDeletedAddress(): Promise<boolean> {
    try {
      if (!(await addresses.dropDeleted())) return false
    } catch (error) {
      console.warn('[submit-order]获取地址列表失败', error)
      return false
    }
    showToast({ title: '原收货地址已被删除，请确认新地址' })
    price()
    return true
  }

  onShow(() => {
    const { orderId, followOrder, mayExist } = submit()
    if (orderId.value) return void followOrder()
    if (mayExist() || (!isDue() && !addresses.isAwaitingAddress())) return
    if (!isLoggedIn()) return void showToast({ title: '请先登录' })
    reload()
    onReload?.()
  })

  return { reload, leaveDeletedAddress, whenReady: (): Promise<void> => addressesLoaded }
}
