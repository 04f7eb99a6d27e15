import type { Money } from '@/api/wire'

// Orders and payments are counted in whole cents; sums of decimals drift.
export const toCents = (ringgit: number) => Math.round(ringgit * 100)
export const toRinggit = (cents: number) => cents / 100
/** An amount as people write it, which is how the platform sends the prices of its stores */
export const written = (ringgit: number) => ringgit.toFixed(2)
/** The money shape of the service lines */
export const moneyOf = (cents: number): Money => ({ value: toRinggit(cents), unit: 'RM' })
export const formatCents = (cents: number) => `RM${written(toRinggit(cents))}`

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
