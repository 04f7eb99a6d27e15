/*
 * Checks the order centre from the choice of kinds down to the single card. The lists run against
 * the test platform, which answers in place of the HTTP layer, so requests, row builders and page
 * addresses are tried together. The later cases call the row builders directly with small orders,
 * each changing just the fields that decide a button, a text or a colour.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { expectMoney } from '@/base/sent'
import { pagePaths } from '@/config/page-table'
import { httpRequest } from '@/platform/http'
import { setStorageSync } from '@/platform/storage'
import { startTestPlatform } from '../../../../server/testing'
import { statusColors } from '../orderStatus'
import { CINEMA, centreKinds, centreUrl, orderTypes, TOP_UP } from './order-kinds'
import { serviceLists } from './service-lists'
import { airportRow, cinemaRow, cleaningRow, paybillRow, pointsMallRow, topUpRow } from './service-rows'

// Only httpRequest is replaced, so the API functions above it run as they are.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

// A new platform for each test: what one test changes there does not reach the next.
beforeEach(() => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
})

// The last column is the position of top-up among the kinds shown: takeout stands before it and
// moves it from 2 to 3, while errands come after it and leave it at 2. "外" names nothing, because
// a name has to match in full, and "签证", which shows anyway, is not listed twice.
it.each([
  [undefined, '签证 租车 手机充值 地陪 接送机 洗猫 家政', 2],
  [['外卖', '外'], '外卖 签证 租车 手机充值 地陪 接送机 洗猫 家政', 3],
  [['跑腿', '签证'], '签证 租车 手机充值 地陪 跑腿 接送机 洗猫 家政', 2],
])('shows the kinds that the tenant names (%o) beside the service lines', (filter, names, topUps) => {
  setStorageSync('store_order_filter', filter)
  expect(centreKinds().map(({ name }) => name)).toEqual(names.split(' '))
  expect(centreUrl(TOP_UP)).toBe(`/system-page/order/index?index=${topUps}`)
})

// Kinds without a list are left out here, so a new entry in serviceLists is tested without a
// change to this file.
it.each(orderTypes.filter(({ id }) => serviceLists[id]))('lists the orders of $name', async ({ id }) => {
  const rows = (await serviceLists[id]?.(1, 10)) ?? []
  expect(rows.length).toBeGreaterThan(1)
  // Two rows with the same address would make the set smaller than the list.
  expect(new Set(rows.map(({ to }) => to)).size).toBe(rows.length)
  for (const { name, lines, to, buttons = [] } of rows) {
    // A field that the server left out would show up as one of these words inside a template text.
    expect([name, ...lines, to].join()).not.toMatch(/undefined|null|NaN/)
    // Button targets that don't begin with a slash, such as "webview:" links, are no pages of the
    // app and are skipped.
    const pages = [to, ...buttons.map(button => button.to)].filter(page => page.startsWith('/'))
    for (const page of pages) expect(pagePaths).toContain(page.slice(1).split('?')[0])
  }
})

const order = {
  order_sn: 'A1',
  order_status: 30,
  order_status_text: '进行中',
  create_time: '2026-03-04 12:00:00',
  product_name: '服务',
}
const texts = (buttons: { text: string }[] = []) => buttons.map(({ text }) => text).join()

// State 30 appears twice: a review is offered only until is_evaluate is 1, and then no button is
// left.
it.each([
  [10, 0, '去支付'],
  [20, 0, '加时'],
  [30, 0, '评价'],
  [30, 1, ''],
])('a cleaning in state %i, reviewed %i, goes on with "%s"', (order_status, is_evaluate, text) => {
  expect(texts(cleaningRow({ ...order, order_status, is_evaluate }).buttons)).toBe(text)
})

const ride = {
  ...order,
  choose_datetime: '2026-03-05 08:00',
  airport_name: 'KLIA',
  address: { address: '家', realname: '', phone_area: '', mobile: '' },
}
const contact = 'https://example.com/driver'
// The airport is the start for type 1 and the end for type 2. The code line appears with a code or
// a driver link, and a link alone shows "-". State 20 brings the button for papers.
it.each([
  [{ order_type: 1 }, '吉隆坡-接机', ['上车：KLIA', '下车：家'], undefined, ''],
  [{ order_type: 2, delivery_code: '4827' }, '吉隆坡-送机', ['上车：家', '下车：KLIA'], '确认码：4827', ''],
  [
    { order_type: 2, vehicle: { driver_contact_url: contact } },
    '吉隆坡-送机',
    ['上车：家', '下车：KLIA'],
    '确认码：-',
    '联系司机',
  ],
  [{ order_type: 1, order_status: 20 }, '吉隆坡-接机', ['上车：KLIA', '下车：家'], undefined, '上传资料'],
])('a ride with %o', (fields, title, details, code, buttons) => {
  // lines[1] is the code line; it is undefined when only the order time is there.
  const row = airportRow({ ...ride, ...fields })
  expect([row.title, row.details, row.lines[1], texts(row.buttons)]).toEqual([title, details, code, buttons])
})

it.each([
  ['phone_recharge', '/prepaidRecharge/order/detail?order_sn=A1'],
  ['phone_sim_card', '/SIM/order/detail?order_sn=A1'],
  ['anything', '/tngRecharge/order/detail?order_sn=A1'],
])('a top-up of type %s opens %s', (order_type, page) => {
  expect(topUpRow({ ...order, order_type, order_type_text: '' }).to).toBe(page)
})

// With no points the plus sign stays in front of the money, and with neither the text is empty.
// The status reads "待支付" although status_cn says finished, since is_pay is 0.
it.each([
  [100, 0, '100积分'],
  [100, 5, '100积分+5元'],
  [0, 5, '+5元'],
  [0, 0, ''],
])('%i points and %i in money are "%s"', (use_credit1, use_credit2, amount) => {
  const exchange = {
    id: 1,
    order_sn: 'A1',
    is_pay: 0,
    status: 2,
    status_cn: '已完成',
    good_thumb: '',
    goods_name: '伞',
    addtime_cn: '',
  }
  expect(pointsMallRow({ ...exchange, use_credit1, use_credit2 })).toMatchObject({ amount, status: '待支付' })
})

it('counts unpaid cinema tickets for the pages of the list, but hides them', () => {
  const queryData = {
    model: 0,
    status: 'drawSuccess',
    movieCinemaName: 'GSC',
    movieShowTime: '2025-03-07 19:30:00',
    movieHallName: '6 号厅',
    buyNum: 2,
  }
  const ticket = { id: 1, is_pay: 0, movie_title: '海', movie_image: '', total_fee: 20, queryData }
  expect(cinemaRow(ticket)).toMatchObject({ hidden: true, status: '已出票', lines: ['03月07日 19:30'] })
  // Only the first two states count as having tickets; one still being drawn is red like a refused
  // one.
  const colors = ['drawSuccess', 'confirmSuccess', 'drawDoing', 'refused'].map(
    status => cinemaRow({ ...ticket, queryData: { ...queryData, status } }).color,
  )
  expect(colors).toEqual([statusColors.darkGreen, statusColors.darkGreen, statusColors.red, statusColors.red])
})

// Here queryData is null, so each ticket field has to be read with care for its absence. The fixed
// answer takes the place of the test platform for this test.
it('keeps a paid cinema order whose ticket the supplier has not told of', async () => {
  const paid = { id: 7, is_pay: 1, movie_title: '海', movie_image: '', total_fee: 20, queryData: null }
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, msg: '', data: [paid] } })
  const [row] = (await serviceLists[CINEMA]?.(1, 10)) ?? []
  expect(row).toMatchObject({ name: '海', amount: 20, status: '', hidden: false })
})

// The same bill is turned into a row twice; between the two only the record made by expectMoney
// changes, so the row must look it up at each call.
it('calls no payment to a store cancelled whose money may have been taken', () => {
  const bill = { id: 5, is_pay: 0, title: '茶铺', logo: '', total_fee: 12, addtime: '' }
  expect(paybillRow(bill).status).toBe('取消成功')
  expectMoney({ id: 5, orderType: 'paybill' }, 'wallet')
  expect(paybillRow(bill).status).toBe('支付结果正在确认')
})
