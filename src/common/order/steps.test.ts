/*
 * Runs the buttons of errands and of goods by post against a test platform that answers the mocked
 * HTTP calls. Tests get the steps for an order, compare their texts or press one by its text, and
 * may then read the order again to see what the server made of it. The confirmation dialog says
 * yes throughout, and its questions are collected from the mock's calls.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { type ErrandOrder, getErranderOrderDetailApi } from '@/api/order'
import { getOrderDetailApi } from '@/api/order/mall'
import { type HttpResponse, httpRequest } from '@/platform/http'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../server/testing'
import { parcelNotes, useErrandSteps } from './errands'
import { useMallSteps } from './mall'

vi.mock('@/base/useOwnPage')
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')
vi.mock('@/utils/route', async load => ({ ...(await load<object>()), navPage: vi.fn() }))

beforeEach(() => {
  vi.clearAllMocks()
  // Started anew for each test, because tests change orders on it: two of them confirm receipt of
  // the same order 505.
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  vi.mocked(showModal).mockResolvedValue(true)
})

const asked = () => vi.mocked(showModal).mock.calls.map(([{ content }]) => content)
const press = async (steps: { text: string; run: () => unknown }[], text: string) => {
  // A text that no step has is passed over without an error, so only the checks after a press show
  // that it did something.
  await steps.find(step => step.text === text)?.run()
}

const [DONE, UNDER_WAY, WAITING, UNPAID, CANCELLED] = [403, 404, 405, 406, 402]
const errand = async (id: number): Promise<ErrandOrder> => (await getErranderOrderDetailApi({ id })).order

it.each([
  [UNPAID, '取消支付 立即支付'],
  [WAITING, '取消订单'],
  [UNDER_WAY, '取消订单 确认收货'],
  [DONE, ''],
  [CANCELLED, ''],
])('offers for errand %i: %s', async (id, texts) => {
  const { stepsOf } = useErrandSteps(vi.fn(), vi.fn())
  const steps = stepsOf({ ...(await errand(id)), id })
  expect(steps.map(({ text }) => text).join(' ')).toBe(texts)
})

it.each([
  ['asked for when a rider is on the way', 2, 0, '取消支付 确认收货 立即支付'],
  ['asked for when everything is done', 3, 0, '取消支付 立即支付'],
  ['not asked for twice', 3, 2, ''],
])('the payment of an errand is %s', (_, status, is_pay, texts) => {
  const { stepsOf } = useErrandSteps(vi.fn(), vi.fn())
  expect(
    stepsOf({ id: 1, status, is_pay })
      .map(({ text }) => text)
      .join(' '),
  ).toBe(texts)
})

// On its own page an errand at status 2 can also be cancelled; the list leaves only the
// confirmation of receipt.
it('leaves an errand that is under way to its own page', () => {
  const { stepsOf } = useErrandSteps(vi.fn(), vi.fn(), { isInList: true })
  const texts = [1, 2].map(status => stepsOf({ id: 1, status, is_pay: 1 }).map(({ text }) => text))
  expect(texts).toEqual([['取消订单'], ['确认收货']])
})

it.each([
  [WAITING, false, ['确认需要取消订单吗?']],
  [UNDER_WAY, false, ['现在取消订单将扣除3元，确定取消吗？', '确认需要取消订单吗?']],
  // A rider has set out since the list was loaded.
  [UNDER_WAY, true, ['现在取消订单将扣除3元，确定取消吗？', '确认需要取消订单吗?']],
])('tells what it costs to give up errand %i (in the list: %s)', async (id, isInList, questions) => {
  const changed = vi.fn()
  const { stepsOf } = useErrandSteps(changed, vi.fn(), { isInList })
  // The row claims status 1 for both errands, so the question about the 3元 can only come from
  // asking the server for the state at the moment of the press.
  await press(stepsOf({ id, status: 1, is_pay: 1 }), '取消订单')
  expect(asked()).toEqual(questions)
  expect(changed).toHaveBeenCalledOnce()
  expect((await errand(id)).status).toBe(4)
})

it.each<[string, HttpResponse | undefined]>([
  ['is refused', { status: 200, body: { code: 0, msg: '订单已支付', data: [] } }],
  ['is never answered', undefined],
])('loads an unpaid errand again when its cancellation %s', async (_, answer) => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const { answer: serve } = startTestPlatform()
  // Only the cancellation meets the failure; other requests still reach the platform. Throwing a
  // plain error stands for a connection that was lost before the answer.
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (!request.url.includes('cancel')) return serve(request)
    if (!answer) throw new Error('offline')
    return answer
  })
  const changed = vi.fn()
  await press(useErrandSteps(changed, vi.fn()).stepsOf({ id: UNPAID, status: 1, is_pay: 0 }), '取消支付')
  expect(changed).toHaveBeenCalledOnce()
  expect(log).toHaveBeenCalled()
  // vi.clearAllMocks would leave console.error replaced for the tests that follow.
  log.mockRestore()
})

it('names several parcels by their notes', async () => {
  expect(parcelNotes(await errand(DONE))).toBe('5-1-2207 + 9-4-1180')
  // The field holds JSON text; an empty list gives undefined, not an empty string.
  expect(parcelNotes({ pickup_code_arr: '[]' })).toBeUndefined()
})

it('follows goods by post from the parcel to the review and the return', async () => {
  const id = 505
  const changed = vi.fn()
  // Read before each press, since the steps depend on the state that the last press has left.
  const order = async () => ({ ...(await getOrderDetailApi(id)).data, id })
  const { stepsOf } = useMallSteps(changed)
  await press(stepsOf(await order()), '确认收货')
  expect((await order()).status_name).toBe('待评价')
  await press(stepsOf(await order()), '去评价')
  expect(navPage).toHaveBeenCalledExactlyOnceWith(`/order-page/appraise-order/index?id=${id}&order_type=mall`)
  await press(stepsOf(await order()), '申请售后')
  expect((await order()).status_code).toBe('refund_ing')
  // Three presses but two reloads: the review button only opens a page.
  expect(changed).toHaveBeenCalledTimes(2)
})

it('completes goods by post from the list without a review', async () => {
  const id = 505
  const order = async () => ({ ...(await getOrderDetailApi(id)).data, id })
  const { stepsOf } = useMallSteps(vi.fn(), { isInList: true })
  await press(stepsOf(await order()), '确认收货')
  await press(stepsOf(await order()), '去评价')
  expect((await order()).status_name).toBe('已完成')
  expect(navPage).not.toHaveBeenCalled()
})
