import type { ComboGroup, GoodsSpecs } from '@/api/store/good'
import type { Id } from '@/api/wire'
import { sumMoney } from '@/common/money'

// What the user chooses of a goods: one option, one label of each attribute, any add-ons. The stepper, the
// goods page and the cart all name a choice by the key built here; the server keeps one cart line per key.

/** The goods has a choice to make before it can be put into a cart. */
export const hasSpecs = ({
  is_attrs,
  is_options,
  is_materials,
}: {
  is_attrs?: number
  is_options?: number
  is_materials?: number
}) => [is_attrs, is_options, is_materials].includes(1)

interface SpecOption {
  id: number
  title: string
  price: number
  /** Stock; -1 is unlimited. */
  max: number
  select: boolean
}

interface SpecLabel {
  title: string
  select: boolean
}

interface SpecMaterial extends SpecLabel {
  id: Id
  price: number
}

export interface SpecChoice {
  options: SpecOption[]
  attrs: { title: string; label: SpecLabel[] }[]
  materials: SpecMaterial[]
  /** Add-ons of which each group gives exactly one. */
  materialGroups: { title: string; label: SpecMaterial[] }[]
  /** Most add-ons allowed, 0 for no limit. */
  material_limit: number
  /** Fewest add-ons needed, 0 for none. */
  material_least_limit: number
}

/** The choice as it opens: the first option, the first labels, no add-on. */
export const createSpecChoice = (specs: GoodsSpecs = {}): SpecChoice => ({
  options: (specs.options ?? []).map(({ id, name, price, total }, index) => ({
    id,
    title: name,
    price: Number(price),
    max: total ?? -1,
    select: index === 0,
  })),
  attrs: (specs.attrs ?? []).map(({ name, label }) => ({
    title: name,
    label: label.map((title, index) => ({ title, select: index === 0 })),
  })),
  materials: (specs.materials ?? []).map(({ id, name, price }) => ({
    id,
    title: name,
    price: Number(price),
    select: false,
  })),
  materialGroups: [],
  material_limit: 0,
  material_least_limit: 0,
})

/** The same within the limits for add-ons, to which the goods stepper alone holds. */
export const createLimitedChoice = (specs: GoodsSpecs): SpecChoice => ({
  ...createSpecChoice(specs),
  material_limit: specs.material_limit ?? 0,
  material_least_limit: specs.material_least_limit ?? 0,
})

export const createGroupedChoice = (groups: ComboGroup[]): SpecChoice => ({
  ...createSpecChoice(),
  materialGroups: groups.map(({ title, comboProducts }) => ({
    title,
    label: comboProducts.map(({ id, name, diff_price }, index) => ({
      id,
      title: name,
      price: Number(diff_price),
      select: index === 0,
    })),
  })),
})

const only = <T extends { select: boolean }>(list: T[], chosen: number) =>
  list.map((item, index) => ({ ...item, select: index === chosen }))

const onlyInGroup = <T extends { select: boolean }, G extends { label: T[] }>(
  groups: G[],
  group: number,
  chosen: number,
) => groups.map((item, index) => (index === group ? { ...item, label: only(item.label, chosen) } : item))

export const chooseOption = (choice: SpecChoice, index: number): SpecChoice => ({
  ...choice,
  options: only(choice.options, index),
})

export const chooseLabel = (choice: SpecChoice, attr: number, label: number): SpecChoice => ({
  ...choice,
  attrs: onlyInGroup(choice.attrs, attr, label),
})

export const chooseGroupMaterial = (choice: SpecChoice, group: number, label: number): SpecChoice => ({
  ...choice,
  materialGroups: onlyInGroup(choice.materialGroups, group, label),
})

const chosenMaterials = ({ materials }: SpecChoice) => materials.filter(({ select }) => select)

/** Adds or drops an add-on; a limit of one moves the choice. Null: the limit allows no more. */
export function chooseMaterial(choice: SpecChoice, index: number): SpecChoice | null {
  const adds = !choice.materials[index]?.select
  if (adds && choice.material_limit === 1) return { ...choice, materials: only(choice.materials, index) }
  if (adds && choice.material_limit > 0 && chosenMaterials(choice).length >= choice.material_limit)
    return null
  return {
    ...choice,
    materials: choice.materials.map((item, place) =>
      place === index ? { ...item, select: !item.select } : item,
    ),
  }
}

export const lacksMaterials = (choice: SpecChoice) =>
  chosenMaterials(choice).length < choice.material_least_limit

/** The choice as the cart names it, such as "302_0s1v1s2_41m1n43m1"; empty when there is nothing to choose. */
export function specOptionId(choice: SpecChoice): string {
  const labels = choice.attrs
    .map(({ label }, place) => `${place}s${label.findIndex(({ select }) => select)}`)
    .join('v')
  const materials = chosenMaterials(choice)
    .map(({ id }) => `${id}m1`)
    .join('n')
  // Grouped add-ons end with the separator, as combos do.
  const grouped = choice.materialGroups
    .flatMap(({ label }) => label.filter(({ select }) => select))
    .map(({ id }) => `${id}m1n`)
    .join('')

  const extras = [labels, materials, grouped].filter(Boolean)
  if (!choice.options.length && !extras.length) return ''
  return [choice.options.find(({ select }) => select)?.id ?? 0, ...extras].join('_')
}

export interface SpecSummary {
  /** Price of one unit. */
  specPrice: number
  /** Stock of the chosen option; -1 is unlimited. */
  specMax: number
  specOptionCn: string
}

/** The goods' own price counts only when it has no options. */
export function summarizeChoice(choice: SpecChoice, goodPrice: number | string = 0): SpecSummary {
  const option = choice.options.find(({ select }) => select)
  const labels = choice.attrs.flatMap(({ label }) => label.filter(({ select }) => select))
  const materials = [...choice.materials, ...choice.materialGroups.flatMap(({ label }) => label)].filter(
    ({ select }) => select,
  )
  const basePrice = choice.options.length ? (option?.price ?? 0) : Number(goodPrice)
  return {
    specPrice: sumMoney(basePrice, ...materials.map(({ price }) => price)),
    specMax: option?.max ?? -1,
    specOptionCn: [...(option ? [option] : []), ...labels, ...materials].map(({ title }) => title).join('、'),
  }
}
