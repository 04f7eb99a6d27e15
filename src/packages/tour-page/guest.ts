import type { GuestRecord } from '@/api/tour'
import { splitAmong } from '@/common/account/phone'

export const AREA_CODES = ['+86', '+852', '+886', '+60'] as const
export type AreaCode = (typeof AREA_CODES)[number]

const PHONES: Record<AreaCode, [pattern: RegExp, fault: string]> = {
  '+86': [/^1[3-9]\d{9}$/, '请输入正确的手机号'],
  '+852': [/^[5689]\d{7}$/, '请输入正确的香港手机号，包含区号'],
  '+886': [/^0?9\d{8}$/, '请输入正确的台湾手机号，包含区号'],
  // A number in Malaysia may be left out.
  '+60': [/^/, ''],
}
const IDENTITY =
  /^([1-6][1-9]|50)\d{4}((18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]|\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3})$/

/** What is wrong with the form; empty when nothing is. */
export function guestFault({ name, phone, identity_num }: GuestRecord, code: AreaCode): string {
  if (!/^[\u4E00-\u9FA5]{2,10}$/.test(name.trim())) return '请填写真实姓名，只含有汉字'
  const [ownCode, number] = splitPhone(phone, code)
  const [pattern, fault] = PHONES[ownCode]
  if (!pattern.test(number)) return fault
  return IDENTITY.test(identity_num.trim()) ? '' : '请输入有效身份证号'
}

export const splitPhone = (phone: string, code: AreaCode) => splitAmong(AREA_CODES, phone, code)
/** The number with its area code, once. */
export const fullPhone = (phone: string, code: AreaCode) => splitPhone(phone, code).join('')

/** Keeps the first characters, hides as many as told and shows what follows. */
export const filterStr = (text: string, keep: number, cut: number) =>
  `${text.slice(0, keep)}****${text.slice(keep + cut)}`
