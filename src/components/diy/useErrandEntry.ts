import { computed, ref, shallowRef } from 'vue'
import { getNearestAddressApi, type NearestAddress } from '@/api/address'
import { getDeliveryerNumApi } from '@/api/home'
import { hasUsablePosition } from '@/common/address/authorizationLocation'
import { locateDevice, type Point } from '@/common/address/place'
import { useAddressChoice } from '@/common/address/useAddressChoice'
import { errandFormLink } from '@/common/errand/delivery-info'
import {
  type AddressOption,
  addressLine,
  toAddressOption,
} from '@/components/address-select-modal/address-option'
import { onShow } from '@/platform/page-hooks'
import { isLoggedIn } from '@/utils/auth'
import { navPage, pageUrl } from '@/utils/route'
import { setSubmitOrderChooseAddressId } from '@/utils/user-cache'
import { useDesignedPage } from './designed-page'

/** Where an errand starts and ends. The saved address at the user's position is the pickup until they choose one. */
export function useErrandEntry() {
  const { screen } = useDesignedPage()
  const riders = ref(0)
  const position = shallowRef<Point>()
  const nearest = shallowRef<NearestAddress>()
  const needsHelp = ref(false)
  let hasAsked = false

  const pickup = shallowRef<AddressOption>()
  const delivery = shallowRef<AddressOption>()
  const pickupChoice = useAddressChoice(pickup, true)
  const deliveryChoice = useAddressChoice(delivery, true)
  const hasChosen = ref(false)
  let looks = 0

  async function locate() {
    const look = ++looks
    try {
      const point = await locateDevice()
      if (look !== looks) return
      position.value = point
      // The saved addresses are the user's own: a guest has none.
      if (!isLoggedIn()) return
      const answer = await getNearestAddressApi(point)
      if (look !== looks) return
      nearest.value = answer
      if (answer.find && answer.row && !(hasChosen.value && pickup.value)) {
        pickup.value = toAddressOption(answer.row)
        hasChosen.value = false
      }
    } catch (error) {
      console.warn('[errand]获取位置失败', error)
      // The home asks for the position itself; elsewhere it is asked for once.
      if (look !== looks || screen !== 'page' || hasAsked || hasUsablePosition()) return
      needsHelp.value = true
      hasAsked = true
    }
  }

  async function countRiders() {
    try {
      riders.value = (await getDeliveryerNumApi()).data ?? 0
    } catch (error) {
      console.warn('[errand]获取骑手数量失败', error)
    }
  }

  countRiders()
  locate()
  onShow(reason => {
    if (reason === 'return') locate()
  })

  function choosePickup(index: number) {
    pickupChoice.take(index)
    hasChosen.value = true
    if (pickup.value) setSubmitOrderChooseAddressId(pickup.value.id)
  }

  /** Where the user is goes without its house number; what they choose has it. */
  const pickupText = computed(
    () => pickup.value && (hasChosen.value ? addressLine(pickup.value) : pickup.value.address),
  )
  const deliveryText = computed(() => delivery.value && addressLine(delivery.value))

  /** Where the user is, as long as no saved address lies there */
  const unsaved = computed(() => {
    const { find, formatted_address, lat, lng } = nearest.value ?? {}
    return find || pickup.value || !formatted_address ? undefined : { formatted_address, lat, lng }
  })
  function completeAddress() {
    const { formatted_address, lat, lng } = unsaved.value ?? {}
    navPage(
      pageUrl('/system-page/add-address/index', {
        formatted_address,
        formatted_address_lat: lat,
        formatted_address_lng: lng,
      }),
    )
  }

  /** The position in the list as the server gave it, with the sheet or with the nearest address. */
  function placeOf(option: AddressOption | undefined, options: readonly AddressOption[]) {
    const index = options.findIndex(({ id }) => id === option?.id)
    const isNearest = option && nearest.value?.row?.id === option.id
    return index === -1 && isNearest ? (nearest.value?.index ?? -1) : index
  }
  const linkTo = (form: string) =>
    errandFormLink(
      form,
      { option: pickup.value, index: placeOf(pickup.value, pickupChoice.options.value) },
      { option: delivery.value, index: placeOf(delivery.value, deliveryChoice.options.value) },
    )

  return {
    riders,
    position,
    needsHelp,
    unsaved,
    pickup,
    delivery,
    pickupText,
    deliveryText,
    pickupChoice: { ...pickupChoice, take: choosePickup },
    deliveryChoice,
    locate,
    completeAddress,
    linkTo,
  }
}
