import { computed, ref, shallowRef, watch } from 'vue'
import { getMaterialApi, initMaterialApi } from '@/api/store/good'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { amountOf, changeCart, readAmounts } from '@/common/cart/changes'
import { tableCheckout } from '@/common/cart/useTableBatches'
import { appEvents } from '@/common/events'
import { splitComboGroups } from '@/common/goods/combo'
import { hasSpecs, lacksMaterials, specOptionId } from '@/common/goods/spec-choice'
import { isResting } from '@/common/store/open-state'
import type { PageQuery } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { requireLogin } from '@/utils/login-page'
import { ApiError, toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showLoading, showModal, showToast } from '@/utils/toast'
import type { useGoods } from './useGoods'

const MOST = 99

interface CartTarget {
  sid: Id
  tableId?: Id
  goodsId: Id
  optionId: string
}

const explain = (error: unknown) => tellFailure(error, '[goodsDetail]添加到购物车失败')

/** From the goods to the cart, or straight to checkout: the table's, for whoever sits at one. */
export function useGoodsCart(
  { id = '', table_id, personNum }: PageQuery,
  { goods, store, storeId, sale, isOnSale, loadChoice }: ReturnType<typeof useGoods>,
) {
  const own = useOwnPage()
  const chooseCount = ref(1)
  /** What the cart holds of the goods, by choice */
  const amounts = shallowRef(new Map<string, number>())
  const number = computed(() => [...amounts.value.values()].reduce((sum, num) => sum + num, 0))
  /** What this page has put into the cart, by choice: at a table the rest may be for others. */
  const added = new Map<string, number>()
  /** What the cart held before a try that failed, by choice: the next one counts from there. */
  const tried = new Map<string, number>()
  const isShowSkuSelectBox = ref(false)
  const showNewSpecifications = ref(false)
  const combo = shallowRef<ReturnType<typeof splitComboGroups>>()
  const isCombo = computed(() => goods.value?.is_api === 1)

  watch(isShowSkuSelectBox, isOpen => {
    if (!isOpen) chooseCount.value = 1
  })

  function changeCount(step: 1 | -1) {
    chooseCount.value = Math.min(MOST, Math.max(1, chooseCount.value + step))
  }

  async function getNumber() {
    if (!isLoggedIn() || !storeId.value) return
    try {
      amounts.value = await readAmounts({ sid: storeId.value, tableId: table_id }, id)
    } catch (error) {
      console.error('[goodsDetail]获取购物车数量失败', error)
    }
  }

  watch(storeId, getNumber)

  async function openSku() {
    if (!isCombo.value) {
      isShowSkuSelectBox.value = true
      return loadChoice().catch(explain)
    }
    const endLoading = showLoading({ mask: true })
    try {
      const { data } = await initMaterialApi({ sid: storeId.value, goods_id: id })
      if (!data) throw new ApiError({ code: 0, msg: '获取商品规格信息失败' })
      combo.value = splitComboGroups(await getMaterialApi({ goods_id: id }))
      showNewSpecifications.value = true
    } catch (error) {
      explain(error)
    } finally {
      endLoading()
    }
  }

  function navSubmitOrderPage() {
    if (!own.isInFront()) return
    if (store.value && isResting(store.value)) return void showToast({ title: '店铺休息中...' })
    if (table_id) return own.replace(tableCheckout({ sid: storeId.value, table_id, personNum }))
    const type = isOnSale.value ? 'seckill' : undefined
    own.replace(pageUrl('/order-page/submit-order/index', { sid: store.value?.id, type }))
  }

  /**
   * Who buys now has the shown amount of the shown choice in the cart. The cart tells what it lacks: the dish may
   * have been put in or taken out elsewhere.
   */
  async function addMissing(line: CartTarget) {
    const held = amountOf(await readAmounts(line, id), line.optionId)
    if (table_id) return addNew(line, chooseCount.value - Math.min(held, added.get(line.optionId) ?? 0))
    // A portion that an earlier try has taken out comes back.
    const before = Math.max(held, tried.get(line.optionId) ?? 0)
    const num = Math.max(chooseCount.value, before) - held
    if (num > 0) {
      await changeCart({ ...line, ...sale.value, sign: '+', num }, held)
      return void tried.delete(line.optionId)
    }
    if (!isOnSale.value) return
    tried.set(line.optionId, held)
    // It may lie there at its usual price: only what is added under a sale gets the sale's.
    await changeCart({ ...line, ...sale.value, sign: '-', num: 1 }, held)
    try {
      await changeCart({ ...line, ...sale.value, sign: '+', num: 1 }, held - 1)
    } catch (error) {
      // The sale may have ended: the dish itself stays chosen.
      if (toApiError(error).answered) await changeCart({ ...line, sign: '+', num: 1 }, held - 1)
      throw error
    }
    tried.delete(line.optionId)
  }

  async function addNew(line: CartTarget, num: number) {
    if (num <= 0) return
    const { optionId } = line
    const seen = tried.get(optionId) ?? amountOf(amounts.value, optionId)
    tried.set(optionId, seen)
    await changeCart({ ...line, ...sale.value, sign: '+', num }, seen)
    tried.delete(optionId)
    added.set(optionId, (added.get(optionId) ?? 0) + num)
  }

  async function addToCart(buysNow: boolean): Promise<boolean> {
    const endLoading = showLoading({ mask: true })
    try {
      const choice = await loadChoice()
      if (lacksMaterials(choice)) {
        showToast({ title: `加料最少选择${choice.material_least_limit}个` })
        return false
      }
      const optionId = specOptionId(choice)
      const line = { sid: storeId.value, tableId: table_id, goodsId: id, optionId }
      await (buysNow ? addMissing(line) : addNew(line, chooseCount.value))
      if (!own.isInFront()) appEvents.emit('refresh_store')
      return true
    } catch (error) {
      explain(error)
      return false
    } finally {
      endLoading()
    }
  }

  const { run: addGoodsList } = useGuardedAction(async (buysNow: boolean) => {
    if (store.value?.is_rest === 1) return void showModal({ title: '提示', content: '店铺休息中！' })
    const needsChoice = isCombo.value || (goods.value !== undefined && hasSpecs(goods.value))
    if (needsChoice && !isShowSkuSelectBox.value) return void openSku()
    if (!requireLogin() || !(await addToCart(buysNow))) return
    if (buysNow) return navSubmitOrderPage()
    // The sheet covers the count on the buttons.
    if (isShowSkuSelectBox.value) showToast({ title: '加入购物车成功' })
    await getNumber()
  })

  function closePup() {
    showNewSpecifications.value = false
    getNumber()
  }

  return {
    chooseCount,
    changeCount,
    number,
    isShowSkuSelectBox,
    showNewSpecifications,
    combo,
    getNumber,
    openSku,
    addGoodsList,
    closePup,
  }
}
