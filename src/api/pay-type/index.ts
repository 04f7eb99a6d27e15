import type { WechatPayParams } from '@/api/pay'
import type { Id } from '@/api/wire'
import request from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

export interface PayType {
  id: AsSent<Id>
  name: string
  img_url: string
}

export type ServicePayOrderType =
  | 'car_rental'
  | 'household_clean'
  | 'local_guide'
  | 'phone_recharge'
  | 'phone_recharge_tng'
  | 'phone_sim_card'
  | 'wash_pet'

/** The answer of every service line's submit-and-pay call, as the service pay sheet takes it. */
export interface ServicePayment {
  order_sn: string
  pay_params?: {
    /** WeChat Pay fields, or the order string for Alipay */
    params?: WechatPayParams | string
    /** Payment page of the provider */
    url?: string
  }
}

/** What pays an order that exists: its number is known, and a balance needs nothing else. */
export type OrderCharge = Partial<ServicePayment>

/** `scene_id`: 2 Android, 4 iOS, 0 elsewhere */
export const getPayType = (query: { order_type: ServicePayOrderType; scene_id: number }) =>
  request.post<PayType[]>('api/user.dict.pay/list', query)
