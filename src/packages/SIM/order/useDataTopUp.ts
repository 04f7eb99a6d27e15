/*
 * Sells extra data for one existing order. start opens the choice and loads the plans anew, buy
 * passes the chosen flow and days to the payment, and a finished payment closes the choice and
 * tells the caller through paid. The order number ties together the list of plans, the payment and
 * its name.
 */
import { ref } from 'vue'
import { listMealApi, submitAndPayMealApi } from '@/api/sim'
import { useServicePurchase } from '@/common/pay/useServicePurchase'
import { showToast } from '@/utils/toast'
import { usePlans } from '../usePlans'

/**
 * Written as a type guard, so that after the check in buy both values are known to be present.
 */
const isMissing = (value?: number | string): value is undefined | '' => value === undefined || value === ''

/** More data for the plan that a card has. */
export function useDataTopUp(order_sn: string, paid: () => void) {
  const isOpen = ref(false)
  const plans = usePlans(() => listMealApi({ order_sn }), true)

  const payment = useServicePurchase({
    what: `sim-data:${order_sn}`,
    payTypes: 'phone_sim_card',
    submit: submitAndPayMealApi,
    orders: '/SIM/order/index',
    done: () => {
      isOpen.value = false
      paid()
    },
  })

  // The reload is not awaited: the choice opens at once, and the old plans are already gone
  // because reload clears them first.
  function start() {
    plans.reload()
    isOpen.value = true
  }

  function buy() {
    // While the tree is loading or empty, volume and option are undefined; the empty objects let
    // the check below handle that case too.
    const { volume, option, price } = plans.chosen.value
    const { flow_value: flow } = volume ?? {}
    const { day_val: day } = option ?? {}
    // 0 is a value like any other: it may stand for "without limit".
    if (isMissing(flow) || isMissing(day)) return void showToast({ title: '请选择流量包' })
    payment.open({ order: { order_sn, flow, day }, money: price })
  }

  return { isOpen, plans, payment, start, buy }
}
