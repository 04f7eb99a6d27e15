import type { SpellriceGoods } from '@/api/spellrice'
import { chooseLabel, chooseOption, createSpecChoice, type SpecChoice } from '@/common/goods/spec-choice'

// A group meal's choice opens without labels: the user names each. Its key differs from the usual one, too.

const withoutExtras = (choice: SpecChoice): SpecChoice => ({
  ...choice,
  attrs: choice.attrs.map(attr => ({
    ...attr,
    label: attr.label.map(label => ({ ...label, select: false })),
  })),
  materials: choice.materials.map(material => ({ ...material, select: false })),
})

export const createMealChoice = (goods: SpellriceGoods): SpecChoice =>
  withoutExtras(
    createSpecChoice({
      options: goods.goods_options.map(option => ({ ...option, total: -1 })),
      attrs: goods.goods_attrs,
      materials: goods.goods_materials,
    }),
  )

/** Another option begins a new choice. */
export const chooseMealOption = (choice: SpecChoice, index: number): SpecChoice =>
  choice.options[index]?.select ? choice : withoutExtras(chooseOption(choice, index))

/** A second tap takes a label back. */
export const chooseMealLabel = (choice: SpecChoice, attr: number, label: number): SpecChoice =>
  chooseLabel(choice, attr, choice.attrs[attr]?.label[label]?.select ? -1 : label)

const chosenLabels = ({ attrs }: SpecChoice) =>
  attrs.map(({ label }) => label.findIndex(({ select }) => select)).filter(place => place !== -1)

export const lacksLabels = (choice: SpecChoice) => chosenLabels(choice).length < choice.attrs.length

/** The choice as the cart names it, such as "12_0s1v1s0_5m1n7m1n"; "0" when there is none. */
export function mealOptionId(choice: SpecChoice): string {
  const labels = chosenLabels(choice).map((label, place) => `${place}s${label}`)
  const materials = choice.materials.filter(({ select }) => select).map(({ id }) => `${id}m1n`)
  const option = choice.options.find(({ select }) => select)
  return [option?.id ?? 0, labels.join('v'), materials.join('')].filter(part => part !== '').join('_')
}
