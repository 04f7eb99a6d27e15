/*
 * Brings the top-ups of phones and wallets together in one order list, which also includes the SIM
 * orders. Buying and order details are left to the prepaid and reload code calls, which are
 * registered here. `seed` gives the test user some paid orders to start with.
 */
import type { getRechargeOrderListApi } from '@/api/phone-recharge'
import type { Api } from '../../kit/api'
import type { Area } from '../../kit/area'
import type { Platform } from '../../kit/platform'
import { ordersOf, pastOrder } from '../payments/line-orders'
import { simRows } from '../sim/orders'
import { type TopUp, type TopUpType, topUpRecord, topUps } from './orders'
import { prepaidCalls } from './prepaid'
import { reloadCodeCalls } from './reload-codes'

function calls(api: Api, platform: Platform) {
  api.post<typeof getRechargeOrderListApi>('api/user.order.phoneRecharge/list', call => {
    const rows = ordersOf(topUps(platform), call).map(order => topUpRecord(platform, order))
    const all = [...rows, ...simRows(platform, call)]
    // Both sources have to be merged and sorted before the page is cut, or pages would mix up the
    // order. Comparing as text works while the times are written from the year down.
    return { list: call.input.page(all.toSorted((a, b) => b.create_time.localeCompare(a.create_time))) }
  })
  prepaidCalls(api, platform)
  reloadCodeCalls(api, platform)
}

function seed(platform: Platform) {
  const add = (
    type: TopUpType,
    [id, title, fee, daysAgo]: [id: number, title: string, fee: number, daysAgo: number],
    contents?: Pick<TopUp, 'line' | 'pins'>,
  ) =>
    topUps(platform).push({
      ...pastOrder(platform, { id, type, title, fee, daysAgo }),
      type,
      ...contents,
    })
  // Wrapped in an object so that `add` can spread it into the row, just like `pins`.
  const line = (operator_name: string, phone: string) => ({
    line: { phone_area: '+60', phone, operator_name, country_name: '马来西亚' },
  })
  add('phone_recharge', [651, 'Hotlink 预付费 RM30', 3000, 48], line('Hotlink', '0123456789'))
  add('phone_recharge_tng', [653, 'TNG eWallet 充值码 RM50', 5080, 3], { pins: ['604 277 1933'] })
  // 0.1 days is 2.4 hours, well past the minute of crediting, so this one shows as credited.
  add('phone_recharge', [654, 'CelcomDigi 预付费 RM50', 5000, 0.1], line('CelcomDigi', '0168823301'))
}

/** Credit for prepaid phones, reload codes for wallets, and the list of both with the SIM cards. */
export const phoneRechargeArea: Area = { calls, seed }
