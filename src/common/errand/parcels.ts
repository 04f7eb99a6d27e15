import type { PickupParcel } from '@/api/errander'
import { sumMoney } from '@/common/money'
import { type ChosenExtras, chosenFees, extrasObstacle, extrasText, readExtras } from './extra-fees'
import type { PriceLine } from './fees'
import type { ErrandSettings, ExtraFees } from './settings'

/** What each parcel of an order costs, at the prices of today's settings. */
export const parcelLines = (
  { extraFees, tip }: Pick<ErrandSettings, 'extraFees' | 'tip'>,
  parcels: Pick<PickupParcel, 'extraFee' | 'tips'>[],
): PriceLine[] =>
  parcels.map(({ extraFee, tips }, index) => {
    const tipped = Math.max(0, Number(tips) || 0)
    const fees = chosenFees(extraFees, readExtras(extraFee)).map(({ price }) => price)
    return {
      text: `包裹${index + 1}${tipped ? `(包含${tip?.name ?? '小费'}${tipped}元)` : ''}`,
      price: sumMoney(...fees, tipped),
    }
  })

/** In place of a position */
const GONE = -1

type Extras = Pick<PickupParcel, 'extraFee' | 'extraFeeText'>

/**
 * Parcels name their extras by position: in a new list each is found again by its name. One that is gone stays
 * in the parcel's words alone.
 */
export function movedExtras<Parcel extends Extras>(
  parcel: Parcel,
  before: ExtraFees[],
  now: ExtraFees[],
): Parcel {
  const chosen: ChosenExtras = {}
  const gone = parcel.extraFeeText.filter(({ index }) => index === GONE)
  for (const [key, positions] of Object.entries(readExtras(parcel.extraFee))) {
    const old = before[Number(key)]
    // Groups may share a title, or have none.
    const group =
      now[Number(key)]?.title === old?.title
        ? Number(key)
        : now.findIndex(({ title }) => title === old?.title)
    for (const position of positions) {
      const { name = '', price = 0 } = old?.items[position] ?? {}
      const item = now[group]?.items.findIndex(other => other.name === name) ?? GONE
      if (item === GONE) gone.push({ index: GONE, name, price, select: true })
      else chosen[group] = [...(chosen[group] ?? []), item].toSorted((a, b) => a - b)
    }
  }
  const found = chosenFees(now, chosen).map(fee => ({ ...fee, select: true }))
  return { ...parcel, extraFee: extrasText(chosen), extraFeeText: [...found, ...gone] }
}

/** The first parcel whose extras are no longer on offer as they were chosen, in words */
export function parcelsObstacle(groups: ExtraFees[], parcels: Extras[]) {
  const wrong = parcels.findIndex(
    ({ extraFee, extraFeeText }) =>
      extraFeeText.some(({ index }) => index === GONE) || extrasObstacle(groups, readExtras(extraFee)),
  )
  return wrong === -1 ? undefined : `包裹${wrong + 1}的规格已变更，请删除后重新添加`
}
