export const CALLING_CODES = [
  { code: '+86', label: '+86（中国）' },
  { code: '+60', label: '+60（马来西亚）' },
]

export interface Phone {
  /** As typed, without the calling code. */
  mobile: string
  countryCodeText: string
}

const MAINLAND_PHONE = /^1(3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/

/** People write and paste numbers as 012-345 6789. */
export const plainNumber = (text: string) => text.replace(/[\s-]/g, '')

/** The number that an SMS is asked for; empty when it cannot be one. */
export function smsNumber({ mobile, countryCodeText }: Phone) {
  const number = plainNumber(mobile)
  if (countryCodeText !== '+86') return number && countryCodeText.replace('+', '') + number
  return MAINLAND_PHONE.test(number) ? number : ''
}
