import { onMounted, toRaw, watch } from 'vue'
import { getCateApi, getSampleGraphApi, type RecyclingBrand, type RecyclingCategory } from '@/api/recycling'
import { aside } from '@/base/aside'
import { useLoad } from '@/base/usePageData'
import { openForResult } from '@/platform/pages'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { capturePhotos } from './capture'
import { chooseCategory, copiedSlots, goodsObstacle, type RecyclingGoods, uploadsOf } from './goods'

const SINGLE_CATEGORIES = ['腕表', '箱包', '首饰', '配饰', '鞋靴', '服装', '其他']

/** Categories that all ask for the same views, which are no must. */
async function commonCategories(): Promise<RecyclingCategory[]> {
  const recovery_config = await aside(getSampleGraphApi(), [], '[recycling]获取示例图失败')
  return SINGLE_CATEGORIES.map((name, place) => ({ id: place + 1, name, recovery_config }))
}

/**
 * What a form does with one goods. A `single` goods stands alone on its page: its categories are fixed, and
 * a brand is no must.
 */
export function useGoodsForm(goods: RecyclingGoods, single = false) {
  const categories = useLoad(async () => {
    const answer = await (single ? commonCategories() : getCateApi())
    if (single && !goods.imageTypes.length) goods.imageTypes = copiedSlots(answer[0]?.recovery_config ?? [])
    return answer
  }, '[recycling]获取品类失败')
  onMounted(categories.load)
  watch(
    () => uploadsOf(goods).join(),
    () => {
      goods.uploads = uploadsOf(goods)
    },
  )

  function selectCategory(category: RecyclingCategory) {
    if (single) goods.category = category.name
    else if (category.name !== goods.category) chooseCategory(goods, category)
  }

  async function goSelectBrand() {
    const query = single ? {} : { cate: goods.cate_id }
    const brand = await openForResult<RecyclingBrand>(
      pageUrl('/plugin-page/recycling/classification', query),
      'selectBrand',
    )
    if (brand) goods.brandInfo = brand
  }

  const goToTakePhoto = (index: number) => capturePhotos(goods.imageTypes, index)

  /** The goods when nothing is missing; else the user hears what is. */
  function finish(): RecyclingGoods | undefined {
    const obstacle = goodsObstacle(goods, single)
    if (!obstacle) return toRaw(goods)
    showToast({ title: obstacle })
    return undefined
  }

  return { categories, selectCategory, goSelectBrand, goToTakePhoto, finish }
}
