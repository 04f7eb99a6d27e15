/*
 * Pins the two refusals of a reminder, up to the booked time and too soon after the last one, at
 * the minute where each ends.
 */
import { expect, it } from 'vitest'
import type { OrderLogEntry } from '@/api/order'
import { reminderRefusal } from './reminder'

/**
 * Newest first, as the lookup expects: it has to pass over the courier's entry and stop at `time`,
 * not at 11:30.
 */
const reminded = (time: string): OrderLogEntry[] => [
  { info: '骑手已接单', time: '2025-12-25 12:10:00' },
  { info: '用户催单', time },
  { info: '用户催单', time: '2025-12-25 11:30:00' },
]
// 12:05 plus ten minutes is 12:15, so 12:14 is still refused and 12:15 no longer.
it.each([
  ['at the booked time', '12:00~12:30', '12:00', [], '正常时效无须催促'],
  ['after it', '12:00~12:30', '12:01', [], ''],
  ['without a booked time', '尽快送达', '08:00', [], ''],
  ['soon after the last reminder', '12:00', '12:14', reminded('2025-12-25 12:05:00'), '请勿频繁催单'],
  ['ten minutes after it', '12:00', '12:15', reminded('2025-12-25 12:05:00'), ''],
])('reminds the store %s', (_, booked, now, log, refusal) => {
  expect(reminderRefusal(booked, log, new Date(`2025-12-25T${now}:00`))).toBe(refusal)
})
