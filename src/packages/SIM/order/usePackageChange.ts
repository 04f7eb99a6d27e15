/*
 * Offers other plans for a card and sells the chosen one as a new order. The plans depend on the
 * country, and the country on the list of regions, so loading the plans settles all three in turn.
 * Choosing another country leads to the page of destinations, and coming back with a choice
 * reloads the plans. After payment the page is replaced by the detail of the new order.
 */
import { ref } from 'vue'
import { getCountryListApi, getOrderDetailApi, packageChangeListApi, submitAndPayPackageApi } from '@/api/sim'
import { useOwnPage } from '@/base/useOwnPage'
import { useServicePurchase } from '@/common/pay/useServicePurchase'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { useDestination } from '../useDestination'
import { usePlans } from '../usePlans'

const WARNING = '新套餐生效后，原套餐即时失效，其剩余流量将自动清零，且无法折算退费，建议您谨慎更换'

/**
 * Moves a card to another plan, maybe for another country; it begins with the card's own. That is a new
 * order.
 */
export function usePackageChange(order_sn: string, ownRegion: () => string | undefined) {
  const own = useOwnPage()
  const isOpen = ref(false)
  // Kept between reloads, so the regions are asked for once; an empty list is asked for again.
  let regions: string[] = []
  // country is declared further down, because useDestination needs plans.reload. The first run
  // awaits the regions before it touches country, which exists by then.
  const plans = usePlans(async () => {
    if (!regions.length) regions = (await getCountryListApi()).region_list
    // A country that is already chosen stays. Otherwise the card's own comes first if it is on
    // offer, then the first region, and with no regions at all the text stays empty and no plans
    // are requested.
    country.value ||= regions.find(region => region === ownRegion()) ?? regions[0] ?? ''
    return country.value ? packageChangeListApi({ order_sn, region: country.value }) : []
  })
  const { country, choose } = useDestination(plans.reload)

  const payment = useServicePurchase({
    what: `sim-plan:${order_sn}`,
    payTypes: 'phone_sim_card',
    submit: submitAndPayPackageApi,
    look: getOrderDetailApi,
    orders: '/SIM/order/index',
    done: sn => own.replace(pageUrl('/SIM/order/detail', { order_sn: sn })),
  })

  // The plans load while the warning is being read, and the choice opens only after ask has
  // resolved.
  async function start() {
    plans.reload()
    await own.ask({ title: '提示', content: WARNING })
    isOpen.value = true
  }

  // Without regions there is nothing to choose from, so a tap tries the loading again, unless it
  // is still under way.
  function chooseCountry() {
    if (regions.length) choose(regions)
    else if (!plans.tree.pending.value) plans.reload()
  }

  function buy() {
    const { option, price } = plans.chosen.value
    // Missing while the plans load or where the chosen places hold no option; nothing is paid for
    // without it.
    if (!option?.package_id) return void showToast({ title: '请选择套餐' })
    payment.open({ order: { order_sn, package_id: option.package_id, region: country.value }, money: price })
  }

  return { isOpen, plans, country, payment, start, chooseCountry, buy }
}
