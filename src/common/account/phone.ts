export const CALLING_CODES = [
  { code: '+86', label: '+86（中国）' },
  { code: '+60', label: '+60（马来西亚）' },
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

const MAINLAND_PHONE = /^1(3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/

/** People write and paste numbers as 012-345 6789. */
export const plainNumber = (text: string) => text.replace(/[\s-]/g, '')

/** The number that an SMS is asked for; empty when it cannot be one. */
export function smsNumber({ mobile, countryCodeText }: Phone) {
  const number = plainNumber(mobile)
  if (countryCodeText !== '+86') return number && countryCodeText.replace('+', '') + number
  return MAINLAND_PHONE.test(number) ? number : ''
}

/** Where no calling code is asked for, the number may be of any country; empty when it cannot be one. */
export function localNumber({ mobile }: Phone) {
  const number = plainNumber(mobile)
  return /^\d{8,12}$/.test(number) ? number : ''
}
