import { computed, reactive } from 'vue'
import { getOrderJielongDetailApi, type JielongActivity, type JielongGoods } from '@/api/jielong'
import type { Id } from '@/api/wire'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { forgetEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { clearCart as emptyCart, takeOut } from '@/common/cart/changes'
import { countCart } from '@/common/cart/rules'
import { useStoreCart } from '@/common/cart/useStoreCart'
import { cartHome } from '@/common/checkout/entry'
import { fromCents } from '@/common/money'
import { secondsLeft } from '@/common/promotions/chain'
import { isLoggedIn } from '@/utils/auth'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

const QUESTION = '参加接龙需要先清空购物车里在本店选好的其他商品，确定清空吗？'

/** A group chain and the cart at its store. */
export function useOrderChain(id: string) {
  const own = useOwnPage()
  const store = reactive<{ sid: Id }>({ sid: '' })
  const cart = useStoreCart(store, () => {})
  const lines = computed(() => cart.shoppingCartData.data)
  const { parts, start } = useCountdown(() => chain.load())

  const chain = usePageData(
    async (): Promise<JielongActivity> => {
      const { data } = await getOrderJielongDetailApi({ id })
      start(Date.now() + (secondsLeft(data) ?? 0) * 1000)
      store.sid = data.sid
      // The goods show without the cart.
      cart.updateShoppingCartData()
      return data
    },
    { log: '[jielong]获取接龙活动失败' },
  )

  const goodsOf = (goodId: Id) => chain.data.value?.goods.find(goods => goods.id === goodId)
  const cartNum = ({ id }: JielongGoods) =>
    lines.value.filter(({ goodId }) => goodId === id).reduce((sum, { num }) => sum + num, 0)

  const others = computed(() => lines.value.filter(({ goodId }) => !goodsOf(goodId)))
  const rest = computed(() =>
    countCart(others.value, { price: 0, discount_by_num_id: 0, encrypted_data: '' }),
  )
  /** Of what belongs to the chain, taps under way included */
  const num = computed(() => cart.totals.value.num - rest.value.num)
  const price = computed(() =>
    cart.is_loaded.value || !isLoggedIn() ? fromCents(cart.totals.value.total - rest.value.total) : undefined,
  )

  const { run: clearCart } = useGuardedAction(
    async () => {
      await emptyCart(store, lines.value)
      await cart.updateShoppingCartData()
    },
    { log: '[jielong]清空购物车失败' },
  )

  /** The checkout takes the whole cart: only the user takes other dishes out of it. */
  async function takeOutOthers() {
    if (!others.value.length) return true
    if (!(await own.ask({ title: '提示', content: QUESTION, showCancel: true, confirmText: '清空' })))
      return false
    await takeOut(store, others.value)
    forgetEntries(cartHome(store.sid))
    await cart.updateShoppingCartData()
    return !others.value.length
  }

  const { run: submit, pending } = useGuardedAction(
    async () => {
      if (!(await cart.settle())) return void showToast({ title: '购物车加载失败，请重试' })
      if (num.value <= 0) return void showToast({ title: '请先购买商品' })
      if (!(await takeOutOthers())) return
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
    isCartLoaded: cart.is_loaded,
    goodsOf,
    cartNum,
    reloadCart: cart.updateShoppingCartData,
    clearCart,
    submit,
  }
}
