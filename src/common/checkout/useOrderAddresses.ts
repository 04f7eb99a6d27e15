import { computed, type Ref, ref, shallowRef } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import type { PreviewAddress } from '@/api/order/create'
import { tellFailure } from '@/base/failure'
import { addedAddress } from '@/common/address/added'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { globalData } from '@/state'
import { forgetWantedAddress, setSubmitOrderChooseAddressId, wantedAddressId } from '@/utils/user-cache'

/** Where the order goes and, for goods that are picked up from the user, where they go back to. */
export function useOrderAddresses() {
  const addressList = shallowRef<AddressOption[]>([])
  const currentSelectAddressId = ref<number | ''>('')
  const currentSelectSendAddressId = ref<number | ''>('')
  const showChooseAddressModal = ref(false)
  const showChooseSendAddressModal = ref(false)
  /** Takes the address that the user is adding. */
  let awaiting: Ref<number | ''> | null = null
  let newestList = 0
  const isLoading = ref(false)

  /** The server's default address, for an answer that knows one which the list lacks. */
  const fallback = shallowRef<AddressOption>()

  const find = (id: number | '') =>
    [...addressList.value, ...(fallback.value ? [fallback.value] : [])].find(row => row.id === id)
  const delivery = computed(() => find(currentSelectAddressId.value))
  const sendAddress = computed(() => find(currentSelectSendAddressId.value))

  /** An earlier addition concerns no one; an address picked in an earlier checkout still counts. */
  function start() {
    globalData.isAddAddress = false
    currentSelectAddressId.value = wantedAddressId()
  }

  /**
   * A list that was asked for before the user went to add an address knows nothing of it. True when the list
   * has brought another choice: the added address, or one from before that the list came too late for.
   */
  async function getAddressList(): Promise<boolean> {
    const run = ++newestList
    const wasAdded = globalData.isAddAddress
    const wasAwaiting = awaiting
    isLoading.value = true
    const { addresses } = await getUserAddressListApi()
      .catch(leaveEmptySheet)
      .finally(() => {
        if (run === newestList) isLoading.value = false
      })
    if (run !== newestList || !addresses) return false
    const known = addressList.value
    addressList.value = addresses.map(toAddressOption)
    if (wasAwaiting) awaiting = null
    const target = (wasAdded && wasAwaiting) || currentSelectAddressId
    const before = target.value
    const earlier = !known.length && addressList.value.find(({ id }) => id === wantedAddressId())
    if (wasAdded) target.value = addedAddress(known, addressList.value)?.id ?? before
    else if (earlier) target.value = earlier.id
    if (wasAdded) globalData.isAddAddress = false
    if (target.value === before) return false
    // One that was added is chosen like any other: the next checkout opens with it.
    if (wasAdded) setSubmitOrderChooseAddressId(currentSelectAddressId.value)
    return true
  }

  /** Without a list there is nothing to choose from: an empty sheet would say that the user has none. */
  function leaveEmptySheet(error: unknown): never {
    const isOpen = showChooseAddressModal.value || showChooseSendAddressModal.value
    if (isOpen && !addressList.value.length) {
      tellFailure(error, '[submit-order]获取地址列表失败')
      showChooseAddressModal.value = false
      showChooseSendAddressModal.value = false
    }
    throw error
  }

  /** Without a choice, or when its address is gone, the user's default address takes its place. */
  function settle({ id, address = '', realname = '', mobile = '' }: Partial<PreviewAddress> = {}) {
    fallback.value = id ? { id, address, username: realname, mobile, sex: '', number: '' } : undefined
    if (!delivery.value) currentSelectAddressId.value = fallback.value?.id ?? ''
    if (!sendAddress.value) currentSelectSendAddressId.value = currentSelectAddressId.value
  }

  /** The server has refused: a chosen address that is no longer there is no longer chosen. True for one. */
  async function dropDeleted() {
    const before = addressList.value
    await getAddressList()
    // Without a new list nothing is known of any address.
    if (addressList.value === before) return false
    const isDeleted = (id: number | '') => Boolean(id) && !addressList.value.some(row => row.id === id)
    const deleted = [currentSelectAddressId, currentSelectSendAddressId].filter(({ value }) =>
      isDeleted(value),
    )
    if (fallback.value && isDeleted(fallback.value.id)) fallback.value = undefined
    for (const chosen of deleted) chosen.value = ''
    if (deleted.length) forgetWantedAddress()
    return deleted.length > 0
  }

  function chooseDelivery(index: number) {
    // It counts more than one that was added before, and is still on its way.
    globalData.isAddAddress = false
    currentSelectAddressId.value = addressList.value[index]?.id ?? ''
    setSubmitOrderChooseAddressId(currentSelectAddressId.value)
  }

  function chooseSendAddress(index: number) {
    currentSelectSendAddressId.value = addressList.value[index]?.id ?? ''
  }

  /** The user is on the way to the address editor. */
  function addEditAddressEvent() {
    awaiting = showChooseSendAddressModal.value ? currentSelectSendAddressId : currentSelectAddressId
    showChooseAddressModal.value = false
    showChooseSendAddressModal.value = false
  }

  return {
    addressList,
    isLoading,
    currentSelectAddressId,
    currentSelectSendAddressId,
    delivery,
    sendAddress,
    showChooseAddressModal,
    showChooseSendAddressModal,
    start,
    getAddressList,
    settle,
    dropDeleted,
    chooseDelivery,
    chooseSendAddress,
    addEditAddressEvent,
    isAwaitingAddress: () => awaiting !== null,
    /** It was saved, and no list has brought it yet. */
    isAwaitingAdded: () => awaiting !== null && globalData.isAddAddress,
  }
}
