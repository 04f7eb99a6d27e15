import type { Amount } from '@/api/wire'

// Amounts are added and multiplied as whole cents: decimals drift (0.1 + 0.2 is not 0.3).

type Money = Amount | null | undefined

/** Nothing, or what is no number, counts as 0. A half cent that the product hides (1.005 * 100) still rounds up. */
export const toCents = (amount?: Money) => Math.round(Number(((Number(amount) || 0) * 100).toFixed(6)))

/** Typed money is plain digits, with as many decimals as the user likes: no "1e3". */
export const isMoneyText = (text: string) => /^(\d+\.?\d*|\.\d+)$/.test(text)

export const fromCents = (cents: number) => cents / 100

export const centsText = (cents: number) => fromCents(cents).toFixed(2)

/** An amount as people read it, whether the server wrote 28.5, "28.50" or left it out. */
export const twoDecimals = (amount?: Money) => centsText(toCents(amount))

export const sumCents = (amounts: Money[]) =>
  amounts.reduce<number>((sum, amount) => sum + toCents(amount), 0)

/** The total as a number that shows without stray decimals: 88 + 20 is "108", 0.1 + 0.2 is "0.3". */
export const sumMoney = (...amounts: Money[]) => fromCents(sumCents(amounts))

/** The price of several; a fractional factor, such as a rate, gives whole cents too. */
export const timesMoney = (amount: Money, factor: number) =>
  fromCents(Math.round(Number((toCents(amount) * factor).toFixed(6))))
