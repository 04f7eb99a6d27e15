import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface SvipPackage {
  id: Id
  title: string
  /** Price of one year */
  price: Amount
  oldprice: Amount
  description: string
  /** The picture that presents what members get */
  image: string
}

export const getVipOrderApi = () => request.get<SvipPackage[]>('api/user.svip.s_vip_order/index')

export const createOrderApi = (order: { meal_id: Id }) =>
  outgoing(() => request.post<{ data: Id }>('api/user.svip.s_vip_order/createOrder', order))
