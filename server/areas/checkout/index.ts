/*
 * Registers the checkout and table calls on one api and serves the table cart's socket at its
 * path.
 */
import type { Area } from '../../kit/area'
import { tableSocket } from '../stores/table-phones'
import { checkoutCalls } from './calls'
import { tableCalls } from './table'

export const checkoutArea: Area = {
  calls(api, platform) {
    checkoutCalls(api, platform)
    tableCalls(api, platform)
  },
  sockets: { '/ws/table-cart': tableSocket },
}
