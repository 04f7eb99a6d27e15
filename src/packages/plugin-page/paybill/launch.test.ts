/*
 * Pins down what a page address or scanned text means for a payment, and how keys build an amount.
 */
import { expect, it } from 'vitest'
import { readLaunch, typeKey } from './launch'

// In scanned text an order outranks a code, and a code outranks a device. Text without usable
// digits falls back to the sid, even if the address has an order_id. 250 cents read as 2.5.
it.each([
  [{ sid: '3' }, { sid: '3' }],
  [{ order_id: '12', sid: '3' }, { orderId: '12' }],
  [{ q: 'https://v.my/p?imei=869003&total_fee=250' }, { imei: '869003', fee: 2.5 }],
  [{ q: 'imei=869003' }, { imei: '869003' }],
  [{ q: 'imei=869003&code=9003&total_fee=250' }, { code: '9003' }],
  [{ q: 'imei=869003&order_id=12' }, { orderId: '12' }],
  [{ q: '100% code=9003' }, { code: '9003' }],
  [{ q: 'code=', order_id: '12', sid: '3' }, { sid: '3' }],
])('reads %o', (query, launch) => {
  expect(readLaunch(query)).toEqual(launch)
})

// Here "<" stands for backspace: "2.5<" loses its 5 and leaves "2.".
it.each([
  ['..5', '5'],
  ['1..5', '1.5'],
  ['007', '007'],
  ['2.5<', '2.'],
  ['<1<<', ''],
])('types %s', (keys, amount) => {
  const typed = [...keys].reduce((text, key) => typeKey(text, key === '<' ? 'backspace' : key), '')
  expect(typed).toBe(amount)
})
