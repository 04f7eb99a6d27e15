import { aside } from '@/base/aside'
import { useRetry } from '@/base/useRetry'
import { onShow } from '@/platform/page-hooks'
import type { ShowReason } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import type { useOrderAddresses } from './useOrderAddresses'
import type { useOrderSubmit } from './useOrderSubmit'

interface Visit {
  addresses: ReturnType<typeof useOrderAddresses>
  submit: () => Pick<ReturnType<typeof useOrderSubmit>, 'orderId' | 'followOrder' | 'mayExist'>
  price: () => void
  /** Being shown again is a reason to price the order anew. */
  isDue: (reason: ShowReason) => boolean
  onReload?: () => void
  /** The addresses are asked for anew whenever their sheet opens. */
  reloadsForChoice?: boolean
}

/** The user comes back to a checkout: from the login, from the address editor, from a wallet. */
export function useOrderVisits({ addresses, submit, price, isDue, onReload, reloadsForChoice }: Visit) {
  let addressList: Promise<unknown> = Promise.resolve()
  let addressesLoaded: Promise<unknown> = Promise.resolve()
  /** A price was asked for: a list that comes later may change its address. */
  let isPriced = true
  const { retryLater, stop } = useRetry()

  function loadAddresses() {
    stop()
    addressList = addresses.getAddressList().then(isChanged => {
      if (isChanged && isPriced && !submit().mayExist()) price()
    })
    // The chosen one may have been changed: the order would go there, whatever is shown.
    addressList.catch(error => retryLater(toApiError(error), loadAddresses))
    return addressList
  }

  /**
   * The price waits for the address list only while an address is being added that it depends on, and never for
   * long: the price itself names an address.
   */
  async function reload() {
    const isAdding = addresses.isAwaitingAddress()
    isPriced = false
    addressesLoaded = aside(loadAddresses(), undefined, '[submit-order]获取地址列表失败')
    if (isAdding) await addressesLoaded
    isPriced = true
    price()
  }

  /** Without the address that was just added, an order would go to the one from before. */
  async function whenReady() {
    if (!addresses.isAwaitingAdded()) return addressesLoaded
    try {
      await addressList.catch(loadAddresses)
    } catch (error) {
      if (isLoginExpired(error)) throw error
      console.warn('[submit-order]获取地址列表失败', error)
      throw new ApiError({ code: 0, msg: '获取地址信息失败', answered: false })
    }
  }

  function openAddresses(kind: 'accept' | 'send' = 'accept') {
    if (kind === 'send') addresses.showChooseSendAddressModal.value = true
    else addresses.showChooseAddressModal.value = true
    if (reloadsForChoice || !addresses.addressList.value.length) reload()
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

  onShow(reason => {
    const { orderId, followOrder, mayExist } = submit()
    if (orderId.value) return void followOrder()
    if (mayExist() || (!isDue(reason) && !addresses.isAwaitingAddress())) return
    if (!isLoggedIn()) return void showToast({ title: '请先登录' })
    reload()
    onReload?.()
  })

  return { reload, openAddresses, leaveDeletedAddress, whenReady }
}
