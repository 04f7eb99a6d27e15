import { computed, type Reactive, ref, watch } from 'vue'
import {
  getOrderPreInfoApi,
  type OrderPreview,
  type OrderPreviewRequest,
  type RoomServiceChoice,
} from '@/api/order/create'
import { isShopBusinessApi } from '@/api/store'
import { useOwnPage } from '@/base/useOwnPage'
import { isShut } from '@/common/store/open-state'
import type { ShowReason } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { type CheckoutEntry, type CheckoutQuery, homeOf, readEntry } from './entry'
import { dishesOf } from './lost-order'
import { EXPRESS, isDeliveryMode, SECOND_MODE, TAKE_AWAY } from './modes'
import { endOrder, startOrder } from './order-in-progress'
import { STORE_ORDER } from './order-kinds'
import { isReachable } from './phone'
import { startsGroupMeal } from './times'
import { useDeliveryNotice } from './useDeliveryNotice'
import { useOrderChoices } from './useOrderChoices'
import { useOrderVisits } from './useOrderVisits'
import { usePostOrder } from './usePostOrder'
import { usePricedOrder } from './usePricedOrder'
import type { CheckoutVariant } from './variant'

/** The order was priced as another kind of order, or for another address or time, than it now is. */
const isOutdated = (
  asked: OrderPreviewRequest,
  now: OrderPreviewRequest,
  { isDelivery, hasOwnTime }: { isDelivery: boolean; hasOwnTime: boolean },
) =>
  asked.order_type !== now.order_type ||
  asked.predict_index !== now.predict_index ||
  (hasOwnTime && asked.predictDayCn !== now.predictDayCn) ||
  (!isDelivery && asked.zitiType !== now.zitiType) ||
  (Boolean(asked.addressId) && asked.addressId !== now.addressId)

/**
 * The checkout of one store: every choice that changes the price has the server price the order again.
 * What a closed sheet is refused is told when it opens.
 */
export function useCheckout(variant: CheckoutVariant, isClosed: () => boolean = () => false) {
  const own = useOwnPage()
  const choices = useOrderChoices(variant, () => getPageData())
  const { optionsData, preview, mobile, mode, storeMode, addresses, photos, benefits, times, cards } = choices
  const { special_delivery_status, loadNotice } = useDeliveryNotice()
  const showConcat = ref(false)

  const { submit, refusal, isPricing, isLost, obstacle, priceOrder, retryPrice, giveUp, isAwaitingLogin } =
    usePricedOrder({
      kind: STORE_ORDER,
      sids: () => [optionsData.value.sid],
      homes: () => [homeOf(optionsData.value)],
      price: getOrderPreInfoApi,
      request: choices.previewRequest,
      whenReady: () => visits.whenReady(),
      onAnswer: applyPreview,
      mend: () => visits.leaveDeletedAddress(),
      dishes: () => dishesOf(preview.value?.cart.data),
      terms: choices.terms,
      takeLoss: times.takeLoss,
      forgetForm: choices.forgetForm,
      order: choices.submitRequest,
      buysPack: () => benefits.pack.value !== null,
      isClosed,
      progress: { start: startOrder, end: endOrder },
    })
  const post = usePostOrder({
    entry: optionsData,
    typedNote: choices.typedPostNote,
    addressId: addresses.currentSelectAddressId,
    whenReady: () => visits.whenReady(),
    mend: () => visits.leaveDeletedAddress(),
    forgetForm: choices.forgetForm,
    isClosed,
  })
  const visits = useOrderVisits({
    addresses,
    submit: () => (mode.is_express.value ? post.submit : submit),
    price: priceChosenMode,
    isDue: reason => isAwaitingLogin() || (preview.value !== null && isReloadedAt(reason)),
    onReload: () => benefits.getRedEnvelope(optionsData.value.sid),
    reloadsForChoice: !variant.reloadsWhenShown,
  })

  /** After a long time away an open popup shows times that have passed. */
  const isReloadedAt = (reason: ShowReason) =>
    variant.reloadsWhenShown || (reason === 'return' && !isClosed())

  function getPageData() {
    if (submit.mayExist() || post.submit.mayExist()) return
    benefits.getFreeOrderOffer(optionsData.value.sid)
    priceOrder()
  }

  /** A parcel has its own price, once the store has told how it sells. */
  const isPosted = computed(() => mode.is_express.value && preview.value !== null)
  watch(isPosted, isPosted => isPosted && post.open())
  function priceChosenMode() {
    if (isPosted.value) post.priceOrder()
    else getPageData()
  }

  const brandStore = computed(() => (preview.value?.is_api ? optionsData.value.brandStore : null))
  const storeTitle = computed(() => (brandStore.value ?? preview.value?.store)?.title ?? '')
  const storeAddress = computed(() => (brandStore.value ?? preview.value?.store)?.address ?? '')
  const isSubmitOrder = computed(
    () => preview.value !== null && choices.isComplete.value && !isPricing.value && !submit.isShowSub.value,
  )

  function applyPreview(answer: OrderPreview, asked: OrderPreviewRequest) {
    const { store, is_api, storeCode } = answer
    const entry = optionsData.value
    if (is_api && (!entry.storeCode || entry.storeCode !== storeCode))
      return giveUp('请从品牌店铺进入下单', () => own.replace('/pages/index/index'))
    if (isShut(store)) return giveUp('当前店铺正在休息')

    const isFirst = preview.value === null
    preview.value = answer
    if (isFirst && !photos.sets.value.length) photos.settle(store.imageSet)
    if (!mode.orderTypeModeSelectCn.value) mode.orderTypeIndex.value = 0
    addresses.settle(answer.address)
    times.settle(answer)
    benefits.settle()
    if (startsGroupMeal(entry) && !answer.spellrice?.days.length)
      return giveUp('店铺拼饭时间点未设置或未开启活动')
    const chosen = { isDelivery: mode.isDelivery.value, hasOwnTime: times.chosen.value !== null }
    if (isOutdated(asked, choices.previewRequest(), chosen)) priceOrder()
  }

  async function checkHours() {
    try {
      const hours = await isShopBusinessApi(optionsData.value.sid)
      if (Array.isArray(hours) && !hours.length) giveUp('店铺未设置营业时间')
    } catch (error) {
      console.warn('[submit-order]获取营业时间失败', error)
    }
  }

  /** What the store page says of the way counts when it is new; otherwise the order keeps its own. */
  function takeStoreMode({ startsWithPickup, takesAway }: CheckoutEntry) {
    const last = storeMode.value
    // Who isn't asked again still wants the same.
    const isSameAnswer = takesAway === last.takesAway || (!takesAway && last.takesAway === false)
    if (startsWithPickup === last.startsWithPickup && isSameAnswer) return
    storeMode.value = { startsWithPickup, takesAway }
    // Taking away is a pickup, too: the store page's switch knows no more of it.
    const isPickedUp = mode.orderTypeModeSelectCn.value === TAKE_AWAY
    if (isPickedUp && startsWithPickup && !last.startsWithPickup) return
    mode.way.value = { name: takesAway ? TAKE_AWAY : '', place: startsWithPickup ? SECOND_MODE : 0 }
    benefits.dropPack()
  }

  /** Starts the checkout of a store's cart, or goes on with it. */
  function pageLoad(query: CheckoutQuery) {
    const entry = readEntry(query, variant.namesAgents)
    // A goods' page and the carts say nothing of the way.
    if (query.orderType !== undefined || query.takesAway !== undefined) takeStoreMode(entry)
    addresses.start()
    optionsData.value = entry
    preview.value = null
    loadNotice(entry.sid)
    if (!entry.sid) return void giveUp('缺少参数')
    submit.start()
    visits.reload()
    if (variant.checksHours) checkHours()
    benefits.getRedEnvelope(optionsData.value.sid)
    times.getCutOffMode()
    cards.loadCards()
  }

  function orderTypeSwitchChangeEvent({ item }: { item: string }) {
    if (item === EXPRESS) return
    cards.changeMode(item)
    // A store that brings nothing has no other mode to ask for them in.
    photos.hasSwitched.value = mode.orderTypeModeData.value.some(isDeliveryMode)
    benefits.dropPack()
    times.appointment.value = null
    getPageData()
  }

  /** Goods picked up from the user are priced once both ways and the time are known. */
  function priceForAddress() {
    const isKnown = addresses.delivery.value && addresses.sendAddress.value && times.room_service_params.value
    if (!choices.isClothes.value || (isKnown && variant.pricesServiceTime)) priceChosenMode()
  }

  function handleAddressClickEvent(index: number) {
    addresses.chooseDelivery(index)
    priceForAddress()
  }

  function handleSendAddressClickEvent(index: number) {
    addresses.chooseSendAddress(index)
    if (choices.isClothes.value) priceForAddress()
  }

  function handleChooseRoomServiceTimeModalConfirmEvent(choice: RoomServiceChoice) {
    times.takeAppointment(choice)
    if (!variant.pricesServiceTime) return
    times.showRoomServiceSelectTimeModal.value = false
    if (addresses.delivery.value && addresses.sendAddress.value) getPageData()
  }

  function submitOrder() {
    const uploads = photos.obstacle()
    const isSecond = mode.orderTypeIndex.value === SECOND_MODE
    if (cards.selectDataIndexIndividual.value !== null) return void cards.buyCard()
    if (isSecond && !mobile.value) showConcat.value = true
    else if (isSecond && choices.typedMobile.value !== null && !isReachable(mobile.value))
      showToast({ title: '请输入正确的手机号' })
    else if (mode.isDelivery.value && !addresses.delivery.value) showToast({ title: '请选择收货地址' })
    else if (uploads) showToast({ title: uploads })
    else if (choices.lacksAppointment.value) showToast({ title: `请选择${times.time_title.value}` })
    // A tap during the pricing counts: the submit prices anew, and orders only what was seen.
    else if (preview.value && choices.isComplete.value) submit._submitOrder()
  }

  return {
    ...choices,
    submit,
    post,
    special_delivery_status,
    showConcat,
    refusal,
    isPricing,
    isLost,
    obstacle,
    storeTitle,
    storeAddress,
    isSubmitOrder,
    getPageData,
    retryPrice,
    pageLoad,
    orderTypeSwitchChangeEvent,
    openAddresses: visits.openAddresses,
    handleAddressClickEvent,
    handleSendAddressClickEvent,
    handleChooseRoomServiceTimeModalConfirmEvent,
    submitOrder,
  }
}

/** As the screen binds it: refs unwrapped */
export type Checkout = Reactive<ReturnType<typeof useCheckout>>
