import type { ExtraFees } from './settings'

/** Positions of the chosen extras by the position of their group. */
export type ChosenExtras = Record<number, number[]>

interface Tap {
  group: number
  item: number
}

/** The choice after a tap, or why it stays. `frees`: in a group for one, a second tap takes the choice back. */
export function tapExtra(
  groups: ExtraFees[],
  chosen: ChosenExtras,
  { group, item }: Tap,
  frees: boolean,
): { chosen: ChosenExtras; refusal?: string } {
  const { title = '', max = 0 } = groups[group] ?? {}
  const before = chosen[group] ?? []
  const choose = (items: number[]) => ({ chosen: { ...chosen, [group]: items.toSorted((a, b) => a - b) } })

  if (max === 0) return { chosen, refusal: '暂未开放使用' }
  if (before.includes(item))
    return max === 1 && !frees ? { chosen } : choose(before.filter(other => other !== item))
  if (max === 1) return choose([item])
  if (before.length >= max) return { chosen, refusal: `${title}只能选择${max}项` }
  return choose([...before, item])
}

/** As orders carry it: {"0":"1,2"} */
export const extrasText = (chosen: ChosenExtras) =>
  JSON.stringify(
    Object.fromEntries(
      Object.entries(chosen).flatMap(([group, items]) => (items.length ? [[group, items.join()]] : [])),
    ),
  )

export const readExtras = (text: string): ChosenExtras =>
  Object.fromEntries(
    Object.entries<string>(JSON.parse(text)).map(([group, items]) => [group, items.split(',').map(Number)]),
  )

export const chosenFees = (groups: ExtraFees[], chosen: ChosenExtras) =>
  groups.flatMap(({ items }, group) =>
    items.flatMap((item, index) => (chosen[group]?.includes(index) ? { index, ...item } : [])),
  )

/** The last group with too few or too many, in words. */
export function extrasObstacle(groups: ExtraFees[], chosen: ChosenExtras) {
  const wrong = groups.findLast(({ min, max }, group) => {
    const count = chosen[group]?.length ?? 0
    return count < min || count > max
  })
  return wrong && `${wrong.title}至少选择${wrong.min}项，最多选择${wrong.max}项`
}
