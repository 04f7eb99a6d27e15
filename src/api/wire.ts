// The defaults that the server's fields share. A default replaces every empty value, 0 included.
export const orEmpty = <T>(value: T): NonNullable<T> | '' => value || ''
export const orZero = <T>(value: T): NonNullable<T> | 0 => value || 0

/** `is_takeout` alone is meaningful as 0; everything that is no such number means "not chosen". */
export const takeoutFlag = (value: unknown): number => (Number(value ?? -1) >= 0 ? Number(value) : -1)

/** Ids arrive as numbers or as the text of a page query. */
export type Id = number | string
/** An address and the device's storage keep as text what an answer has as a number. */
export const isSameId = (one?: Id, other?: Id) => one !== undefined && String(one) === String(other)
/** A record by keys. Where the keys happen to count from 0 the server writes a list. */
export type Keyed<T> = Record<string, T> | T[]
export interface Page {
  page?: number
  psize?: number
}
/** Amounts of store orders arrive as numbers or as decimal text. */
export type Amount = number | string
/** The money shape of the service lines; `unit` is the currency label. */
export interface Money {
  /** With the decimals that the server writes */
  value?: Amount
  unit: string
}
/** Page of a service line's order list. */
export interface ServicePage {
  page: number
  page_size: number
}
/** How a service order is paid; `scene_id` is the device: 2 Android, 4 iOS, 0 elsewhere. */
export interface ServicePayChoice {
  pay_id: Id
  scene_id: number
}
