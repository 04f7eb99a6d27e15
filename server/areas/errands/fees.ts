/*
 * Prices an errand in cents from its form's settings and the fields the user sent. errandFee
 * starts from the base fee and adds tips, rush hour, weight, distance or extras, depending on the
 * form's kind. Ordering calls the helpers for single parts too, so a quoted mode price or freight
 * comes from the same sum as the final fee. A slot, option or extra that isn't found adds nothing,
 * while an unknown mode is refused.
 */
import { Refusal } from '../../kit/api'
import type { Input } from '../../kit/input'
import { sum, timesCents, toCents } from '../../kit/money'
import { distanceBetween, type Position } from '../../kit/places'
import { type ErrandForm, SURCHARGES } from './forms'

const KILOMETRE = 1000
/** In cents: the way there, and each kilometre of it */
const MODES: Record<string, { name: string; start: number; kilometre: number; minutes: number }> = {
  standard: { name: '标准配送', start: 400, kilometre: 100, minutes: 45 },
  only: { name: '专人直送', start: 800, kilometre: 150, minutes: 30 },
  car: { name: '汽车配送', start: 1500, kilometre: 200, minutes: 35 },
}

interface Route {
  from?: Position
  to?: Position
}
/**
 * A started kilometre counts in full: 2300 metres make 3. With an end missing it is 0, which
 * leaves a mode at its start price.
 */
const kilometres = ({ from, to }: Route) =>
  from && to ? Math.ceil(distanceBetween(from, to) / KILOMETRE) : 0

export function modePrice(mode: string, route: Route) {
  const found = MODES[mode]
  if (!found) throw new Refusal('请选择配送方式')
  // Over 3 kilometres `only` takes 30 + 3 * 3 = 39 minutes and costs 800 + 150 * 3 = 1250 cents.
  return {
    name: found.name,
    minutes: found.minutes + 3 * kilometres(route),
    fee: found.start + found.kilometre * kilometres(route),
  }
}

/** What carriers ask for a parcel, in cents; nothing while an end of the way is open. */
export const freight = (input: Input, route: Route) =>
  route.from && route.to ? 400 + 100 * input.number('weight', 1) + 50 * kilometres(route) : 0

const cents = (amount?: number | string) => toCents(Number(amount ?? 0))

function weightFee({ settings: { weight_result: rule } }: ErrandForm, weight: number) {
  const excess = weight - Number(rule?.weight_basic ?? 0)
  // The last step below the weight wins, so the list must run from light to heavy. Its price
  // applies to the whole excess: 12 kg with 5 free and 1.50 a kilo from over 10 kg cost 7 * 150 =
  // 1050 cents. Exactly 10 kg still pays the lower step.
  const step = rule?.list?.filter(({ over_kgs }) => Number(over_kgs) < weight).at(-1)
  return excess > 0 && step ? timesCents(cents(step.pre_kg_fees), excess) : 0
}

function chosenExtras({ settings }: ErrandForm, text: unknown) {
  // The text maps a group's index to item indexes joined by commas: `{"0":"2","1":"0,2"}` takes
  // the third item of the first group and the first and third of the second. Indexes that point
  // nowhere drop out.
  const chosen: Record<string, string> = typeof text === 'string' && text ? JSON.parse(text) : {}
  return Object.entries(chosen).flatMap(([group, items]) =>
    items.split(',').flatMap(item => settings.extra_fee?.[Number(group)]?.list[Number(item)] ?? []),
  )
}
const extrasFee = (form: ErrandForm, text: unknown) =>
  sum(chosenExtras(form, text).map(({ fee }) => cents(fee)))

interface Parcel {
  extraFee?: string
  tips?: number | string
  note?: string
}
export const parcelsOf = ({ fields }: Input): Parcel[] =>
  Array.isArray(fields.pickup_code_arr) ? fields.pickup_code_arr : []

/**
 * The default of -1 matches no entry, so a choice that wasn't sent stays undefined instead of
 * becoming the first one.
 */
export function optionsOf({ settings }: ErrandForm, input: Input) {
  return {
    option: settings.options?.[input.number('options_index', -1)],
    packing: settings.packings?.[input.number('packings_index', -1)],
  }
}

/** In cents; parcels that are fetched have a tip each. */
export function orderTip({ kind }: ErrandForm, input: Input) {
  if (kind === 'express') return 0
  const tips = kind === 'parcels' ? parcelsOf(input).map(parcel => parcel.tips) : [input.number('tips')]
  return sum(tips.map(tip => cents(tip || 0)))
}

/** What an errand costs before its red packet, in cents. */
export function errandFee(form: ErrandForm, input: Input, route: Route): number {
  const base = cents(form.settings.base_fee)
  const tips = orderTip(form, input)
  // The text must equal a slot exactly; an immediate delivery matches none and so pays no rush
  // fee.
  const slot = SURCHARGES.find(({ start, end }) => `${start}-${end}` === input.text('current_pickup_time'))
  const rush = slot?.status ? cents(slot.fee) : 0
  const weight = weightFee(form, input.number('weight', 1))

  if (form.kind === 'modes') {
    // Before a mode is chosen its fee is left out, because modePrice would refuse an empty name.
    const mode = input.text('vehicle_type')
    return base + tips + weight + (mode ? modePrice(mode, route).fee : 0)
  }
  if (form.kind === 'express') {
    const { option, packing } = optionsOf(form, input)
    return base + freight(input, route) + cents(option?.fee) + cents(packing?.fee)
  }
  if (form.kind === 'parcels') {
    // Each parcel has its own extras. Two parcels with extras of 4.00 and 1.00, a tip of 3.00 and
    // the noon slot come to 300 + 200 + 300 + 500 = 1300 cents.
    return base + rush + tips + sum(parcelsOf(input).map(({ extraFee }) => extrasFee(form, extraFee)))
  }
  return base + rush + tips + weight + extrasFee(form, input.fields.extra_fee_list)
}
