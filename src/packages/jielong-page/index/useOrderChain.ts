import { computed, reactive, ref } from 'vue'
import { getOrderJielongDetailApi, type JielongActivity, type JielongGoods } from '@/api/jielong'
import { clearStoreShoppingCartApi } from '@/api/store/shopping-cart'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import type { StoreCartLine } from '@/common/cart/types'
import { useStoreCart } from '@/common/cart/useStoreCart'
import { centsText } from '@/common/money'
import { secondsLeft } from '@/common/promotions/chain'
import { isLoggedIn } from '@/utils/auth'
import { ApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

const QUESTION = '参加接龙需要先清空购物车里在本店选好的其他商品，确定清空吗？'

/** A group chain and the cart at its store. The checkout takes the whole cart, so nothing else may lie in it. */
export function useOrderChain(id: string) {
  const own = useOwnPage()
  const store = reactive<{ sid: Id }>({ sid: '' })
  const cart = useStoreCart(store, () => {})
  const lines = computed(() => cart.shoppingCartData.data)
  const { parts, start } = useCountdown(() => chain.load())

  /** Anybody can send a link here: only the user takes other dishes out of the cart. */
  async function emptyCart({ sid, goods }: JielongActivity) {
    store.sid = sid
    await cart.updateShoppingCartData()
    if (cart.obstacle.value) throw new ApiError({ code: 0, msg: '购物车加载失败，请重试', answered: false })
    const isOfChain = ({ goodId }: StoreCartLine) => goods.some(({ id }) => id === goodId)
    if (lines.value.every(isOfChain)) return
    const agrees = await own.ask({ title: '提示', content: QUESTION, showCancel: true, confirmText: '清空' })
    if (agrees) {
      await clearStoreShoppingCartApi({ sid })
      return cart.updateShoppingCartData()
    }
    own.close()
    throw new ApiError({ code: 0, msg: '购物车未清空', told: true })
  }

  /** Nothing else lies in the cart. Until then nothing is added or ordered, or it would go with the rest. */
  const isCartReady = ref(false)
  let isPreparing = false
  async function prepareCart(activity: JielongActivity) {
    if (isPreparing) return
    isPreparing = true
    try {
      await emptyCart(activity)
      isCartReady.value = true
    } catch (error) {
      tellFailure(error, '[jielong]准备购物车失败')
    } finally {
      isPreparing = false
    }
  }

  /** Answers a tap that comes before the cart is ready, and tries the cart again. A guest is led to the login. */
  function holdsBack() {
    if (isCartReady.value || !isLoggedIn()) return false
    showToast({ title: '正在获取购物车，请稍候再试' })
    if (chain.data.value) prepareCart(chain.data.value)
    return true
  }

  const chain = usePageData(
    async (): Promise<JielongActivity> => {
      const { data } = await getOrderJielongDetailApi({ id })
      start(Date.now() + (secondsLeft(data) ?? 0) * 1000)
      store.sid = data.sid
      // The goods show without the cart.
      if (isCartReady.value || !isLoggedIn()) cart.updateShoppingCartData()
      else prepareCart(data)
      return data
    },
    { log: '[jielong]获取接龙活动失败' },
  )

  const goodsOf = (goodId: Id) => chain.data.value?.goods.find(goods => goods.id === goodId)
  const cartNum = ({ id }: JielongGoods) =>
    lines.value.filter(({ goodId }) => goodId === id).reduce((sum, { num }) => sum + num, 0)

  /** Pieces that belong to the chain, taps under way included */
  const num = computed(() =>
    lines.value
      .filter(({ goodId }) => !goodsOf(goodId))
      .reduce((rest, line) => rest - line.num, cart.totals.value.num),
  )
  const price = computed(() =>
    isCartReady.value || !isLoggedIn() ? centsText(cart.totals.value.total) : undefined,
  )

  const { run: clearCart } = useGuardedAction(
    async () => {
      await clearStoreShoppingCartApi({ sid: store.sid })
      await cart.updateShoppingCartData()
    },
    { log: '[jielong]清空购物车失败' },
  )

  const { run: submit, pending } = useGuardedAction(
    async () => {
      if (holdsBack()) return
      if (!(await cart.settle())) return void showToast({ title: '购物车加载失败，请重试' })
      if (num.value <= 0) return void showToast({ title: '请先购买商品' })
      // The user who has gone on comes back to the chain.
      if (!own.isInFront()) return
      own.replace(pageUrl('/order-page/submit-order/index', { sid: store.sid, jielong_id: id }))
    },
    { log: '[jielong]参与下单失败' },
  )

  return {
    chain,
    parts,
    lines,
    num,
    price,
    pending,
    isCartReady,
    holdsBack,
    goodsOf,
    cartNum,
    reloadCart: cart.updateShoppingCartData,
    clearCart,
    submit,
  }
}
