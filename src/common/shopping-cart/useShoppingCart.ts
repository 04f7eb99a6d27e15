import { computed, ref, shallowRef, watch } from 'vue'
import { getShoppingCartListApi, type UnpaidOrder } from '@/api/cart'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useOwnPage } from '@/base/useOwnPage'
import { usePagedList } from '@/base/usePagedList'
import { clearCart } from '@/common/cart/changes'
import { isSending, untilSent } from '@/common/cart/usePendingSteps'
import { isLoginExpired } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { type StoreGroup, toStoreGroup, totalsOf } from './store-carts'

/** The user's carts at all stores: to change, to order from one, or to settle several together. */
export function useShoppingCart() {
  const own = useOwnPage()
  const isShowOneTouch = ref(false)
  const lastOrderInfo = shallowRef<UnpaidOrder | null>(null)
  const checkedIds = ref<number[]>([])

  const list = usePagedList({
    key: ({ id }: StoreGroup) => id,
    async load(page, psize) {
      const { cartsInfo, onetouch, lastOrderInfo: unpaid } = await getShoppingCartListApi({ page, psize })
      if (onetouch?.status) isShowOneTouch.value = true
      lastOrderInfo.value = unpaid ?? null
      return cartsInfo.map(toStoreGroup)
    },
  })
  const { items: cartData, error, loaded, refresh } = list
  useLoadOnShow(() => {
    // The carts that come now lack what is still on its way from a store.
    if (isSending()) untilSent().then(refresh)
    return refresh()
  })
  // What is shown stays; the list's end offers another try.
  watch(error, failure => {
    if (failure && loaded.value && !failure.told && !isLoginExpired(failure))
      showToast({ title: failure.msg })
  })

  const openGroups = computed(() => cartData.value.filter(({ isOpen }) => isOpen))
  const isChecked = ({ id }: StoreGroup) => checkedIds.value.includes(id)
  /** A store that has closed or was emptied since is no longer chosen. */
  const checkedGroups = computed(() => openGroups.value.filter(isChecked))
  const allStatus = computed(
    () => openGroups.value.length > 0 && checkedGroups.value.length === openGroups.value.length,
  )
  const totals = computed(() => totalsOf(checkedGroups.value))

  function checkedChange(group: StoreGroup) {
    const others = checkedIds.value.filter(id => id !== group.id)
    checkedIds.value = isChecked(group) ? others : [...others, group.id]
  }

  function selectAll() {
    checkedIds.value = allStatus.value ? [] : openGroups.value.map(({ id }) => id)
  }

  const { run: clearStore } = useGuardedAction(
    async (sid: number) => {
      try {
        await clearCart({ sid }, [])
        showToast({ title: '删除商品成功' })
      } finally {
        // Without an answer it may be gone, too.
        refresh()
      }
    },
    { log: '[cart]删除商品失败', failure: '删除商品失败' },
  )
  async function deleteStoreShoppingCart(sid: number) {
    if (await showModal({ content: '确认删除吗?', showCancel: true })) clearStore(sid)
  }

  /** What was just tapped is in the carts before they are priced. */
  const { run: openCheckout } = useGuardedAction(async (url: string) => {
    await untilSent()
    if (own.isInFront()) own.replace(url)
  })

  function navSubmitOrderPage({ id, isOpen }: StoreGroup) {
    if (isOpen) openCheckout(pageUrl('/order-page/submit-order/index', { sid: id }))
    else showToast({ title: '店铺休息中...' })
  }

  function handleAllSettlement() {
    const sids = checkedGroups.value.map(({ id }) => id).join(',')
    if (sids) openCheckout(pageUrl('/order-page/one-touch-submit-order/index', { sids }))
  }

  const { run: addAgain } = useGuardedAction(
    async ({ options }: UnpaidOrder) => {
      try {
        for (const { sid, goods_id, option_id, num } of options)
          await addGoodToCartApi({ sid, goodsId: goods_id, optionId: option_id, sign: '+', num })
        showToast({ title: '加购成功' })
      } finally {
        // Also what was added before a failure is in the carts.
        refresh()
      }
    },
    { log: '[cart]重新加购失败', loading: '加载中' },
  )
  async function handleReBuy(order: UnpaidOrder) {
    if (await showModal({ title: '提示', content: '确定重新加购吗？', showCancel: true })) addAgain(order)
  }

  return {
    list,
    cartData,
    isShowOneTouch,
    lastOrderInfo,
    checkedGroups,
    allStatus,
    totals,
    refresh,
    checkedChange,
    selectAll,
    deleteStoreShoppingCart,
    navSubmitOrderPage,
    handleAllSettlement,
    handleReBuy,
  }
}
