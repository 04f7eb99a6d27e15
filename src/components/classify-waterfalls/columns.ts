/** The left column takes the first card, and every one for which both are as high. */
export function splitColumns<T>(items: readonly T[], heightOf: (item: T) => number): [left: T[], right: T[]] {
  const columns: [T[], T[]] = [[], []]
  const heights: [number, number] = [0, 0]
  for (const item of items) {
    const side = heights[0] <= heights[1] ? 0 : 1
    columns[side].push(item)
    heights[side] += heightOf(item)
  }
  return columns
}
