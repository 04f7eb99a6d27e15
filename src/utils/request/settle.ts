import { emptyAnswer } from './api-error'
import { LIST, MAYBE, NOTHING, NUMBER, RECORD, type Shape, TEXT, YES_NO } from './shape'

// The server writes numbers as text and text as numbers, and leaves out or empties what it doesn't have. Here
// an answer becomes what its type says, once, so that nobody behind it needs to ask.

type Fields = Record<string, Shape>

/** An empty list also stands for a record that isn't there. */
const isAbsent = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)

/** The server can't always tell a list from a record whose names are numbers. */
const isNumbered = (value: object) => Object.keys(value).every(name => /^\d+$/.test(name))

/** Numbers that would lose digits stay text: long order numbers. */
const isExact = (number: number) => Number.isFinite(number) && Math.abs(number) <= Number.MAX_SAFE_INTEGER

function settleText(text: string, kinds: number) {
  const number = Number(text)
  if (kinds & TEXT) {
    // Ids and amounts may be either: whole numbers are numbers, so that 7 and "7" are one id, and "7.50"
    // keeps its decimals.
    return kinds & NUMBER && String(number) === text && Number.isSafeInteger(number) ? number : text
  }
  if (kinds & NUMBER) return isExact(number) ? number : text
  return text !== '0' && text !== 'false'
}

function settleNumber(number: number, kinds: number) {
  if (kinds & NUMBER) return number
  return kinds & TEXT ? String(number) : number !== 0
}

function settleYesNo(yes: boolean, kinds: number) {
  if (kinds & YES_NO) return yes
  if (kinds & NUMBER) return Number(yes)
  return yes ? '1' : ''
}

/**
 * What stands for something that the server left out. Lists and texts are empty; a number can't be made up,
 * nor a record that needs one.
 */
function settleAbsent(shape: Shape, records: Fields[]): unknown {
  const [kinds, , fields] = typeof shape === 'number' ? [shape, 0, -1] : shape
  if (kinds & MAYBE) return undefined
  if (kinds & LIST) return []
  if (kinds & NOTHING) return null
  if (kinds & RECORD) return typeof fields === 'number' ? emptyRecord(records[fields] ?? {}, records) : {}
  if (kinds & NUMBER) return undefined
  return kinds & TEXT ? '' : false
}

function emptyRecord(fields: Fields, records: Fields[]) {
  const record: Record<string, unknown> = {}
  for (const [name, shape] of Object.entries(fields)) {
    const value = settleAbsent(shape, records)
    const kinds = typeof shape === 'number' ? shape : shape[0]
    if (value === undefined && !(kinds & MAYBE)) return undefined
    if (value !== undefined) record[name] = value
  }
  return record
}

/** Makes a value what its shape says; what is beyond help stays as it came. */
export function settle(value: unknown, shape: Shape, records: Fields[]): unknown {
  if (!shape) return value
  const [kinds, items, fields] = typeof shape === 'number' ? [shape, 0, -1] : shape
  if (isAbsent(value)) {
    if (value === '' && kinds & TEXT) return value
    if (value === null && kinds & NOTHING && !(kinds & LIST)) return value
    if (value && kinds & LIST) return value
    return settleAbsent(shape, records)
  }
  if (Array.isArray(value) && kinds & LIST) {
    const itemKinds = typeof items === 'number' ? items : items[0]
    // An empty text among texts keeps its place, and so does each gap where the place counts.
    const keepsPlaces = !itemKinds || itemKinds & MAYBE || (typeof items === 'number' && items & TEXT)
    const present = keepsPlaces ? value : value.filter(item => !isAbsent(item))
    const settledItems = present.map(item => settle(item, items, records))
    return keepsPlaces ? settledItems : settledItems.filter(item => item !== undefined)
  }
  if (typeof value === 'object' && value !== null) {
    const isKeyed = typeof fields !== 'number'
    if (kinds & RECORD && (isKeyed || !Array.isArray(value)))
      return settleRecord({ ...value }, fields, records)
    if (kinds & LIST && isNumbered(value)) return settle(Object.values(value), shape, records)
    return kinds & RECORD ? settleAbsent(shape, records) : value
  }
  if (!(kinds & (NUMBER | TEXT | YES_NO))) return settleAbsent(shape, records)
  if (typeof value === 'string') return settleText(value, kinds)
  if (typeof value === 'number') return settleNumber(value, kinds)
  return typeof value === 'boolean' ? settleYesNo(value, kinds) : value
}

/** Without a record that it must have, another is worth nothing: an order without its goods. */
const isNeeded = (shape: Shape) =>
  typeof shape !== 'number' && Boolean(shape[0] & RECORD) && !(shape[0] & MAYBE)

function settleRecord(record: Record<string, unknown>, fields: number | Shape[], records: Fields[]) {
  if (typeof fields !== 'number') {
    const values = Object.entries(record).map(([name, value]) => [
      name,
      settle(value, fields[0] ?? 0, records),
    ])
    return Object.fromEntries(values.filter(([, value]) => value !== undefined))
  }
  for (const [name, shape] of Object.entries(records[fields] ?? {})) {
    const settledValue = settle(record[name], shape, records)
    if (settledValue !== undefined) record[name] = settledValue
    else if (isNeeded(shape)) return undefined
    else delete record[name]
  }
  return record
}

const isHollow = (value: unknown): boolean =>
  isAbsent(value) || (typeof value === 'object' && value !== null && Object.values(value).every(isHollow))

/** Whether a record can't be without some text: an article, an order with its number. */
function needsText(shape: Shape, records: Fields[]): boolean {
  const [kinds, , fields] = typeof shape === 'number' ? [shape, 0, -1] : shape
  if (kinds & (MAYBE | LIST | NOTHING)) return false
  if (!(kinds & RECORD)) return kinds === TEXT
  return (
    typeof fields === 'number' &&
    Object.values(records[fields] ?? {}).some(field => needsText(field, records))
  )
}

/** The build calls this around each call that names the type of its answer. */
export async function settled(answer: Promise<unknown>, shape: Shape, records: Fields[]) {
  const given = await answer
  const value = settle(given, shape, records)
  const kinds = typeof shape === 'number' ? shape : shape[0]
  const isMissing = value === undefined && Boolean(kinds) && !(kinds & MAYBE)
  if (isMissing || (isHollow(given) && needsText(shape, records))) throw emptyAnswer()
  return value
}
