/*
 * Checks the timed cache and the user records built on it, by writing through their setters and
 * then reading back through the getters or straight from localStorage. Expiry runs on a fake
 * clock. The hook below puts back the real clock and the spied methods, so that one test's broken
 * store doesn't reach the next.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { getCache, removeExpired, setCache } from './cache'
import {
  getTangshiCacheInfoData,
  getUserHistorySearchCacheData,
  getUserInfoFromCache,
  setKeywordToUserHistorySearchCache,
  setTangshiInfoDataToCache,
  setUserInfoToCache,
} from './user-cache'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('keeps entries in the shape that other readers rely on, until they expire', () => {
  vi.useFakeTimers()
  setCache('a', 5)
  setCache('b', 6, 10)
  expect(JSON.parse(localStorage.getItem('a') ?? '')).toEqual({ data: 5, expire: -1 })
  expect([getCache('a'), getCache('b')]).toEqual([5, 6])
  // The clock stops exactly on the expiry moment: an entry of 10 seconds is already absent then,
  // not one tick later.
  vi.advanceTimersByTime(10_000)
  expect([getCache('a'), getCache('b')]).toEqual([5, null])
  expect(localStorage.getItem('b')).toBeNull()
})

it('leaves nothing expired on the device', () => {
  vi.useFakeTimers()
  setCache('passport', 'E123', 10)
  setCache('kept', 1)
  vi.advanceTimersByTime(10_000)
  removeExpired()
  // All keys are compared, so the store must hold nothing else when this test starts.
  expect(Object.keys(localStorage)).toEqual(['kept'])
})

// The first text doesn't parse, the next two parse to something other than a record, and the last
// is a record without `expire`.
it.each(['not json', '"a text"', '7', '{"data":1}'])('reads foreign text %s as nothing', text => {
  vi.spyOn(console, 'warn').mockReturnValue()
  localStorage.setItem('a', text)
  expect(getCache('a')).toBeNull()
})

it('goes on in memory when the device store refuses', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  setCache('full', 'kept')
  expect(getCache('full')).toBe('kept')
})

it('merges the user record and keeps ten keywords, newest first', () => {
  setUserInfoToCache({ uid: 1, nickname: '小明' })
  setUserInfoToCache({ mobile: '012' })
  expect(getUserInfoFromCache()).toEqual({ uid: 1, nickname: '小明', mobile: '012' })

  for (let word = 1; word <= 11; word++) setKeywordToUserHistorySearchCache(String(word))
  // By now '1' has dropped out as the eleventh. A word entered again is neither doubled nor moved
  // to the front.
  setKeywordToUserHistorySearchCache('5')
  expect(getUserHistorySearchCacheData()).toEqual(['11', '10', '9', '8', '7', '6', '5', '4', '3', '2'])
})

it('pairs a store only with its own table', () => {
  setTangshiInfoDataToCache(true, 12, 3)
  // A store id of 0 leaves the pair 12 and 3 as it was; store 13 without a table gets 0, not the 3
  // of store 12.
  setTangshiInfoDataToCache(true, 0, 0)
  expect(getTangshiCacheInfoData()).toEqual({ status: true, sid: 12, tableId: 3 })
  setTangshiInfoDataToCache(true, 13, '')
  expect(getTangshiCacheInfoData()).toEqual({ status: true, sid: 13, tableId: 0 })
})
