import { beforeEach, expect, it, vi } from 'vitest'
import { forgetUnderWay } from '@/base/sent'
import { ApiError, outgoing } from '@/utils/request'
import { showModal } from '@/utils/toast'
import { useBillPayment } from './useBillPayment'

const { stack } = vi.hoisted(() => ({ stack: { own: {}, front: {} } }))
stack.front = stack.own
vi.mock('@/platform/page-hooks', () => ({ usePage: () => stack.own }))
vi.mock('@/platform/pages', () => ({ currentPage: () => stack.front }))
vi.mock('@/utils/toast')

let lastId = 0
const send = vi.fn(async (_: object): Promise<number | null> => ++lastId)
const paid = vi.fn()
/** Each is a page that was opened anew, or the app after the phone had ended it. */
const openPage = () =>
  useBillPayment({ orderType: 'recharge', create: (order: object) => outgoing(() => send(order)), paid })

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  forgetUnderWay()
  lastId = 0
})

/** The order that a tap leads to; none when no payment opens. */
async function tap(bill: ReturnType<typeof openPage>, order: object, seen?: object) {
  await Promise.all([bill.pay(order, seen), bill.pay(order, seen)])
  const id = bill.isOpen.value ? bill.orderId.value : undefined
  bill.isOpen.value = false
  return id
}

it('creates an order once, and another one only for other contents or when the first is settled', async () => {
  const bill = openPage()
  const ids = [
    await tap(bill, { money: 50 }),
    await tap(bill, { money: 50 }),
    await tap(bill, { money: 100 }),
  ]
  bill.finish()
  ids.push(await tap(bill, { money: 100 }))
  bill.forget()
  ids.push(await tap(bill, { money: 100 }))
  expect(ids).toEqual([1, 1, 2, 3, 4])
  expect(paid).toHaveBeenCalledExactlyOnceWith(2, true)
})

it('pays the order that an earlier visit has left unpaid, unless its address has been edited since', async () => {
  const order = { address_id: 7 }
  await tap(openPage(), order, { text: '路1号' })
  expect(await tap(openPage(), order, { text: '路1号' })).toBe(1)
  expect(await tap(openPage(), order, { text: '路2号' })).toBe(2)
})

it.each([
  ['is closed', [true], [], 2],
  ['is busy', [false], [], 1],
  ['keeps refusing, and the user wants another order', [false, false], [true], 2],
  ['keeps refusing, and the user wants none', [false, false], [false], 1],
])('after a counter that %s, the next tap leads to the right order', async (_, refusals, answers, id) => {
  const bill = openPage()
  for (const isOver of refusals) {
    expect(await tap(bill, {})).toBe(1)
    bill.refuse(isOver)
  }
  for (const answer of answers) vi.mocked(showModal).mockResolvedValueOnce(answer)
  expect(await tap(openPage(), {})).toBe(id)
  expect(showModal).toHaveBeenCalledTimes(answers.length)
})

it('asks for no payment when there is nothing to pay', async () => {
  send.mockResolvedValueOnce(null)
  expect(await tap(openPage(), {})).toBeUndefined()
  expect(paid).toHaveBeenCalledOnce()
})

it('waits with the payment until the user is back from another page', async () => {
  const bill = openPage()
  stack.front = {}
  expect(await tap(bill, {})).toBeUndefined()
  stack.front = stack.own
  expect(await tap(bill, {})).toBe(1)
})

it('creates no second order unasked when the answer to the first was lost, on a later visit either', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(showModal).mockResolvedValue(false)
  send.mockRejectedValueOnce(new ApiError({ code: 0, msg: '连接错误', answered: false }))
  await tap(openPage(), { money: 50 })
  const later = openPage()
  expect(await tap(later, { money: 100 })).toBeUndefined()
  expect(send).toHaveBeenCalledOnce()
  vi.mocked(showModal).mockResolvedValue(true)
  expect(await tap(later, { money: 100 })).toBe(1)
})
