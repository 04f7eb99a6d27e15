import { computed, type Reactive, ref } from 'vue'
import { getSpecialDeliveryStatusApi } from '@/api/order'
import type { OrderPreview, OrderPreviewRequest, RoomServiceChoice } from '@/api/order/create'
import { isShopBusinessApi } from '@/api/store'
import { onShow, usePage } from '@/platform/page-hooks'
import { currentPage } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { navBack, navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { clearSubmitOrderChooseAddressId } from '@/utils/user-cache'
import { type CheckoutQuery, readEntry } from './entry'
import { EXPRESS, RIDER_DELIVERY } from './modes'
import { tellFailure } from './order-creation'
import { isReachable } from './phone'
import { startsGroupMeal } from './times'
import { useOrderChoices } from './useOrderChoices'
import { useOrderPreview } from './useOrderPreview'
import { useOrderSubmit } from './useOrderSubmit'
import type { CheckoutVariant } from './variant'

const SECOND_MODE = 1

/** The order was priced as another kind of order, or for another address or time, than it now is. */
const isOutdated = (asked: OrderPreviewRequest, now: OrderPreviewRequest, isDelivery: boolean) =>
  asked.order_type !== now.order_type ||
  asked.predict_index !== now.predict_index ||
  (!isDelivery && asked.zitiType !== now.zitiType) ||
  (Boolean(asked.addressId) && String(asked.addressId) !== String(now.addressId))

/**
 * The checkout of one store: every choice that changes the price has the server price the order again.
 * `onPriced` hears when a price has come, or has failed to.
 */
export function useCheckout(variant: CheckoutVariant, onPriced: () => void = () => {}) {
  const page = usePage()
  const choices = useOrderChoices(variant, () => getPageData())
  const { optionsData, preview, note, mobile, mode, addresses, photos, benefits, times, cards } = choices
  const submit = useOrderSubmit({
    sid: () => optionsData.value.sid,
    prepare: confirmOrder,
    buysPack: () => benefits.pack.value !== null,
  })
  const special_delivery_status = ref('')
  const showConcat = ref(false)
  let addressesLoaded: Promise<void> = Promise.resolve()
  let isAwaitingLogin = false
  let isLeaving = false

  const { isPricing, priceOrder } = useOrderPreview({
    request: choices.previewRequest,
    whenReady: () => addressesLoaded,
    onAnswer: applyPreview,
    onFailure: refusePreview,
  })
  function getPageData() {
    if (submit.mayExist()) return
    benefits.getFreeOrderOffer(optionsData.value.sid)
    priceOrder()
  }

  const brandStore = computed(() => (preview.value?.is_api ? optionsData.value.brandStore : null))
  const storeTitle = computed(() => (brandStore.value ?? preview.value?.store)?.title ?? '')
  const storeAddress = computed(() => (brandStore.value ?? preview.value?.store)?.address ?? '')
  const isClothes = computed(() => preview.value?.is_clothes === 1)
  const isSubmitOrder = computed(
    () => preview.value !== null && choices.isComplete.value && !isPricing.value && !submit.isShowSub.value,
  )

  async function giveUp(content: string, leave = navBack) {
    if (isLeaving) return
    isLeaving = true
    await showModal({ title: '提示', content })
    isLeaving = false
    if (currentPage() === page) leave()
  }

  function applyPreview(answer: OrderPreview, asked: OrderPreviewRequest) {
    const { store, order, is_api, storeCode } = answer
    const entry = optionsData.value
    if (is_api && (!entry.storeCode || entry.storeCode !== storeCode))
      return giveUp('请从品牌店铺进入下单', () => navPage('/pages/index/index', 'redirect'))
    if (Number(store.is_rest) === 1 || !Number(store.is_in_business)) return giveUp('当前店铺正在休息')

    const isFirst = preview.value === null
    preview.value = answer
    if (isFirst) photos.settle(store.imageSet)
    if (!mode.orderTypeModeSelectCn.value) mode.orderTypeIndex.value = 0
    addresses.settle(answer.address)
    times.settle(answer)
    benefits.settle()
    note.value ||= order.note || ''
    if (Number(answer.tuangouquan_id) > 0) benefits.applyFirstCoupon()
    if (startsGroupMeal(entry) && !answer.spellrice?.days.length)
      return giveUp('店铺拼饭时间点未设置或未开启活动')
    if (isOutdated(asked, choices.previewRequest(), mode.isDelivery.value)) priceOrder()
    onPriced()
  }

  function refusePreview(error: unknown) {
    isAwaitingLogin = isLoginExpired(error)
    if (isAwaitingLogin) return
    console.error('[submit-order]获取订单预信息失败', error)
    onPriced()
    clearSubmitOrderChooseAddressId()
    giveUp(toApiError(error).msg)
  }

  /**
   * Since the order was last priced time has passed, and its price, its time or the store's doors may have
   * changed. Nothing is ordered that the user hasn't seen.
   */
  async function confirmOrder() {
    const seen = choices.terms()
    const isPriced = await priceOrder(tellFailure)
    if (!isPriced || isLeaving) return undefined
    if (choices.terms() === seen) return choices.submitRequest()
    showToast({ title: '价格或时间已更新，请确认后再提交' })
    return undefined
  }

  /** The price doesn't wait for the address list, unless an address is being added that it depends on. */
  async function reload() {
    isAwaitingLogin = false
    const isAdding = addresses.isAwaitingAddress()
    addressesLoaded = addresses.getAddressList()
    if (isAdding) await addressesLoaded.catch(error => console.error('[submit-order]获取地址列表失败', error))
    getPageData()
  }

  async function checkHours() {
    try {
      const hours = await isShopBusinessApi(optionsData.value.sid)
      if (Array.isArray(hours) && !hours.length) giveUp('店铺未设置营业时间')
    } catch (error) {
      console.warn('[submit-order]获取营业时间失败', error)
    }
  }

  async function getSpecialDeliveryStatus() {
    try {
      special_delivery_status.value =
        (await getSpecialDeliveryStatusApi({ sid: optionsData.value.sid })).data || ''
    } catch (error) {
      console.warn('[submit-order]获取特殊配送信息失败', error)
    }
  }

  /** Starts the checkout of a store's cart. */
  function pageLoad(query: CheckoutQuery) {
    const entry = readEntry(query, variant.namesAgents)
    optionsData.value = entry
    preview.value = null
    if (!entry.sid) return void giveUp('缺少参数')
    if (entry.startsWithPickup) mode.orderTypeIndex.value = 1
    addresses.start()
    submit.start()
    reload()
    if (variant.checksHours) checkHours()
    getSpecialDeliveryStatus()
    benefits.getRedEnvelope(optionsData.value.sid)
    times.getCutOffMode()
    cards.loadCards()
  }

  onShow(() => {
    if (submit.orderId.value) return void submit.followOrder()
    if (submit.mayExist()) return
    const isDue = variant.reloadsWhenShown && preview.value !== null
    if (!isDue && !isAwaitingLogin && !addresses.isAwaitingAddress()) return
    if (!isLoggedIn()) return void showToast({ title: '请先登录' })
    reload()
    benefits.getRedEnvelope(optionsData.value.sid)
  })

  function orderTypeSwitchChangeEvent({ item }: { item: string }) {
    if (item === EXPRESS) return
    if (item === RIDER_DELIVERY) cards.is_takeout.value = 1
    else if (cards.is_card.value) cards.is_takeout.value = 0
    benefits.choosePack(null)
    times.room_service_params.value = undefined
    getPageData()
  }

  /** Goods picked up from the user are priced once both ways and the time are known. */
  function priceForAddress() {
    const isKnown = addresses.delivery.value && addresses.sendAddress.value && times.room_service_params.value
    if (!isClothes.value || (isKnown && variant.pricesServiceTime)) getPageData()
  }

  function openAddresses(kind: 'accept' | 'send' = 'accept') {
    if (kind === 'send') addresses.showChooseSendAddressModal.value = true
    else addresses.showChooseAddressModal.value = true
    if (!variant.reloadsWhenShown) reload()
  }

  function handleAddressClickEvent(index: number) {
    addresses.chooseDelivery(index)
    priceForAddress()
  }

  function handleSendAddressClickEvent(index: number) {
    addresses.chooseSendAddress(index)
    if (isClothes.value) priceForAddress()
  }

  function handleChooseRoomServiceTimeModalConfirmEvent(choice: RoomServiceChoice) {
    times.room_service_params.value = choice
    if (!variant.pricesServiceTime) return
    times.showRoomServiceSelectTimeModal.value = false
    if (addresses.delivery.value && addresses.sendAddress.value) getPageData()
  }

  function submitOrder() {
    const isSecond = mode.orderTypeIndex.value === SECOND_MODE
    if (cards.selectDataIndexIndividual.value !== null) return void cards.buyCard()
    if (isSecond && !mobile.value) showConcat.value = true
    else if (isSecond && choices.typedMobile.value !== null && !isReachable(mobile.value))
      showToast({ title: '请输入正确的手机号' })
    else if (mode.isDelivery.value && !addresses.delivery.value) showToast({ title: '请选择收货地址' })
    else if (photos.isSending()) showToast({ title: '图片上传中，请稍候' })
    else if (isSubmitOrder.value) submit._submitOrder()
  }

  return {
    ...choices,
    submit,
    special_delivery_status,
    showConcat,
    isPricing,
    storeTitle,
    storeAddress,
    isClothes,
    isSubmitOrder,
    getPageData,
    pageLoad,
    orderTypeSwitchChangeEvent,
    openAddresses,
    handleAddressClickEvent,
    handleSendAddressClickEvent,
    handleChooseRoomServiceTimeModalConfirmEvent,
    submitOrder,
  }
}

/** As the screen binds it: refs unwrapped */
export type Checkout = Reactive<ReturnType<typeof useCheckout>>
