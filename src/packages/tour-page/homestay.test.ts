/*
 * Checks the rules for stays, guests and payment on fixed values. The stay tests pass their own
 * `now`, so they don't depend on the day they run.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { clearStorageSync } from '@/platform/storage'
import { fullPhone, guestFault, splitPhone } from './guest'
import { isPayable } from './orders'
import { defaultStay, endOfPeriod, keepStay, keptNights, keptStay, nightStay, periodStay } from './stay'

describe('stay', () => {
  // keepStay writes to storage that outlasts a test.
  beforeEach(clearStorageSync)
  // With a time the text is read as local; a bare date would be UTC and could fall on the day
  // before.
  const day = (text: string) => new Date(`${text}T10:00:00`)

  // February 2025 has 28 days, so its 31st becomes 3 March; likewise 31 April becomes 1 May.
  it.each([
    ['2025-01-31', 'month', 1, '2025-03-03'],
    ['2025-01-31', 'quarter', 1, '2025-05-01'],
    ['2024-02-29', 'year', 1, '2025-03-01'],
    ['2025-03-10', 'week', 2, '2025-03-24'],
  ] as const)('%s and %s × %i ends on %s', (start, unit, count, end) => {
    expect(endOfPeriod(start, unit, count)).toBe(end)
  })

  it('counts nights across the year and pads its dates', () => {
    expect(nightStay(day('2025-12-30'), day('2026-01-02'))).toMatchObject({
      startDate: '2025-12-30',
      endDate: '2026-01-02',
      day: '3晚',
    })
  })

  it('keeps a chosen stay until it has passed, and its nights beside one of months', () => {
    const now = day('2025-08-05')
    const chosen = nightStay(day('2025-08-08'), day('2025-08-10'))
    keepStay(chosen)
    expect(keptNights(now)).toEqual(chosen)
    // The start decides: on 9 August a stay from the 8th to the 10th is already given up.
    expect(keptStay(day('2025-08-09'))).toEqual(defaultStay(day('2025-08-09')))

    // A stay by periods has an empty startWeek, so keepStay leaves the record of nights alone.
    const months = periodStay('2025-08-08', 'month', 3)
    keepStay(months)
    expect(keptStay(now)).toEqual(months)
    expect(keptNights(now)).toEqual(chosen)
  })
})

describe('guest', () => {
  const guest = { name: ' 陈小满 ', phone: '13812345678', identity_num: '11010119900307851x', remark: '' }

  // The fields are laid over a valid guest. A code inside the number beats the chosen one, as +852
  // does here over +86, and an identity number has 15 or 18 characters, so the one with 17 is
  // refused.
  it.each([
    [{}, '+86', ''],
    [{ name: 'Chan' }, '+86', '请填写真实姓名，只含有汉字'],
    [{ phone: '12812345678' }, '+86', '请输入正确的手机号'],
    [{ phone: '+852 9123 4567' }, '+86', ''],
    [{ phone: '+886 912 345 678' }, '+886', ''],
    [{ phone: '0123456789' }, '+60', ''],
    [{ phone: '' }, '+60', ''],
    [{ identity_num: '11010119901307851' }, '+86', '请输入有效身份证号'],
    [{ identity_num: '110101900307851' }, '+86', ''],
  ] as const)('%o with %s: "%s"', (fields, code, fault) => {
    expect(guestFault({ ...guest, ...fields }, code)).toBe(fault)
  })

  it('sends the area code once', () => {
    expect(fullPhone('+852 9123 4567', '+852')).toBe('+85291234567')
    expect(splitPhone(fullPhone('012-345 6789', '+60'), '+86')).toEqual(['+60', '0123456789'])
  })
})

// Status 5 is a cancelled order, and a paid one is refused whatever its status.
it.each([
  [0, 0, true],
  [0, 2, true],
  [0, 4, true],
  [0, 5, false],
  [1, 2, false],
])('is_pay %i in status %i can be paid: %s', (is_pay, status, payable) => {
  expect(isPayable({ is_pay, status })).toBe(payable)
})
