/*
 * Runs the client's own API functions against a simulated platform, so requests, vouchers and
 * bills are tested together. The HTTP layer is mocked and hands each request to the platform's
 * answer function. A fresh platform is started before each test, so vouchers and bills don't carry
 * over. Ordering and paying are separate helpers because a voucher must appear with the payment,
 * not with the order.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getBeUsedTicketListApi, getCouponDetailsApi, refundTicketApi } from '@/api/coupon'
import { getTuangouquanOrderAddApi } from '@/api/order/create'
import { postTuangouquanDetail, postTuangouquanList, postTuangouquanReceive } from '@/api/store'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { findBills, settle } from '../payments/bills'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * Lists the signed-in user's group-buy tickets alone, leaving out other coupon types. Status 1
 * asks for vouchers still to be used, 2 for redeemed ones.
 */
const held = async (status = 1) =>
  ((await getBeUsedTicketListApi({ status })).coupons ?? []).filter(({ type }) => type === 'tuangouquan')
const offer = async (title: string) => {
  const voucher = (await postTuangouquanList()).find(row => row.title === title)
  if (!voucher) throw new Error(`no voucher ${title}`)
  return voucher
}
/**
 * Sends the listed price unless the test gives another, which lets a test pick an option's price
 * or a wrong one. The result is an unpaid order: no voucher exists until pay settles its bill.
 */
async function buy(title: string, finalPrice?: number) {
  const { id, sid, price } = await offer(title)
  const { order_id } = await getTuangouquanOrderAddApi({
    sid,
    id,
    finalPrice: finalPrice ?? price,
  }).transmit()
  return order_id
}
const pay = (id: number) => settle(platform, findBills(platform, 'tuangouquan', id), 'alipay')

it('issues the code with the payment, and takes it back with the refund', async () => {
  const order = await buy('四人欢聚券', 328)
  expect(await held()).toEqual([])
  pay(order)
  const [voucher] = await held()
  expect(voucher).toMatchObject({ text: expect.stringContaining('四人欢聚券'), tuangouquan_order_id: order })

  // The voucher's own id differs from the id of its goods: the detail call needs the goods as
  // receive_id and the voucher as coupons_id to find the bill.
  const id = voucher?.aid ?? 0
  const { goods_id = 0 } = await getCouponDetailsApi({ id })
  const { orderInfo } = await postTuangouquanDetail({
    receive_id: goods_id,
    is_received: '1',
    coupons_id: id,
  })
  expect(orderInfo).toMatchObject({ pay_price: '328.00', num: 1 })

  await refundTicketApi({ order_id: order }).transmit()
  expect(await held()).toEqual([])
  await expect(getCouponDetailsApi({ id })).rejects.toMatchObject({ msg: '代金券不存在' })
})

it('pays nothing back once the store has redeemed the code', async () => {
  const order = await buy('单人平日券')
  pay(order)
  const [voucher] = await held()
  const { write_off: code } = await getCouponDetailsApi({ id: voucher?.aid ?? 0 })
  expect((await platform.dev('redeem', { code })).status).toBe(200)
  // The first redemption stamped the voucher, so the same code is refused the second time.
  expect((await platform.dev('redeem', { code })).status).toBe(400)
  expect(await held(2)).toHaveLength(1)
  await expect(refundTicketApi({ order_id: order }).transmit()).rejects.toMatchObject({
    msg: '代金券已使用，不能退款',
  })
})

it('sells at its own prices alone, and gives a free voucher once', async () => {
  // A price of 1 matches none of the voucher's prices, so no bill is opened.
  await expect(buy('四人欢聚券', 1)).rejects.toMatchObject({ msg: '价格已变动，请刷新后重试' })
  const { id } = await offer('迎新饮料券')
  const details = () => postTuangouquanDetail({ receive_id: id, is_received: false, coupons_id: 0 })
  expect((await details()).can_receive).toBe(true)
  const { coupon_id = 0 } = await postTuangouquanReceive({ receive_id: id }).transmit()
  expect((await getCouponDetailsApi({ id: coupon_id })).title).toBe('迎新饮料券')
  expect((await details()).can_receive).toBe(false)
  await expect(postTuangouquanReceive({ receive_id: id }).transmit()).rejects.toMatchObject({
    msg: '您已领取过该代金券',
  })
})
