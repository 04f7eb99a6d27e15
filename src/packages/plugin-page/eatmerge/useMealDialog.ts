/*
 * Runs the dialog in which one of a group's goods is picked and sent on to the order page. Showing
 * a row loads the group's detail and fills the shared refs before the dialog opens. Changing goods
 * starts a new choice. Adding checks the choice and the login, then hands over to the guarded
 * send, which changes the cart, opens the order page and closes the dialog.
 */
import { computed, ref, shallowRef } from 'vue'
import {
  getEatmergeDataInfoApi,
  type SpellriceDetail,
  type SpellriceOffer,
  type SpellriceOrder,
} from '@/api/spellrice'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { changeCart } from '@/common/cart/changes'
import { type SpecChoice, summarizeChoice } from '@/common/goods/spec-choice'
import { createMealChoice, lacksLabels, mealOptionId } from '@/common/promotions/meal-choice'
import { requireLogin } from '@/utils/login-page'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

/** The goods of a group, one of which is chosen and taken to the checkout. */
export function useMealDialog() {
  const { open } = useOwnPage()
  const isOpen = ref(false)
  // Shallow, so a new group has to be assigned whole; a change inside the detail would update
  // nothing.
  const group = shallowRef<SpellriceDetail>()
  /** The group order that is joined; none when a new one starts */
  const orderId = ref<Id>(0)
  const selectIndex = ref(0)
  const choice = shallowRef<SpecChoice | null>(null)

  const goods = computed(() => group.value?.goods[selectIndex.value])
  const specPrice = computed(() =>
    choice.value ? summarizeChoice(choice.value, goods.value?.discount_price).specPrice : 0,
  )

  // The index comes first, since goods is computed from it. An index without goods leaves no
  // choice, and addGoodToCart then does nothing.
  function changeGoods(index: number) {
    selectIndex.value = index
    choice.value = goods.value ? createMealChoice(goods.value) : null
  }

  const { run: showMerge } = useGuardedAction(
    async (row: SpellriceOrder | SpellriceOffer) => {
      const { id, sid, spellrice_id, goods_id } = row
      const detail = await getEatmergeDataInfoApi({ id, sid, spellrice_id })
      // Leaves before any ref is set, so an empty group neither opens the dialog nor disturbs what
      // it held.
      if (!detail.goods.length) return void showToast({ title: '暂无可拼商品' })
      // The goods of the tapped row move to the front, where changeGoods(0) selects them: ids 7,
      // 9, 4 with row 9 become 9, 7, 4. The filter compares objects, so another entry with the
      // same goods_id stays.
      const first = detail.goods.findLast(item => item.goods_id === goods_id)
      group.value = first
        ? { ...detail, goods: [first, ...detail.goods.filter(item => item !== first)] }
        : detail
      // A row without an id resets this to 0, or the order joined last time would go along with a
      // new group.
      orderId.value = id ?? 0
      changeGoods(0)
      isOpen.value = true
    },
    { log: '[eatmerge]获取拼饭详情失败', loading: '加载中' },
  )

  const { run: send } = useGuardedAction(
    async ({
      sid,
      goodsId,
      spellrice_id,
      optionId,
    }: Record<'sid' | 'goodsId' | 'spellrice_id' | 'optionId', Id>) => {
      // Awaited first: if the cart refuses, the order page isn't opened and the dialog stays as it
      // was.
      await changeCart({
        sid,
        goodsId,
        spellriceId: spellrice_id,
        optionId,
        sign: '+',
        type: 'spellrice',
        num: 1,
      })
      open(
        pageUrl('/order-page/submit-order/index', {
          sid,
          spellrice_id: spellrice_id || 0,
          spellrice: 1,
          type: 'spellrice',
          spellrice_oid: orderId.value || 0,
        }),
      )
      isOpen.value = false
    },
    { log: '[eatmerge]添加到购物车失败', loading: '加载中' },
  )

  function addGoodToCart() {
    if (!goods.value || !choice.value) return
    if (lacksLabels(choice.value)) return void showToast({ title: '请选择规格或属性' })
    if (!requireLogin()) return
    const { sid, goods_id: goodsId, spellOrderSetting } = goods.value
    send({
      sid,
      goodsId,
      spellrice_id: spellOrderSetting?.spellrice_id || 0,
      optionId: mealOptionId(choice.value),
    })
  }

  return { isOpen, group, goods, selectIndex, choice, specPrice, showMerge, changeGoods, addGoodToCart }
}

export type MealDialogState = ReturnType<typeof useMealDialog>
