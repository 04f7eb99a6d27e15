import type { Money } from '@/api/wire'

// Orders and payments are counted in whole cents; sums of decimals drift.
export const toCents = (ringgit: number) => Math.round(ringgit * 100)
export const toRinggit = (cents: number) => cents / 100
/** An amount as people write it, which is how the platform sends it */
export const written = (ringgit: number) => ringgit.toFixed(2)
export const writtenCents = (cents: number) => written(toRinggit(cents))
/** The money shape of the service lines */
export const moneyOf = (cents: number): Money => ({ value: writtenCents(cents), unit: 'RM' })
export const formatCents = (cents: number) => `RM${writtenCents(cents)}`

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
