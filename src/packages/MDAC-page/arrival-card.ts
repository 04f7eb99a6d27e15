/*
 * Describes the fields of the arrival card form and holds the pure rules on their values. PERSONAL
 * and JOURNEY give each field its label and kind, and checkAnswers walks both to find what is
 * missing or wrong. leaveField tidies a single text while the user is still typing elsewhere.
 * mobileBeside and readPassport translate at the two edges: the number on its way out and the
 * recognised passport on its way in. The current time is always passed in, so results depend on
 * the arguments alone.
 */
import type { Countries, EntryApplication, PassportData } from '@/api/arrival-card'
import type { Id } from '@/api/wire'
import { splitAmong } from '@/common/account/phone'
import { formatTime } from '@/utils/util'

export type EntryField = Exclude<keyof EntryApplication, 'pass_port_url'>
/** What stands in the form: texts, dates as "DD/MM/YYYY", ids, and the gender as it is shown. */
export type EntryAnswers = Record<EntryField, Id>
/**
 * confirmEmail has an error of its own but is no answer, as it is never sent.
 */
export type EntryErrors = Partial<Record<EntryField | 'confirmEmail', string>>

/**
 * The kind matters to checkAnswers: just the texts are searched for Chinese characters, since
 * dates and chosen values are not typed freely.
 */
interface Entry {
  field: EntryField
  label: string
  kind: 'text' | 'date' | 'choice'
  placeholder?: string
}
const text = (field: EntryField, label: string, placeholder: string): Entry => ({
  field,
  label,
  kind: 'text',
  placeholder,
})
const date = (field: EntryField, label: string): Entry => ({ field, label, kind: 'date' })
const choice = (field: EntryField, label: string): Entry => ({ field, label, kind: 'choice' })

export const PERSONAL: Entry[] = [
  text('en_name', '姓名', '请输入英文姓名'),
  date('birth_time', '出生日期'),
  choice('gender', '性别'),
  choice('national_id', '国籍'),
  choice('setout_city_id', '国籍代码'),
  text('passport_no', '护照号码', '请输入护照号码'),
  date('passport_no_expire', '护照到期日'),
  text('email', '电子邮箱', '请输入电子邮箱'),
  text('mobile', '手机号码', '请输入手机号码'),
]
export const JOURNEY: Entry[] = [
  date('start_time', '出发日期'),
  date('end_time', '离境日期'),
  text('flight_number', '航班号', '航班/船舶/运输'),
  choice('trvl_type', '旅行方式'),
  choice('set_out_city', '出发港口'),
  choice('stay_type', '住宿类型'),
  text('stay_address', '住宿地址', '请输入英文地址'),
  choice('state_dic_id', '地区'),
  choice('city_dic_id', '城市'),
  text('post_code', '邮政编码', '请输入'),
]
/**
 * The order here is the order of the lines in the dialog.
 */
const ENTRIES = [...PERSONAL, ...JOURNEY]

export const noAnswers = (): EntryAnswers => ({
  en_name: '',
  birth_time: '',
  gender: '',
  national_id: '',
  setout_city_id: '',
  passport_no: '',
  passport_no_expire: '',
  email: '',
  mobile: '',
  start_time: '',
  end_time: '',
  flight_number: '',
  trvl_type: '',
  set_out_city: '',
  stay_type: '',
  stay_address: '',
  state_dic_id: '',
  city_dic_id: '',
  post_code: '',
})

/**
 * Covers common ideographs, Chinese punctuation and full-width forms, so "，" and "Ａ" count as
 * well. The g flag is needed for replace to take out every match.
 */
const CHINESE = /[\u4E00-\u9FA5\u3000-\u303F\uFF00-\uFFEF]/g
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
const NO_CHINESE = '不能输入中文和中文标点'
const BAD_EMAIL = '请输入正确的邮箱格式'
const OTHER_EMAIL = '两次输入的邮箱不一致'

/**
 * search ignores the g flag and lastIndex; test on this shared pattern would remember its position
 * between calls and could miss a match.
 */
const hasChinese = (value: Id) => String(value).search(CHINESE) !== -1

/** What stays of a text when its field is left, and what was wrong with it; `removed`: the user is told at once. */
export function leaveField(field: EntryField | 'confirmEmail', value: string, email: string) {
  // The name has a stricter rule than the other texts and returns first: "LI-NA 2" becomes "LINA
  // ", as spaces stay but digits and hyphens go.
  if (field === 'en_name') {
    const letters = value.replace(/[^A-Za-z\s]/g, '')
    const removed = letters !== value
    return { value: letters, error: removed ? '只能输入英文字母' : '', removed }
  }
  // This comes before the email checks, so a value with Chinese characters reports those and not
  // its format.
  if (hasChinese(value)) return { value: value.replace(CHINESE, ''), error: NO_CHINESE, removed: true }
  if (field === 'email' && !EMAIL.test(value)) return { value, error: BAD_EMAIL, removed: false }
  const differs = field === 'confirmEmail' && value !== email
  return { value, error: differs ? OTHER_EMAIL : '', removed: false }
}

/**
 * Turns "05/03/2031" into "20310305", so that comparing the texts compares the days. It relies on
 * two-digit days and months.
 */
const sortable = (day: Id) => String(day).split('/').reverse().join('')

/** "DD/MM/YYYY" before today; false while the field is empty. */
export const isPast = (day: Id, now: Date) =>
  day !== '' && sortable(day) < formatTime(now.getTime(), 'yyyyMMdd')

/** All that keeps the application from being sent: under each field, and as lines for a dialog. */
export function checkAnswers(answers: EntryAnswers, confirmEmail: string, now: Date) {
  const errors: EntryErrors = {}
  const lines: string[] = []
  // A later report on the same field replaces the error under it, while the dialog keeps both
  // lines. An empty email gives the lines for "empty" and "bad format", and the field shows the
  // second.
  const report = (field: EntryField | 'confirmEmail', error: string, line = error) => {
    errors[field] = error
    lines.push(line)
  }

  // Blanks alone count as empty, but an id of 0 becomes "0" and counts as an answer.
  for (const { field, label } of ENTRIES)
    if (!String(answers[field] ?? '').trim()) report(field, `请输入${label}`, `${label}不能为空`)
  if (!confirmEmail.trim()) report('confirmEmail', '请输入确认邮箱', '确认邮箱不能为空')

  // Without the test of kind, the gender would be refused, because its value is itself a Chinese
  // character.
  for (const { field, label, kind } of ENTRIES)
    if (kind === 'text' && hasChinese(answers[field]))
      report(field, `${field === 'email' ? '邮箱' : label}${NO_CHINESE}`)
  if (hasChinese(confirmEmail)) report('confirmEmail', `确认邮箱${NO_CHINESE}`)

  if (!EMAIL.test(String(answers.email))) report('email', BAD_EMAIL)
  if (answers.email !== confirmEmail) report('confirmEmail', OTHER_EMAIL)
  const { start_time, end_time } = answers
  if (isPast(answers.passport_no_expire, now)) report('passport_no_expire', '护照已过期')
  if (isPast(start_time, now)) report('start_time', '出发日期不能早于今天')
  // The end date gets at most one of these two errors. Leaving on the day of departure is allowed,
  // since only a smaller date is refused.
  if (start_time && end_time && sortable(end_time) < sortable(start_time))
    report('end_time', '离境日期不能早于出发日期')
  else if (isPast(end_time, now)) report('end_time', '离境日期不能早于今天')
  return { errors, lines }
}

/** The number as it goes out beside its calling code, which is chosen by a name such as "（60）马来西亚". */
export function mobileBeside(name: string, typed: string) {
  // Keeps the first run of digits: "（60）马来西亚" becomes "+60". A name without digits stays as it is.
  const code = name.replace(/\D*(\d+).*/, '+$1')
  return splitAmong([code], typed, code)[1]
}

/**
 * Cuts "19940618" into "18/06/1994", the form that sortable and isPast expect.
 */
const dayOf = (digits: string) => `${digits.slice(6, 8)}/${digits.slice(4, 6)}/${digits.slice(0, 4)}`

/** What a passport's picture says, as the form holds it; nothing without its dates. */
export function readPassport(passport: PassportData, countries: Countries) {
  const { FamilyName = '', FirstName = '', BirthDate, ExpiryDate, PassportNo = '', Sex } = passport
  // An empty date counts as missing too; the caller then asks the user to fill in the form by
  // hand.
  if (!BirthDate || !ExpiryDate) return undefined
  // A sex other than F or M, or a nationality that is not among the countries, leaves its field
  // empty for the user to choose.
  return {
    en_name: FamilyName + FirstName,
    birth_time: dayOf(BirthDate),
    gender: { F: '女', M: '男' }[Sex ?? ''] ?? '',
    passport_no: PassportNo,
    passport_no_expire: dayOf(ExpiryDate),
    national_id: countries[passport.Nationality ?? '']?.id ?? '',
  }
}
export type PassportAnswers = NonNullable<ReturnType<typeof readPassport>>
