/*
 * Runs the row splitter over a table of entry counts, row counts and widths, comparing the row
 * lengths and then the entries themselves. The lengths pin down the uneven splits, such as 18 wide
 * entries over three rows as 6, 7 and 5.
 */
import { expect, it } from 'vitest'
import { splitRows } from './nav-rows'

/**
 * Each entry is its own place, so a lost or doubled one shows up as a wrong number.
 */
const entries = (count: number) => Array.from({ length: count }, (_, place) => place)

it.each([
  { wide: true, rows: 1, count: 5, lengths: [5] },
  { wide: true, rows: 2, count: 1, lengths: [1, 0] },
  { wide: true, rows: 2, count: 3, lengths: [2, 1] },
  { wide: true, rows: 2, count: 4, lengths: [4] },
  { wide: true, rows: 2, count: 6, lengths: [4, 2] },
  { wide: true, rows: 2, count: 10, lengths: [6, 4] },
  { wide: true, rows: 3, count: 7, lengths: [4, 3] },
  { wide: true, rows: 3, count: 8, lengths: [4, 4] },
  { wide: true, rows: 3, count: 9, lengths: [4, 4, 1] },
  { wide: true, rows: 3, count: 13, lengths: [5, 5, 3] },
  { wide: true, rows: 3, count: 16, lengths: [6, 5, 5] },
  { wide: true, rows: 3, count: 18, lengths: [6, 7, 5] },
  { wide: true, rows: 4, count: 13, lengths: [4, 4, 4, 1] },
  { wide: true, rows: 4, count: 20, lengths: [4, 4, 4, 8] },
  { wide: false, rows: 2, count: 6, lengths: [5, 1] },
  { wide: false, rows: 2, count: 10, lengths: [5, 5] },
  { wide: false, rows: 2, count: 12, lengths: [7, 5] },
  { wide: false, rows: 2, count: 16, lengths: [8, 8] },
  { wide: false, rows: 3, count: 12, lengths: [5, 5, 2] },
  { wide: false, rows: 4, count: 17, lengths: [5, 5, 5, 2] },
  { wide: false, rows: 5, count: 6, lengths: [] },
])('spreads $count entries over $rows rows as $lengths', ({ wide, rows, count, lengths }) => {
  const spread = splitRows(entries(count), rows, wide)
  expect(spread.map(row => row.length)).toEqual(lengths)
  // Sorted first, because three rows deal out what exceeds 15 in turn: with 16 entries, the last
  // one stands at the end of the first row. An unsupported number of rows gives no rows at all.
  expect(spread.flat().sort((a, b) => a - b)).toEqual(lengths.length ? entries(count) : [])
})
