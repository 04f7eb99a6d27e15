/**
 * Divides a flat list of entries into rows whose lengths depend on the count, the number of rows
 * and how many fit across the screen. `splitRows` chooses the rule; three and four rows fall back
 * on the two-row rule while there are few entries, so fewer rows than asked for may come back.
 */
const upTo = (count: number, multiple: number) => Math.ceil(count / multiple) * multiple

/** Cuts after each of the given counts; the last row takes the rest. */
function cut<T>(entries: readonly T[], ...ends: number[]): T[][] {
  // Ends 4 and 8 on nine entries give 4, 4 and 1; an end at the count leaves an empty last row.
  const starts = [0, ...ends]
  return starts.map((start, row) => entries.slice(start, starts[row + 1]))
}

function twoRows<T>(entries: readonly T[], wide: boolean, perRow: number): T[][] {
  const count = entries.length
  if (count % 2) return cut(entries, (count + 1) / 2)
  if (!wide && count >= 15) return cut(entries, count / 2)
  if (count <= perRow) return [[...entries]]
  // Fills whole screens first: 10 wide entries round up to 12, so the first row takes 6 and the
  // second 4.
  return cut(entries, count % perRow ? Math.floor(upTo(count, perRow) / 2) : count / 2)
}

function threeRows<T>(entries: readonly T[], wide: boolean, perRow: number): T[][] {
  const count = entries.length
  if (count % 3 && count > 15) {
    // The first 15 stand in fives and the rest are dealt out in turn. The rows are slices, so
    // pushing leaves the caller's list alone.
    const rows = cut(entries.slice(0, 15), 5, 10)
    for (const [place, entry] of entries.slice(15).entries()) rows[place % 3]?.push(entry)
    return rows
  }
  if (count % 3 === 0 && !wide && count >= 15) return cut(entries, count / 3, (count / 3) * 2)
  if (count <= 2 * perRow) return twoRows(entries, wide, perRow)
  if (count % 3) {
    const length = upTo(count, 3) / 3
    return cut(entries, length, length * 2)
  }
  // Nine wide entries round up to 12, which cuts after 4 and 8.
  const whole = upTo(count, perRow)
  return cut(entries, Math.floor(whole / 3), Math.floor((whole * 2) / 3))
}

function fourRows<T>(entries: readonly T[], wide: boolean, perRow: number): T[][] {
  const count = entries.length
  if (count <= 3 * perRow) return twoRows(entries, wide, perRow)
  // A count divisible by four gets rows of one screen's width, and the last row takes the surplus:
  // 20 wide entries become 4, 4, 4 and 8.
  const length = count % 4 ? upTo(count, 4) / 4 : perRow
  return cut(entries, length, length * 2, length * 3)
}

/** Spreads the icon grid's entries over its rows; `wide` entries stand four across the screen, others five. */
export function splitRows<T>(entries: readonly T[], rows: number, wide: boolean): T[][] {
  const perRow = wide ? 4 : 5
  if (rows === 1) return [[...entries]]
  if (rows === 2) return twoRows(entries, wide, perRow)
  if (rows === 3) return threeRows(entries, wide, perRow)
  if (rows === 4) return fourRows(entries, wide, perRow)
  return []
}
