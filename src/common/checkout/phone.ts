import { plainNumber } from '@/common/account/phone'

/** A mobile of mainland China or Malaysia, as people there write it. */
const MOBILE = /^(1[3-9]\d{9}|(\+?60|0)1\d{8,9})$/

export const isReachable = (phone: string) => MOBILE.test(plainNumber(phone))
