export const CALLING_CODES = [
  { value: '+86', label: '+86（中国）' },
  { value: '+60', label: '+60（马来西亚）' },
]

export interface Phone {
  /** As typed, without the calling code. */
  mobile: string
  countryCodeText: string
}

/** The account keeps its number without the calling code. */
export const callingCodeOf = (mobile: string) => (!mobile || isChineseMobile(mobile) ? '+86' : '+60')

/** What people and address books put between digits, marks for the direction of writing included */
const SEPARATORS = /[\s().\-\u2010-\u2015\u200e\u200f\u202a-\u202e]/g

/**
 * The digits as they were typed. An account is known by them: "0123456789" and "123456789" are two, so
 * nothing adds or takes away a leading 0. Every form checks and sends a number like this; where a calling
 * code goes out beside it, by `splitPhone`.
 */
export const plainNumber = (text: string) => text.replace(SEPARATORS, '')

const MOBILE = /^1\d{8,10}$/

/**
 * A typed number apart from its calling code. One that brings a code along is that number, whichever code is
 * chosen beside it: "+60 12-987 6543" is Malaysian.
 */
export function splitAmong<Code extends string>(
  codes: readonly Code[],
  typed: string,
  chosen: Code,
): [code: Code, number: string] {
  const number = plainNumber(typed)
  // Many write 00 for the plus.
  const full = number.replace(/^00/, '+')
  // "+1242" begins with "+1", which is another country's.
  const [own] = codes.filter(code => full.startsWith(code)).sort((a, b) => b.length - a.length)
  if (own) return [own, full.slice(own.length)]
  // "60129876543" beside +60 has only lost its plus; elsewhere numbers may begin with the same digits.
  const digits = chosen.replace('+', '')
  const rest = number.slice(digits.length)
  return [chosen, number.startsWith(digits) && MOBILE.test(rest) ? rest : number]
}

/** For forms that take Chinese numbers only */
export const chineseNumber = (typed: string) => splitAmong(['+86'], typed, '+86')[1]
/** What those forms take for one at first sight */
export const isChineseMobile = (typed: string) => /^1[3-9]\d{9}$/.test(chineseNumber(typed))

const CODES = CALLING_CODES.map(({ value }) => value)
/** Forms that offer no code expect a Chinese number. */
export const splitPhone = (typed: string, chosen: string) =>
  chosen ? splitAmong(CODES, typed, chosen) : (['', chineseNumber(typed)] as const)

const CHINESE = /^1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/
const ANY_NUMBER = /^\d{8,12}$/

/** The number that an SMS is asked for, behind its calling code where that is not China's; empty when it cannot be one. */
export function smsNumber({ mobile, countryCodeText }: Phone) {
  const [code, number] = splitPhone(mobile, countryCodeText)
  if (code === '+86') return CHINESE.test(number) ? number : ''
  return ANY_NUMBER.test(number) ? code.replace('+', '') + number : ''
}
