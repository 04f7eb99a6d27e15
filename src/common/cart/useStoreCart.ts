import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { getStoreShoppingCartDataApi, type SharedStoreCart, type StoreCart } from '@/api/store'
import type { Amount } from '@/api/wire'
import { appEvents } from '@/common/events'
import { toCents } from '@/common/money'
import { type ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { noteSeenCart } from './changes'
import { toStoreCartLines } from './lines'
import { type CartTotals, countCart, countLines, countTabCart } from './rules'
import type { StoreCartGroup, StoreCartProps } from './store-cart-props'
import type { Cart, StoreCartLine } from './types'
import { untilSent, usePendingSteps } from './usePendingSteps'

/** The user's cart at one store, and with `multiple_cart` those at the other stores as well. */
export function useStoreCart(props: StoreCartProps, onLoaded: (cartId?: number) => void) {
  const shoppingCartData = reactive({
    boxPrice: 0 as Amount,
    price: 0,
    discount_by_num_id: 0,
    discount_by_num_price: 0,
    encrypted_data: '',
    data: [] as StoreCartLine[],
  })
  const multipleShoppingCartData = ref<StoreCartGroup[]>([])
  const multiple_cart_delivery_price = ref<Amount>(0)
  const is_loaded = ref(false)
  /** Why the newest load failed; what is shown is older than the server's cart. */
  const error = shallowRef<ApiError | null>(null)
  let asked = 0
  let taken = 0

  const checkedGroups = computed(() => multipleShoppingCartData.value.filter(({ checked }) => checked))
  const isOurs = ({ sid, tableId }: Cart) =>
    String(sid) === String(props.sid) && String(tableId || '') === String(props.tableId || '')
  const { steps, num, cents } = usePendingSteps({
    isOurs,
    onAnswer: updateShoppingCartData,
  })

  function takeCart(cart: StoreCart) {
    // A cart that is worth something and names no lines is only priced anew.
    const data = toCents(cart.price) ? shoppingCartData.data : []
    Object.assign(shoppingCartData, {
      boxPrice: cart.box_price ?? shoppingCartData.boxPrice,
      price: Number(cart.price),
      discount_by_num_id: cart.discount_by_num_id ?? 0,
      discount_by_num_price: Number(cart.discount_by_num_price),
      encrypted_data: cart.encrypted_data || '',
      data: cart.data ? toStoreCartLines(cart) : data,
    })
  }

  function takeSharedCarts(carts: SharedStoreCart[]) {
    multipleShoppingCartData.value = carts.map(cart => ({
      sid: cart.sid,
      store_title: cart.store_title,
      boxPrice: cart.box_price ?? 0,
      checked: true,
      data: toStoreCartLines(cart),
    }))
    multiple_cart_delivery_price.value = carts.at(-1)?.delivery_price ?? 0
    const own = carts.find(({ sid }) => String(sid) === String(props.sid))
    if (own) takeCart(own)
    else shoppingCartData.data = []
  }

  async function updateShoppingCartData() {
    const { sid, tableId, encrypted_data, is_takeout } = props
    if (!sid) return
    const load = ++asked
    error.value = null
    const known = steps.value.filter(({ state }) => state === 'sent')
    try {
      const { cart } = await getStoreShoppingCartDataApi({ sid, tableId, encrypted_data, is_takeout })
      // An answer that a tap has overtaken may or may not hold it; the end of that tap brings another.
      const isOvertaken = steps.value.some(step => !known.includes(step))
      if (load < taken || sid !== props.sid || isOvertaken) return
      taken = load
      if (!Array.isArray(cart)) takeCart(cart)
      else takeSharedCarts(cart)
      noteSeenCart({ sid, tableId }, shoppingCartData.data)
      steps.value = []
      is_loaded.value = true
      onLoaded(Array.isArray(cart) ? undefined : cart.id)
    } catch (reason) {
      console.error('[shoppingCart]获取店铺购物车数据失败', reason)
      if (load === asked) error.value = toApiError(reason)
    }
  }

  const stop = appEvents.on('cartChanged', cart => {
    if (isOurs(cart)) updateShoppingCartData()
  })
  onScopeDispose(stop)
  // Something that was under way when the user came to the store has changed the cart.
  onScopeDispose(appEvents.on('refresh_store', updateShoppingCartData))

  /** The cart could not be loaded, or wants a login. */
  const obstacle = computed(() => error.value && (isLoginExpired(error.value) ? 'login' : 'failed'))

  /** Waits for the taps that are under way; true when the cart is here as the server has it. */
  async function settle() {
    if (steps.value.length || error.value) {
      await untilSent()
      await updateShoppingCartData()
    }
    return !error.value
  }

  function countLoaded(): CartTotals {
    if (props.multiple_cart)
      return { ...countLines(checkedGroups.value.flatMap(({ data }) => data)), voucher: 0 }
    return (props.inTab ? countTabCart : countCart)(shoppingCartData.data, shoppingCartData)
  }
  const totals = computed<CartTotals>(() => {
    const loaded = countLoaded()
    return {
      num: Math.max(0, loaded.num + num.value),
      total: Math.max(0, loaded.total + cents.value),
      old: Math.max(0, loaded.old + cents.value),
      voucher: loaded.voucher,
    }
  })

  return {
    shoppingCartData,
    multipleShoppingCartData,
    checkedGroups,
    multiple_cart_delivery_price,
    is_loaded,
    obstacle,
    totals,
    updateShoppingCartData,
    settle,
  }
}
