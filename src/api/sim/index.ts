/*
 * Requests for SIM data plans, from choosing a product to looking after the bought card. A
 * purchase goes from the product list to the detail, then to the packages for a region and card
 * type, and ends in a submit call. Afterwards `order_sn` names the order for usage, remarks,
 * package changes and top-ups. The three package lists share one tree type, and the entry chosen
 * from it supplies fields of the matching submit call. Those three submit calls run inside
 * `outgoing`; the others call `request` directly.
 */
import type { ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { TopUpMoney, TopUpOrder } from '@/api/phone-recharge'
import type { Amount, Id, Money, ServicePage, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

interface SimProduct {
  id: Id
  product_name?: string
  product_img?: string
  card_type_text?: string
  /** The lowest price */
  sale_price?: Money
}

/** `id` 1 is a physical card, 2 an eSIM. */
interface SimCardType {
  id: Id
  val?: string
  express_fee?: number | string
}

/**
 * `product_name` is certain here though optional in the list, and `id` is gone, so the caller
 * keeps the id it asked with.
 */
interface SimProductDetail {
  detail: Omit<SimProduct, 'id' | 'product_name'> & { product_name: string; buy_notes?: string }
  card_type_list: SimCardType[]
  /** Names of the destinations */
  region_list: string[]
}

/** What is bought: so many days of a data volume. */
interface SimPackage {
  package_id?: Id
  day?: number | string
  /** Top-ups only: what is sent back, and its label */
  day_val?: number | string
  show_day?: string
  desc?: string
  sale_price?: { val?: Amount; unit: string }
}

interface SimVolume {
  flow?: string
  /** Top-ups only: what is sent back, and its label */
  flow_value?: number | string
  show_flow?: string
  day_list?: SimPackage[]
}

interface SimPlanGroup {
  data_limit_type?: string
  flow_list?: SimVolume[]
}

/**
 * Three levels: data limit, then volume, then days, with the price on the innermost. Both inner
 * lists are optional, so guard each step down.
 */
export type SimPackageTree = SimPlanGroup[]

export interface DataUsage {
  /** Shown as the server writes them: a "0" is known, a 0 is not. */
  value?: Partial<Record<'used' | 'left' | 'total', AsSent<Amount>>>
  unit?: string
  /** When the usage was read */
  time?: string
}

export interface SimCard {
  sim_no?: string
  sim_card_type?: string
  /** Activates an eSIM */
  qrcode_url?: string
  region?: string
  data_limit?: string
  flow?: string
  day?: number | string
  flow_show?: number
  flow_allow_fresh?: number
  card_expire_time?: string
  flow_info?: DataUsage
  allow_change_package?: number
  allow_add_traffic?: number
}

export interface SimOrderRow extends TopUpOrder {
  /** Data runs low, and the user has not looked yet. */
  is_flow_lack: boolean
}

export interface SimOrder extends Omit<TopUpOrder, 'order_amount' | 'order_type' | 'order_type_text'> {
  order_amount?: Money
  pay_amount?: TopUpMoney
  user_remark?: string
  region_list: string[]
  addTrafficOrderList: { flow?: string; day?: number | string; order_amount?: Money }[]
  simCard?: SimCard
}

interface SimPurchase {
  pid: Id
  package_id: Id
  region: string
  card_type: Id
  /** Empty for an eSIM */
  user_address_id: Id
}

interface SimOrderNumber {
  order_sn: string
}

export const projectList = (page: ServicePage) =>
  request.post<{ list: SimProduct[] }>('api/user.product.phoneRecharge.sim/list', page)

export const getSPDetail = (product: { id: Id }) =>
  request.post<SimProductDetail>('api/user.product.phoneRecharge.sim/detail', product)

/**
 * The literal type of `version` makes callers send 2; any other number fails to compile.
 */
export const getPackageListApi = (choice: { region: string; product_id: Id; version: 2; card_type: Id }) =>
  request.post<SimPackageTree>('api/user.product.phoneRecharge.sim/packageList', choice)

export const submitAndPayApi = (purchase: SimPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.phoneRecharge.sim/submitAndPay', purchase))

export const listApi = (page: ServicePage & { order_type: 'phone_sim_card' }) =>
  request.post<{ list: SimOrderRow[] }>('api/user.order.phoneRecharge.sim/list', page)

export const getOrderDetailApi = (order: ServiceOrderQuery) =>
  request.post<SimOrder>('api/user.order.phoneRecharge.sim/detail', order)

/**
 * Answers just two fields of the card, so merge them into the `simCard` already held; replacing it
 * would lose `qrcode_url` and the rest.
 */
export const queryFlowApi = (order: SimOrderNumber) =>
  request.post<Pick<SimCard, 'card_expire_time' | 'flow_info'>>(
    'api/user.order.phoneRecharge.sim/queryFlow',
    order,
  )

export const remarkApi = (remark: SimOrderNumber & { remark: string }) =>
  request.post('api/user.order.phoneRecharge.sim/remark', remark)

/**
 * A row already loaded keeps its `is_flow_lack` until the caller clears it or loads the list
 * again.
 */
export const markReadFlowLackApi = (order: SimOrderNumber) =>
  request.post('api/user.order.phoneRecharge.sim/markReadFlowLack', order)

export const getCountryListApi = () =>
  request.post<{ region_list: string[] }>('api/user.product.phoneRecharge.simPackageChange/dict')

export const packageChangeListApi = (choice: SimOrderNumber & { region: string }) =>
  request.post<SimPackageTree>('api/user.product.phoneRecharge.simPackageChange/packageList', choice)

/**
 * `order_sn` stands where a first purchase sends product, card type and address. `package_id` is
 * required here but optional in the tree, so check the chosen entry first.
 */
export const submitAndPayPackageApi = (
  purchase: SimOrderNumber & { package_id: Id; region: string } & ServicePayChoice,
) =>
  outgoing(() =>
    request.post<ServicePayment>('api/user.order.phoneRecharge.simPackageChange/submitAndPay', purchase),
  )

export const listMealApi = (order: SimOrderNumber) =>
  request.post<SimPackageTree>('api/user.product.phoneRecharge.simAddTraffic/list', order)

/**
 * No package id is sent: `flow` and `day` take `flow_value` and `day_val` of the chosen entries,
 * not the labels beside them. Both may be missing in the tree.
 */
export const submitAndPayMealApi = (
  purchase: SimOrderNumber & { flow: number | string; day: number | string } & ServicePayChoice,
) =>
  outgoing(() =>
    request.post<ServicePayment>('api/user.order.phoneRecharge.simAddTraffic/submitAndPay', purchase),
  )
