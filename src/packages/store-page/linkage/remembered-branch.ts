/*
 * Keeps the last branch in storage for twelve hours, together with its chain and expiry. There is
 * one entry for all chains, so remembering a branch replaces the former one.
 */
import type { BranchStore } from '@/api/store'
import type { Id } from '@/api/wire'
import { isId, isNumber, recordOf } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'

const KEY = 'template-1-id'
const HALF_A_DAY = 43_200_000

interface Remembered {
  value: BranchStore
  /** The chain that it belongs to */
  system_brand_id: Id
  expireTime: number
}

/**
 * Of the branch itself only the id is checked.
 */
const isRemembered = recordOf<Remembered>({
  value: recordOf<BranchStore>({ id: isNumber }),
  system_brand_id: isId,
  expireTime: isNumber,
})

/** Who orders from a branch is led there at once for the next hours. */
export function rememberBranch(system_brand_id: Id, value: BranchStore) {
  const remembered: Remembered = {
    value,
    system_brand_id,
    expireTime: Date.now() + HALF_A_DAY,
  }
  setStorageSync(KEY, remembered)
}

export function recallBranch(system_brand_id: Id): BranchStore | undefined {
  const remembered = getStorageSync(KEY, isRemembered)
  if (!remembered) return undefined
  // Negated so that an expiry of NaN counts as expired too.
  if (!(remembered.expireTime > Date.now())) {
    removeStorageSync(KEY)
    return undefined
  }
  // Compared as text, so 1 and "1" are the same chain. For another chain the entry stays stored.
  return String(remembered.system_brand_id) === String(system_brand_id) ? remembered.value : undefined
}
