import type { Amount, Id } from '@/api/wire'
import { orEmpty, orZero } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type {
  DeliveryMode,
  DeliveryModes,
  ErranderForm,
  ErranderPageParams,
  ErranderRedpacket,
} from './records'

export type * from './records'

/** What prices an errand, for its red packets and its order alike. */
const errandFields = (form: ErranderForm) => ({
  page_id: form.pageId,
  accept_address_id: form.acceptAddressId,
  buy_address_id: form.buyAddressId,
  delivery_day_cn: form.deliveryDayCn,
  delivery_index: form.deliveryIndex,
  note: orEmpty(form.note),
  images: form.images || [],
  weight: form.weight,
  tips: orZero(form.tips),
  extra_fee_list: form.extraFee || {},
  pickup_code_arr: form.pickup_code_arr || [],
  current_pickup_locations_index: form.current_pickup_locations_index || -1,
})

const orderFields = (form: ErranderForm) => ({
  ...errandFields(form),
  redpacket_id: orZero(form.redpacketId),
  current_pickup_time: orEmpty(form.current_pickup_time),
  sex: orEmpty(form.sex),
  // The server takes two blanks as "no number asked for".
  mobile: form.mobile || '  ',
  options_index: form.options_index,
  packings_index: form.packings_index,
})

export const getErranderPageInfoApi = ({ pageId }: { pageId: Id }) =>
  request.get<ErranderPageParams>('api/user.order.errander.errander/getErranderPageParams', { id: pageId })

/** Fails with the reason when the saved address lies outside the service range. */
export const checkErranderAddressApi = ({ id }: { id: Id }) =>
  request.get('api/user.order.errander.errander/checkAddress', { id })

export const getTimePriceApi = (query: { acceptAddressId: Id; buyAddressId: Id; type?: Id }) =>
  request.get<DeliveryModes>('api/user.order.errander.errander/getTimePrice', query)

export const submitErranderOrderApiIndex = (form: ErranderForm) =>
  request.post<{ weight_fee?: Amount }>(
    'api/user.order.errander.erranderOrderCreate/index',
    orderFields(form),
  )

export const getRedpacketListApi = (form: ErranderForm) =>
  request.post<ErranderRedpacket[]>(
    'api/user.order.errander.erranderOrderCreate/getRedpacketList',
    errandFields(form),
  )

interface DeliveryModeChoice {
  /** Empty until the prices of the modes are known */
  type?: DeliveryMode
  vehicle_type?: keyof DeliveryModes
  selectItemType?: string
  toolTitle?: string | number
}

export type ErranderOrderForm = ErranderForm & DeliveryModeChoice

export const submitErranderOrderApi = (order: ErranderOrderForm) =>
  outgoing(() =>
    request.post<{ data: Id }>('api/user.order.errander.erranderOrderCreate/createOrder', {
      ...orderFields(order),
      type: order.type,
      selectItemType: order.selectItemType,
      toolTitle: order.toolTitle,
      vehicle_type: order.vehicle_type,
    }),
  )

/** The most that can be claimed; -1 already appealed, -2 too late, -3 the order is not finished. */
export const isCanAppealApi = (order: { order_id: Id }) =>
  request.get<{ data?: number }>('api/user.order.errander.appeal/isCanAppeal', order)

export interface ErrandAppeal {
  order_id: Id
  apply_refund_fee: string
  reason: string
  images: string[]
  problem_side: 'platform' | 'deliveryer'
}

export const submitAppealApi = (appeal: ErrandAppeal) =>
  outgoing(() => request.post('api/user.order.errander.appeal/submit', appeal))
