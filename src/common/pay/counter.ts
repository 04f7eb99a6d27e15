import {
  type CheckoutCounter,
  getCheckOutCounterInfoApi,
  getCheckOutCounterInfoNoLoginApi,
  type PayableOrder,
} from '@/api/pay'
import { isLoggedIn } from '@/utils/auth'

export const askCounter = (order: PayableOrder): Promise<CheckoutCounter> =>
  isLoggedIn() ? getCheckOutCounterInfoApi(order) : getCheckOutCounterInfoNoLoginApi(order)
