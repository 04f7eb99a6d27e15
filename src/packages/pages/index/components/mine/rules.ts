import type { BrandChainRecharge } from '@/api/credit'
import type { MemberCenter } from '@/api/discount-card'
import type { Amount } from '@/api/wire'
import { twoDecimals } from '@/common/money'

const FIXED = 1
const USUAL = 2

/**
 * Which of the four layouts the personal centre has. Those that the operators design need their menus and
 * pictures: an empty list of either means the fixed one, an unanswered call says nothing.
 */
export function layoutOf({
  configured,
  menus,
  pictures,
}: {
  /** Undefined until the tenant's settings are there; 0 is the usual one */
  configured: number | undefined
  menus: unknown[] | undefined
  pictures: unknown[] | undefined
}): number {
  if (configured === undefined || !menus?.length || pictures?.length === 0) return FIXED
  return configured || USUAL
}

/** Balances count with two decimals, and 0 or nothing is 0. */
export const figure = (amount: Amount | undefined) => (Number(amount) ? twoDecimals(amount) : 0)

/** Whether balances are held per brand; undefined until the server has said so. */
export const holdsBrandBalances = (model: BrandChainRecharge | undefined) => model && (model.is_open ?? 0) > 0

/** The rows of the brand list: the platform's own may be closed. */
export const brandRows = ({ brandList, is_close_credit }: BrandChainRecharge) =>
  brandList.filter(({ type }) => !(is_close_credit && type === 'platform'))

const rate = (discount: Amount) => {
  const tenths = Number(discount)
  return Number.isInteger(tenths) ? String(tenths) : tenths.toFixed(1)
}

/** What the personal centre says about discount cards: an offer to whoever has none that is valid. */
export function discountCardState({ memberInfo, person, enterprise }: MemberCenter, now: number) {
  const rates =
    Number(person?.discount) && Number(enterprise?.discount)
      ? { person: rate(person?.discount ?? 0), enterprise: rate(enterprise?.discount ?? 0) }
      : null
  const isValid = Boolean(memberInfo) && !(memberInfo?.deadline && memberInfo.deadline * 1000 < now)
  // Whoever had a card can have the next one, also where no rates are told.
  const renewal = memberInfo ? { person: '', enterprise: '' } : null
  return {
    offer: isValid ? null : (rates ?? renewal),
    /** The holder of a company's card brings in its staff. */
    invitesStaff: isValid && memberInfo?.card_type === 'main' && memberInfo.type === 'enterprise',
  }
}
