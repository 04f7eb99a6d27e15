/*
 * Sends two chosen addresses through `errandFormLink`, takes the link apart with `parseUrl` as a
 * page would, and reads them back with `handedOverAddresses`. The records hold `&`, `?` and `#`,
 * which would cut the query short if the text were not encoded.
 */
import { expect, it } from 'vitest'
import { parseUrl } from '@/platform/pages'
import { errandFormLink, handedOverAddresses } from './delivery-info'

const saved = (id: number) => ({
  id,
  username: '林 & 陈',
  mobile: '0123456789',
  sex: '女士',
  address: `Jalan Alor ${id}?`,
  number: '#3',
})
const list = [saved(7), saved(8), saved(9)]
const text = (record: unknown) => JSON.stringify(record)

it('hands both addresses to the form, whose list may have changed since', () => {
  const link = errandFormLink(
    '/plugin-page/errander/index?pageId=1',
    { option: list[0], index: 0 },
    { option: list[2], index: 2 },
  )
  const { path, query } = parseUrl(link)
  expect([path, query.pageId]).toEqual(['plugin-page/errander/index', '1'])
  // Reversed, the address with id 7 moves from position 0 to 2 and is still found, because the id
  // goes before the position.
  expect(handedOverAddresses(query.deliveryInfo, list.toReversed())).toEqual({
    buy: list[0],
    accept: list[2],
  })
  // Without id 7 the pickup stays undefined; position 0 now holds id 8 and must not stand in for
  // it.
  expect(handedOverAddresses(query.deliveryInfo, list.slice(1))).toEqual({ buy: undefined, accept: list[2] })
})

it('opens a form without a query of its own, with nothing chosen', () => {
  const { path, query } = parseUrl(
    errandFormLink('/plugin-page/errander/index3', { index: -1 }, { index: -1 }),
  )
  expect(path).toBe('plugin-page/errander/index3')
  expect(handedOverAddresses(query.deliveryInfo, list)).toEqual({})
})

// Text that can't be read as a record, or parts of the wrong kind, must leave the form with
// nothing chosen and never throw.
it.each([
  ['a position without an id', text({ sendAddress: { id: null, index: 1 } }), { accept: list[1] }],
  ['a position beyond the list', text({ delivery: { index: 5 } }), {}],
  ['a broken text', '{delivery', {}],
  ['no record', text('x'), {}],
  ['empty parts', text({ delivery: null, sendAddress: 3 }), {}],
  ['nothing', undefined, {}],
])('reads %s', (_, deliveryInfo, found) => {
  expect(handedOverAddresses(deliveryInfo, list)).toEqual(found)
})
