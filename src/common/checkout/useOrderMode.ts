import { computed, type Ref, ref } from 'vue'
import type { OrderPreview } from '@/api/order/create'
import type { CheckoutEntry } from './entry'
import { EXPRESS, isDeliveryMode, orderModes, TAKE_AWAY } from './modes'
import type { ChosenWay } from './order-words'

const ONLY_TAKE_AWAY = 1
const ONLY_DINE_IN = 2
const THIRD = 2

/** How the order reaches the user. The tabs come with the store's settings; the chosen place stays. */
export function useOrderMode(preview: Ref<OrderPreview | null>, entry: Ref<CheckoutEntry>) {
  const orderTypeIndex = ref(0)
  const orderTypeModeData = computed(() => orderModes(preview.value, entry.value.isExpressOnly))
  const orderTypeModeSelectCn = computed(() => orderTypeModeData.value[orderTypeIndex.value] ?? '')
  const is_express = computed(() => orderTypeModeSelectCn.value === EXPRESS)
  const isDelivery = computed(() => isDeliveryMode(orderTypeModeSelectCn.value))
  const eatsIn = computed(() => {
    const pickups = preview.value?.store.selfpickup_type
    if (pickups === ONLY_TAKE_AWAY || pickups === ONLY_DINE_IN) return pickups === ONLY_DINE_IN
    return preview.value ? orderTypeModeSelectCn.value !== TAKE_AWAY : !entry.value.takesAway
  })
  const chooseTakeAway = () => {
    const place = orderTypeModeData.value.indexOf(TAKE_AWAY)
    if (place !== -1) orderTypeIndex.value = place
  }
  /** The way may have been chosen in another checkout, with other tabs. True when it is another one here. */
  function takeWay({ isPickedUp, takesAway, isPosted = false }: ChosenWay) {
    const fits = (item: string) =>
      isPosted
        ? item === EXPRESS
        : item !== '' &&
          item !== EXPRESS &&
          isDeliveryMode(item) !== isPickedUp &&
          (!isPickedUp || (item === TAKE_AWAY) === takesAway)
    const place = orderTypeModeData.value.findIndex(fits)
    if (place === -1 || fits(orderTypeModeSelectCn.value)) return false
    orderTypeIndex.value = place
    return true
  }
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
    eatsIn,
    chooseTakeAway,
    takeWay,
    service,
  }
}
