import type { Id } from '@/api/wire'
import { getTangshiCacheInfoData } from '@/utils/user-cache'

/** Whose last dish or order is older (ms) has left the table. */
export const VISIT = 4 * 60 * 60 * 1000

const usedAt = new Map<string, number>()

/** Somebody has sat down at a store's table, or orders there. */
export const noteTableUse = (sid: Id) => usedAt.set(String(sid), Date.now())

export const isTableLeft = (sid: Id) => Date.now() - (usedAt.get(String(sid)) ?? 0) > VISIT

/** Who sits at a table is served there, not on the home; a phone keeps the app open long after the meal. */
export function currentTable() {
  const { status, sid, tableId } = getTangshiCacheInfoData()
  return status && !isTableLeft(sid) ? { sid, table_id: tableId } : undefined
}
