import type { ComboGroup, ComboProduct } from '@/api/store/good'
import { sumMoney } from '@/common/money'

// A combo holds the items of its fixed groups, once each, and the portions that the user picks.

export interface ComboPortion {
  group: ComboGroup
  product: ComboProduct
}

export function splitComboGroups(groups: ComboGroup[]) {
  return {
    fixed: groups.filter(({ type }) => type === 1),
    choosable: groups.filter(({ type }) => type !== 1),
  }
}

export const allPortions = (groups: ComboGroup[]): ComboPortion[] =>
  groups.flatMap(group => group.comboProducts.map(product => ({ group, product })))

/** A group's only item needs no tap. */
export const startingPortions = (choosable: ComboGroup[]) =>
  allPortions(choosable.filter(({ comboProducts }) => comboProducts.length === 1))

export const chooseText = ({ max_quantity }: ComboGroup) =>
  max_quantity === 1 ? '单选' : `选${max_quantity}份`

export const portionsOf = (portions: ComboPortion[], group: ComboGroup, product?: ComboProduct) =>
  portions.filter(portion => portion.group === group && (!product || portion.product === product)).length

/** One more portion; in a single choice the pick moves. Null: the group is full. */
export function pickPortion(portions: ComboPortion[], portion: ComboPortion): ComboPortion[] | null {
  const { group, product } = portion
  if (group.max_quantity === 1) {
    if (portionsOf(portions, group, product)) return portions
    return [...portions.filter(picked => picked.group !== group), portion]
  }
  return portionsOf(portions, group) < group.max_quantity ? [...portions, portion] : null
}

export function removePortion(portions: ComboPortion[], { group, product }: ComboPortion): ComboPortion[] {
  const first = portions.findIndex(picked => picked.group === group && picked.product === product)
  return portions.filter((_, index) => index !== first)
}

/** What still has to be picked; of several short groups the last is named. */
export function missingPortions(choosable: ComboGroup[], portions: ComboPortion[]): string {
  const short = choosable.findLast(group => portionsOf(portions, group) < group.min_quantity)
  return short ? `${short.title}请选择${short.min_quantity}份${short.title}` : ''
}

/** The combo as the cart names it, such as "0_701m1n801m1n801m1n": every portion, in the order of the picks. */
export const comboKey = (portions: ComboPortion[]) =>
  portions.length ? `0_${portions.map(({ product }) => `${product.id}m1n`).join('')}` : ''

/** A price difference counts once per portion. */
export function comboPrice(goodPrice: number | string, portions: ComboPortion[]): number {
  return sumMoney(goodPrice, ...portions.map(({ product }) => product.diff_price))
}
