import { reactive, ref } from 'vue'
import { getDictApi, type RentalSearch } from '@/api/car-rental'
import { aside } from '@/base/aside'
import { usePageData } from '@/base/usePageData'
import { onShow } from '@/platform/page-hooks'
import { navPage, pageUrl } from '@/utils/route'
import { defaultPeriod, type RentalBounds, storedPeriod } from './period'
import { type RentalForm, toForm } from './search'

/** What is searched for, on the search form and on the sheet that changes it. `SearchFields` draws it. */
export function useRentalForm(search: Partial<RentalSearch> = {}) {
  const form = reactive<RentalForm>(toForm(search))
  let bounds: RentalBounds = { minDate: '', maxDate: '', minTime: '', maxTime: '' }

  /** Without the dictionary the form begins with a period of its own, which gives way to the dictionary's. */
  const isReady = ref(false)
  let proposed = ''
  function begin() {
    isReady.value = true
    if (form.pickTime !== proposed) return
    const { pick, back } = defaultPeriod(bounds, new Date())
    Object.assign(form, { pickTime: pick, returnTime: back })
    proposed = pick
  }

  const dict = usePageData(
    async () => {
      const answer = getDictApi()
      aside(answer, undefined, '[car-rental]获取租车信息失败').then(begin)
      const { city_list = [], label_list = [], choose_time } = await answer
      const { date, time } = choose_time ?? {}
      bounds = {
        minDate: date?.start ?? '',
        maxDate: date?.end ?? '',
        minTime: time?.start ?? '',
        maxTime: time?.end ?? '',
      }
      form.pickCity ||= city_list[0] ?? ''
      form.returnCity ||= city_list[0] ?? ''
      begin()
      return { cities: city_list, labels: label_list }
    },
    { log: '[car-rental]获取租车信息失败', onlyOnce: true },
  )

  /** For a field that can't be filled in without it */
  async function askDict() {
    await dict.load()
    if (dict.error.value) throw dict.error.value
  }

  /** A proposal that has passed gives way to a new one. */
  function renew() {
    if (isReady.value) begin()
  }
  onShow(() => {
    renew()
    const { start, end } = storedPeriod() ?? {}
    if (!start || !end) return
    form.pickTime = `${start.date} ${start.time}`
    form.returnTime = `${end.date} ${end.time}`
    proposed = ''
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

  /** Back to what was searched for: the cars in the list are for those days. */
  function restore(searched: RentalSearch) {
    Object.assign(form, toForm(searched), { returnCity: searched.return_city || form.returnCity })
  }

  return { form, dict, isReady, askDict, renew, choosePeriod, restore }
}

export type RentalFormState = ReturnType<typeof useRentalForm>
