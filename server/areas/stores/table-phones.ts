import type { WebSocket } from 'ws'
import type { GuestCall } from '../../kit/api'
import { lastingPart, type Platform } from '../../kit/platform'

/** What changed at a table, for the phones around it. */
interface TableNews {
  type: 'update_cart'
  table_id: number
  current_cart_id: number
}

const phones = lastingPart(() => new Set<WebSocket>())

export function tableSocket(phone: WebSocket, platform: Platform) {
  phones(platform).add(phone)
  phone.on('close', () => phones(platform).delete(phone))
}

/** Every phone has its own number for the cart, by which it knows its own changes: two may share a user. */
export const cartIdOf = ({ token }: GuestCall) => Number.parseInt(token.slice(0, 8), 16) || 0

/** Tells the others at the call's table, if it has one, to look again. */
export function tellTable(platform: Platform, call: GuestCall) {
  const table_id = call.input.number('table_id')
  if (!table_id) return
  const news: TableNews = { type: 'update_cart', table_id, current_cart_id: cartIdOf(call) }
  for (const phone of phones(platform)) phone.send(JSON.stringify(news))
}
