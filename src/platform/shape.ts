/** Tells whether a value from outside the program is what its reader takes it for. */
export type Guard<T> = (value: unknown) => value is T

export const isText = (value: unknown): value is string => typeof value === 'string'
export const isNumber = (value: unknown): value is number => Number.isFinite(value)
export const isId = (value: unknown): value is number | string => isText(value) || isNumber(value)
/** "2026-08-01" */
export const isDay = (value: unknown): value is string =>
  isText(value) && /^\d{4}-\d\d-\d\d$/.test(value) && !Number.isNaN(Date.parse(value))

/** Earlier versions of the app kept some texts as numbers and some numbers as text. */
export const textOf = (value: unknown) =>
  isNumber(value) ? String(value) : isText(value) ? value : undefined
export const numberOf = (value: unknown) => {
  const number = isText(value) && value.trim() ? Number(value) : value
  return isNumber(number) ? number : undefined
}

/** The server writes null for what it doesn't have. */
export const maybe =
  <T>(fits: Guard<T>): Guard<T | undefined> =>
  (value): value is T | undefined =>
    value === undefined || value === null || fits(value)

export const listOf =
  <T>(fits: Guard<T>): Guard<T[]> =>
  (value): value is T[] =>
    Array.isArray(value) && value.every(fits)

/** Name the fields that a wrong value would break the reader with. */
export const recordOf =
  <T extends object>(fields: { [Name in keyof T]?: Guard<T[Name]> }): Guard<T> =>
  (value): value is T => {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return false
    for (const name in fields) if (!fields[name]?.(Reflect.get(value, name))) return false
    return true
  }
