// How a type of `src/api` is described where the answer enters; the build writes these descriptions.

export const NUMBER = 1
export const TEXT = 2
export const YES_NO = 4
export const LIST = 8
export const RECORD = 16
/** May be missing */
export const MAYBE = 32
/** May be null */
export const NOTHING = 64

/**
 * The kinds that a value may have, together; 0 is "anything". For lists and records also the shape of
 * their items and the place of their fields in the table of records; a record with any names has one
 * shape for all its values instead.
 */
export type Shape = number | [kinds: number, items: Shape, fields: number | Shape[]]

/** Goes back out as it came: no text in it becomes a number. */
export type AsSent<T> = T & { readonly asItCame?: never }
