/*
 * Holds the state of a travel card's page: the product, the card type and country picked from it,
 * and the plans that these two lead to. The product answer fills in a first country and starts the
 * first load of plans; a change of card or country loads them again. The purchase gathers the
 * current choice into one record and passes it to the pay page in its address.
 */
import { computed, ref, watch } from 'vue'
import { getPackageListApi, getSPDetail } from '@/api/sim'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { usePageQuery } from '@/platform/page-hooks'
import { navPage, pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { daysText } from './plans'
import type { SimChoice } from './purchase'
import { useDestination } from './useDestination'
import { usePlans } from './usePlans'

/** One travel card: its type, where it is used, and the plan. */
export function useSimShop() {
  const { id = '' } = usePageQuery()
  const own = useOwnPage()
  if (!id) own.replace('/pages/index/index')

  const cardPlace = ref(0)
  // The callback reads `country` and `cardType`, which are declared below, so it must not run
  // before setup has got past them.
  const plans = usePlans(() =>
    getPackageListApi({
      region: country.value,
      product_id: id,
      version: 2,
      card_type: cardType.value?.id ?? '',
    }),
  )
  const { country, choose } = useDestination(plans.reload)

  const product = usePageData(() => getSPDetail({ id }), { log: '[sim]获取商品失败', onlyOnce: true })
  const cardType = computed(() => product.data.value?.card_type_list[cardPlace.value])
  watch(product.data, answer => {
    // A country that is already set wins over the product's first region; with neither, no plans
    // are requested.
    country.value ||= answer?.region_list[0] ?? ''
    if (country.value) plans.reload()
  })

  function chooseCard(place: number) {
    // Set before the reload, because the request finds its card type through this place in
    // `card_type_list`.
    cardPlace.value = place
    plans.reload()
  }

  const chooseCountry = () => choose(product.data.value?.region_list)

  function buy() {
    const { option, group, volume, price } = plans.chosen.value
    // Without a package there is nothing to order, so the user stays here with a toast.
    if (!option?.package_id) return void showToast({ title: '请选择套餐' })
    const choice: SimChoice = {
      pid: id,
      package_id: option.package_id,
      region: country.value,
      card_type: cardType.value?.id ?? '',
      product_name: product.data.value?.detail.product_name ?? '',
      cardName: cardType.value?.val ?? '',
      price: price.value ?? 0,
      currency: price.unit,
      product_img: product.data.value?.detail.product_img ?? '',
      selectName: group?.data_limit_type ?? '',
      flowName: volume?.flow ?? '',
      day: daysText(option.day, '天'),
      expressFee: cardType.value?.express_fee ?? 0,
    }
    navPage(pageUrl('/SIM/pay', { data: JSON.stringify(choice) }))
  }

  return { product, plans, country, cardPlace, chooseCard, chooseCountry, buy }
}
