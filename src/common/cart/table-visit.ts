import type { Id } from '@/api/wire'

/** Whose last dish or order is older (ms) has left the table. */
export const VISIT = 4 * 60 * 60 * 1000

const usedAt = new Map<string, number>()

/** Somebody has sat down at a store's table, or orders there. */
export const noteTableUse = (sid: Id) => usedAt.set(String(sid), Date.now())

export const isTableLeft = (sid: Id) => Date.now() - (usedAt.get(String(sid)) ?? 0) > VISIT
