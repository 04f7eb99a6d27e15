/*
 * Holds the state of one checkout and turns it into the preview request and the submit request.
 * Two refs, the entry options and the server's preview, are handed to the composables for mode,
 * benefits and times, so replacing either one updates them together. What the user has typed or
 * picked stays apart from the preview and is registered to be kept. Computed flags derive from all
 * of this whether the order is complete, and both request builders read the current values only
 * when they are called.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import type { OrderPreview, OrderPreviewRequest, OrderSubmitRequest } from '@/api/order/create'
import { forgetEntries, useKeptEntries } from '@/base/useKeptEntries'
import { plainNumber } from '@/common/account/phone'
import { usePage, usePageQuery } from '@/platform/page-hooks'
import { type CheckoutEntry, homeOf, readEntry } from './entry'
import { RIDER_DELIVERY } from './modes'
import { typedOr } from './typed-or'
import { useBenefits } from './useBenefits'
import { useDiscountCards } from './useDiscountCards'
import { useOrderAddresses } from './useOrderAddresses'
import { useOrderMode } from './useOrderMode'
import { useOrderPhotos } from './useOrderPhotos'
import { useOrderTimes } from './useOrderTimes'
import type { CheckoutVariant } from './variant'

/** Everything the user decides about an order, and the two requests that tell the server of it. */
export function useOrderChoices(variant: CheckoutVariant, priceAnew: () => void) {
  // Both this ref and the preview are shallow: assign a new object, since changing a field in
  // place would not update the computed values below.
  const optionsData = shallowRef(readEntry({}))
  const preview = shallowRef<OrderPreview | null>(null)
  // Null until the user types: the server's proposal stands there.
  const typedNote = ref<string | null>(null)
  const typedPostNote = ref<string | null>(null)
  const typedMobile = ref<string | null>(null)
  /** What the store page last said of the way */
  const storeMode = ref<Pick<CheckoutEntry, 'startsWithPickup' | 'takesAway'>>({ startsWithPickup: false })

  // The mode comes first because benefits, photos and times each take refs from it.
  const mode = useOrderMode(preview, optionsData)
  const { orderTypeModeSelectCn, isDelivery, eatsIn } = mode
  const benefits = useBenefits(preview, mode.service)
  const addresses = useOrderAddresses()
  const photos = useOrderPhotos(isDelivery)
  const times = useOrderTimes(preview, optionsData, priceAnew, isDelivery, orderTypeModeSelectCn)
  const { chosen, wantedBatch, appointment } = times
  const { redPacketName, couponId, extras } = benefits
  const opened = readEntry(usePageQuery())
  const page = usePage()
  const home = variant.keepsForm ? homeOf(opened) : ''
  // `reactive` unwraps the refs, so reading or writing a key here reaches the ref itself. A key
  // that is left out by a condition is not kept at all.
  useKeptEntries(
    reactive({
      ...{ typedNote, typedPostNote, typedMobile, chosen, wantedBatch, appointment, redPacketName, extras },
      // The voucher that is bought with the order pays it.
      ...(opened.use_tuangouquan_place_order_at_once_id ? {} : { couponId }),
      ...{ way: mode.way, hasSwitched: photos.hasSwitched },
      // Below the popup the store page's switch starts anew with the app.
      ...(home ? { storeMode } : {}),
    }),
    home ? '' : 'popup',
    home,
  )
  const cards = useDiscountCards({
    // A getter, so that each card request uses the store of the options at that moment and not the
    // one from setup.
    sid: () => optionsData.value.sid,
    goodsTotal: computed(() => preview.value?.order.price),
    mode,
    onRateChange: priceAnew,
  })

  const note = typedOr(typedNote, () => preview.value?.order.note)
  const mobile = typedOr(typedMobile, () => preview.value?.mobile)

  const serviceTitle = computed(() => preview.value?.store.room_service_tab_title)
  // Before the preview arrives the service title is undefined, which the empty initial mode does
  // not equal, so nothing is reported as lacking.
  const lacksSlots = computed(() => {
    const isForService = variant.pricesServiceTime && orderTypeModeSelectCn.value === serviceTitle.value
    return (orderTypeModeSelectCn.value === RIDER_DELIVERY || isForService) && !times.hasSlots.value
  })
  /** Laundry: fetched at the user's door and brought back */
  const isClothes = computed(() => preview.value?.is_clothes === 1)
  // Room service needs an appointment only while its own tab is chosen; laundry, in a variant that
  // prices service time, needs one in whatever mode.
  const lacksAppointment = computed(() => {
    const isForService = times.isRoomService.value && orderTypeModeSelectCn.value === serviceTitle.value
    const isForLaundry = isClothes.value && variant.pricesServiceTime
    return (isForService || isForLaundry) && !times.room_service_params.value
  })
  const appointmentText = computed(
    () =>
      times.room_service_time_text.value ||
      (variant.pricesServiceTime ? `请选择${times.time_title.value}` : ''),
  )
  // An address is required for delivery only: a pickup order with a day and no missing slot or
  // appointment is complete without one.
  const isComplete = computed(
    () =>
      orderTypeModeSelectCn.value !== '' &&
      times.time.value.day !== '' &&
      !(isDelivery.value && !addresses.delivery.value) &&
      !lacksSlots.value &&
      !lacksAppointment.value,
  )

  /** What the user agrees to by ordering: the amount, the place, the time and the remark. */
  const terms = () =>
    [
      benefits.payablePrice.value,
      (isDelivery.value || isClothes.value) && addresses.delivery.value?.id,
      times.agreedTime(),
      note.value,
      isComplete.value,
    ].join()

  // The fields named here are taken out and the rest goes to the server as it is, so a new entry
  // field reaches both requests unless it is added to this list.
  function sharedFields() {
    const {
      startsWithPickup,
      takesAway,
      isExpressOnly,
      jielong_id,
      brandStore,
      brand,
      spellrice_id,
      ...entry
    } = optionsData.value
    // The keys after `entry` win over entry fields of the same name.
    return {
      ...entry,
      addressId: addresses.currentSelectAddressId.value,
      predictDayCn: times.time.value.day,
      zitiType: eatsIn.value ? 2 : 1,
      is_takeout: cards.is_takeout.value,
      is_api_shop: preview.value?.is_api,
      api_store_title: brandStore?.title,
      api_store_address: brandStore?.address,
      api_store_logo: brandStore?.logo,
      api_store_lat: brandStore?.lat,
      api_store_lng: brandStore?.lng,
      api_brand: brand,
    }
  }

  // The type follows the tab here, not the way of delivery: tab 0 or an express order gives 1, tab
  // 1 without express gives 2.
  const previewRequest = (): OrderPreviewRequest => ({
    ...sharedFields(),
    spellrice_id: optionsData.value.spellrice_id,
    order_type: mode.is_express.value || mode.orderTypeIndex.value === 0 ? 1 : 2,
    predict_index: times.chosenIndex(),
  })

  function submitRequest(): OrderSubmitRequest {
    const { room_service_params, isShowTime, currTimeId, predictIndex, time } = times
    // Somebody comes to the user's door at an appointment, whatever way was chosen.
    const isBrought = isDelivery.value || (times.isRoomService.value && Boolean(room_service_params.value))
    // Later spreads and keys override earlier ones. With pickup chosen, a room service order that
    // has its appointment is still sent as type 1; without the appointment it would be 2, with an
    // empty `cut_time_id`.
    return {
      ...sharedFields(),
      ...benefits.benefitFields(),
      note: note.value,
      orderType: isBrought ? 1 : 2,
      predictIndex: predictIndex.value,
      mobile: plainNumber(mobile.value),
      spellrice_time: time.value.spellrice_time,
      cut_time_id: isBrought && isShowTime.value ? currTimeId.value : '',
      room_service_params: room_service_params.value,
      is_clothes: preview.value?.is_clothes,
      send_address_id: addresses.currentSelectSendAddressId.value,
      imageSet: photos.imageSet(),
    }
  }

  return {
    optionsData,
    preview,
    note,
    typedPostNote,
    mobile,
    typedMobile,
    storeMode,
    // Falls back to the page's own address when the form is not kept under a home key.
    forgetForm: () => forgetEntries(home || page.url),
    mode,
    addresses,
    photos,
    benefits,
    times,
    cards,
    lacksSlots,
    lacksAppointment,
    isClothes,
    appointmentText,
    isComplete,
    terms,
    previewRequest,
    submitRequest,
  }
}
