/*
 * Carries the form for shipping stored parcels from blank to request. The fields of newPackForm
 * give the types and both rule tables their names. withReceiver fills gaps from a saved address,
 * packObstacles tells what is wrong, and packRequest builds what the server gets without checking
 * anything itself. None of them changes the form it is given.
 */
import type { DefaultAddress, PackRequest } from '@/api/logistics'
import type { Id } from '@/api/wire'
import { splitPhone } from '@/common/account/phone'

export const AREA_CODES = [
  { value: '+60', label: '马来西亚 (+60)' },
  { value: '+86', label: '中国 (+86)' },
]
export const DESTINATION = '马来西亚'

/** What the user fills in to have stored parcels packed and shipped. */
export const newPackForm = () => ({
  receiver_name: '',
  receiver_address: '',
  /** The calling code stands before the number. */
  phoneArea: '+86',
  receiver_phone: '',
  receiver_zip_code: '',
  item_name: '',
  declared_val: '',
  sender_email: '',
  line_id: '' as Id,
  remark: '',
})
type PackForm = ReturnType<typeof newPackForm>
type PackErrors = Partial<Record<keyof PackForm, string>>

/**
 * The order of the rows is the order of the lines in the summary.
 */
const REQUIRED: [field: keyof PackForm, name: string][] = [
  ['receiver_name', '收件人姓名'],
  ['receiver_address', '地址'],
  ['receiver_phone', '电话'],
  ['receiver_zip_code', '邮编'],
  ['item_name', '物品名'],
  ['declared_val', '申报价值'],
  ['line_id', '集运线路'],
]
const FORMATS: [field: keyof PackForm, format: RegExp, name: string][] = [
  ['sender_email', /^[^\s@]+@[^\s@]+\.[^\s@]+$/, '邮箱格式'],
  ['receiver_phone', /^\d+$/, '电话号码'],
  ['receiver_zip_code', /^\d+$/, '邮编'],
  ['declared_val', /^\d+(\.\d+)?$/, '申报价值'],
]

/**
 * The calling code and the number as two parts. Check and request both split here, so the number
 * that was checked is the one sent.
 */
const phoneOf = (form: PackForm) => splitPhone(form.receiver_phone, form.phoneArea)

/** What is wrong with the form: for each field, and all of it in lines. */
export function packObstacles(typed: PackForm) {
  const form = { ...typed, receiver_phone: phoneOf(typed)[1] }
  const errors: PackErrors = {}
  const summary: string[] = []
  for (const [field, name] of REQUIRED) {
    // line_id may be a number, hence String: 2 becomes "2" and passes, while '' is told as
    // missing.
    if (String(form[field]).trim()) continue
    errors[field] = `请输入${name}`
    summary.push(`${name}不能为空`)
  }
  for (const [field, format, name] of FORMATS) {
    const text = String(form[field])
    // Empty text is no fault of format: a required field was told of above, and sender_email may
    // stay empty.
    if (!text || format.test(text)) continue
    errors[field] = `请输入正确的${name}`
    summary.push(`请输入正确的${name}`)
  }
  return { errors, summary: summary.join('\n') }
}

/** The usual receiver, wherever nothing has been typed yet. */
export function withReceiver(form: PackForm, saved: DefaultAddress | undefined): PackForm {
  if (!saved?.address) return form
  // Number and calling code come together or not at all; a saved +60 before a typed Chinese number
  // would name another phone.
  const phone = form.receiver_phone
    ? {}
    : { receiver_phone: saved.mobile ?? '', phoneArea: saved.phone_area || form.phoneArea }
  return {
    ...form,
    ...phone,
    receiver_address: form.receiver_address || saved.address,
    receiver_name: form.receiver_name || saved.realname || '',
  }
}

export const packRequest = (form: PackForm, numbers: string[]): PackRequest => ({
  receiver_name: form.receiver_name,
  remark: form.remark,
  line_id: form.line_id,
  sender_email: form.sender_email,
  declared_val: form.declared_val,
  item_name: form.item_name,
  receiver_zip_code: form.receiver_zip_code,
  receiver_phone: phoneOf(form).join(''),
  receiver_address: form.receiver_address,
  receiver_city: '',
  receiver_country: DESTINATION,
  tracking_no_list: numbers,
})
