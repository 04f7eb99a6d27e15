import type { PickupParcel } from '@/api/errander'
import { sumMoney } from '@/common/money'
import { chosenFees, readExtras } from './extra-fees'
import type { PriceLine } from './fees'
import type { ErrandSettings } from './settings'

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
