import { type Ref, ref, shallowRef } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import { tellFailure } from '@/base/failure'
import { useRetry } from '@/base/useRetry'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { onShow } from '@/platform/page-hooks'
import { requireLogin } from '@/utils/login-page'
import { toApiError } from '@/utils/request'

/** How often the user went to the editor: an address that is changed there may be chosen in several places. */
let edits = 0

/**
 * One of the user's saved addresses, chosen on `AddressSelectModal` and by nobody but the user. A visit to the
 * editor ends the choice; one that `stays` shows what was changed there.
 */
export function useAddressChoice(address: Ref<AddressOption | undefined>, stays = false) {
  const options = shallowRef<AddressOption[]>([])
  const isOpen = ref(false)
  const pending = ref(false)
  let newest = 0
  const { retryLater, stop } = useRetry()
  // One that was kept with its form may have changed since.
  let knownEdits = address.value && !stays ? -1 : edits

  /** A list that was asked for before the user went to add an address knows nothing of it. */
  async function load(wasTold = false) {
    const run = ++newest
    stop()
    pending.value = true
    try {
      const { addresses } = await getUserAddressListApi()
      if (run !== newest) return
      options.value = (addresses ?? []).map(toAddressOption)
      address.value = options.value.find(({ id }) => id === address.value?.id)
    } catch (error) {
      if (run !== newest) return
      if (!wasTold) tellFailure(error, '[address]获取地址信息失败')
      // The chosen one may have been changed.
      if (address.value) retryLater(toApiError(error), () => load(true))
      // Without a list there is nothing to choose from: an empty sheet would say that the user has none.
      if (!options.value.length) isOpen.value = false
    }
    pending.value = false
  }

  function choose() {
    if (!requireLogin()) return
    isOpen.value = true
    if (!pending.value) load()
  }

  function take(index: number) {
    address.value = options.value[index]
  }

  function leaveForEditor() {
    isOpen.value = false
    edits++
    if (!stays) address.value = undefined
  }
  onShow(() => {
    if (knownEdits !== edits) load()
    knownEdits = edits
  })

  return { options, isOpen, isLoading: pending, choose, take, leaveForEditor }
}
