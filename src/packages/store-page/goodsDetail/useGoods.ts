import { computed, shallowRef } from 'vue'
import {
  type GoodsDetail,
  type GoodsSpecs,
  type GoodsStore,
  getGoodSpecInfoApi,
  getGoodsDetailsApi,
} from '@/api/store/good'
import { useCountdown } from '@/base/useCountdown'
import { createSpecChoice, type SpecChoice } from '@/common/goods/spec-choice'
import type { PageQuery } from '@/platform/pages'
import { toApiError } from '@/utils/request'
import { type FlashSale, hasSaleBanner, NO_SALE, saleEnd, saleOf } from './goods-view'

/** The goods, its store and the choice of spec. */
export function useGoods({ sid = '', id = '', type, activity_id }: PageQuery) {
  const goods = shallowRef<GoodsDetail>()
  const store = shallowRef<GoodsStore>()
  /** Why there is nothing to show. */
  const failure = shallowRef('')
  const specification = shallowRef<GoodsSpecs>()
  const choice = shallowRef<SpecChoice>()
  const countdown = useCountdown(getDetails)
  let asked = 0
  let askedSpecs = 0

  const sale = computed(() => (goods.value ? saleOf(goods.value) : NO_SALE))
  const isOnSale = computed(() => sale.value.type !== '')
  const showsSale = computed(() => goods.value !== undefined && hasSaleBanner(goods.value))
  const price = computed(() => (showsSale.value ? goods.value?.seckill_price : goods.value?.price) ?? 0)

  const askSpecs = (current: FlashSale) => getGoodSpecInfoApi({ sid, goodsId: id, ...current })

  function takeSpecs(specs: GoodsSpecs) {
    // A reload that brings nothing new leaves what the user has chosen.
    if (JSON.stringify(specs) === JSON.stringify(specification.value)) return
    specification.value = specs
    choice.value = createSpecChoice(specs)
  }

  async function loadSpecs(current: FlashSale) {
    const load = ++askedSpecs
    try {
      const specs = await askSpecs(current)
      if (load === askedSpecs) takeSpecs(specs)
    } catch (error) {
      console.error('[goodsDetail]获取商品规格信息失败', error)
    }
  }

  async function getDetails() {
    const load = ++asked
    const opening = type === 'seckill' ? { type, activity_id: activity_id ?? '' } : NO_SALE
    const expected = goods.value ? sale.value : opening
    // Beside the goods; only a sale that began or ended since asks again.
    loadSpecs(expected)
    try {
      const answer = await getGoodsDetailsApi({ sid, id, type, activity_id })
      if (load !== asked) return
      goods.value = answer.goodsDetail
      store.value = answer.store
      failure.value = ''
      countdown.start(saleEnd(answer.goodsDetail))
      if (String(sale.value.activity_id) !== String(expected.activity_id)) loadSpecs(sale.value)
    } catch (error) {
      console.error('[goodsDetail]获取商品详情失败', error)
      if (load === asked && !goods.value) failure.value = toApiError(error).msg
    }
  }

  /** The choice, asked for once more when it has not arrived. */
  async function loadChoice(): Promise<SpecChoice> {
    if (!choice.value) takeSpecs(await askSpecs(sale.value))
    return choice.value ?? createSpecChoice()
  }

  return {
    goods,
    store,
    failure,
    specification,
    choice,
    sale,
    isOnSale,
    showsSale,
    price,
    countdown: countdown.parts,
    getDetails,
    loadChoice,
  }
}
