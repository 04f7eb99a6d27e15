/*
 * Checks the packing form from typing to request: which faults are told and in what order, how a
 * saved address mixes with typed text, and how pasted tracking numbers are split.
 */
import { expect, it } from 'vitest'
import { newPackForm, packObstacles, packRequest, withReceiver } from './packing'
import { splitNumbers } from './tracking-numbers'

/**
 * A declared value of '0' counts as filled in, since the check looks for blank text and not for a
 * falsy value.
 */
const filled = {
  ...newPackForm(),
  receiver_name: 'CHEN',
  receiver_address: 'Jalan Ampang 183',
  receiver_phone: '123456789',
  receiver_zip_code: '50450',
  item_name: '衣服',
  declared_val: '0',
  line_id: 2,
}

it.each([
  [{}, ''],
  [{ receiver_phone: '  ' }, '电话不能为空'],
  [{ receiver_phone: '+60 12-345 6789' }, ''],
  [{ receiver_phone: '12a345' }, '请输入正确的电话号码'],
  [{ declared_val: '12.' }, '请输入正确的申报价值'],
  [{ declared_val: '1,200' }, '请输入正确的申报价值'],
  [{ sender_email: 'me@home' }, '请输入正确的邮箱格式'],
  [{ line_id: '', item_name: ' ' }, '物品名不能为空\n集运线路不能为空'],
])('%o is told as "%s"', (changes, summary) => {
  expect(packObstacles({ ...filled, ...changes }).summary).toBe(summary)
})

it('leaves what was typed when the saved address arrives late', () => {
  const saved = { address: 'Bangsar 9', realname: 'LIM', mobile: '187654321', phone_area: '+60' }
  const typed = { ...newPackForm(), receiver_phone: ' 138-0013 8000' }
  const form = withReceiver(typed, saved)
  expect(form).toMatchObject({ receiver_name: 'LIM', receiver_address: 'Bangsar 9' })
  // The typed number keeps the form's +86 and loses its blanks and hyphen; the saved +60 comes
  // only with the saved number, as the next line shows.
  expect(packRequest(form, []).receiver_phone).toBe('+8613800138000')
  expect(packRequest(withReceiver(newPackForm(), saved), []).receiver_phone).toBe('+60187654321')
  expect(withReceiver(newPackForm(), { ...saved, phone_area: '' }).phoneArea).toBe('+86')
})

it('reads one tracking number a line', () => {
  expect(splitNumbers('SF1\r\n\n  YT2  \nSF1')).toEqual(['SF1', 'YT2', 'SF1'])
  expect(splitNumbers(' \n ')).toEqual([])
})
