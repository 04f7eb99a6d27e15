/*
 * Pins down which text each numeric answer to an appeal gives, and which claims pass against a
 * ceiling of 20.
 */
import { expect, it } from 'vitest'
import { appealRefusal, claimObstacle } from './errand-appeal'

it.each([
  [12.5, ''],
  [-1, '订单已申诉，请勿重复提交'],
  [-2, '订单已超过申诉时间,无法申诉'],
  [-3, '订单未完成,无法申诉'],
  [0, '未知错误'],
  [undefined, '未知错误'],
])('takes the answer %s as "%s"', (answer, refusal) => {
  expect(appealRefusal(answer)).toBe(refusal)
})

// "1e1" is 10 and gets past the check for more than zero, then fails the digits pattern; "20"
// equals the ceiling and passes.
it.each([
  ['20', '晚了', ''],
  ['08', ' ', ''],
  ['20.01', '晚了', '申诉金额不能大于可申诉金额'],
  ['.5', '晚了', '申诉金额只能为数字'],
  ['5.', '晚了', '申诉金额只能为数字'],
  ['1e1', '晚了', '申诉金额只能为数字'],
  ['', '晚了', '请填写申诉金额'],
  ['0', '晚了', '请填写申诉金额'],
  ['-3', '晚了', '请填写申诉金额'],
  ['5', '', '请填写申诉原因'],
])('answers a claim of "%s" for "%s" with "%s"', (amount, reason, obstacle) => {
  expect(claimObstacle({ amount, reason }, 20)).toBe(obstacle)
})
