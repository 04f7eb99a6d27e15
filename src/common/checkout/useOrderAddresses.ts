import { computed, type Ref, ref, shallowRef } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import type { PreviewAddress } from '@/api/order/create'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { globalData } from '@/state'
import {
  clearSubmitOrderChooseAddressId,
  getSubmitOrderChooseAddressId,
  setSubmitOrderChooseAddressId,
} from '@/utils/user-cache'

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

  /** The server's default address, for an answer that knows one which the list lacks. */
  const fallback = shallowRef<AddressOption>()

  const find = (id: number | '') =>
    [...addressList.value, ...(fallback.value ? [fallback.value] : [])].find(row => row.id === id)
  const delivery = computed(() => find(currentSelectAddressId.value))
  const sendAddress = computed(() => find(currentSelectSendAddressId.value))

  /** An earlier addition concerns no one; an address picked in an earlier checkout still counts. */
  function start() {
    globalData.isAddAddress = false
    currentSelectAddressId.value = Number(getSubmitOrderChooseAddressId()) || currentSelectAddressId.value
  }

  /** A list that was asked for before the user went to add an address knows nothing of it. */
  async function getAddressList() {
    const run = ++newestList
    const wasAdded = globalData.isAddAddress
    const wasAwaiting = awaiting
    const { addresses } = await getUserAddressListApi()
    if (run !== newestList) return
    if (addresses) addressList.value = addresses.map(toAddressOption)
    if (wasAwaiting) awaiting = null
    if (!wasAdded) return
    globalData.isAddAddress = false
    const added = addressList.value.at(-1)
    if (added) (wasAwaiting ?? currentSelectAddressId).value = added.id
  }

  /** Without a choice, or when its address is gone, the user's default address takes its place. */
  function settle({ id, address = '', realname = '', mobile = '' }: Partial<PreviewAddress> = {}) {
    fallback.value = id ? { id, address, username: realname, mobile, sex: '', number: '' } : undefined
    if (!delivery.value) currentSelectAddressId.value = fallback.value?.id ?? ''
    if (!sendAddress.value) currentSelectSendAddressId.value = currentSelectAddressId.value
  }

  /** The server has refused: a chosen address that is no longer there is no longer chosen. True for one. */
  async function dropDeleted() {
    await getAddressList()
    const isDeleted = (id: number | '') => Boolean(id) && !addressList.value.some(row => row.id === id)
    const deleted = [currentSelectAddressId, currentSelectSendAddressId].filter(({ value }) =>
      isDeleted(value),
    )
    if (fallback.value && isDeleted(fallback.value.id)) fallback.value = undefined
    for (const chosen of deleted) chosen.value = ''
    if (deleted.length) clearSubmitOrderChooseAddressId()
    return deleted.length > 0
  }

  function chooseDelivery(index: number) {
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
  }
}
