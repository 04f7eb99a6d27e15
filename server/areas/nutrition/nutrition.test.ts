/*
 * Checks that the three nutrition calls agree with each other, using the app's own request
 * functions with the HTTP layer beneath them answered by a test platform.
 */
import { expect, it, vi } from 'vitest'
import { getOrderChartApi, getOrderChartReportApi, getOrderChartReportDetailApi } from '@/api/tray'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

it('tells the same of a day in all three reports', async () => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  // The day is written without zeros and the week with them, as dayNumber has to take both.
  const period = { date: '2026-3-4', startDate: '2026-03-02', endDate: '2026-03-08' }
  const day = await getOrderChartApi(period.date)
  const report = await getOrderChartReportApi()
  // Days other than 7 ask for one day.
  const detail = await getOrderChartReportDetailApi({ ...period, days: 0 })
  const week = await getOrderChartReportDetailApi({ ...period, days: 7 })

  expect(day.stat.in_kcal).toBeGreaterThan(0)
  expect([report.stat.calorie, detail.stat.calorie, detail.heat.today, report.y.at(-1)]).toEqual(
    Array(4).fill(day.stat.in_kcal),
  )
  expect(week.stat.calorie).toBe(week.heat.week)
  expect(week.x).toEqual(['03/02', '03/03', '03/04', '03/05', '03/06', '03/07', '03/08'])
})
