import { type Ref, ref, shallowRef } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import { useGuardedAction } from '@/base/useGuardedAction'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { onShow } from '@/platform/page-hooks'
import { globalData } from '@/state'
import { requireLogin } from '@/utils/login-page'

/** One of the user's saved addresses, chosen on `AddressSelectModal`; changes made on the way show at once. */
export function useAddressChoice(address: Ref<AddressOption | undefined>) {
  const options = shallowRef<AddressOption[]>([])
  const isOpen = ref(false)
  let isAtEditor = false

  const { run, pending } = useGuardedAction(
    async () => {
      const { addresses } = await getUserAddressListApi()
      options.value = (addresses ?? []).map(toAddressOption)
      return true
    },
    { log: '[address]获取地址信息失败' },
  )

  async function load() {
    // Without a list there is nothing to choose from: an empty sheet would say that the user has none.
    if (!(await run())) {
      if (!options.value.length) isOpen.value = false
      return
    }
    const chosen = address.value && options.value.find(({ id }) => id === address.value?.id)
    address.value = globalData.isAddAddress ? options.value.at(-1) : chosen
    globalData.isAddAddress = false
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
  }
  onShow(() => {
    if (isAtEditor) load()
    isAtEditor = false
  })

  return { options, isOpen, isLoading: pending, choose, take, leaveForEditor }
}
