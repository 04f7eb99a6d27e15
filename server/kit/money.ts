import type { Money } from '@/api/wire'

// Orders and payments are counted in whole cents; sums of decimals drift.

/** A part or a multiple of an amount. A half cent that the product hides (1.005 * 100) still rounds up. */
export const timesCents = (amount: number, factor: number) => Math.round(Number((amount * factor).toFixed(6)))
export const toCents = (ringgit: number) => timesCents(ringgit, 100)
export const toRinggit = (cents: number) => cents / 100
/** An amount as people write it, which is how the platform sends it */
export const written = (ringgit: number) => ringgit.toFixed(2)
export const writtenCents = (cents: number) => written(toRinggit(cents))
/** The money shape of the service lines */
export const moneyOf = (cents: number): Money => ({ value: writtenCents(cents), unit: 'RM' })
export const formatCents = (cents: number) => `RM${writtenCents(cents)}`

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
