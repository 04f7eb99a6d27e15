import { reactive } from 'vue'
import { getDictApi, type RentalSearch } from '@/api/car-rental'
import { usePageData } from '@/base/usePageData'
import { onShow } from '@/platform/page-hooks'
import { navPage, pageUrl } from '@/utils/route'
import { defaultPeriod, periodBetween, type RentalBounds, storedPeriod, storePeriod } from './period'
import { type RentalForm, toForm } from './search'

/** What is searched for, on the search form and on the sheet that changes it. `SearchFields` draws it. */
export function useRentalForm(search: Partial<RentalSearch> = {}) {
  const form = reactive<RentalForm>(toForm(search))
  let bounds: RentalBounds = { minDate: '', maxDate: '', minTime: '', maxTime: '' }

  const dict = usePageData(
    async () => {
      const { city_list = [], label_list = [], choose_time } = await getDictApi()
      const { date, time } = choose_time ?? {}
      bounds = {
        minDate: date?.start ?? '',
        maxDate: date?.end ?? '',
        minTime: time?.start ?? '',
        maxTime: time?.end ?? '',
      }
      form.pickCity ||= city_list[0] ?? ''
      form.returnCity ||= city_list[0] ?? ''
      if (!form.pickTime) {
        const { pick, back } = defaultPeriod(bounds, new Date())
        Object.assign(form, { pickTime: pick, returnTime: back })
      }
      return { cities: city_list, labels: label_list }
    },
    { log: '[car-rental]获取租车信息失败', onlyOnce: true },
  )

  onShow(() => {
    const period = storedPeriod()
    if (!period) return
    form.pickTime = `${period.start.date} ${period.start.time}`
    form.returnTime = `${period.end.date} ${period.end.time}`
  })

  function choosePeriod() {
    const [startDate, startTime] = form.pickTime.split(' ')
    const [endDate, endTime] = form.returnTime.split(' ')
    const { minDate, maxDate, maxTime, minTime } = bounds
    navPage(
      pageUrl('/carRental/chooseDate', {
        ...{ minDate, maxDate, maxTime, minTime },
        ...{ startTime, startDate, endTime, endDate },
      }),
    )
  }

  /** Back to what was searched for; the period chosen since counts no more. */
  function restore(searched: RentalSearch) {
    const { returnCity, ...fields } = toForm(searched)
    Object.assign(form, fields, returnCity && { returnCity })
    if (storedPeriod()) storePeriod(periodBetween(searched.pick_time, searched.return_time))
  }

  return { form, dict, choosePeriod, restore }
}

export type RentalFormState = ReturnType<typeof useRentalForm>
