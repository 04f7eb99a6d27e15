/*
 * Joins the parts of the store orders into one area: their calls, first data, locker socket and
 * catching up.
 */
import type { Area } from '../../kit/area'
import { orderCalls } from './calls'
import { lockerSocket } from './locker'
import { closeCancelled } from './orders'
import { reviewCalls } from './reviews'
import { seedOrders } from './seed'

export const ordersArea: Area = {
  calls(api, platform) {
    orderCalls(api, platform)
    reviewCalls(api, platform)
  },
  seed: seedOrders,
  sockets: { '/ws/lock': lockerSocket },
  catchUp: closeCancelled,
}
