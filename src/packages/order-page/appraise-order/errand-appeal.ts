/** Why an errand can't be appealed; empty when the answer is the most that can be claimed. */
export function appealRefusal(answer?: number) {
  if (answer !== undefined && answer > 0) return ''
  const reasons: Record<number, string> = {
    [-1]: '订单已申诉，请勿重复提交',
    [-2]: '订单已超过申诉时间,无法申诉',
    [-3]: '订单未完成,无法申诉',
  }
  return reasons[answer ?? 0] ?? '未知错误'
}

/** What is wrong with a claim; empty when it can be sent. */
export function claimObstacle({ amount, reason }: { amount: string; reason: string }, most: number) {
  if (!(Number(amount) > 0)) return '请填写申诉金额'
  if (!/^\d+(\.\d+)?$/.test(amount)) return '申诉金额只能为数字'
  if (Number(amount) > most) return '申诉金额不能大于可申诉金额'
  return reason ? '' : '请填写申诉原因'
}
