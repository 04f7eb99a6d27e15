/*
 * Works out the ways to get a combined order from the first store alone. The tabs give the chosen
 * way, and the in-store mode is derived from the user's wish and what that store allows. Before
 * the first answer there is no store, and both in-store modes are open.
 */
import { computed, type Ref, ref } from 'vue'
import type { OneTouchStore } from '@/api/order/create'
import {
  EAT_IN_INDEX,
  isDeliveryMode,
  ONLY_EAT_IN,
  ONLY_TAKE_AWAY,
  SELF_PICKUP,
  sharedModes,
  TAKE_AWAY_INDEX,
} from './modes'
import { useWayTabs } from './useWayTabs'

/** How an order from several stores reaches the user, as the first of them sells. */
export function useSharedWay(stores: Ref<OneTouchStore[]>) {
  const wantedInStore = ref(EAT_IN_INDEX)
  const orderTypeModeData = computed(() => sharedModes(stores.value[0]))
  const { way, orderTypeIndex, orderTypeModeSelectCn } = useWayTabs(() => orderTypeModeData.value)
  const isDelivery = computed(() => isDeliveryMode(orderTypeModeSelectCn.value))
  const isSelfPickup = computed(() => orderTypeModeSelectCn.value === SELF_PICKUP)

  // A store marked ONLY_TAKE_AWAY loses eating in, and one marked ONLY_EAT_IN loses take-away; any
  // other value leaves both.
  const inStoreModes = computed(() => {
    const kind = stores.value[0]?.selfpickup_type
    return [TAKE_AWAY_INDEX, EAT_IN_INDEX].filter(
      mode => kind !== (mode === EAT_IN_INDEX ? ONLY_TAKE_AWAY : ONLY_EAT_IN),
    )
  })
  // The wish itself stays untouched, so it applies again once a store allows it.
  const inStoreOrderTypeIndex = computed(() =>
    inStoreModes.value.includes(wantedInStore.value)
      ? wantedInStore.value
      : (inStoreModes.value[0] ?? EAT_IN_INDEX),
  )
  const service = computed(() => ({
    isDelivery: isDelivery.value,
    eatsIn: inStoreOrderTypeIndex.value === EAT_IN_INDEX,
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
