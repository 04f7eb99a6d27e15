/*
 * Checks timestampFormat around its limits against a fixed noon. Times are built in local time, as
 * the formatter reads them.
 */
import { expect, it } from 'vitest'
import { timestampFormat } from './post-time'

const now = new Date(2026, 2, 4, 12, 0, 0).getTime()
const ago = (seconds: number) => now / 1000 - seconds
/**
 * Months count from 0: 2 is March, 11 is December.
 */
const at = (...parts: [number, number, number, number, number]) => new Date(...parts).getTime() / 1000

it.each([
  [ago(-30), '刚刚'],
  [ago(59), '刚刚'],
  [ago(60), '1分钟前'],
  [ago(3599), '59分钟前'],
  [ago(3600), '今天11:00'],
  [at(2026, 2, 4, 0, 0), '今天00:00'],
  [at(2026, 2, 3, 23, 59), '昨天23:59'],
  [at(2026, 0, 5, 9, 5), '01-05 09:05'],
  [at(2025, 11, 31, 8, 0), '2025-12-31 08:00'],
])('%i reads %s', (seconds, text) => {
  expect(timestampFormat(seconds, now)).toBe(text)
})
