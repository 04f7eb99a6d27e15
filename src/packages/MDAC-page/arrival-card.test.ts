/*
 * Checks the rules of the arrival card form without its page: the list of errors for a whole set
 * of answers, the tidying of one field when it is left, the reading of a scanned passport and the
 * trimming of a phone number.
 */
import { expect, it } from 'vitest'
import {
  checkAnswers,
  type EntryAnswers,
  leaveField,
  mobileBeside,
  noAnswers,
  readPassport,
} from './arrival-card'

/**
 * Passes every check on the day used below, so each row changes only what it is about.
 */
const COMPLETE: EntryAnswers = {
  ...noAnswers(),
  en_name: 'CHEN XIAOMAN',
  birth_time: '18/06/1994',
  gender: '女',
  national_id: 1,
  setout_city_id: 501,
  passport_no: 'E12345678',
  passport_no_expire: '05/03/2031',
  email: 'xiaoman@velnora.example',
  mobile: '0123456789',
  start_time: '30/12/2026',
  end_time: '02/01/2027',
  flight_number: 'MH371',
  trvl_type: 1,
  set_out_city: 1,
  stay_type: 11,
  stay_address: '183 Jalan Ampang',
  state_dic_id: 100,
  city_dic_id: 101,
  post_code: '50450',
}

// Two empty e-mails are equal, so no mismatch is reported. The day 31/01/2026 lies before
// 30/12/2026 although its text sorts after it, so dates must be compared as dates.
it.each<[string, Partial<EntryAnswers>, string, string[]]>([
  ['a complete one', {}, 'xiaoman@velnora.example', []],
  ['no e-mail at all', { email: '' }, '', ['电子邮箱不能为空', '确认邮箱不能为空', '请输入正确的邮箱格式']],
  ['another e-mail', {}, 'xiaoman@velnora', ['两次输入的邮箱不一致']],
  [
    'a full-width digit',
    { post_code: '5０450' },
    'xiaoman@velnora.example',
    ['邮政编码不能输入中文和中文标点'],
  ],
  [
    'leaving before arriving',
    { end_time: '31/01/2026' },
    'xiaoman@velnora.example',
    ['离境日期不能早于出发日期'],
  ],
  ['a trip from today on', { start_time: '25/12/2026' }, 'xiaoman@velnora.example', []],
  [
    'the last trip and an old passport',
    { start_time: '20/12/2026', end_time: '24/12/2026', passport_no_expire: '24/12/2026' },
    'xiaoman@velnora.example',
    ['护照已过期', '出发日期不能早于今天', '离境日期不能早于今天'],
  ],
])('checks %s', (_, changes, confirmEmail, lines) => {
  // Today is 25 December 2026, 20:00, as months count from 0. A trip starting on the 25th still
  // passes, so the hour must not matter.
  expect(checkAnswers({ ...COMPLETE, ...changes }, confirmEmail, new Date(2026, 11, 25, 20)).lines).toEqual(
    lines,
  )
})

it.each([
  ['en_name', 'CHEN 3XIAO满', 'CHEN XIAO', '只能输入英文字母'],
  ['stay_address', 'No. 8，路 A', 'No. 8 A', '不能输入中文和中文标点'],
  ['email', 'a@b', 'a@b', '请输入正确的邮箱格式'],
  ['email', 'a@b.c.d', 'a@b.c.d', ''],
  ['confirmEmail', 'a@b.d', 'a@b.d', '两次输入的邮箱不一致'],
] as const)('leaves %s "%s" as "%s"', (field, typed, value, error) => {
  expect(leaveField(field, typed, 'a@b.c')).toMatchObject({ value, error })
})

it('reads a passport, and asks for what it cannot tell', () => {
  const countries = { CHN: { id: 7, cn_name: '中国' } }
  const page = { FamilyName: 'CHEN', FirstName: 'MAN', BirthDate: '19940618', ExpiryDate: '20310305' }
  expect(readPassport({ ...page, Sex: 'F', Nationality: 'CHN' }, countries)).toMatchObject({
    en_name: 'CHENMAN',
    birth_time: '18/06/1994',
    passport_no_expire: '05/03/2031',
    gender: '女',
    national_id: 7,
  })
  expect(readPassport({ ...page, Sex: 'X', Nationality: 'XXX' }, countries)).toMatchObject({
    gender: '',
    national_id: '',
  })
  // Without an expiry date the whole reading is given up, unlike an unknown sex or nationality,
  // which only leaves its field empty.
  expect(readPassport({ ...page, ExpiryDate: '' }, countries)).toBeUndefined()
})

it('sends the number without the calling code that is chosen beside it', () => {
  // The code 60 comes from the label's full-width brackets. Without a label nothing tells where
  // the code ends, so the plus and the code stay.
  expect(mobileBeside('（60）马来西亚', ' +60 12-987 6543')).toBe('129876543')
  expect(mobileBeside('', '+60 12-987 6543')).toBe('+60129876543')
})
