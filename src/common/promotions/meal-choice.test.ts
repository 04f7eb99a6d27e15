/*
 * Plays taps on a group meal's choice and checks what the cart and the screen get from it. Each
 * table row starts from its own choice, runs its steps over it in order, then reads the cart key,
 * the price and whether every attribute has a label. Each step takes the previous step's result,
 * so the order in a row matters.
 */
import { expect, test } from 'vitest'
import type { SpellriceGoods } from '@/api/spellrice'
import { chooseMaterial, type SpecChoice, summarizeChoice } from '@/common/goods/spec-choice'
import { chooseMealLabel, chooseMealOption, createMealChoice, lacksLabels, mealOptionId } from './meal-choice'

/**
 * The discount price of 7.20 is what a meal without options costs in the table below.
 */
const meal = (parts: Partial<SpellriceGoods>) =>
  createMealChoice({
    goods_id: 1,
    sid: 1,
    title: '椰浆饭',
    thumb: '',
    price: 9,
    discount_price: '7.20',
    delivery_time: 30,
    description: '',
    goods_attrs: [],
    goods_materials: [],
    goods_options: [],
    spellOrderSetting: { spellrice_id: 1, quantity_price: [] },
    ...parts,
  })

const options = [
  { id: 12, name: '小份', price: '8.00' },
  { id: 13, name: '大份', price: '9.50' },
]
const attributes = [
  { name: '辣度', label: ['不辣', '微辣', '中辣'] },
  { name: '饭量', label: ['正常', '少饭'] },
]
const materials = [
  { id: 5, name: '加蛋', price: 1.2 },
  { id: 6, name: '加饭', price: 2 },
  { id: 7, name: '加叉烧', price: 5.1 },
]
const full = () => meal({ goods_options: options, goods_attrs: attributes, goods_materials: materials })

type Step = (choice: SpecChoice) => SpecChoice
const option =
  (place: number): Step =>
  choice =>
    chooseMealOption(choice, place)
const label =
  (attr: number, place: number): Step =>
  choice =>
    chooseMealLabel(choice, attr, place)
/**
 * `chooseMaterial` may return no choice; the fallback then leaves the previous one standing, as a
 * step must return a choice.
 */
const material =
  (place: number): Step =>
  choice =>
    chooseMaterial(choice, place) ?? choice
const after = (choice: SpecChoice, steps: Step[]) => steps.reduce((result, step) => step(result), choice)

// The key joins option id, labels and add-ons with "_" and skips empty parts; 0 stands for no
// option. In "12_0s1v1s0_5m1n7m1n" add-on 5 precedes 7 although 7 was tapped first, and the price
// is 8 + 1.2 + 5.1 = 14.3. The number before "s" counts chosen labels: once the first attribute's
// label is taken back, the second's becomes "0s0".
test.each<[name: string, start: SpecChoice, steps: Step[], key: string, price: number, complete: boolean]>([
  ['nothing to choose', meal({}), [], '0', 7.2, true],
  ['a single attribute', meal({ goods_attrs: attributes.slice(0, 1) }), [label(0, 2)], '0_0s2', 7.2, true],
  ['add-ons alone', meal({ goods_materials: materials }), [material(0)], '0_5m1n', 8.4, true],
  ['opens without labels', full(), [], '12', 8, false],
  [
    'add-ons in the order of the menu',
    full(),
    [label(0, 1), label(1, 0), material(2), material(0)],
    '12_0s1v1s0_5m1n7m1n',
    14.3,
    true,
  ],
  ['a label taken back', full(), [label(0, 1), label(1, 0), label(0, 1)], '12_0s0', 8, false],
  ['another option drops the rest', full(), [label(0, 1), material(0), option(1)], '13', 9.5, false],
  ['the same option keeps it', full(), [material(0), option(0)], '12_5m1n', 9.2, false],
  ['an add-on taken back', full(), [option(1), material(0), material(0)], '13', 9.5, false],
])('%s', (_, start, steps, key, price, complete) => {
  const choice = after(start, steps)
  expect([mealOptionId(choice), summarizeChoice(choice, '7.20').specPrice, !lacksLabels(choice)]).toEqual([
    key,
    price,
    complete,
  ])
})
