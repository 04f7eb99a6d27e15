import { ref } from 'vue'
import { getShoppingCartCountApi } from '@/api/cart'
import { isLoggedIn } from '@/utils/auth'

/** Goods in all carts of the user; a guest has none. */
export function useCartCount() {
  const cartCount = ref(0)

  async function loadCartCount() {
    try {
      cartCount.value = isLoggedIn() ? ((await getShoppingCartCountApi()).cartTotal ?? 0) : 0
    } catch (error) {
      cartCount.value = 0
      console.error('[home-page]获取购物车商品数量失败', error)
    }
  }

  return { cartCount, loadCartCount }
}
