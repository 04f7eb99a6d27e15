import { plainNumber } from '@/common/account/phone'

/** A mobile of mainland China or Malaysia, as people there write it; accounts may hold a Malaysian one without its 0. */
const MOBILE = /^((\+?86)?1[3-9]\d{9}|(\+?60|0)1\d{8,9}|1[02-9]\d{7}|11\d{8})$/

export const isReachable = (phone: string) => MOBILE.test(plainNumber(phone))
