/*
 * Loads the nutrition figures for one chosen day or week and shapes them for display. The refs for
 * the period are the input: ask reads them when it runs, fills gaps in the answer with zeros and
 * judges each intake against its recommended range. A change of period goes through show, which
 * drops the old figures and loads again.
 */
import { ref } from 'vue'
import { getOrderChartReportDetailApi } from '@/api/tray'
import { usePageData } from '@/base/usePageData'
import { judgeIntake } from '@/common/tray/nutrition'
import { createYear } from '@/common/tray/weeks'
import { formatTime } from '@/utils/util'

export const DAY = 0
export const WEEK = 7

/**
 * Spread beneath the server's figures, so a value that was sent wins: { today: 3 } becomes today 3
 * and 0 for the other three.
 */
const NO_KINDS = { today: 0, last_day: 0, week: 0, last_week: 0 }
const NO_HEAT = { ...NO_KINDS, top_once: 0, top_day: 0 }

/** The nutrition report of a day or of a week. */
export function useReportDetail() {
  const weeks = createYear(new Date().getFullYear())
  const days = ref(DAY)
  const date = ref(formatTime(Date.now(), 'yyyy-M-d'))
  // Starts on the last entry of the list.
  const week = ref(weeks.length - 1)

  async function ask() {
    // Day and week are both sent, whichever is chosen; an index without a week gives empty dates
    // instead of an error.
    const { start = '', end = '' } = weeks[week.value] ?? {}
    const period = { date: date.value, startDate: start, endDate: end, days: days.value }
    const { heatRadio, supplyRatio, ...report } = await getOrderChartReportDetailApi(period)
    // The defaults replace a field that is left out, not one that is null.
    const meal = (name: string, { in_kcal = 0, recommend_kcal = '0-0', type }: typeof heatRadio.total) => ({
      name,
      intake: in_kcal,
      recommended: recommend_kcal,
      verdict: judgeIntake(in_kcal, recommend_kcal, type),
    })
    const nutrient = (
      name: string,
      { in_can = 0, recommend_can = '0-0', type }: typeof supplyRatio.fat,
      noLimit = false,
    ) => ({
      name,
      intake: in_can,
      recommended: recommend_can,
      verdict: judgeIntake(in_can, recommend_can, type, noLimit),
    })
    return {
      ...report,
      heat: { ...NO_HEAT, ...report.heat },
      type: { ...NO_KINDS, ...report.type },
      meals: [
        meal('早餐', heatRadio.breakfast),
        meal('午餐', heatRadio.lunch),
        meal('晚餐', heatRadio.dinner),
        meal('总摄入', heatRadio.total),
      ],
      nutrients: [
        nutrient('碳水', supplyRatio.carbohydrate),
        nutrient('蛋白质', supplyRatio.protein),
        nutrient('脂肪', supplyRatio.fat),
        nutrient('膳食纤维', supplyRatio.dietary_fiber, true),
      ],
    }
  }
  const report = usePageData(ask, { log: '[nutrition]营养报告详情获取失败' })

  /** Another period's figures never stand under this one. */
  function show() {
    report.data.value = undefined
    report.load()
  }
  function showReport(kind: typeof DAY | typeof WEEK) {
    // Set before show, because ask reads it to build the request.
    days.value = kind
    show()
  }

  return { weeks, days, date, week, report, show, showReport }
}
