/*
 * Shows one order and refreshes the data usage of its card on demand. The order number comes from
 * the page's address and is used by all three requests. queryFlow writes its result into the
 * loaded order, so whatever shows the order also shows the new usage.
 */
import { getOrderDetailApi, markReadFlowLackApi, queryFlowApi } from '@/api/sim'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { usePageQuery } from '@/platform/page-hooks'

/** One travel card of the user: its order and how much data is left. */
export function useSimOrder() {
  const own = useOwnPage()
  // Values from the address are texts, which is why isFlowLack is compared with "true".
  const { order_sn = '0', isFlowLack } = usePageQuery()
  const order = usePageData(() => getOrderDetailApi({ sn: order_sn }), { log: '[sim]获取订单失败' })

  // Runs beside the loading of the order and is not awaited; if it fails, that is reported while
  // the order loads on.
  if (isFlowLack === 'true')
    markReadFlowLackApi({ order_sn }).catch(error => tellFailure(error, '[sim]标记流量提醒失败'))

  const { run: queryFlow } = useGuardedAction(
    async () => {
      const { card_expire_time, flow_info } = await queryFlowApi({ order_sn })
      // Read after the request, so the usage is merged into the order as it stands now and not as
      // it was at the tap.
      const { value } = order.data
      // New objects replace the old ones with just these two fields changed. Without a loaded card
      // there is nothing to merge into.
      if (value?.simCard)
        order.data.value = { ...value, simCard: { ...value.simCard, card_expire_time, flow_info } }
      own.ask({ title: '提示', content: '查询成功' })
    },
    { log: '[sim]查询流量失败', loading: '', dialog: true },
  )

  return { orderSn: order_sn, order, queryFlow }
}
