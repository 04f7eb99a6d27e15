import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface BillStore {
  logo: string
  title: string
}

interface StorePayment {
  sid: Id
  price: number
  nativeAlipayOrderSn?: string
  notify_url?: string
}

/** An order that the store has made out; `id` is the store's. */
interface BoundOrder extends BillStore {
  id: Id
  price: Amount
}

export const getPayBillStoreInfoApi = ({ id }: { id: Id }) =>
  request.get<{ store: BillStore }>('api/user.store.paybill/index', { sid: id })

export const createPayBillOrderApi = ({
  sid,
  price,
  nativeAlipayOrderSn = '',
  notify_url = '',
}: StorePayment) =>
  outgoing(() =>
    request.post<{ order_id: Id }>('api/user.store.paybill/submit', {
      sid,
      price,
      nativeAlipayOrderSn,
      notify_url,
    }),
  )

/** The store of a device that shows codes. */
export const getSidByImeiApi = (device: { imei: string }) =>
  request.get<{ data?: Id }>('api/user.store.paybill/getSidByImei', device)

/** The store of a code that hangs in it. */
export const getSidByCodeApi = (store: { code: string }) =>
  request.get<{ data?: Id }>('api/user.store.store/getSidByCode', store)

export const bindOrderApi = (order: { id: Id }) =>
  request.post<{ data: BoundOrder }>('api/user.store.paybill/bindOrder', order)

export const verifySignParamsApi = (params: Record<string, string>) =>
  request.post('api/user.store.paybill/verifySignParams', params)
