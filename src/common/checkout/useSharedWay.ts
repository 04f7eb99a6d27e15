import { computed, type Ref, ref } from 'vue'
import type { OneTouchStore } from '@/api/order/create'
import { isDeliveryMode, SECOND_MODE, SELF_PICKUP, sharedModes } from './modes'
import type { ChosenWay } from './order-words'

export const TAKE_AWAY = 0
const EAT_IN = 1
const ONLY_TAKE_AWAY = 1
const ONLY_EAT_IN = 2

/** How an order from several stores reaches the user, as the first of them sells. */
export function useSharedWay(stores: Ref<OneTouchStore[]>) {
  const orderTypeIndex = ref(0)
  const wantedInStore = ref(EAT_IN)
  const way = computed<ChosenWay | null>({
    get: () => ({
      isPickedUp: orderTypeIndex.value === SECOND_MODE,
      takesAway: wantedInStore.value === TAKE_AWAY,
    }),
    set(chosen) {
      if (!chosen) return
      orderTypeIndex.value = chosen.isPickedUp ? SECOND_MODE : 0
      wantedInStore.value = chosen.takesAway ? TAKE_AWAY : EAT_IN
    },
  })

  const orderTypeModeData = computed(() => sharedModes(stores.value[0]))
  const orderTypeModeSelectCn = computed(() => orderTypeModeData.value[orderTypeIndex.value] ?? '')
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
    orderTypeIndex,
    wantedInStore,
    way,
    orderTypeModeData,
    orderTypeModeSelectCn,
    isDelivery,
    isSelfPickup,
    inStoreModes,
    inStoreOrderTypeIndex,
    service,
  }
}
