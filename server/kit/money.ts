import type { Money } from '@/api/wire'

// Orders and payments are counted in whole cents; sums of decimals drift.
export const toCents = (ringgit: number) => Math.round(ringgit * 100)
export const toRinggit = (cents: number) => cents / 100
/** The money shape of the service lines */
export const moneyOf = (cents: number): Money => ({ value: toRinggit(cents), unit: 'RM' })
export const formatCents = (cents: number) => `RM${toRinggit(cents).toFixed(2)}`

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
