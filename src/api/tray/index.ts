import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { DailyNutrition, NutritionReport, NutritionReportDetail } from './nutrition'

export type * from './nutrition'

export interface TrayDish {
  name: string
  /** Grams */
  weight: number
  /** Price in hundredths of the currency unit */
  payable?: number
}

export interface LiveTrayOrder {
  id: Id
  order_sn: string
  total_fee?: Amount
  createTime: string
  end_dinner_time: string
  modifyTime: string
  /** Dishes by plate number */
  list: Record<string, TrayDish[]>
  /** In kcal: `calorie` of an order in progress or finished, `total` of an unpaid one */
  stat: { calorie?: number; total?: number; recommend_kcal?: number }
  /** Nutrition chart: categories and their values */
  x: string[]
  y: number[]
}

export interface TrayOrder extends LiveTrayOrder {
  payTime: string
  goods: { value: string; name: string; price: number; checked: boolean }[]
}

/** The server sends the state under two names; each is read somewhere. */
export interface TrayOrderRow {
  id: Id
  sid: Id
  store: { logo: string; title: string }
  storeInfo: { business: boolean }
  status_text: string
  goods_string: string
  goods_num: number
  total_fee?: Amount
  createTime: string
  /** 1 and 3 in progress, 2 may be refunded */
  order_status: number
  orderStatus: number
  is_pay: number
  isPay: number
  store_telephone: string
  is_haodian?: number
  custom_links?: string
}

interface PayScoreOrder {
  out_order_no: string
  mchid: string
  package: string
  timestamp: string
  nonce: string
  sign: string
}

interface TrayRefundRequest {
  id: Id
  reasons: string
  description: string
  /** Picture addresses joined by "," */
  images: string
  goods_string: string
  price: Amount
}

export const getIngOrderApi = () =>
  request.post<{ data?: LiveTrayOrder }>('api/user.tray.tray_order/getIngOrder')

/** Fails with `code` 2 (balance too low), 3 (a notice to show) or 4 (an earlier order is unpaid). */
export const bindTrayApi = (plate_no: string, out_order_no = '') =>
  outgoing(() => request.post('api/user.tray.tray_order/bindTray', { plate_no, out_order_no }))

export const getTrayInfoApi = (plate_no: string) =>
  request.get<{ lat?: number; lng?: number; agent_address?: string }>(
    'api/user.tray.tray_order/getTrayInfo',
    { plate_no },
  )

/** "payscore" and "together" pay by Pay Score, everything else by balance. */
export const getPayMethodApi = (plate_no: string) =>
  request.get<{ data?: string }>('api/user.tray.tray_order/getPayMethod', { plate_no })

/** Costs nothing until the user agrees to it in the wallet. */
export const createPayScoreOrderApi = (plate_no: string) =>
  request.post<PayScoreOrder>('api/user.tray.tray_order/createPayScoreOrder', { plate_no })

export const bindOrderApi = (order_id: Id) =>
  request.post<{ data: LiveTrayOrder }>('api/user.tray.tray_order/bindOrder', { order_id })

/** An order that was left unpaid; some tenants' servers only say that there is one. */
export const getAbnormalOrderApi = () =>
  request.get<{ data?: LiveTrayOrder | boolean }>('api/user.tray.tray_order/getAbnormalOrder')

export const getOrderListApi = (page: number, pageSize: number) =>
  request.get<TrayOrderRow[]>('api/user.tray.tray_order/getOrderList', { page, pageSize })

export const getOrderDetailApi = (id: Id) =>
  request.get<{ data: TrayOrder }>('api/user.tray.tray_order/getOrderDetail', { id })

export const applyRefundApi = (refund: TrayRefundRequest) =>
  outgoing(() => request.post('api/user.tray.tray_order/applyRefund', refund))

/** Bound only when `data` is 1; `msg` says why not. Member cards are bound here too. */
export const bindCardApi = (card_no: string) =>
  outgoing(() => request.post<{ data?: number; msg?: string }>('api/user.tray.user/bindCard', { card_no }))

export const getOrderChartApi = (date: string) =>
  request.get<DailyNutrition>('api/user.tray.nutrition_analysis/index', { date })

export const getOrderChartReportApi = () =>
  request.get<NutritionReport>('api/user.tray.nutrition_analysis/report')

/** `days`: 0 for the day `date`, 7 for the week from `startDate` to `endDate` */
export const getOrderChartReportDetailApi = (period: {
  date: string
  startDate: string
  endDate: string
  days: number
}) => request.get<NutritionReportDetail>('api/user.tray.nutrition_analysis/reportDetail', period)
