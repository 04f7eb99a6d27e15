/*
 * Drives the logistics calls through the app's own client functions, with httpRequest answered by
 * a new platform for each test. Time passes only when a test advances the platform's clock, so
 * unpacking, dispatch and delivery are checked without waiting. One test takes a seeded parcel
 * through packing and payment, the other follows new numbers through reporting, storage and
 * claiming.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/logistics'
import { newPackForm, packRequest } from '@/common/logistics/packing'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const BALANCE = 3
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * Status 5 lists the shelf and 1 the parcels on the way.
 */
const numbersIn = async (status: 1 | 5) =>
  ((await client.stockPendingListApi({ page: 1, page_size: 20, status })).list ?? []).map(
    ({ tracking_no }) => tracking_no,
  )
const report = (...tracking_no_list: string[]) =>
  client.reportApi({ tracking_no_list, item_ids: [11], remark: '' })

it('packs a parcel once, and takes the money only after it was priced', async () => {
  const [number = ''] = await numbersIn(5)
  const request = packRequest({ ...newPackForm(), line_id: 1 }, [number])
  await client.applyPackApi(request).transmit()
  expect(await numbersIn(5)).not.toContain(number)
  await expect(client.applyPackApi(request).transmit()).rejects.toMatchObject({
    msg: '包裹不在库中或已申请打包',
  })

  await platform.dev('balance', { amount: 500 })
  const [order] = (await client.getListApi({ page: 1, page_size: 10, order_status: 5 })).list ?? []
  const payment = { sn: order?.order_sn ?? '', pay_id: BALANCE, scene_id: 0 }
  // The clock has not moved since packing, so the shipment is still in its 30 seconds of unpacking
  // and payment is refused.
  await expect(client.goPayApi(payment).transmit()).rejects.toMatchObject({ msg: '包裹打包后才能付款' })
  const statuses = []
  platform.clock.advance(30_000)
  await client.goPayApi(payment).transmit()
  // The steps add up: the order is read 0, 60 and 300 seconds after the payment, exactly when the
  // status becomes 20, 29 and 30.
  for (const seconds of [0, 60, 240]) {
    platform.clock.advance(seconds * 1000)
    statuses.push((await client.orderDetailApi(payment)).order_status)
  }
  expect(statuses).toEqual([20, 29, 30])
  await expect(client.goPayApi(payment).transmit()).rejects.toMatchObject({ msg: '订单已支付，请勿重复支付' })
})

it('puts announced parcels on their owner’s shelf and offers the others to be claimed', async () => {
  await report('AA1', 'AA2')
  await expect(report('AA2')).rejects.toMatchObject({ msg: '快递单号 AA2 已报备' })
  // AA1 was announced and goes to its owner's shelf at once; BB1 was not, so it must turn up in
  // the claim list below.
  await client.putInStorageApi({ tracking_no_list: ['AA1', 'BB1'] })
  expect(await numbersIn(5)).toContain('AA1')
  await expect(client.cancelApplyApi({ tracking_no: 'AA1' })).rejects.toMatchObject({
    msg: '包裹已入库，无法取消',
  })
  await client.cancelApplyApi({ tracking_no: 'AA2' })
  expect(await numbersIn(1)).not.toContain('AA2')

  expect(await client.claimListApi({ tracking_no: 'BB' })).toMatchObject([{ tracking_no: 'BB1' }])
  await client.claimApi({ tracking_no: 'BB1', item_ids: [] })
  expect(await numbersIn(5)).toContain('BB1')
  await expect(client.claimApi({ tracking_no: 'BB1', item_ids: [] })).rejects.toMatchObject({
    msg: '包裹单号不正确',
  })
})
