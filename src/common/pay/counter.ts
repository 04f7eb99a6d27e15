import {
  type CheckoutCounter,
  getCheckOutCounterInfoApi,
  getCheckOutCounterInfoNoLoginApi,
  type PayableOrder,
} from '@/api/pay'
import { getUserInfoFromCache } from '@/utils/user-cache'

export const isLoggedIn = () => Boolean(getUserInfoFromCache())

export const askCounter = (order: PayableOrder): Promise<CheckoutCounter> =>
  isLoggedIn() ? getCheckOutCounterInfoApi(order) : getCheckOutCounterInfoNoLoginApi(order)

export const isPaid = ({ order }: CheckoutCounter) => Number(order.is_pay) === 1
