import { icons as set } from '@iconify-json/fluent-emoji-flat'

export const hasIcon = (name: string) => name in set.icons

const SIZE = 32

interface Placement {
  /** Centre and width in the picture. */
  x: number
  y: number
  size: number
  turn?: number
  opacity?: number
  filter?: string
}

/** One illustration of the set, placed by its centre. */
export function icon(name: string, { x, y, size, turn = 0, opacity = 1, filter }: Placement): string {
  const body = set.icons[name]?.body ?? set.icons.sparkles?.body ?? ''
  const scale = size / SIZE
  const transform = `translate(${x} ${y}) rotate(${turn}) scale(${scale}) translate(${-SIZE / 2} ${-SIZE / 2})`
  const shade = filter ? ` filter="url(#${filter})"` : ''
  return `<g${shade}><g transform="${transform}" opacity="${opacity}">${body}</g></g>`
}

/** A steady number for a text: pictures and seed data vary by it and stay the same after a restart. */
export function hash(text: string): number {
  let value = 2166136261
  for (const letter of text) value = Math.imul(value ^ (letter.codePointAt(0) ?? 0), 16777619)
  value = Math.imul(value ^ (value >>> 15), 2246822507)
  return (value ^ (value >>> 13)) >>> 0
}

export const pick = <T>(choices: readonly T[], key: string): T => {
  const choice = choices[hash(key) % choices.length]
  if (choice === undefined) throw new Error(`Nothing to pick for ${key}`)
  return choice
}
