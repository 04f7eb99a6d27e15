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

/** What people and address books put between digits, marks for the direction of writing included */
const SEPARATORS = /[\s().\-\u2010-\u2015\u200e\u200f\u202a-\u202e]/g

/**
 * The digits as they were typed. An account is known by them: "0123456789" and "123456789" are two, so
 * nothing adds or takes away a leading 0.
 */
export const plainNumber = (text: string) => text.replace(SEPARATORS, '')

const CHINESE = /^1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/
const ANY_NUMBER = /^\d{8,12}$/

/** The number that an SMS is asked for, behind its calling code where that is not China's; empty when it cannot be one. */
export function smsNumber({ mobile, countryCodeText }: Phone) {
  const number = plainNumber(mobile)
  if (countryCodeText === '+86') return CHINESE.test(number) ? number : ''
  return ANY_NUMBER.test(number) ? countryCodeText.replace('+', '') + number : ''
}
