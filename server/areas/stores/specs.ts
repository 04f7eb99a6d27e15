/*
 * Describes the choices of a goods and reads a chosen key back into a name and a price. specsOf
 * builds the options, attributes and add-ons from the tables, and readChoice checks a key against
 * that same result, so what is offered and what is accepted can't drift apart. choiceKey brings
 * keys into one form first, so that equal choices compare as equal text.
 */
import type { ComboGroup, GoodsSpecs } from '@/api/store/good'
import { Refusal } from '../../kit/api'
import { written } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Goods } from './catalog'
import { ADD_ONS, ATTRIBUTES, COMBO, OPTIONS } from './data/choices'

// A choice travels as a key: the option's id, the label of each attribute and the add-ons, joined by "_",
// as in "302_0s1v1s2_41m1n43m1". A combo lists its items like add-ons.

export const unitPrice = (goods: Goods) => goods.specialPrice || goods.price
/**
 * Rounds to cents, which removes the tails that sums and factors of decimal numbers leave behind.
 */
export const round = (amount: number) => Math.round(amount * 100) / 100
/** What a goods costs whoever orders it together with others */
export const atGroupPrice = (goods: Goods): Goods => ({
  ...goods,
  specialPrice: round(unitPrice(goods) * 0.8),
})
/**
 * The second option of goods 30 gets 30 * 10 + 1 + 1 = 302. Ids stay unique across goods up to ten
 * options; an eleventh would take the first id of the next goods.
 */
const optionId = (goods: Goods, place: number) => goods.id * 10 + place + 1

/**
 * An option's price already contains the goods' own price, whereas an add-on's price comes on top.
 * Unknown table names give empty lists.
 */
export function specsOf(goods: Goods): Required<GoodsSpecs> {
  const options = goods.options ? (OPTIONS[goods.options] ?? []) : []
  const addOns = goods.addOns ? ADD_ONS[goods.addOns] : undefined
  return {
    options: options.map(([name, extra], place) => ({
      id: optionId(goods, place),
      name,
      price: written(unitPrice(goods) + extra),
      total: goods.stock,
    })),
    attrs: goods.attributes.map(name => ({ name, label: ATTRIBUTES[name] ?? [] })),
    materials: (addOns?.items ?? []).map(([id, name, price]) => ({ id, name, price: written(price) })),
    material_limit: addOns?.limit ?? 0,
    material_least_limit: 0,
  }
}

export const comboGroups = (origin: string): ComboGroup[] =>
  COMBO.map(({ title, least, most, fixed, items }) => ({
    type: fixed ? 1 : 2,
    title,
    min_quantity: least,
    max_quantity: most,
    comboProducts: items.map(([id, name, icon, extra]) => ({
      id,
      name,
      image: origin + goodsPath(icon, name),
      diff_price: extra,
    })),
  }))

/** One form for the keys that callers write differently: "", " ", 0 and "0" all mean no choice. */
export function choiceKey(key: string): string {
  // Strips spaces and one trailing n from each part after the option: " 302_41m1n " becomes
  // "302_41m1".
  const [option = '', ...parts] = key
    .trim()
    .split('_')
    .map(part => part.trim().replace(/n$/, ''))
  const chosen = parts.filter(Boolean)
  if (!chosen.length) return option === '0' ? '' : option
  // Parts without an option get "0" in front, so "_41m1" and "0_41m1" end as the same key.
  return [option || '0', ...chosen].join('_')
}

/** What a choice is called and costs. */
export function readChoice(
  goods: Goods,
  choice: string,
  base = unitPrice(goods),
): { title: string; price: number } {
  const [option = '', ...parts] = choice.split('_')
  const { options, attrs, materials } = specsOf(goods)
  const chosen = options.find(({ id }) => String(id) === option)
  // Goods with options can't be ordered without a valid one; for goods without options the first
  // part of the key is ignored.
  if (options.length && !chosen) throw new Refusal('商品规格已失效，请重新选择')
  const names = chosen ? [chosen.name] : []
  // The chosen option's price replaces base, since it already includes the goods' price.
  let price = chosen ? Number(chosen.price) : base

  // "0s1v1s2" falls apart into "0s1" and "1s2", and "41m1n43m1" into "41m1" and "43m1".
  for (const part of parts.flatMap(part => part.split(/[vn]/))) {
    // Both numbers are places counted from 0: "1s2" is the third label of the second attribute.
    // Attributes add a name but no price.
    const [, attribute, label] = /^(\d+)s(\d+)$/.exec(part) ?? []
    // Only an amount of 1 fits the pattern; "41m2" matches neither form and is refused below.
    const [, addOn] = /^(\d+)m1$/.exec(part) ?? []
    const extra = addOn ? extraById(goods, Number(addOn), materials) : undefined
    const name = attribute ? attrs[Number(attribute)]?.label[Number(label)] : extra?.name
    // Catches malformed parts as well as places and ids that are no longer offered.
    if (!name) throw new Refusal('商品规格已失效，请重新选择')
    names.push(name)
    price += extra?.price ?? 0
  }
  return { title: names.join('、'), price: round(price) }
}

/**
 * In a set meal the meal's items are searched before the add-ons, so they win if an id is in both.
 * Gives undefined for an unknown id, which readChoice turns into a refusal.
 */
function extraById(goods: Goods, id: number, materials: Required<GoodsSpecs>['materials']) {
  const items = goods.combo ? COMBO.flatMap(group => group.items) : []
  const item = items.find(([itemId]) => itemId === id)
  if (item) return { name: item[1], price: item[3] }
  const material = materials.find(addOn => addOn.id === id)
  return material && { name: material.name, price: Number(material.price) }
}
