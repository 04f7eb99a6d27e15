/*
 * Drives the rental form through one day by moving a faked clock and calling the captured show
 * hooks by hand. The form's proposal first follows the clock; once a period is stored, it stays
 * even after its pickup time has passed.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { httpRequest } from '@/platform/http'
import type { ShowReason } from '@/platform/pages'
import { startTestPlatform } from '../../../server/testing'
import { confirmPeriod, storePeriod } from './period'
import { searchFault } from './search'
import { useRentalForm } from './useRentalForm'

/**
 * Mock factories run before the module's own constants exist, so the set they fill has to be
 * hoisted with them.
 */
const { shows } = vi.hoisted(() => ({ shows: new Set<(reason: ShowReason) => void>() }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  useView: () => ({ refreshing: ref(false) }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: ShowReason) => void) => shows.add(hook),
}))

it('renews the period that it proposed, and leaves the one that the user chose', async () => {
  // Only Date is faked: the polling of waitFor still needs real timers.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 4, 10, 15) })
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  const rental = effectScope().run(useRentalForm)
  if (!rental) throw new Error('no form')
  const show = (reason: ShowReason) => shows.forEach(hook => void hook(reason))
  show('open')
  await vi.waitFor(() => expect(rental.form.pickTime).toBe('2026-03-04 11:00'))

  vi.setSystemTime(new Date(2026, 2, 4, 15, 5))
  show('return')
  expect(rental.form).toMatchObject({ pickTime: '2026-03-04 16:00', returnTime: '2026-03-05 16:00' })

  const days = [new Date(2026, 2, 4), new Date(2026, 2, 6)]
  const period = confirmPeriod({ days, pickupTime: '16:00', returnTime: '09:00' }, new Date())
  if (typeof period === 'string') throw new Error(period)
  storePeriod(period)
  show('return')
  // Storing a period cleared the remembered proposal, so renew finds no match and keeps 16:00,
  // although it is now 17:00.
  vi.setSystemTime(new Date(2026, 2, 4, 17))
  rental.renew()
  expect(rental.form).toMatchObject({ pickTime: '2026-03-04 16:00', returnTime: '2026-03-06 09:00' })
  expect(searchFault(rental.form)).toBe('取车时间不能早于当前时间')
})
