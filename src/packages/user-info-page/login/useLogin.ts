/*
 * Signs a user in by password, SMS code, provider or linked openid, and stores the result. Every
 * way ends in signIn, which runs the server request and the storing as one attempt; what follows
 * differs, as only a provider sign-in may lead to the invitation question. The form is shared with
 * the SMS code and the invitation, so both see what is typed. The login handed out is guarded,
 * while loginByOpenid is called directly.
 */
import md5 from 'blueimp-md5'
import { reactive, ref, toRef } from 'vue'
import { sendVerifyCodeApi } from '@/api/account'
import {
  appleAuthLoginApi,
  type LoginResult,
  mobileLoginAccountLoginApi,
  mobileLoginAutoRegisterApi,
  openidLoginAutoRegisterApi,
  wechatAppLoginApi,
} from '@/api/login'
import { useGuardedAction } from '@/base/useGuardedAction'
import { attempt } from '@/common/account/attempt'
import { settleUnlessRefused } from '@/common/account/inviter'
import { confirmLinkedLogin, storeLogin } from '@/common/account/login'
import { splitPhone } from '@/common/account/phone'
import { useSmsCode } from '@/common/account/useSmsCode'
import { MD5key } from '@/config'
import { usePage } from '@/platform/page-hooks'
import {
  getSignInProviders,
  type SignInProvider,
  signInWithApple,
  signInWithWechat,
} from '@/platform/sign-in'
import { leaveLoginPage } from '@/utils/login-page'
import { showToast } from '@/utils/toast'
import { useInvitation } from './useInvitation'

type ServerLogin = () => Promise<LoginResult>

/** First the provider's own sheet, then what the server makes of its answer. */
const outsideLogins: Record<SignInProvider, (invite_code: string) => Promise<ServerLogin>> = {
  async weixin(invite_code) {
    const wechat_code = await signInWithWechat()
    // Returned, not called, so that the request runs inside signIn and its errors are not taken
    // for an unfinished provider sheet.
    return () => wechatAppLoginApi({ wechat_code, invite_code })
  },
  async apple(invite_code) {
    const apple_user_info = await signInWithApple()
    // The signature covers this exact JSON, so the object must be sent unchanged, with its fields
    // in the same order.
    const sign = md5(JSON.stringify(apple_user_info) + MD5key)
    return () => appleAuthLoginApi({ sign, apple_user_info, invite_code })
  },
}

export function useLogin() {
  const form = reactive({ countryCodeText: '+86', mobile: '', password: '', captcha: '', inviteCode: '' })
  /** True: number and password; false: number and SMS code. */
  const selectType = ref(true)
  const confirmAgreement = ref(false)
  const providers = ref<SignInProvider[]>([])

  const page = usePage()
  const leave = () => leaveLoginPage(page)
  const invitation = useInvitation(toRef(form, 'inviteCode'), leave)
  const sms = useSmsCode({ phone: form, seconds: 60, send: sendVerifyCodeApi })

  // Gives the area code first and the number second; formGap and formLogin both rely on that
  // order.
  const typed = () => splitPhone(form.mobile, form.countryCodeText)
  // Returns the first thing missing as a message, or an empty string when the form can be sent.
  function formGap() {
    if (!confirmAgreement.value) return '请同意用户协议'
    if (!typed()[1]) return '手机号不能为空'
    if (selectType.value) return form.password ? '' : '密码不能为空'
    return form.captcha ? '' : '验证码不能为空'
  }

  function formLogin(): Promise<LoginResult> {
    const [phone_area, mobile] = typed()
    const shared = { mobile, phone_area, invite_code: form.inviteCode }
    // The password login takes the number twice, as mobile and as username; the SMS login takes
    // the code instead.
    return selectType.value
      ? mobileLoginAccountLoginApi({ ...shared, username: mobile, password: form.password })
      : mobileLoginAutoRegisterApi({ ...shared, code: form.captcha })
  }

  // Storing is part of the attempt, so callers go on only once the login has been kept as well.
  const signIn = (login: ServerLogin, inviteCode = '') =>
    attempt(async () => storeLogin(await login(), page, inviteCode), '登录中...')

  async function loginByForm() {
    const gap = formGap()
    if (gap) {
      showToast({ title: gap })
      return
    }
    // After a failure the page stays and the form keeps its values.
    if (!(await signIn(formLogin, form.inviteCode))) return
    settleUnlessRefused()
    leave()
  }

  async function loginByProvider(provider: SignInProvider) {
    if (!confirmAgreement.value) {
      showToast({ title: '请同意用户协议' })
      return
    }
    // Copied before the provider's sheet opens, so that the server, the storage and the invitation
    // question all get the same code even if the field changes meanwhile.
    const { inviteCode } = form
    // A cancelled or failed sheet is only logged: console.warn returns undefined, so login is
    // empty and nothing is sent.
    const login = await outsideLogins[provider](inviteCode).catch(error =>
      console.warn('[login]授权未完成', provider, error),
    )
    if (login && (await signIn(login, inviteCode))) await invitation.askUnlessAnswered(inviteCode)
  }

  async function loginByOpenid(openid: string) {
    // Asked before the request, so a no leaves the present account untouched.
    if (!(await confirmLinkedLogin())) return
    if (await signIn(() => openidLoginAutoRegisterApi({ openid }))) leave()
  }

  /** One sign-in at a time, whichever way. */
  const { run: login } = useGuardedAction((provider?: SignInProvider) =>
    provider ? loginByProvider(provider) : loginByForm(),
  )

  async function loadProviders() {
    const offered = await getSignInProviders()
    // The server takes an Apple sign-in only with a signature.
    providers.value = offered.filter(provider => provider !== 'apple' || MD5key)
  }

  return {
    form,
    selectType,
    confirmAgreement,
    providers,
    loadProviders,
    login,
    loginByOpenid,
    invitation,
    ...sms,
  }
}
