/*
 * Holds the choices behind a partner's report and loads it to match them. The agency list feeds
 * both the picker and `ids`, and a change of `ids` starts a load, so the first report follows once
 * the agencies have arrived. Period and dates start their loads through `chooseType` and
 * `chooseDay`.
 */
import { computed, ref, watch } from 'vue'
import { type AgentReportRequest, agentList, multipleAgentData } from '@/api/spread'
import type { Id } from '@/api/wire'
import { useLoad, usePageData } from '@/base/usePageData'
import { formatTime } from '@/utils/util'

type ReportType = AgentReportRequest['timeType']

/** In place of an agency's id */
const ALL = ''

const dayText = (date: Date) => formatTime(date.getTime(), 'yyyy-MM-dd')

/** The report on a partner's agencies, asked for anew after every choice. */
export function usePartnerReport() {
  const days = ref<ReportType>('day')
  const datePicker = ref({ start: dayText(new Date()), end: dayText(new Date()) })
  const agency = ref<Id>(ALL)

  const agencies = usePageData(agentList, { log: '[partnerData]获取代理列表失败', onlyOnce: true })
  const choices = computed(() => [
    { value: ALL, label: '全部' },
    ...(agencies.data.value ?? []).map(({ id, title }) => ({ value: id, label: title })),
  ])
  const agencyName = computed(() => choices.value.find(({ value }) => value === agency.value)?.label)
  // Agencies 3 and 5 together give "3,5,", while agency 5 alone gives "5". Before the list has
  // come, or when it is empty, the result is an empty string.
  const ids = computed(() =>
    agency.value === ALL
      ? (agencies.data.value ?? []).map(({ id }) => `${id},`).join('')
      : String(agency.value),
  )

  const report = useLoad(
    () =>
      multipleAgentData({
        timeType: days.value,
        start_date: datePicker.value.start,
        end_date: datePicker.value.end,
        agentids: ids.value,
      }),
    '[partnerData]获取代理统计失败',
  )

  /** Figures of another choice would pass for those of the new one. */
  function show() {
    report.data.value = undefined
    // No ids means no agency to ask about, so the report stays empty and no request goes out.
    if (ids.value) report.load()
  }
  // `ids` is a string, so a reloaded list with the same agencies in the same order doesn't load
  // the report again.
  watch(ids, show)

  function chooseType(type: ReportType) {
    days.value = type
    // A custom period waits for `chooseDay`, as its dates are still to be picked.
    if (type !== 'custom') show()
  }
  function chooseDay(end: 'start' | 'end', date: Date) {
    datePicker.value[end] = dayText(date)
    show()
  }

  return { days, datePicker, agencies, agency, choices, agencyName, report, chooseType, chooseDay }
}
