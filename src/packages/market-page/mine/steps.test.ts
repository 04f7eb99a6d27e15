import { expect, test } from 'vitest'
import { setUserInfoToCache } from '@/utils/user-cache'
import { canPay, canReceive, canShip } from './steps'

test('buyer and seller each have their own step of an order', () => {
  setUserInfoToCache({ uid: 7 })
  const steps = { canPay, canShip, canReceive }
  const of = (uid: number | string, seller_uid: number | string, status: number) =>
    Object.entries(steps).flatMap(([name, can]) => (can({ uid, seller_uid, status }) ? name : []))

  expect([0, 1, 2, 3].map(status => of(7, 9, status))).toEqual([['canPay'], [], ['canReceive'], []])
  expect([0, 1, 2, 3].map(status => of(9, 7, status))).toEqual([[], ['canShip'], [], []])
  expect(of('7', '9', 2)).toEqual(['canReceive'])
})
