/*
 * Derives how the order reaches the user from the latest preview and the checkout entry: the modes
 * become a list, the tabs pick one, and the flags and the service summary follow from the pick, so
 * a new preview refreshes them all.
 */
import { computed, type Ref } from 'vue'
import type { OrderPreview } from '@/api/order/create'
import type { CheckoutEntry } from './entry'
import { EXPRESS, isDeliveryMode, ONLY_EAT_IN, ONLY_TAKE_AWAY, orderModes, TAKE_AWAY } from './modes'
import { useWayTabs } from './useWayTabs'

const THIRD = 2

/** How the order reaches the user. */
export function useOrderMode(preview: Ref<OrderPreview | null>, entry: Ref<CheckoutEntry>) {
  const orderTypeModeData = computed(() => orderModes(preview.value, entry.value.isExpressOnly))
  const { way, orderTypeIndex, orderTypeModeSelectCn } = useWayTabs(() => orderTypeModeData.value)
  const is_express = computed(() => orderTypeModeSelectCn.value === EXPRESS)
  const isDelivery = computed(() => isDeliveryMode(orderTypeModeSelectCn.value))
  const eatsIn = computed(() => {
    const pickups = preview.value?.store.selfpickup_type
    // A store with a single kind of pickup overrides the selected tab.
    if (pickups === ONLY_TAKE_AWAY || pickups === ONLY_EAT_IN) return pickups === ONLY_EAT_IN
    // Without that limit, every mode but TAKE_AWAY counts as eating in, delivery included.
    return preview.value ? orderTypeModeSelectCn.value !== TAKE_AWAY : !entry.value.takesAway
  })
  const service = computed(() => ({
    isDelivery: isDelivery.value,
    eatsIn: eatsIn.value,
    offersSurcharges: orderTypeIndex.value !== THIRD,
  }))

  return {
    way,
    orderTypeIndex,
    orderTypeModeData,
    orderTypeModeSelectCn,
    is_express,
    isDelivery,
    eatsIn,
    service,
  }
}
