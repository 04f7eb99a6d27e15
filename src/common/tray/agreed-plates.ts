import type { OwnPage } from '@/base/useOwnPage'
import { isText } from '@/platform/shape'
import { getCache, removeCache, setCache } from '@/utils/cache'

/**
 * Plates that the user has agreed to and that wait for a payment. They are known only while the app runs: the
 * pages in between name the plate in their address, where anybody can write one.
 */
const agreed = new Set<string>()

export const keepAgreement = (plate: string) => void agreed.add(plate)
/** An agreement counts once. */
export const takeAgreement = (plate: string) => agreed.delete(plate)

export const askForPlate = (plate: string, own: OwnPage) =>
  own.ask({ title: '确认绑定该托盘吗', content: plate, showCancel: true })

/** Seconds; no canteen frees a plate sooner, so an order that has paid a meal is never taken for another. */
const UNUSED = 15 * 60
const payScoreKey = (plate: string) => `pay_score:${plate}`

/** The Pay Score order that the user has agreed to waits with its plate: another try needs no second one. */
export const keepPayScore = (plate: string, order: string) => setCache(payScoreKey(plate), order, UNUSED)
export const payScoreOf = (plate: string) => getCache(payScoreKey(plate), isText) ?? ''
export const forgetPayScore = (plate: string) => removeCache(payScoreKey(plate))
