import type { Id } from '@/api/wire'
import { getTangshiCacheInfoData } from '@/utils/user-cache'

/** Whose last dish or order is older (ms) has left the table. */
export const VISIT = 4 * 60 * 60 * 1000

const usedAt = new Map<string, number>()
/** The stores where the meal is paid */
const paid = new Set<string>()

/** Somebody chooses dishes at a store's table. */
export const noteTableUse = (sid: Id) => usedAt.set(String(sid), Date.now())
/** They have sat down there, or order: there is something to pay. */
export function noteMeal(sid: Id) {
  noteTableUse(sid)
  paid.delete(String(sid))
}
export const notePaidMeal = (sid: Id) => paid.add(String(sid))

export const isTableLeft = (sid: Id) => Date.now() - (usedAt.get(String(sid)) ?? 0) > VISIT
/** Who has paid may go, or stay for another dish. */
export const isVisitOver = (sid: Id) => isTableLeft(sid) || paid.has(String(sid))

/** Who sits at a table is served there, not on the home; a phone keeps the app open long after the meal. */
export function currentTable() {
  const { status, sid, tableId } = getTangshiCacheInfoData()
  return status && !isVisitOver(sid) ? { sid, table_id: tableId } : undefined
}
