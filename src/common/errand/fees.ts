import type { Amount } from '@/api/wire'
import { timesMoney, twoDecimals } from '@/common/money'
import type { ErrandSettings } from './settings'

export interface PriceLine {
  text: string
  price: Amount
}

/** What a form lets the user choose. A fee whose choice the form doesn't have stays out of its price. */
export interface PricedChoices {
  slot?: string
  /** Parcels also go by the older list of surcharges. */
  hasOldSlots?: boolean
  tip?: Amount
  /** Of the chosen way of delivery; listed even when it is free */
  delivery?: Amount
  weight?: number
  /** What the server asks for weight and way */
  freight?: Amount
  /** Extra fees, specification and packing, or parcels */
  items?: PriceLine[]
  /** Of the chosen red packet */
  discount?: number
}

type SlotFees = Pick<ErrandSettings, 'surcharges' | 'oldSurcharges'>

function slotFee({ surcharges, oldSurcharges }: SlotFees, slot: string, hasOldSlots?: boolean): Amount {
  const found = surcharges.find(
    entry =>
      typeof entry === 'object' &&
      `${entry.start}-${entry.end}` === slot &&
      entry.status === 1 &&
      Number(entry.fee) > 0,
  )
  if (typeof found === 'object') return found.fee
  const place = hasOldSlots ? surcharges.indexOf(slot) : -1
  return oldSurcharges[place]?.fee ?? 0
}

/** The last rule below the weight counts, for all that is above the included weight. */
export function weightFee(fee: ErrandSettings['weightFee'], weight: number) {
  if (!fee || weight <= fee.included) return 0
  const rule = fee.rules.findLast(({ over }) => over < weight)
  return rule ? timesMoney(rule.price, weight - fee.included) : 0
}

export function feeLines(settings: ErrandSettings, choices: PricedChoices): PriceLine[] {
  const { slot = '', hasOldSlots, tip = 0, delivery, weight = 0, freight = 0, items = [], discount } = choices
  const positive = (text: string, price: Amount) => (Number(price) > 0 ? [{ text, price }] : [])
  return [
    { text: '基础费用', price: settings.baseFee },
    ...positive(`${slot}送达附加费`, slot && slotFee(settings, slot, hasOldSlots)),
    ...(settings.tip ? positive(settings.tip.name, Number(tip)) : []),
    ...(delivery === undefined ? [] : [{ text: '配送费用', price: delivery }]),
    ...positive('重量费用', weightFee(settings.weightFee, weight)),
    ...positive('运费', freight),
    ...items,
    ...(discount === undefined ? [] : [{ text: '红包', price: -discount }]),
  ]
}

/** With two decimals; a red packet may take off more than there is to pay. */
export const totalFee = (lines: PriceLine[]) =>
  twoDecimals(lines.reduce((sum, { price }) => sum + Number(price), 0))

/** The tip within its bounds, and what the user hears of the change. */
export function boundTip(typed: Amount, { min, max }: { min: number; max: number }, name = '小费') {
  const tip = Number(typed) || 0
  if (tip < min) return { tip: min, notice: `${name}最低为${min}元` }
  if (tip > max) return { tip: max, notice: `${name}最多为${max}元` }
  return { tip }
}
