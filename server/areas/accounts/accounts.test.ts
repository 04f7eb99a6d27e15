/*
 * Runs the account and address calls in process, with a fresh platform at a fixed time for each
 * test. The platform's log lines land in `messages`, and `register` reads the SMS code from there,
 * so no phone is needed. `signIn` uses the seeded account by default, which gives the tests a user
 * with addresses to set against newly made ones.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { AddressInfo } from '@/api/address'
import type { CreatedOrder } from '@/api/order/create'
import type { MineUserRecord } from '@/api/user'
import { createPlatform } from '../../app'
import { ask, NOON } from '../../testing'

let platform: ReturnType<typeof createPlatform>
let messages: string[]

beforeEach(() => {
  messages = []
  platform = createPlatform({ now: NOON, log: line => messages.push(line) })
})

const call = <T>(path: string, options = {}) => ask<T>(platform, path, options)
const signIn = async (mobile = '0123456789', password = 'velnora123') =>
  (
    await call<{ token: string }>('user.member.account/accountLogin', {
      body: { mobile, password, phone_area: '+86' },
    })
  ).data.token

/**
 * Asks for a code and returns it with the fields a login needs. The code is requested for
 * 600191112222 but stored under 0191112222, because the server strips the calling code, and that
 * shorter form is what the login sends.
 */
async function register(mobile: string) {
  await call('user.system.code/getCode', { body: { mobile: `60${mobile}`, countryCodeText: '+60' } })
  // Only the newest log line is looked at, so the SMS has to be the last thing logged. If that
  // line does not end in a colon and six digits, the code is undefined.
  const code = /: (\d{6})$/.exec(messages.at(-1) ?? '')?.[1]
  const login = { mobile, phone_area: '+60', invite_code: '' }
  return { login, code }
}

const home = {
  location_x: 3.15,
  location_y: 101.71,
  number: '8-1',
  realname: '林明',
  mobile: '0181234567',
  is_default: 1,
}

describe('login', () => {
  it.each([
    ['without a token', {}, '请求参数缺token'],
    ['with an unknown token', { token: 'gone' }, '登录超时，请重新登录'],
  ])('refuses the user record %s', async (_, headers, msg) => {
    // Both refusals carry code 0, so only the message tells a missing token from an unknown one.
    expect(await call('user.member.mine/index', headers)).toEqual({ code: 0, msg })
  })

  it.each([
    'user.home.home/getMallConfig',
    'user.system.diypageMenu/defaultMenu',
    'user.config.HomepageCustomization/getDefaultDiypage',
    'user.store.store/index?sid=7',
    'user.store.goods/goods?sid=7',
    'user.store.goods/cartIndex?sid=7',
    'user.member.favorite/list',
    'user.cart.cart/count',
  ])('answers a guest at %s', async path => {
    // Code 1 marks success; a call that demanded a user would answer 0 here.
    expect((await call(path)).code).toBe(1)
  })

  it('accepts each SMS code once, for the number it was sent to', async () => {
    const { login, code } = await register('0191112222')
    const path = 'user.member.account/mobileLoginAutoRegister'
    // A wrong code is refused without using up the stored one, which is why the right code still
    // works further down.
    expect((await call(path, { body: { ...login, code: '000000' } })).code).toBe(0)
    // Codes are looked up by number, and nothing was sent to 0170000000, so even the correct
    // digits fail.
    expect((await call(path, { body: { ...login, mobile: '0170000000', code } })).code).toBe(0)

    const { data } = await call<{ token: string; uid: number }>(path, { body: { ...login, code } })
    const { userInfo } = (
      await call<{ userInfo: MineUserRecord }>('user.member.mine/index', { token: data.token })
    ).data
    expect(userInfo).toMatchObject({ uid: data.uid, mobile: '0191112222' })
    // The successful login deleted the code, so the very same request is now refused.
    expect((await call(path, { body: { ...login, code } })).code).toBe(0)
  })
})

describe('addresses', () => {
  it('belong to their user and have one default', async () => {
    const token = await signIn()
    const { login, code } = await register('0185556666')
    const other = (
      await call<{ token: string }>('user.member.account/mobileLoginAutoRegister', {
        body: { ...login, code },
      })
    ).data.token

    const { id } = (await call<{ id: number }>('user.member.address/addressModify', { token, body: home }))
      .data
    const { addresses } = (await call<{ addresses: AddressInfo[] }>('user.member.address/list', { token }))
      .data
    // The seeded address 1 was the default before. A one-element array must match in length too,
    // so this also proves that the old default lost its flag.
    expect(addresses.filter(address => address.is_default)).toMatchObject([{ id }])

    // Another user gets the same answer as for an address that does not exist, for reading as well
    // as deleting.
    for (const path of [`detail?id=${id}`, `del?id=${id}`])
      expect(await call(`user.member.address/${path}`, { token: other })).toEqual({
        code: 0,
        msg: '地址不存在',
      })
    expect(
      (await call('user.member.address/addressModify', { token: other, body: { ...home, id } })).code,
    ).toBe(0)

    // Sending the id along edits the stored address instead of adding a second one.
    await call('user.member.address/addressModify', { token, body: { ...home, id, number: '9-2' } })
    expect(
      (await call<{ data: AddressInfo }>(`user.member.address/detail?id=${id}`, { token })).data.data.number,
    ).toBe('9-2')
    await call(`user.member.address/del?id=${id}`, { token })
    expect((await call(`user.member.address/detail?id=${id}`, { token })).code).toBe(0)
  })
})

it('takes everything along when a number joins two accounts', async () => {
  const { data: visitor } = await call<{ token: string }>('user.member.account/openidLoginAutoRegister', {
    body: { openid: 'visitor' },
  })
  const { token } = visitor
  const { id } = (await call<{ id: number }>('user.member.address/addressModify', { token, body: home })).data
  // The visitor gets an address, a cart and an order, so that the merge has belongings of several
  // kinds to carry over.
  const goods = { sid: 13, goods_id: 130001, sign: '+', num: 1, option_id: '' }
  await call('user.store.goods/cart', { token, body: goods })
  const { data: order } = await call<CreatedOrder>('user.order.orderCreate/submit', {
    token,
    body: { sid: 13, order_type: 1, address_id: id },
  })

  const mobile = '0123456789'
  // The seeded user already holds this number, so binding it without an SMS code must fail and
  // leave both accounts apart.
  expect((await call('user.member.account/moblieBindByWechatAuth', { token, body: { mobile } })).code).toBe(0)
  const { login, code } = await register(mobile)
  await call('user.member.account/moblieBind', { token, body: { ...login, code } })
  // The merge removed the visitor's account, so its old token no longer answers and the user has
  // to sign in as the holder.
  expect((await call('user.member.mine/index', { token })).code).toBe(0)
  const heir = await signIn()
  expect((await call(`user.order.order/detail?id=${order.order_id}`, { token: heir })).code).toBe(1)
  const { addresses } = (
    await call<{ addresses: AddressInfo[] }>('user.member.address/list', { token: heir })
  ).data
  // Both accounts had a default address. The holder's stays and the visitor's is cleared, but the
  // visitor's address itself is still in the list.
  expect(addresses.filter(({ is_default }) => is_default)).toHaveLength(1)
  expect(addresses.map(address => address.id)).toContain(id)
})
