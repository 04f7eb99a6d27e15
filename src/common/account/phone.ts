export const CALLING_CODES = [
  { value: '+86', label: '+86（中国）' },
  { value: '+60', label: '+60（马来西亚）' },
]

export interface Phone {
  /** As typed, without the calling code. */
  mobile: string
  countryCodeText: string
}

/** What forms take for a Chinese number at first sight */
export const isChineseMobile = (mobile: string) => /^1[3-9]\d{9}$/.test(mobile)

/** The account keeps its number without the calling code. */
export const callingCodeOf = (mobile: string) => (!mobile || isChineseMobile(mobile) ? '+86' : '+60')

/** The account's number as people at home write and dial it: a Malaysian one begins with 0 there. */
export const homeNumber = (mobile = '') => mobile.replace(/^(?=1\d{8,9}$)/, '0')

/** What people and address books put between digits, marks for the direction of writing included */
const SEPARATORS = /[\s().\-\u2010-\u2015\u200e\u200f\u202a-\u202e]/g
export const plainNumber = (text: string) => text.replace(SEPARATORS, '')

/** How a number goes on after its calling code, behind the 0 of a call at home; elsewhere only its length is known. */
const NUMBERS: Record<string, RegExp> = {
  60: /^0?(1\d{8,9})$/,
  86: /^(1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8})$/,
}
const ANY_NUMBER = /^0?(\d{7,12})$/

/**
 * A country's number as it follows the calling code, however it was typed: "+60 12-345 6789" and
 * "012-345 6789" are both "123456789" after "+60". Empty when it can be none of that country.
 */
export function internationalNumber(text: string, callingCode: string) {
  const code = callingCode.replace(/\D/g, '')
  const typed = plainNumber(text).replace(/^00/, '+')
  const withoutCode = typed.replace(new RegExp(`^\\+?${code}`), '')
  // Without a "+" the same digits may begin a number at home.
  const readings = typed.startsWith(`+${code}`) ? [withoutCode] : [typed, withoutCode]
  return readings.map(number => (NUMBERS[code] ?? ANY_NUMBER).exec(number)?.[1]).find(Boolean) ?? ''
}

/** The number that an SMS is asked for; empty when it cannot be one. */
export function smsNumber({ mobile, countryCodeText }: Phone) {
  const number = internationalNumber(mobile, countryCodeText)
  return number && countryCodeText !== '+86' ? countryCodeText.replace('+', '') + number : number
}

/** The number as every call names it beside its calling code; the server judges what can be none of that country. */
export const sentNumber = ({ mobile, countryCodeText }: Phone) =>
  internationalNumber(mobile, countryCodeText) || plainNumber(mobile)

/** Where no calling code is asked for, the number may be of any country; empty when it cannot be one. */
export function localNumber({ mobile }: Phone) {
  const number = plainNumber(mobile)
  return /^\d{8,12}$/.test(number) ? number : ''
}
