import { computed } from 'vue'
import type { SmsRequest } from '@/api/account'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { showToast } from '@/utils/toast'
import { attempt } from './attempt'
import { type Phone, smsNumber } from './phone'

/** The code button beside a phone number. */
export function useSmsCode({
  phone,
  seconds,
  gap = () => '',
  send,
}: {
  phone: Phone
  /** Until the next code may be asked for. */
  seconds: number
  /** What the form still lacks, in the user's words. */
  gap?: () => string
  send: (request: Required<SmsRequest>) => Promise<unknown>
}) {
  const { rest, running, start } = useCountdown()
  const captchaText = computed(() => (running.value ? `重新获取(${Math.ceil(rest.value)}秒)` : '获取验证码'))

  const { run: getCaptcha } = useGuardedAction(async () => {
    const mobile = smsNumber(phone)
    const refusal = (!mobile && '请输入正确的手机号') || gap() || (running.value && '请勿频繁发送验证码')
    if (refusal) {
      showToast({ title: refusal })
      return
    }
    if (!(await attempt(() => send({ mobile, countryCodeText: phone.countryCodeText })))) return
    start(Date.now() + seconds * 1000)
    showToast({ title: '发送成功' })
  })

  return { captchaText, running, getCaptcha }
}
