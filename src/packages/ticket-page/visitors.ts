import { isChineseMobile } from '@/common/account/phone'

export interface TicketVisitor {
  name: string
  identity_num: string
  phone: string
  address: string
  remark: string
}

export const blankVisitor = (): TicketVisitor => ({
  name: '',
  identity_num: '',
  phone: '',
  address: '',
  remark: '',
})

/** Why a visitor can't be taken; empty when they can. */
export function visitorFault({ name, phone }: Pick<TicketVisitor, 'name' | 'phone'>) {
  if (!/^[\u4e00-\u9fa5]{2,10}$/.test(name.trim())) return '请填写真实姓名，只含有汉字'
  return isChineseMobile(phone) ? '' : '请填写正确手机号'
}

/** Why nothing can be ordered for a visitor; empty when it can. */
export function contactFault({ name, phone }: TicketVisitor) {
  if (!name) return '请填写姓名'
  return isChineseMobile(phone) ? '' : '请填写正确手机号'
}
