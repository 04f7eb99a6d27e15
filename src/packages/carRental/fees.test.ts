/*
 * Checks that `feeRows` follows its own fixed row order, leaves out fees that are absent, and
 * gives no rows when there is no price detail.
 */
import { expect, it } from 'vitest'
import { feeRows } from './fees'

const rm = (value: number) => ({ value, unit: 'RM' })
const fees = { product_price: rm(576.1), handling_fee: rm(15.2) }

it.each([
  [{ ...fees, pay_amount: rm(891.3) }, '基本租车费 576.1 车行手续费 15.2 实付款 891.3'],
  [fees, '基本租车费 576.1 车行手续费 15.2'],
  [undefined, ''],
])('shows the rows that the server names, in their order', (price_detail, rows) => {
  const shown = feeRows({ price_detail }).map(({ title, fee }) => `${title} ${fee.value}`)
  expect(shown.join(' ')).toBe(rows)
})
