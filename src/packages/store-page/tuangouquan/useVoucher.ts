/*
 * Sells one voucher in either of two ways: as an order paid on the spot, or through the store's
 * cart and checkout. Both begin in start, which asks for a login, remembers the way and, if the
 * goods have specs, opens the chooser and loads them; the chooser's button then goes on with the
 * remembered way. The cart way first makes the voucher the cart's sole content, asking the user if
 * other dishes would be lost.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { getTuangouquanOrderAddApi, type VoucherPurchase } from '@/api/order/create'
import { getGoodSpecInfoApi, getGoodsDetailsApi } from '@/api/store/good'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { clearCart } from '@/common/cart/changes'
import type { StoreCartLine } from '@/common/cart/types'
import { useStoreCart } from '@/common/cart/useStoreCart'
import {
  createSpecChoice,
  hasSpecs,
  type SpecChoice,
  specOptionId,
  summarizeChoice,
} from '@/common/goods/spec-choice'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { usePageQuery } from '@/platform/page-hooks'
import { requireLogin } from '@/utils/login-page'
import { ApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'

const QUESTION = '使用该券需要先清空购物车里在本店选好的其他商品，确定清空吗？'

const AWAITED = '支付结果确认后，代金券将自动到账，请稍后查看'

/** Kept for later as a voucher of the user's, or spent at once in an order at the store */
type Way = 'createOrder' | 'addCart'

/** A group-buy voucher and the two ways to buy it. */
export function useVoucher() {
  const { sid = '', id = '' } = usePageQuery()
  const own = useOwnPage()
  const num = 1

  const page = usePageData(() => getGoodsDetailsApi({ sid, id }), {
    log: '[tuangouquan]获取代金券失败',
    onlyOnce: true,
  })
  const goods = computed(() => page.data.value?.goodsDetail)
  const store = computed(() => page.data.value?.store)
  // The page's own sid serves until the store has loaded.
  const storeId = computed(() => store.value?.id ?? sid)

  const isChoosing = ref(false)
  /** Null while it loads. */
  const choice = shallowRef<SpecChoice | null>(null)
  const summary = computed(() => choice.value && summarizeChoice(choice.value, goods.value?.price))
  /** What the footer shows is what the order says. */
  const finalPrice = computed(() => summary.value?.specPrice ?? goods.value?.price ?? 0)
  // Set by start and read by buy, since the chooser may stand between the two.
  let modAction: Way = 'createOrder'

  const { run: loadSpecs } = useGuardedAction(
    async () => {
      try {
        choice.value = createSpecChoice(
          await getGoodSpecInfoApi({ sid: storeId.value, goodsId: goods.value?.id ?? id }),
        )
      } catch (error) {
        // Without specs there is nothing to choose, and an open chooser would stay in its loading
        // state.
        isChoosing.value = false
        throw error
      }
    },
    { log: '[productSpecOperation]获取商品规格信息失败' },
  )

  const showVouchers = () => own.replace('/plugin-page/ticket/index?index=1')
  const purchase = useBillPayment({
    orderType: 'tuangouquan',
    create: (order: VoucherPurchase) => getTuangouquanOrderAddApi(order).map(({ order_id }) => order_id),
    dialog: true,
    item: ({ id: voucher }) => voucher,
    async paid(_, isSure) {
      // The user is told that the payment still awaits confirmation before the voucher list
      // replaces this page, as the new voucher may not be in it yet.
      if (!isSure) await own.ask({ title: '代金券待支付确认', content: AWAITED })
      showVouchers()
    },
    show: showVouchers,
  })
  const createOrder = () => purchase.pay({ sid, id, num, finalPrice: finalPrice.value })

  const cart = useStoreCart(reactive({ sid: storeId }), () => {})

  /** The checkout takes the whole cart: other dishes go only if the user says so, and the store sells the voucher. */
  async function replaceCart(goodsId: Id) {
    // Used twice below: once to try whether the store sells the voucher, once to fill the cleared
    // cart. Goods without specs go in with option 0.
    const add = () =>
      addGoodToCartApi({
        sid: storeId.value,
        goodsId,
        optionId: choice.value ? specOptionId(choice.value) : 0,
        sign: '+',
        tableId: '',
        num,
      })
    await cart.updateShoppingCartData()
    // A cart that failed to load could pass for an empty one, and its dishes would be cleared
    // without a question.
    if (cart.obstacle.value) throw new ApiError({ code: 0, msg: '购物车加载失败，请重试', answered: false })
    const lines = cart.shoppingCartData.data
    const isVoucher = ({ goodId }: StoreCartLine) => goodId === goodsId
    // True for an empty cart as well, so the question comes up only when something else is in it.
    if (!lines.every(isVoucher)) {
      const answer = own.ask({ title: '提示', content: QUESTION, showCancel: true, confirmText: '清空' })
      if (!(await answer)) return false
      // The trial comes before the clearing: if the store refuses the voucher, the error leaves
      // here and the dishes stay. A voucher already in the cart needs no trial.
      if (!lines.some(isVoucher)) await add()
    }
    // Clearing also drops the trial portion or an earlier one, so the cart ends with exactly one
    // voucher and not two.
    await clearCart({ sid: storeId.value }, lines)
    await add()
    return true
  }

  const { run: addCart, pending: isAdding } = useGuardedAction(
    async () => {
      // False means the user kept the cart, so the checkout stays closed.
      if (!goods.value || !(await replaceCart(goods.value.id))) return
      own.open(
        pageUrl('/order-page/submit-order/index', {
          sid: storeId.value,
          use_tuangouquan_place_order_at_once_id: goods.value.id,
          num,
        }),
      )
    },
    { log: '[addGoodToCartApi]添加到购物车失败' },
  )

  const buy = () => (modAction === 'addCart' ? addCart() : createOrder())

  function start(way: Way) {
    if (!requireLogin()) return
    modAction = way
    if (!goods.value || !hasSpecs(goods.value)) return void buy()
    // Empties the chooser of an earlier choice, so its button does nothing until the new specs are
    // in.
    choice.value = null
    isChoosing.value = true
    loadSpecs()
  }

  /** What the chooser's button does. */
  function handleMultiSpecAddEvent() {
    if (choice.value) buy()
  }

  return {
    page,
    goods,
    num,
    finalPrice,
    purchase,
    isBuying: computed(() => purchase.pending.value || isAdding.value),
    isChoosing,
    choice,
    summary,
    order_add: () => start('createOrder'),
    order_buy: () => start('addCart'),
    handleMultiSpecAddEvent,
  }
}
