/*
 * Holds the messages to the lockers and the replies from them to their exact text, comparing whole
 * strings because the order of the members counts too.
 */
import { expect, it } from 'vitest'
import {
  depositMessage,
  isDoorOpened,
  isStoreDoorOpened,
  storeOrderMessage,
  takeoutMessage,
} from './messages'

it('names the door in the words of the locker service, ids as they came', () => {
  // A lock_id of '17' stays quoted and 17 stays bare, so a changed type fails here just as a
  // changed order does.
  expect([
    depositMessage({ lock_id: '17', id: 1703 }),
    takeoutMessage({ lock_id: 17, channel_id: '1703', id: 9 }),
    storeOrderMessage({
      ...{ order_sn: 's', channel_id: 2, device_sn: 'd' },
      channelInfo: { panelId: 5, channel: 3, lock_id: 1, ccid: 4 },
    }),
  ]).toEqual([
    '{"userClient":"deposit","type":"unlockChannel","lock_id":"17","channel_id":1703}',
    '{"userClient":"takeout","type":"unlockChannel","lock_id":17,"channel_id":"1703","order_id":9}',
    '{"userClient":"user","type":"unlockChannel","method":"order_sn","order_sn":"s","channel_id":2,"device_sn":"d","ccid":4,"lock_id":1,"channel":3,"panelId":5}',
  ])
})

// One trailing blank fails the exact match, while the store's check finds its word anywhere in the
// text.
it.each([
  ['open success!', true, false],
  ['open success! ', false, false],
  ['OPEN SUCCESS!', false, false],
  ['{"msg":"open success!"}', false, false],
  ['{"type":"open_lock_success"}', false, true],
])('hears in %j whether a door is open', (text, atLocker, atStoreLocker) => {
  expect([isDoorOpened(text), isStoreDoorOpened(text)]).toEqual([atLocker, atStoreLocker])
})
