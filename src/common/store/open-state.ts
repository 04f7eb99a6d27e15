import type { StoreSummary } from '@/api/store'

/** Whether a store takes no orders now, as its record says; one that names no opening hours is shut. */
export const isShut = ({ is_rest, is_in_business }: { is_rest?: number; is_in_business?: number }) =>
  is_rest === 1 || !is_in_business

/** The same of a store as cards and pages hold it. */
export const isResting = ({ isRest, isInBusiness }: Partial<Pick<StoreSummary, 'isRest' | 'isInBusiness'>>) =>
  isRest === 1 || isInBusiness === 0
