import { computed } from 'vue'
import type { SmsRequest } from '@/api/account'
import { useCountdown } from '@/base/useCountdown'
import { useGuardedAction } from '@/base/useGuardedAction'
import { showToast } from '@/utils/toast'
import { attempt } from './attempt'
import { type Phone, smsNumber, splitPhone } from './phone'

const TEXTS = {
  missing: '请输入正确的手机号',
  invalid: '请输入正确的手机号',
  sent: '发送成功',
  /** Told to a tap while the button counts; an empty text says nothing. */
  wait: (_seconds: number) => '请勿频繁发送验证码',
  count: (seconds: number) => `重新获取(${seconds}秒)`,
}

/** The code button beside a phone number. */
export function useSmsCode({
  phone,
  seconds,
  gap = () => '',
  toNumber = smsNumber,
  send,
  texts,
}: {
  phone: Phone
  /** Until the next code may be asked for. */
  seconds: number
  /** What the form still lacks, in the user's words. */
  gap?: () => string
  /** The number that the SMS goes to; empty when it cannot be one. */
  toNumber?: (phone: Phone) => string
  send: (request: Required<SmsRequest>) => Promise<unknown>
  /** Where a form has words of its own. */
  texts?: Partial<typeof TEXTS>
}) {
  const words = { ...TEXTS, ...texts }
  const { rest, running, start } = useCountdown()
  const left = computed(() => Math.ceil(rest.value))
  const captchaText = computed(() => (running.value ? words.count(left.value) : '获取验证码'))

  function formGap(mobile: string) {
    if (!phone.mobile.trim()) return words.missing
    return mobile ? gap() : words.invalid
  }

  const { run: getCaptcha } = useGuardedAction(async () => {
    const mobile = toNumber(phone)
    const refusal = formGap(mobile) || (running.value && words.wait(left.value))
    if (refusal) showToast({ title: refusal })
    if (refusal || running.value) return
    const [countryCodeText] = splitPhone(phone.mobile, phone.countryCodeText)
    if (!(await attempt(() => send({ mobile, countryCodeText })))) return
    start(Date.now() + seconds * 1000)
    showToast({ title: words.sent })
  })

  return { captchaText, running, getCaptcha }
}
