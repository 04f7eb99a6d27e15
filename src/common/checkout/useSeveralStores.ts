/*
 * Keeps the state of one checkout over several stores' carts and builds its requests. The page
 * load takes the store ids from the query and starts the visits; usePricedOrder then prices the
 * order, and the answer becomes the single source from which stores, offers, amounts and ways are
 * computed. The first store of that answer stands for the whole order where ways and times are
 * concerned. What the user types or taps lives in separate refs, so a new answer doesn't overwrite
 * it. A submit prices once more and goes out only if the agreed terms are still the same.
 */
import { computed, type Reactive, reactive, ref, shallowRef } from 'vue'
import {
  getOneTouchOrderPreInfoApi,
  type OneTouchPreview,
  type OneTouchSubmitRequest,
  type OrderPreview,
} from '@/api/order/create'
import type { Id } from '@/api/wire'
import { forgetEntries, useKeptEntries } from '@/base/useKeptEntries'
import { plainNumber } from '@/common/account/phone'
import { fromCents } from '@/common/money'
import { usePageQuery } from '@/platform/page-hooks'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { payable } from './amount'
import { type CheckoutQuery, cartHome, readEntry, sharedHome } from './entry'
import { dishesOf } from './lost-order'
import { RIDER_DELIVERY, SECOND_MODE, TAKE_AWAY_INDEX } from './modes'
import { SEVERAL_STORES_ORDER } from './order-kinds'
import { isReachable } from './phone'
import { packFields } from './red-packets'
import {
  chosenOf,
  couponOffers,
  redPacketOffers,
  type StoreChoices,
  takenOff,
  tappedOf,
} from './store-benefits'
import { typedOr } from './typed-or'
import { useDeliveryNotice } from './useDeliveryNotice'
import { useOrderAddresses } from './useOrderAddresses'
import { useOrderTimes } from './useOrderTimes'
import { useOrderVisits } from './useOrderVisits'
import { usePricedOrder } from './usePricedOrder'
import { useSharedWay } from './useSharedWay'
import { useSurcharges } from './useSurcharges'

/** The combined order, as if the first store sold it all: that store decides how and when it comes. */
function asOneOrder({ stores, ...answer }: OneTouchPreview): OrderPreview | null {
  const [first] = stores
  if (!first) return null
  const { title, address, delivery_type, delivery_mode } = first
  // The cart is left empty on purpose of the type alone: whoever needs the dishes reads them from
  // the stores, as the dishes option below does.
  return { ...answer, store: { title, address, delivery_type, delivery_mode }, cart: { data: [] } }
}

/** Carts that were emptied elsewhere leave nothing to order. */
async function priceStores(request: Parameters<typeof getOneTouchOrderPreInfoApi>[0]) {
  const answer = await getOneTouchOrderPreInfoApi(request)
  // Thrown as an ApiError so that an empty answer takes the same path as a refusal by the server,
  // and its text can be shown to the user.
  if (!answer.stores.length) throw new ApiError({ code: 0, msg: '购物车是空的，请先选择商品' })
  return answer
}

/**
 * "12,,34" gives "12" and "34"; a missing parameter gives an empty list, which pageLoad turns
 * away.
 */
const sidsOf = ({ sids = '' }: { sids?: string }) => sids.split(',').filter(Boolean)

/** The checkout of several stores' carts: one order in one way, with a red packet and a voucher for each store. */
export function useSeveralStores() {
  const sids = shallowRef<Id[]>([])
  const optionsData = shallowRef(readEntry({}))
  // Null until the first price has come. Submitting and the visits' isDue both test for that.
  const answer = shallowRef<OneTouchPreview | null>(null)
  const stores = computed(() => answer.value?.stores ?? [])
  const preview = computed(() => answer.value && asOneOrder(answer.value))
  /** Null until the user types */
  const typedNote = ref<string | null>(null)
  const typedMobile = ref<string | null>(null)
  const showConcat = ref(false)
  // Written under the store's id, not its place, so a choice stays with its store if a later
  // answer lists the stores in another order.
  const redPacketChoices = ref<StoreChoices>({})
  const couponChoices = ref<StoreChoices>({})

  const addresses = useOrderAddresses()
  const surcharges = useSurcharges(preview)
  const { special_delivery_status, loadNotice } = useDeliveryNotice()
  // All times cost the same here: a choice asks for no new price.
  const times = useOrderTimes(preview, shallowRef(readEntry({})), () => {})

  const note = typedOr(typedNote, () => preview.value?.order.note)
  const mobile = typedOr(typedMobile, () => answer.value?.mobile)

  const shared = useSharedWay(stores)
  const { orderTypeIndex, wantedInStore, way, orderTypeModeData, orderTypeModeSelectCn } = shared
  const { isDelivery, isSelfPickup, inStoreModes, inStoreOrderTypeIndex, service } = shared
  const { chosen } = times
  const { extras } = surcharges
  // Read from the page's query because sids is still empty during setup. forgetForm must name this
  // same home, or the refused entries would be kept.
  const home = sharedHome(sidsOf(usePageQuery()))
  useKeptEntries(
    reactive({ typedNote, typedMobile, chosen, extras, redPacketChoices, couponChoices, way, wantedInStore }),
    '',
    home,
  )

  const redPackets = computed(() => redPacketOffers(stores.value, redPacketChoices.value))
  const coupons = computed(() => couponOffers(stores.value, couponChoices.value))
  // Recomputed on the spot when a packet, voucher or extra is tapped, without a request. The
  // reductions are counted in cents and converted before they are subtracted from the price.
  const amounts = computed(() =>
    payable(preview.value?.order ?? {}, {
      ...service.value,
      surcharges: surcharges.surchargePrices.value,
      redPacket: fromCents(takenOff(redPackets.value)),
      coupon: fromCents(takenOff(coupons.value)),
    }),
  )

  const lacksSlots = computed(() => orderTypeModeSelectCn.value === RIDER_DELIVERY && !times.hasSlots.value)
  // Each way has its own needs: delivery an address, self-pickup a phone number, a rider free
  // slots. This is also part of the terms, so an order that becomes incomplete during the last
  // pricing isn't sent.
  const isComplete = computed(
    () =>
      orderTypeModeSelectCn.value !== '' &&
      times.time.value.day !== '' &&
      !(isDelivery.value && !addresses.delivery.value) &&
      !(isSelfPickup.value && !mobile.value) &&
      !lacksSlots.value,
  )

  // Common to pricing and submitting, so both describe the same order. zitiType is 1 only for
  // take-away from the store; eating in and delivery both send 2.
  const sharedFields = () => {
    const { fromzhitong, spellrice, spellrice_oid } = optionsData.value
    return {
      sids: sids.value,
      fromzhitong,
      spellrice,
      spellrice_oid,
      addressId: addresses.currentSelectAddressId.value,
      zitiType: !isDelivery.value && inStoreOrderTypeIndex.value === TAKE_AWAY_INDEX ? 1 : 2,
    }
  }
  // The tab's place decides order_type, so pickup can be asked for before any store has named its
  // ways: place 0 sends 1, place 1 sends 2.
  const previewRequest = () => ({
    ...sharedFields(),
    spellrice_id: optionsData.value.spellrice_id,
    order_type: orderTypeIndex.value === 0 ? 1 : 2,
  })
  // Later keys win over the spreads, so the ids from the answer replace the ones asked for. A
  // store with nothing chosen still sends an empty string: leaving it out would move the following
  // stores' vouchers to the wrong store.
  const submitRequest = (): OneTouchSubmitRequest => ({
    ...sharedFields(),
    ...packFields(null),
    // Vouchers and red packets stand at their store's place in the server's order.
    sids: stores.value.map(({ id }) => id),
    note: note.value,
    orderType: isDelivery.value ? 1 : 2,
    predictDayCn: times.time.value.day,
    predictIndex: times.predictIndex.value,
    memberChoice: surcharges.memberChoice(),
    mobile: plainNumber(mobile.value),
    coupons: coupons.value.map(options => chosenOf(options)?.id ?? ''),
    redpackets: redPackets.value.map(options => chosenOf(options)?.id ?? ''),
    max_delivery_fee_sid: answer.value?.max_delivery_fee_sid,
  })

  const { submit, refusal, isPricing, isLost, obstacle, priceOrder, retryPrice, giveUp, isAwaitingLogin } =
    usePricedOrder({
      kind: SEVERAL_STORES_ORDER,
      sids: () => sids.value,
      homes: () => [sharedHome(sids.value), ...sids.value.map(cartHome)],
      dishes: () => dishesOf(stores.value.flatMap(({ cart }) => cart.data)),
      price: priceStores,
      request: previewRequest,
      // visits is declared further down because it needs submit and isAwaitingLogin from here. The
      // arrow puts off reading it; naming visits.whenReady directly would throw during setup.
      whenReady: () => visits.whenReady(),
      onAnswer: applyPreview,
      mend: () => visits.leaveDeletedAddress(),
      // Compared as one string before and after the last pricing. If the price, address, time,
      // note or completeness differs, the user is asked to confirm again. Without delivery the
      // address part is just false, so another address doesn't count as a change.
      terms: () =>
        [
          amounts.value.paidPrice,
          isDelivery.value && addresses.delivery.value?.id,
          times.agreedTime(),
          note.value,
          isComplete.value,
        ].join(),
      takeLoss: times.takeLoss,
      forgetForm: () => forgetEntries(home),
      order: submitRequest,
    })
  const visits = useOrderVisits({
    addresses,
    submit: () => submit,
    price: getPageData,
    // A login that has expired leaves no answer behind, so waiting for one has to count as well.
    isDue: () => isAwaitingLogin() || answer.value !== null,
  })

  function getPageData() {
    // While an earlier submit may have become an order, a changed choice asks for no new price.
    if (!submit.mayExist()) priceOrder()
  }

  function applyPreview(received: OneTouchPreview, asked: ReturnType<typeof previewRequest>) {
    // Comes first: the ways, the preview and the times settled below are all computed from it.
    answer.value = received
    // The remembered place may lie beyond the store's tabs. With place 1 and a single way the name
    // is empty, so the first tab is taken.
    if (!orderTypeModeSelectCn.value) orderTypeIndex.value = 0
    addresses.settle(received.address)
    if (preview.value) times.settle(preview.value)
    // The first store may not sell the way that was asked for.
    const { order_type, zitiType } = previewRequest()
    // The answer can change what would be asked. Eating in is the default and sends 2; if the
    // store turns out to sell only take-away, the same request now sends 1, and the price just
    // received is for the wrong way.
    if (asked.order_type !== order_type || (!isDelivery.value && asked.zitiType !== zitiType)) priceOrder()
  }

  function pageLoad(query: CheckoutQuery & { sids?: string }) {
    // The ids and options are set before the visits start, since the requests read them.
    sids.value = sidsOf(query)
    optionsData.value = readEntry(query)
    const [first] = sids.value
    // Without a store id the user is told and the page is left; none of the steps below may run.
    if (!first) return void giveUp('缺少参数')
    if (optionsData.value.startsWithPickup) orderTypeIndex.value = 1
    addresses.start()
    submit.start()
    loadNotice(first)
    visits.reload()
  }

  function switchInStoreModeEvent(mode: number) {
    // A tap on the current mode, or on one the store doesn't offer, costs no request.
    if (mode === inStoreOrderTypeIndex.value || !inStoreModes.value.includes(mode)) return
    wantedInStore.value = mode
    getPageData()
  }

  function handleAddressClickEvent(index: number) {
    addresses.chooseDelivery(index)
    getPageData()
  }

  // Replaces only this store's entry and keeps the others. No pricing follows, since the amounts
  // recompute themselves.
  function chooseRedPacket(place: number, index: number) {
    const chosen = { [stores.value[place]?.id ?? 0]: tappedOf(redPackets.value[place]?.[index]) }
    redPacketChoices.value = { ...redPacketChoices.value, ...chosen }
  }

  function chooseCoupon(place: number, index: number) {
    const chosen = { [stores.value[place]?.id ?? 0]: tappedOf(coupons.value[place]?.[index]) }
    couponChoices.value = { ...couponChoices.value, ...chosen }
  }

  // False during a pricing, whereas submitOrder makes its own checks and doesn't read this.
  const isSubmitOrder = computed(
    () => answer.value !== null && isComplete.value && !isPricing.value && !submit.isShowSub.value,
  )

  // The first thing missing decides what the user is told. A phone number is checked for its form
  // only if the user typed it, not if it came with the answer. Where a time or a slot is missing,
  // the tap does nothing.
  function submitOrder() {
    if (isSelfPickup.value && !mobile.value) showConcat.value = true
    else if (orderTypeIndex.value === SECOND_MODE && typedMobile.value !== null && !isReachable(mobile.value))
      showToast({ title: '请输入正确的手机号' })
    else if (isDelivery.value && !addresses.delivery.value) showToast({ title: '请选择收货地址' })
    // A tap during the pricing counts: the submit prices anew, and orders only what was seen.
    else if (answer.value && isComplete.value) submit._submitOrder()
  }

  return {
    optionsData,
    stores,
    preview,
    note,
    mobile,
    showConcat,
    special_delivery_status,
    addresses,
    times,
    surcharges,
    orderTypeIndex,
    orderTypeModeData,
    isDelivery,
    isSelfPickup,
    inStoreModes,
    inStoreOrderTypeIndex,
    service,
    redPackets,
    coupons,
    amounts,
    lacksSlots,
    refusal,
    isPricing,
    isLost,
    obstacle,
    isSubmitOrder,
    submit,
    pageLoad,
    getPageData,
    retryPrice,
    orderTypeSwitchChangeEvent: getPageData,
    switchInStoreModeEvent,
    openAddresses: visits.openAddresses,
    handleAddressClickEvent,
    chooseRedPacket,
    chooseCoupon,
    submitOrder,
  }
}

/** As the screen binds it: refs unwrapped */
export type SeveralStores = Reactive<ReturnType<typeof useSeveralStores>>
