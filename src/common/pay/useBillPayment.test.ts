import { expect, it, vi } from 'vitest'
import { ApiError } from '@/utils/request'
import { showModal } from '@/utils/toast'
import { useBillPayment } from './useBillPayment'

const { stack } = vi.hoisted(() => ({ stack: { own: {}, front: {} } }))
stack.front = stack.own
vi.mock('@/platform/page-hooks', () => ({ usePage: () => stack.own }))
vi.mock('@/platform/pages', () => ({ currentPage: () => stack.front }))
vi.mock('@/utils/toast')

it('creates an order once, and another one only for other contents or when the first is settled', async () => {
  let lastId = 0
  const create = vi.fn(async (_: { money: number }) => ++lastId)
  const paid = vi.fn()
  const bill = useBillPayment({ orderType: 'recharge', create, paid })
  const ids: unknown[] = []
  async function pay(money: number) {
    await Promise.all([bill.pay({ money }), bill.pay({ money })])
    expect(bill.isOpen.value).toBe(true)
    ids.push(bill.orderId.value)
    bill.isOpen.value = false
  }

  await pay(50)
  await pay(50)
  await pay(100)
  bill.finish()
  await pay(100)
  bill.forget()
  await pay(100)
  expect(ids).toEqual([1, 1, 2, 3, 4])
  expect(paid).toHaveBeenCalledExactlyOnceWith(2, true)
})

it('asks for no payment when there is nothing to pay', async () => {
  const paid = vi.fn()
  const bill = useBillPayment({ orderType: 'orderTable', create: async () => null, paid })
  await bill.pay({})
  expect(bill.isOpen.value).toBe(false)
  expect(paid).toHaveBeenCalledOnce()
})

it('waits with the payment until the user is back from another page', async () => {
  const create = vi.fn(async () => 7)
  const bill = useBillPayment({ orderType: 'recharge', create, paid: vi.fn() })
  stack.front = {}
  await bill.pay({})
  expect(bill.isOpen.value).toBe(false)
  stack.front = stack.own
  await bill.pay({})
  expect([bill.isOpen.value, bill.orderId.value, create.mock.calls.length]).toEqual([true, 7, 1])
})

it('creates no second order unasked when the answer to the first was lost', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(showModal).mockResolvedValue(false)
  const create = vi.fn(async (_: object) => 7)
  create.mockRejectedValueOnce(new ApiError({ code: 0, msg: '连接错误', answered: false }))
  const bill = useBillPayment({ orderType: 'errander', create, paid: vi.fn() })
  await bill.pay({})
  await bill.pay({})
  expect([create.mock.calls.length, bill.isOpen.value]).toEqual([1, false])
  vi.mocked(showModal).mockResolvedValue(true)
  await bill.pay({})
  expect([create.mock.calls.length, bill.orderId.value, bill.isOpen.value]).toEqual([2, 7, true])
})
