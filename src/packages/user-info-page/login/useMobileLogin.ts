/*
 * Signs in with a Chinese mobile number and an SMS code, then closes the page. The same toNumber
 * serves the sending of the code and the login, so both use the number in one form.
 */
import { reactive } from 'vue'
import { sendVerifyCodeApi } from '@/api/account'
import { mobileLoginAutoRegisterApi } from '@/api/login'
import { useGuardedAction } from '@/base/useGuardedAction'
import { settleUnlessRefused } from '@/common/account/inviter'
import { storeLogin } from '@/common/account/login'
import { chineseNumber, isChineseMobile } from '@/common/account/phone'
import { useSmsCode } from '@/common/account/useSmsCode'
import { usePage } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { showToast } from '@/utils/toast'

/**
 * An empty string marks a number that is not a Chinese mobile; formGap turns it into a message, so
 * the login request is not made with it.
 */
const toNumber = ({ mobile }: { mobile: string }) => (isChineseMobile(mobile) ? chineseNumber(mobile) : '')

/** The short login for Chinese numbers: number and SMS code. */
export function useMobileLogin() {
  const page = usePage()
  const form = reactive({ countryCodeText: '+86', mobile: '', code: '' })
  const sms = useSmsCode({
    phone: form,
    seconds: 60,
    toNumber,
    send: ({ mobile }) => sendVerifyCodeApi({ mobile }),
    texts: {
      missing: '请输入手机号',
      sent: '验证码发送成功',
      wait: () => '',
      count: seconds => `${seconds}秒后重发`,
    },
  })

  function formGap() {
    // Trimmed, so that blanks count as nothing typed and not as a wrong number.
    if (!form.mobile.trim()) return '请输入手机号'
    if (!toNumber(form)) return '请输入正确的手机号'
    if (!form.code) return '请输入验证码'
    return form.code.length === 6 ? '' : '请输入正确的验证码'
  }

  const { run: login } = useGuardedAction(
    async () => {
      const gap = formGap()
      if (gap) {
        showToast({ title: gap })
        return
      }
      const { countryCodeText: phone_area, code } = form
      // If the request is rejected, the steps below are skipped and the page stays open.
      storeLogin(
        await mobileLoginAutoRegisterApi({ mobile: toNumber(form), code, phone_area, invite_code: '' }),
        page,
      )
      settleUnlessRefused()
      showToast({ title: '登录成功' })
      // Leaves the toast a second to be read. The action is still pending meanwhile, so another
      // tap does not sign in again.
      await new Promise(resolve => setTimeout(resolve, 1000))
      closePage(page)
    },
    { log: '[mobile-login]登录失败' },
  )

  return { form, ...sms, login }
}
