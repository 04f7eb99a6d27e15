/*
 * Checks the query that list and detail functions of several API modules hand to request.get:
 * defaults filled in, names translated, surplus fields dropped. The request helper and the app
 * state are mocks that the tests share, so each test starts by resetting them. The table covers
 * single calls; the last test covers a path that follows the app's mode.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getNearAddressPoisApi, getNearAreaApi } from '@/api/address'
import { getBeCollectedTicketListApi, getBeUsedTicketListApi, getCouponDetailsApi } from '@/api/coupon'
import {
  balanceListByAgentDetailApi,
  balanceListByStoreDetailApi,
  getBalanceDetailListApi,
} from '@/api/credit'
import { getRedpacketListApi } from '@/api/meal-redpacket'

/** Only what is sent counts here; no answer comes. */
const wire = vi.hoisted(() => {
  // A promise that never settles keeps the code behind the request from running, so no handling of
  // an answer can disturb a test of the query.
  const call = () => vi.fn().mockImplementation(() => new Promise(() => {}))
  return { get: call(), post: call() }
})
/**
 * vi.mock is lifted above the imports, so what its factories use has to come from vi.hoisted.
 */
const state = vi.hoisted(() => ({ appMode: 0 }))
vi.mock('@/utils/request', () => ({ default: wire }))
vi.mock('@/state', () => ({ state }))

beforeEach(() => {
  // Forgets the calls, which are counted per row, but keeps the pending implementation.
  vi.clearAllMocks()
  state.appMode = 0
})

const point = { latitude: 3.1, longitude: 101.6 }
/**
 * The address is surplus on purpose: the two position rows fail if it is sent along.
 */
const place = { ...point, address: 'Jalan Ampang' }

// A voucher status of 0 goes out as 1, whereas red packets default to 0.
it.each<[string, () => unknown, object]>([
  ['vouchers to collect in every store', () => getBeCollectedTicketListApi(), { page: 1, psize: 20 }],
  [
    'vouchers to use by default',
    () => getBeUsedTicketListApi({ status: 0 }),
    { status: 1, page: 1, psize: 20, sid: '' },
  ],
  [
    'the chosen vouchers of one store',
    () => getBeUsedTicketListApi({ status: 3, page: 2, psize: 5, sid: 9 }),
    { status: 3, page: 2, psize: 5, sid: 9 },
  ],
  ['a group-buy voucher', () => getCouponDetailsApi({ id: 7 }), { coupon_id: 7 }],
  ['red packets by default', () => getRedpacketListApi(), { status: 0, page: 1, psize: 20 }],
  ['the records of no agency', () => balanceListByAgentDetailApi(), { page: 1, psize: 20, sub_agentid: 0 }],
  [
    'the records of a store',
    () => balanceListByStoreDetailApi({ page: 3, sid: 4 }),
    { page: 3, psize: 20, sid: 4 },
  ],
  ['service areas by position alone', () => getNearAreaApi(place), point],
  ['places by position alone', () => getNearAddressPoisApi(place), point],
])('asks for %s', (_, call, query) => {
  call()
  expect(wire.get).toHaveBeenCalledExactlyOnceWith(expect.any(String), query)
})

it('asks for the balance records of the mode the app is in at the call', () => {
  getBalanceDetailListApi()
  // Changed between two calls, so a path chosen once at import would fail here.
  state.appMode = 1
  getBalanceDetailListApi()
  const page = { page: 1, psize: 20 }
  expect(wire.get.mock.calls).toEqual([
    ['api/user.member.credit.RechargeOrderCreate/creditLists', page],
    ['api/user.member.credit.RechargeOrderCreate/creditListBySingleStore', page],
  ])
})
