/*
 * Puts the chosen goods into the cart and, for who buys at once, goes on to checkout. A tap on
 * goods with specs first opens a sheet; the next one loads the choice, builds the cart line and
 * either adds the count shown or only brings the cart up to it. `added` and `tried` live as long
 * as the page, while `boughtAtSale` is shared with the cart code and outlasts it. The amounts are
 * read again after a plain add.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { getMaterialApi, initMaterialApi } from '@/api/store/good'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { amountOf, boughtAtSale, cartKey, changeCart, readAmounts, readLine } from '@/common/cart/changes'
import { countAtPrice } from '@/common/cart/lines'
import { tableCheckout } from '@/common/cart/useTableBatches'
import { appEvents } from '@/common/events'
import { splitComboGroups } from '@/common/goods/combo'
import { hasSpecs, type SpecChoice, specOptionId, summarizeChoice } from '@/common/goods/spec-choice'
import { isResting } from '@/common/store/open-state'
import type { PageQuery } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { requireLogin } from '@/utils/login-page'
import { ApiError } from '@/utils/request'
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

/** On this page goods without options have a blank where others have "0". */
const ownOptionId = (choice: SpecChoice) =>
  choice.options.length ? specOptionId(choice) : specOptionId(choice).replace(/^0?/, ' ')

const explain = (error: unknown) => tellFailure(error, '[goodsDetail]添加到购物车失败')

/** From the goods to the cart, or straight to checkout: the table's, for whoever sits at one. */
export function useGoodsCart(
  { id = '', table_id, personNum }: PageQuery,
  { goods, store, storeId, sale, isOnSale, price, loadChoice }: ReturnType<typeof useGoods>,
) {
  const own = useOwnPage()
  const chooseCount = ref(1)
  /** What the cart holds of the goods, by choice */
  const amounts = shallowRef(new Map<string, number>())
  // Sums over all choices: 2 of one option and 1 of another give 3.
  const number = computed(() => [...amounts.value.values()].reduce((sum, num) => sum + num, 0))
  /** What this page has put into the cart, by choice: at a table the rest may be for others. */
  const added = new Map<string, number>()
  /** What the cart held before a try that failed, by choice: the next one counts from there. */
  const tried = new Map<string, number>()
  const isShowSkuSelectBox = ref(false)
  const showSetMealSheet = ref(false)
  const combo = shallowRef<ReturnType<typeof splitComboGroups>>()
  const isCombo = computed(() => goods.value?.is_api === 1)

  // Closing the sheet sets the count back to 1, so the next opening doesn't start from a forgotten
  // amount.
  watch(isShowSkuSelectBox, isOpen => {
    if (!isOpen) chooseCount.value = 1
  })

  // Stays within 1 and 99: a step down from 1 or up from 99 changes nothing.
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

  // A page opened without a store id learns it from the goods answer, and the amounts can be read
  // only then.
  watch(storeId, getNumber)

  // The spec sheet opens before its choice is loaded, the combo sheet only after both requests
  // have succeeded.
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
      showSetMealSheet.value = true
    } catch (error) {
      explain(error)
    } finally {
      endLoading()
    }
  }

  // Does nothing once the user has moved to another page, so a slow add doesn't pull them to
  // checkout. Whoever sits at a table goes to the table's checkout, without the sale type.
  function navSubmitOrderPage() {
    if (!own.isInFront()) return
    if (store.value && isResting(store.value)) return void showToast({ title: '店铺休息中...' })
    if (table_id) return own.replace(tableCheckout({ sid: storeId.value, table_id, personNum }))
    const type = isOnSale.value ? 'seckill' : undefined
    own.replace(pageUrl('/order-page/submit-order/index', { sid: store.value?.id, type }))
  }

  /** Who buys gets what is shown; after an add on this page only what the cart lacks of it. */
  async function buyNew(line: CartTarget, unitPrice: number) {
    const num = chooseCount.value
    // At its usual price the same may lie there too.
    if (isOnSale.value && !table_id) {
      // Purchases are kept per cart and, within it, per goods, each with its latest choice and
      // amount.
      const key = cartKey(line)
      const earlier = boughtAtSale.get(key)?.[id]
      const isOther = earlier !== undefined && earlier.optionId !== line.optionId
      // Another choice bought earlier at the sale is given up first, so the new one takes its
      // place instead of lying beside it.
      if (isOther) await takeBack({ ...line, optionId: earlier.optionId }, earlier.num)
      const held = await readLine(line)
      const atSale = held ? countAtPrice(held, unitPrice) : 0
      // Takes out at most what was bought here before: with 4 at the sale price, 3 of them bought
      // earlier and 2 shown now, 3 - 2 = 1 goes and 3 stay. After a change of choice nothing
      // counts as earlier, so nothing is surplus.
      const surplus = Math.min(atSale, isOther ? 0 : (earlier?.num ?? 0)) - num
      if (surplus > 0) await changeCart({ ...line, ...sale.value, sign: '-', num: surplus }, held?.num)
      else await addNew(line, num - atSale, held?.num ?? 0)
      // Reached only when the changes above succeeded, since a failure throws and leaves the
      // former record standing.
      return void boughtAtSale.set(key, { ...boughtAtSale.get(key), [id]: { optionId: line.optionId, num } })
    }
    // Before the first add on this page, whatever the cart holds is left alone and the full count
    // goes on top.
    if (!added.size) return addNew(line, num)
    const held = amountOf(await readAmounts(line, id), line.optionId)
    // With 3 shown, 5 held and 2 of them added here, a table gets 3 - 2 = 1 more. Elsewhere 3 - 5
    // is negative and nothing is added.
    await addNew(line, num - (table_id ? Math.min(held, added.get(line.optionId) ?? 0) : held), held)
  }

  async function takeBack(line: CartTarget, bought: number) {
    // The cart may have shrunk since the purchase, so no more is taken back than it still holds;
    // at zero no request goes out.
    const held = (await readLine(line))?.num ?? 0
    const num = Math.min(held, bought)
    if (num) await changeCart({ ...line, ...sale.value, sign: '-', num }, held)
  }

  /** `held` is what the cart has of the choice. */
  async function addNew(line: CartTarget, num: number, held = amountOf(amounts.value, line.optionId)) {
    if (num <= 0) return
    const { optionId } = line
    // A failed add leaves its entry behind, so a retry hands on the same starting amount even if
    // the cart has been read again meanwhile. Only success removes it.
    const seen = tried.get(optionId) ?? held
    tried.set(optionId, seen)
    await changeCart({ ...line, ...sale.value, sign: '+', num }, seen)
    tried.delete(optionId)
    added.set(optionId, (added.get(optionId) ?? 0) + num)
  }

  async function addToCart(buysNow: boolean): Promise<boolean> {
    const endLoading = showLoading({ mask: true })
    try {
      const choice = await loadChoice()
      const optionId = table_id ? specOptionId(choice) : ownOptionId(choice)
      const line = { sid: storeId.value, tableId: table_id, goodsId: id, optionId }
      await (buysNow
        ? buyNew(line, summarizeChoice(choice, price.value).specPrice)
        : addNew(line, chooseCount.value))
      // If the user has left while the request ran, the event tells the other pages of the change.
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
    // The first tap on goods with specs only opens the sheet; with the sheet open, the same action
    // adds.
    if (goods.value && hasSpecs(goods.value) && !isShowSkuSelectBox.value) return void openSku()
    // A failed add has already been explained and returns false, so neither checkout nor the
    // success toast follows.
    if (!requireLogin() || !(await addToCart(buysNow))) return
    if (buysNow) return navSubmitOrderPage()
    // The sheet covers the count on the buttons.
    if (isShowSkuSelectBox.value) showToast({ title: '加入购物车成功' })
    await getNumber()
  })

  // The amounts are read anew on closing, as the combo sheet's own changes don't pass through
  // addToCart.
  function closePup() {
    showSetMealSheet.value = false
    getNumber()
  }

  return {
    chooseCount,
    changeCount,
    number,
    isShowSkuSelectBox,
    showSetMealSheet,
    combo,
    getNumber,
    openSku,
    addGoodsList,
    closePup,
  }
}
