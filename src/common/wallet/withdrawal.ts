/*
 * Decides whether commission can be paid out as asked, and says why not. The checks run in a fixed
 * order and stop at the first obstacle, so the user hears one reason at a time.
 */
import type { PayoutChannel, WithdrawConfig } from '@/api/spread'
import type { Amount } from '@/api/wire'
import { isMoneyText } from '@/common/money'

interface Withdrawal {
  /** As typed */
  fee: string
  channel?: PayoutChannel
  invoice: string
}

export const CHANNEL_NAMES: Partial<Record<string, string>> = {
  credit: '余额',
  wechat: '微信',
  bank: '银行卡',
  alipay: '支付宝',
}

/**
 * Only 0 and an empty text waive the invoice; a missing status requires one.
 */
export const needsInvoice = ({ upload_invoice_status: status }: WithdrawConfig) =>
  status !== 0 && status !== ''

/** Why commission can't be withdrawn like this; empty when it can. */
export function withdrawalObstacle(
  { fee, channel, invoice }: Withdrawal,
  config: WithdrawConfig,
  available: Amount,
): string {
  if (!fee) return '请输入提现金额'
  // Must come before the comparisons: a text that gives NaN would pass both limits.
  if (!isMoneyText(fee)) return '请输入正确的提现金额'
  if (Number(fee) < Number(config.withdraw)) return '提现金额不能小于最低可提现金额'
  if (Number(fee) > Number(available)) return '提现金额不能大于可提现金额'
  if (needsInvoice(config) && !invoice) return '请上传发票'
  return channel ? '' : '请选择提现方式'
}
