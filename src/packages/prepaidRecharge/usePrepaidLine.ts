import { reactive, ref, shallowRef, watch } from 'vue'
import {
  getCountryListApi,
  getOperatorListApi,
  listApi,
  type TopUpCountry,
  type TopUpOperator,
} from '@/api/phone-recharge'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useLoad, usePageData } from '@/base/usePageData'
import { plainNumber, splitAmong } from '@/common/account/phone'
import { isId, isText, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { showModal } from '@/utils/toast'

const LAST_LINE = 'prepaidRecharge'

/** The line of the last top-up, as the device keeps it. */
interface LastLine {
  countryCode: string
  operatorId: Id
  phone: string
  phoneCode: string
  operatorIndex: number
  operator: string
  operatorLogo: string
  country: string
  countryIndex: number
}
const isLastLine = recordOf<LastLine>({ countryCode: isText, operatorId: isId, phone: isText })

/** Some come without their plus. */
const callingCode = ({ phone_area }: TopUpCountry) => phone_area.replace(/^(?=\d)/, '+')
/** The typed number as it goes out beside its country. Whether it can be one is the server's to say. */
const numberIn = (country: TopUpCountry, text: string) =>
  splitAmong([callingCode(country)], text, callingCode(country))[1]

/**
 * The phone that gets the credit: country, number and operator, and what that operator sells. An operator
 * belongs to one number: with another number or country it goes, and its products with it, because credit
 * on a wrong network is lost.
 */
export function usePrepaidLine() {
  const country = shallowRef<TopUpCountry>()
  const phone = ref('')
  const operator = shallowRef<TopUpOperator>()
  const operators = shallowRef<TopUpOperator[]>([])
  const isChoosing = ref(false)
  /** The search for the operator of the number on the screen; an older one has lost its place here. */
  const search = shallowRef<symbol>()
  /** The line of this page's last top-up: an order that stayed unpaid is placed anew for its own. */
  const bought = shallowRef<LastLine>()
  useKeptEntries(reactive({ bought }))
  const number = () => (country.value ? numberIn(country.value, phone.value) : '')

  const countries = usePageData(getCountryListApi, { log: '[prepaidRecharge]获取国家失败', onlyOnce: true })
  const products = useLoad(
    async () => (operator.value ? listApi({ operator_id: operator.value.id }) : []),
    '[prepaidRecharge]获取商品失败',
  )

  watch(
    [country, phone],
    () => {
      search.value = undefined
      operator.value = undefined
      operators.value = []
      isChoosing.value = false
    },
    { flush: 'sync' },
  )
  watch(
    operator,
    () => {
      products.data.value = undefined
      products.load()
    },
    { flush: 'sync' },
  )
  watch(countries.data, (list = []) => {
    const last = [bought.value, getStorageSync(LAST_LINE, isLastLine)].find(isLastLine)
    const lastCountry = list.find(({ code }) => code === last?.countryCode)
    country.value = lastCountry ?? list[0]
    phone.value = last?.phone ?? ''
    if (phone.value) findOperator(lastCountry && last?.operatorId)
  })

  /** Takes the `preferred` operator or the one that the server detects; without either the user chooses. */
  async function findOperator(preferred?: Id) {
    if (!country.value) return
    const run = Symbol()
    search.value = run
    try {
      const list = await getOperatorListApi({ country_code: country.value.code, phone: number() })
      if (search.value !== run) return
      operators.value = list
      operator.value = list.find(({ id }) => id === preferred) ?? list.find(({ selected }) => selected === 1)
      isChoosing.value = !operator.value
    } catch (error) {
      if (search.value === run) tellFailure(error, '[prepaidRecharge]获取运营商失败')
    } finally {
      if (search.value === run) search.value = undefined
    }
  }

  /** A pasted number may bring along its code, also that of another country than the last one: it is topped up there. */
  function followNumber() {
    const list = countries.data.value ?? []
    if (!country.value) return
    const [code, number] = splitAmong(list.map(callingCode), phone.value, callingCode(country.value))
    if (code !== callingCode(country.value)) country.value = list.find(one => callingCode(one) === code)
    // The code stands before the field already.
    if (number !== plainNumber(phone.value)) phone.value = number
  }

  /** The number is complete. */
  function detect() {
    followNumber()
    if (number() && !operator.value && !search.value) findOperator()
  }

  /** The number may be the one of the last country: nothing is offered for it before the user has looked. */
  function chooseCountry(chosen: TopUpCountry) {
    country.value = chosen
  }

  function openOperators() {
    if (search.value) return
    if (!country.value) return void showModal({ title: '提示', content: '请选择国家' })
    if (!number()) return void showModal({ title: '提示', content: '请先输入手机号', showCancel: false })
    if (operator.value) isChoosing.value = true
    else findOperator()
  }

  function chooseOperator(chosen: TopUpOperator) {
    operator.value = chosen
    isChoosing.value = false
  }

  /** What the server is told of the line. */
  const lineOf = ({ id }: TopUpOperator, place: TopUpCountry) => ({
    operator_id: id,
    phone: numberIn(place, phone.value),
    phone_area: place.phone_area,
  })
  const line = () => operator.value && country.value && lineOf(operator.value, country.value)

  function remember() {
    if (!operator.value || !country.value) return
    bought.value = {
      countryCode: country.value.code,
      operatorId: operator.value.id,
      phone: phone.value,
      phoneCode: country.value.phone_area,
      operatorIndex: operators.value.indexOf(operator.value),
      operator: operator.value.name,
      operatorLogo: operator.value.logo,
      country: country.value.name,
      countryIndex: countries.data.value?.indexOf(country.value) ?? -1,
    }
    setStorageSync(LAST_LINE, bought.value)
  }

  return {
    countries,
    country,
    phone,
    operator,
    operators,
    products,
    search,
    isChoosing,
    detect,
    chooseCountry,
    openOperators,
    chooseOperator,
    line,
    remember,
  }
}
