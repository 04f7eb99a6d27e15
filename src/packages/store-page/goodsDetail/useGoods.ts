import { computed, shallowRef, watch } from 'vue'
import { type GoodsSpecs, getGoodSpecInfoApi, getGoodsDetailsApi } from '@/api/store/good'
import type { Id } from '@/api/wire'
import { useCountdown } from '@/base/useCountdown'
import { usePageData } from '@/base/usePageData'
import { createSpecChoice, type SpecChoice } from '@/common/goods/spec-choice'
import type { PageQuery } from '@/platform/pages'
import { type FlashSale, NO_SALE, saleEnd, saleOf } from './goods-view'

/** The goods, its store and the choice of spec. */
export function useGoods({ sid = '', id = '', type, activity_id }: PageQuery) {
  const goods = computed(() => page.data.value?.goodsDetail)
  const store = computed(() => page.data.value?.store)
  /** A catalogue doesn't say which store sells the goods. */
  const storeId = computed<Id>(() => sid || store.value?.id || '')
  const specification = shallowRef<GoodsSpecs>()
  const choice = shallowRef<SpecChoice>()
  const countdown = useCountdown(() => page.load())
  let askedSpecs = 0
  let expectedSale = NO_SALE

  const sale = computed(() => (goods.value ? saleOf(goods.value) : NO_SALE))
  const isOnSale = computed(() => sale.value.type !== '')
  const price = computed(() => (isOnSale.value ? goods.value?.seckill_price : goods.value?.price) ?? 0)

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

  const page = usePageData(
    () => {
      const opening = type === 'seckill' ? { type, activity_id: activity_id ?? '' } : NO_SALE
      expectedSale = goods.value ? sale.value : opening
      // Beside the goods; only a sale that began or ended since asks again.
      loadSpecs(expectedSale)
      return getGoodsDetailsApi({ sid, id, type, activity_id })
    },
    { log: '[goodsDetail]获取商品详情失败' },
  )
  watch(page.data, answer => {
    if (!answer) return
    countdown.start(saleEnd(answer.goodsDetail))
    if (String(sale.value.activity_id) !== String(expectedSale.activity_id)) loadSpecs(sale.value)
  })

  /** The choice, asked for once more when it has not arrived. */
  async function loadChoice(): Promise<SpecChoice> {
    if (!choice.value) takeSpecs(await askSpecs(sale.value))
    return choice.value ?? createSpecChoice()
  }

  return {
    page,
    goods,
    store,
    storeId,
    choice,
    sale,
    isOnSale,
    price,
    countdown: countdown.parts,
    loadChoice,
  }
}
