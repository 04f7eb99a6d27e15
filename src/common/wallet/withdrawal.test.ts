/*
 * Runs one request against a minimum of 10.00 and 100.50 available; each row changes the amount,
 * the configuration or the invoice.
 */
import { expect, it } from 'vitest'
import type { WithdrawConfig } from '@/api/spread'
import { withdrawalObstacle } from './withdrawal'

const CONFIG: WithdrawConfig = {
  withdraw: '10.00',
  withdrawcharge: 1,
  cashcredit: ['credit'],
  upload_invoice_status: 0,
}

// Both limits are themselves allowed: "10" and "100.5" pass, "9.99" and "100.51" don't. The last
// row lacks an invoice too, but the amount is reported first.
it.each<[fee: string, obstacle: string, config?: Partial<WithdrawConfig>, invoice?: string]>([
  ['', '请输入提现金额'],
  ['abc', '请输入正确的提现金额'],
  ['1e2', '请输入正确的提现金额'],
  ['-20', '请输入正确的提现金额'],
  ['20.005', ''],
  ['9.99', '提现金额不能小于最低可提现金额'],
  ['10', ''],
  ['100.5', ''],
  ['100.51', '提现金额不能大于可提现金额'],
  ['20', '', { upload_invoice_status: '' }],
  ['20', '请上传发票', { upload_invoice_status: undefined }],
  ['20', '请上传发票', { upload_invoice_status: 1 }],
  ['20', '', { upload_invoice_status: 1 }, '/uploads/a.jpg'],
  ['9', '提现金额不能小于最低可提现金额', { upload_invoice_status: 1 }],
])('asked for "%s": "%s"', (fee, obstacle, config, invoice = '') => {
  expect(withdrawalObstacle({ fee, channel: 'credit', invoice }, { ...CONFIG, ...config }, '100.50')).toBe(
    obstacle,
  )
})
