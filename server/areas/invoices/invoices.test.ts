/*
 * Drives the invoice client against a test platform through the mocked httpRequest. The tests
 * follow an application through its states: its orders leave the list of choices, come back on
 * cancelling, and the document appears once the clock has moved on.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/invoice'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
// Without a factory the module is automocked, so its functions do nothing.
vi.mock('@/utils/toast')

const order_type = 'takeout'
const PERSON = 502
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * The server groups orders by day; the tests need one flat list.
 */
const openOrders = async () =>
  (await client.getInvoiceOrderListApi({ order_type })).flatMap(({ list }) => list)

it('invoices an order once, until the application is cancelled', async () => {
  const [first, second] = await openOrders()
  const order_ids = `${first?.id},${second?.id}`
  // A function, so that the very same application can be sent twice.
  const apply = () => client.applyApi({ title_id: PERSON, order_ids, order_type }).transmit()
  await apply()
  await expect(apply()).rejects.toMatchObject({ msg: '所选订单已申请开票或无法开票' })
  expect((await openOrders()).map(({ id }) => id)).not.toContain(first?.id)

  const [record] = (await client.getRecordListApi()).list ?? []
  const id = record?.id ?? 0
  expect(record).toMatchObject({ status: 0, personal_name: '陈小满' })
  // The amounts are decimal texts, and adding them as floating-point numbers can be off by a tiny
  // fraction.
  expect(Number(record?.amount)).toBeCloseTo(Number(first?.final_fee) + Number(second?.final_fee))
  await client.cancelApplyApi({ id })
  // The order returns unchanged and to its former place at the top.
  expect((await openOrders())[0]).toEqual(first)
})

it('hands out the document once the invoice is issued', async () => {
  const [order] = await openOrders()
  await client.applyApi({ title_id: PERSON, order_ids: String(order?.id), order_type }).transmit()
  const id = (await client.getRecordListApi()).list?.[0]?.id ?? 0
  expect((await client.getDetailApi({ id })).data.file_path).toEqual([])
  // Exactly the issuing time of ten minutes, which already counts as issued.
  platform.clock.advance(600_000)
  const { data } = await client.getDetailApi({ id })
  // The file is requested from the app directly, as it is a web route and not one of the API
  // calls.
  const file = await platform.app.request(data.file_path?.[0]?.url ?? '')
  expect(await file.text()).toMatch(/^%PDF/)
  await expect(client.cancelApplyApi({ id })).rejects.toMatchObject({ msg: '当前状态无法取消申请' })
})
