/** What the server sends as a figure; nothing and what is no number count as 0. */
export type Figure = number | string | null | undefined

export const toFigure = (value: Figure) => {
  const figure = Number(value)
  return Number.isFinite(figure) ? figure : 0
}

export interface Slice {
  name: string
  value: Figure
}

interface Segment {
  name: string
  value: number
  /** Parts of the whole circle */
  from: number
  share: number
}

/** The slices one after another; none when there is nothing to share out. */
export function segments(slices: readonly Slice[]): Segment[] {
  const drawn = slices.map(({ name, value }) => ({ name, value: Math.max(0, toFigure(value)) }))
  const total = drawn.reduce((sum, { value }) => sum + value, 0)
  let from = 0
  return drawn
    .filter(({ value }) => value > 0)
    .map(slice => {
      const segment = { ...slice, from, share: slice.value / total }
      from += segment.share
      return segment
    })
}

/** The top of an axis and its even steps, so that the highest figure fits below it. */
export function axis(values: readonly number[], steps = 4): number[] {
  const highest = Math.max(0, ...values)
  const rough = highest / steps || 1
  const unit = 10 ** Math.floor(Math.log10(rough))
  const step = ([1, 1.25, 1.5, 2, 2.5, 3, 4, 5, 6, 8].find(factor => factor * unit >= rough) ?? 10) * unit
  return Array.from({ length: steps + 1 }, (_, index) => Number((index * step).toPrecision(6)))
}

const widthOf = (character: string) => (character.charCodeAt(0) > 255 ? 1 : 0.56)

/** A label in at most two lines of so many Chinese characters. */
export function labelLines(text: string, room: number): string[] {
  const lines = ['']
  let width = 0
  for (const character of text) {
    width += widthOf(character)
    if (width > room && lines.at(-1)) {
      if (lines.length === 2) return [lines[0] ?? '', `${lines[1]?.slice(0, -1)}…`]
      lines.push('')
      width = widthOf(character)
    }
    lines[lines.length - 1] += character
  }
  return lines
}
