/*
 * Checks the sale of attraction tickets from the calendar to the refund, using the app's client
 * calls against a test platform. The prices are compared with totalOf, the sum the app itself
 * shows, so screen and order can't drift apart unnoticed. Payment is the exception: the tests
 * settle the bills directly on the platform.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/ticket'
import { totalOf } from '@/packages/ticket-page/booking'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { bills, settle } from '../payments/bills'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * One line with a single choice from attribute group 1; by default one ticket of choice 1.
 */
const cartOf = (goods_id: number, num = 1, attr_id = 1): client.TicketCartLine[] => [
  { goods_id, num, attr: [{ attr_group_id: 1, attr_id }] },
]
/**
 * Submits an order and returns its id. The cart travels as JSON text here, while calendar and
 * preview take the list itself.
 */
const buy = async (cart: client.TicketCartLine[], start_time: string) => {
  const visitor = { name: '陈小满', mobile: '13800138000', address: '', identity_number: '' }
  return (
    await client
      .ticketGoodsOrderSubmit({ cart_list: JSON.stringify(cart), sid: 6, start_time, ...visitor })
      .transmit()
  ).data
}
const detail = async (order_id: client.TicketOrder['id']) =>
  (await client.getTicketGoodsOrderDetails({ order_id })).data

// A Friday and a Saturday, so a weekday and a weekend are both covered.
it.each(['2026-03-06', '2026-03-07'])('asks on %s for what the calendar shows', async date => {
  const cart = cartOf(1, 3)
  const { data } = await client.getTicketGoodsBookDateList({ goods_id: 1, cart_list: cart })
  // The calendar comes in groups, each with its own `date_list`, hence the flattening.
  const day = data.flatMap(({ date_list }) => date_list).find(row => row.date === date)
  expect((await detail(await buy(cart, date))).pay_price).toBe(totalOf(day?.price, cart))
})

it('asks for a period ticket what the preview shows, also on a weekend', async () => {
  // The preview takes no date, so the clock itself is moved to the weekend.
  platform.clock.advance(3 * 86_400_000)
  const cart = cartOf(3, 2)
  const { card_list } = await client.getTicketGoodsOrderPreview({ cart_list: cart, sid: 6 })
  const order = await detail(await buy(cart, '2026-03-07'))
  expect(order.pay_price).toBe(totalOf(card_list[0]?.price, cart))
  // The period ends 60 days after its first day: 7 March plus 60 is 6 May.
  expect(order).toMatchObject({ type: 1, start_time: '2026-03-07', end_time: '2026-05-06' })
})

// A closing day gives the same reason as too few tickets. The reason need only be part of the
// message.
it.each([
  ['a past day', cartOf(1), '2026-03-03', '请选择购买时间'],
  ['no day', cartOf(1), '', '请选择购买时间'],
  ['a closing day', cartOf(2, 1, 2), '2026-03-10', '余票不足'],
  ['more than are left', cartOf(1, 19, 2), '2026-03-06', '余票不足'],
])('refuses %s', (_, cart, date, reason) =>
  expect(buy(cart, date)).rejects.toMatchObject({ msg: expect.stringContaining(reason) }),
)

it('pays back until the ticket is issued', async () => {
  // Both orders are bought and paid at the same moment, so only the time of the refund tells them
  // apart.
  const [early = 0, late = 0] = [await buy(cartOf(1), '2026-03-06'), await buy(cartOf(1), '2026-03-06')]
  settle(
    platform,
    bills(platform).filter(({ id }) => id === early || id === late),
    'alipay',
  )
  await client.ticketGoodsRefund({ order_id: early }).transmit()
  expect((await detail(early)).status).toBe(3)
  // After this minute the ticket counts as issued.
  platform.clock.advance(60_000)
  await expect(client.ticketGoodsRefund({ order_id: late }).transmit()).rejects.toMatchObject({
    msg: '已出票的订单不能退款',
  })
  // The refused refund leaves the order with its voucher.
  expect((await detail(late)).voucher).toBeTruthy()
})
