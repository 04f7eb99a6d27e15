import type { AgentBalance, BalanceRecord, StoreBalanceRecords } from '@/api/credit'
import type { Amount } from '@/api/wire'
import { centsText, isMoneyText, toCents } from '@/common/money'

/** What a refund would pay out: gift money stays behind. */
export function refundableAmount({ credit2, send }: Pick<AgentBalance, 'credit2' | 'send'>) {
  const cents = toCents(credit2) - toCents(send)
  return cents > 0 ? centsText(cents) : '0'
}

/** What is wrong with an amount that the user typed; empty when nothing is. */
export function amountProblem(text: string) {
  if (!text.trim()) return '请输入金额'
  return isMoneyText(text.trim()) && Number(text) > 0 ? '' : '请输入正确的金额'
}

/** "赠送8元" */
export const giftText = ({ back, type }: { back?: Amount; type: string }) =>
  back === undefined ? '' : `赠送${back}${type === 'credit1' ? '积分' : '元'}`

/** The number in the address that a member card's code holds; empty when there is none. */
export function scannedCardNumber(code: string) {
  try {
    return /no=([^&]*)/.exec(decodeURIComponent(code))?.[1] ?? ''
  } catch {
    return ''
  }
}

export const storeRecords = (answer: StoreBalanceRecords): BalanceRecord[] =>
  Array.isArray(answer) ? answer : (answer.records ?? [])
