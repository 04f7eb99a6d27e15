/*
 * Tests when a guest stops counting as seated: the last use is too old, or the meal is paid.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { setTangshiInfoDataToCache } from '@/utils/user-cache'
import { currentTable, noteMeal, notePaidMeal, noteTableUse } from './table-visit'

afterEach(() => vi.useRealTimers())

it.each([
  ['holds during a long meal', 3, { sid: 7, table_id: 5 }],
  ['lets go of who left hours ago', 5, undefined],
])('the table %s', (_, hours, table) => {
  vi.useFakeTimers()
  setTangshiInfoDataToCache(true, 7, 5)
  noteTableUse('7')
  // VISIT is 4 hours, so 3 still holds the table and 5 does not.
  vi.setSystemTime(Date.now() + hours * 60 * 60 * 1000)
  expect(currentTable()).toEqual(table)
})

it('who has paid may go home, until they order again', () => {
  setTangshiInfoDataToCache(true, 7, 5)
  noteTableUse('7')
  notePaidMeal(7)
  // A look at the desserts
  noteTableUse('7')
  // A look renews the time but leaves the paid mark, which noteMeal clears.
  expect(currentTable()).toBeUndefined()
  noteMeal('7')
  expect(currentTable()).toEqual({ sid: 7, table_id: 5 })
})
