import { type Ref, ref, shallowRef } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import { tellFailure } from '@/base/failure'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { onShow } from '@/platform/page-hooks'
import { globalData } from '@/state'
import { requireLogin } from '@/utils/login-page'
import { addedAddress } from './added'

/**
 * One of the user's saved addresses, chosen on `AddressSelectModal`; changes made on the way show at once. With
 * `byHand` a visit to the editor ends the choice, and only the user makes another.
 */
export function useAddressChoice(address: Ref<AddressOption | undefined>, byHand = false) {
  const options = shallowRef<AddressOption[]>([])
  const isOpen = ref(false)
  const pending = ref(false)
  let newest = 0
  let isAtEditor = false

  /** A list that was asked for before the user went to add an address knows nothing of it. */
  async function load() {
    const run = ++newest
    const wasAdded = globalData.isAddAddress
    pending.value = true
    try {
      const { addresses } = await getUserAddressListApi()
      if (run !== newest) return
      const before = options.value
      options.value = (addresses ?? []).map(toAddressOption)
      const added = wasAdded && !byHand ? addedAddress(before, options.value) : undefined
      address.value = added ?? options.value.find(({ id }) => id === address.value?.id)
      if (wasAdded) globalData.isAddAddress = false
    } catch (error) {
      if (run !== newest) return
      tellFailure(error, '[address]获取地址信息失败')
      // Without a list there is nothing to choose from: an empty sheet would say that the user has none.
      if (!options.value.length) isOpen.value = false
    }
    pending.value = false
  }

  function choose() {
    if (!requireLogin()) return
    globalData.isAddAddress = false
    isOpen.value = true
    if (!pending.value) load()
  }

  function take(index: number) {
    address.value = options.value[index]
  }

  function leaveForEditor() {
    isOpen.value = false
    isAtEditor = true
    if (byHand) address.value = undefined
  }
  onShow(() => {
    if (isAtEditor) load()
    isAtEditor = false
  })

  return { options, isOpen, isLoading: pending, choose, take, leaveForEditor }
}
