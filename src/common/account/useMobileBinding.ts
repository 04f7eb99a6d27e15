/*
 * Runs the form that binds a phone number to the account. A submit checks the input, asks the
 * server whether another account holds the number, gets the user's consent where needed, and sends
 * the binding through `useSingleSubmit`. It ends either in `complete` or, after a merge, in a
 * cleared device and the login page.
 */
import { reactive, ref } from 'vue'
import {
  checkMobileAccountApi,
  sendVerifyCodeApi,
  updateMobileApi,
  updateMobileByWechatAuthApi,
} from '@/api/account'
import { getUserInfoApi } from '@/api/user'
import { useGuardedAction } from '@/base/useGuardedAction'
import { type OwnPage, useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { setUserInfoToCache } from '@/utils/user-cache'
import { clearDevice } from './logout'
import { isChineseMobile, smsNumber, splitPhone } from './phone'
import { useSmsCode } from './useSmsCode'

const confirmNumber = () =>
  showModal({
    title: '提示',
    content:
      '请确认您的手机号，您的手机号后续可能会被用做订单联系号码，建议反馈沟通等，为了保障售后服务能及时联系到您，请仔细填写！',
    showCancel: true,
  })

const confirmMerge = ({ ask }: OwnPage) =>
  ask({
    title: '是否合并账号',
    content: '您的手机号码已绑定过账号，如果合并则会清空当前账号内所有信息，包含余额、订单等，请谨慎操作。',
    showCancel: true,
  })

/**
 * Gives the account a phone number: with an SMS code, or as typed while nobody else has it. A `local`
 * number has no calling code.
 */
export function useMobileBinding(finish: (mobile: string) => void, local = false) {
  const form = reactive({ countryCodeText: local ? '' : '+86', mobile: '', captcha: '' })
  const isByCode = ref(true)
  const own = useOwnPage()
  // Parted anew at each call; a number typed with its own code overrides the chosen one.
  const typed = () => splitPhone(form.mobile, form.countryCodeText)
  const sms = useSmsCode({
    phone: form,
    seconds: 180,
    send: request => sendVerifyCodeApi(local ? { mobile: request.mobile } : request),
    texts: {
      missing: '请输入手机号码',
      invalid: '请输入正确的手机号码',
      wait: seconds => `请${seconds}秒后重试`,
    },
  })

  // Gives the text of the first gap, or an empty string when the form can go out. A `local` number
  // sent with a code is not checked for its format here; as typed, it must look like a Chinese
  // mobile.
  function formGap() {
    const [, mobile] = typed()
    if (isByCode.value && !(mobile && form.captcha)) return '手机号、验证码不能为空'
    if (!mobile) return '手机号不能为空'
    if (!local) return smsNumber(form) ? '' : '请输入正确的手机号码'
    return isByCode.value || isChineseMobile(mobile) ? '' : '手机号格式不正确,请输入11位手机格式'
  }

  function complete(mobile: string) {
    setUserInfoToCache({ mobile })
    showToast({ title: '绑定成功' })
    finish(mobile)
  }
  const submit = useSingleSubmit({
    what: 'phone',
    maybe: '手机号可能已经绑定',
    again: '再次提交将重新绑定',
    // Asked before another try when the last one got no answer. If the account already has the
    // number, `submit` gives undefined and the action below stops, so the binding must be
    // completed here.
    async isDone() {
      const [, mobile] = typed()
      if ((await getUserInfoApi()).userInfo.mobile !== mobile) return false
      complete(mobile)
      return true
    },
  })
  const { run: submitMobile, pending } = useGuardedAction(
    async () => {
      const gap = formGap()
      if (gap) {
        showToast({ title: gap })
        return
      }
      // Read before the first wait, so that typing or switching during a dialog or request does
      // not change what this run checks and sends.
      const byCode = isByCode.value
      const [phone_area, mobile] = typed()
      const binding = local ? { mobile } : { mobile, phone_area }
      const code = form.captcha
      if (!byCode && !(await confirmNumber())) return

      // An answer without a count is taken as held by nobody.
      const isHeld = ((await checkMobileAccountApi(binding)).data ?? 0) > 0
      if (isHeld && !byCode) {
        // Whoever takes over an account proves that its phone is theirs.
        isByCode.value = true
        showToast({ title: '该手机号已绑定过账号，请使用验证码验证' })
        return
      }
      if (isHeld && !(await confirmMerge(own))) return

      // The call is handed over unsent: `submit` may first have to ask about an earlier try, and
      // may then not send it.
      const sent = await submit(
        byCode ? updateMobileApi({ ...binding, code }) : updateMobileByWechatAuthApi(binding),
      )
      // Nothing was sent, the outcome is unknown, or `isDone` has already completed it.
      if (!sent) return
      // Only an agreed merge ends the login.
      if (isHeld && sent.answer.data === -1) {
        // Clears more than a log-out does: `firstLogin` and the answered invitation question are
        // not put back.
        clearDevice()
        await showToast({ title: '合并账号成功，请重新登录' })
        // All pages show the account that is gone, whichever is in front.
        navPage('/user-info-page/login/login', 'reLaunch')
        return
      }
      complete(mobile)
    },
    { log: '[account]绑定手机号失败' },
  )

  return { form, isByCode, ...sms, submitMobile, pending }
}
