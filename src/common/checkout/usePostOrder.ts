/*
 * Prices and submits an order of goods sent by post, on top of the shared priced order. Opening it
 * starts loading the group chain's settings if the entry names one, resets the submit and asks for
 * a price; the answer is held until both settings and addresses are in. The settings then decide
 * whether an address or a note is required and where the user goes after paying.
 */
import { computed, type Ref, shallowRef } from 'vue'
import {
  getJieLongConfigApi,
  getOrderPreInfoApi,
  type JieLongConfig,
  type MallOrderPreview,
} from '@/api/order/mall'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { showToast } from '@/utils/toast'
import { type CheckoutEntry, homeOf } from './entry'
import { POST_ORDER } from './order-kinds'
import { typedOr } from './typed-or'
import { usePricedOrder } from './usePricedOrder'

/** Goods that come by post: mall goods, and those of a group chain. */
export function usePostOrder({
  entry,
  typedNote,
  addressId,
  whenReady,
  mend,
  forgetForm,
  isClosed,
}: {
  entry: Ref<CheckoutEntry>
  typedNote: Ref<string | null>
  addressId: Ref<Id>
  /** The addresses are here. */
  whenReady: () => Promise<unknown>
  mend: () => Promise<boolean>
  forgetForm: () => void
  isClosed: () => boolean
}) {
  const orderInfo = shallowRef<MallOrderPreview | null>(null)
  const jielong = shallowRef<JieLongConfig | null>(null)
  // Already resolved, so an entry without a group chain does not hold up the price.
  let jielongLoaded: Promise<unknown> = Promise.resolve()

  const note = typedOr(typedNote, () => orderInfo.value?.note)
  // An address is required until the settings say 0: null settings give undefined, which is not 0.
  const needsAddress = computed(() => jielong.value?.is_address !== 0)
  const order = () => ({
    address_id: addressId.value,
    jielong_id: entry.value.jielong_id,
    sid: entry.value.sid,
    remark: note.value,
  })

  const { submit, isPricing, isLost, obstacle, priceOrder, retryPrice } = usePricedOrder({
    kind: POST_ORDER,
    sids: () => [entry.value.sid],
    homes: () => [homeOf(entry.value)],
    dishes: () =>
      orderInfo.value?.goods_list.map(({ goods_title, goods_sku_text, goods_num }) => [
        goods_title,
        goods_sku_text,
        goods_num,
      ]),
    price: getOrderPreInfoApi,
    request: () => {
      // The remark is left out of the pricing request; it goes out with the order itself.
      const { remark, ...asked } = order()
      return asked
    },
    whenReady: () => Promise.all([jielongLoaded, whenReady()]),
    onAnswer([answer]) {
      // An empty answer becomes null, which keeps isReady false.
      orderInfo.value = answer ?? null
    },
    mend,
    forgetForm,
    isClosed,
    // Sums up what the user agrees to as one string, so a change of total, address or note makes
    // it differ.
    terms: () => [orderInfo.value?.total_price, addressId.value, note.value].join(),
    order,
    // Empty without settings or a link, and the submit then falls back to the order's own page.
    paidUrl: () => jielong.value?.url ?? '',
  })

  async function loadJielong(id: number) {
    jielong.value = await getJieLongConfigApi(id)
  }

  /** The user has chosen to have the goods sent. */
  function open() {
    const { jielong_id } = entry.value
    // Set before priceOrder, whose wait has to find this promise and not the resolved one.
    if (jielong_id)
      jielongLoaded = aside(loadJielong(jielong_id), undefined, '[submit-order]获取接龙设置失败')
    submit.start()
    priceOrder()
  }

  const isReady = computed(
    () =>
      orderInfo.value !== null &&
      (!needsAddress.value || Boolean(addressId.value)) &&
      !isPricing.value &&
      !submit.isShowSub.value,
  )

  function submitOrder() {
    // Checked before readiness, so a missing note is reported even while a price is pending. A tap
    // that comes too early for any other reason is ignored without a message.
    if (jielong.value?.is_buyer_message === 1 && !note.value) showToast({ title: '请输入买家留言' })
    else if (isReady.value) submit._submitOrder()
  }

  return {
    orderInfo,
    jielong,
    note,
    needsAddress,
    submit,
    isPricing,
    isLost,
    obstacle,
    isReady,
    open,
    priceOrder,
    retryPrice,
    submitOrder,
  }
}
