import { computed, type Ref, ref } from 'vue'
import type { OneTouchStore } from '@/api/order/create'
import { isDeliveryMode, SELF_PICKUP, sharedModes } from './modes'
import { useWayTabs } from './useWayTabs'

export const TAKE_AWAY = 0
const EAT_IN = 1
const ONLY_TAKE_AWAY = 1
const ONLY_EAT_IN = 2

/** How an order from several stores reaches the user, as the first of them sells. */
export function useSharedWay(stores: Ref<OneTouchStore[]>) {
  const wantedInStore = ref(EAT_IN)
  const orderTypeModeData = computed(() => sharedModes(stores.value[0]))
  const { way, orderTypeIndex, orderTypeModeSelectCn } = useWayTabs(() => orderTypeModeData.value)
  const isDelivery = computed(() => isDeliveryMode(orderTypeModeSelectCn.value))
  const isSelfPickup = computed(() => orderTypeModeSelectCn.value === SELF_PICKUP)

  const inStoreModes = computed(() => {
    const kind = stores.value[0]?.selfpickup_type
    return [TAKE_AWAY, EAT_IN].filter(mode => kind !== (mode === EAT_IN ? ONLY_TAKE_AWAY : ONLY_EAT_IN))
  })
  const inStoreOrderTypeIndex = computed(() =>
    inStoreModes.value.includes(wantedInStore.value)
      ? wantedInStore.value
      : (inStoreModes.value[0] ?? EAT_IN),
  )
  const service = computed(() => ({
    isDelivery: isDelivery.value,
    eatsIn: inStoreOrderTypeIndex.value === EAT_IN,
  }))

  return {
    way,
    orderTypeIndex,
    wantedInStore,
    orderTypeModeData,
    orderTypeModeSelectCn,
    isDelivery,
    isSelfPickup,
    inStoreModes,
    inStoreOrderTypeIndex,
    service,
  }
}
