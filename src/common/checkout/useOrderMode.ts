import { computed, type Ref, ref } from 'vue'
import type { OrderPreview } from '@/api/order/create'
import type { CheckoutEntry } from './entry'
import { EXPRESS, isDeliveryMode, orderModes, TAKE_AWAY } from './modes'

const ONLY_TAKE_AWAY = 1
const ONLY_DINE_IN = 2
const THIRD = 2

/** How the order reaches the user. The tabs come with the store's settings; the chosen place stays. */
export function useOrderMode(preview: Ref<OrderPreview | null>, entry: Ref<CheckoutEntry>) {
  const orderTypeIndex = ref(0)
  const orderTypeModeData = computed(() => orderModes(preview.value, entry.value.isExpressOnly))
  const orderTypeModeSelectCn = computed(() => orderTypeModeData.value[orderTypeIndex.value] ?? '')
  const is_express = computed(() => orderTypeModeSelectCn.value === EXPRESS)
  /** Goods that are fetched from the user's door and brought back are so in every mode of a store. */
  const isDelivery = computed(
    () =>
      isDeliveryMode(orderTypeModeSelectCn.value) || (preview.value?.is_clothes === 1 && !is_express.value),
  )
  /** Before the store's settings are there, the tab that the checkout opens on tells. */
  const isPickup = computed(() =>
    orderTypeModeSelectCn.value ? !isDelivery.value && !is_express.value : orderTypeIndex.value !== 0,
  )
  const eatsIn = computed(() => {
    const pickups = preview.value?.store.selfpickup_type
    if (pickups === ONLY_TAKE_AWAY || pickups === ONLY_DINE_IN) return pickups === ONLY_DINE_IN
    return orderTypeModeSelectCn.value !== TAKE_AWAY
  })
  const service = computed(() => ({
    isDelivery: isDelivery.value,
    eatsIn: eatsIn.value,
    offersSurcharges: orderTypeIndex.value !== THIRD,
  }))

  return {
    orderTypeIndex,
    orderTypeModeData,
    orderTypeModeSelectCn,
    is_express,
    isDelivery,
    isPickup,
    eatsIn,
    service,
  }
}
