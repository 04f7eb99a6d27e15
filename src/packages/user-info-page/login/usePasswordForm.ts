/*
 * Collects a new password with its two proofs and hands them to the caller's save, so that
 * registration and reset share one form. The picture comes first: its code and key are needed to
 * request the SMS code and are sent again with the password. passwordFormGap stands apart from the
 * refs so that it can be checked alone.
 */
import { reactive, ref } from 'vue'
import { getRegCodeApi } from '@/api/account'
import { generateApi, type ImageCaptcha, type NewPassword } from '@/api/login'
import { useGuardedAction } from '@/base/useGuardedAction'
import { attempt } from '@/common/account/attempt'
import { isPassword, PASSWORD_RULE } from '@/common/account/password'
import { type Phone, plainNumber, splitPhone } from '@/common/account/phone'
import { useSmsCode } from '@/common/account/useSmsCode'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

export interface PasswordForm extends Phone {
  /** As read off the picture. */
  captcha_code: string
  /** As it came by SMS. */
  captcha: string
  password: string
  confirm_password: string
}

/** The first thing that keeps the form from being sent, in the user's words. */
export function passwordFormGap(form: PasswordForm, confirmAgreement: boolean) {
  // The checks run in the order of the form and stop at the first gap, so the user gets one
  // message at a time.
  if (!plainNumber(form.mobile)) return '手机号不能为空'
  if (!form.captcha_code) return '请输入图片验证码'
  if (!form.captcha) return '验证码不能为空'
  if (!form.password) return '密码不能为空'
  // Comes after the check for an empty password, so "123456" gets the rule and an empty field gets
  // its own message.
  if (!isPassword(form.password)) return PASSWORD_RULE
  if (!form.confirm_password) return '请输入确认密码'
  if (form.confirm_password !== form.password) return '两次密码输入不一致'
  return confirmAgreement ? '' : '请同意用户协议'
}

/** Registration and password reset: a new password, proven by a picture code and an SMS code. */
export function usePasswordForm({
  seconds,
  save,
}: {
  seconds: number
  /**
   * A rejection means that the password was not taken.
   */
  save: (account: NewPassword) => Promise<unknown>
}) {
  const form = reactive<PasswordForm>({
    countryCodeText: '+86',
    mobile: '',
    captcha_code: '',
    captcha: '',
    password: '',
    confirm_password: '',
  })
  const confirmAgreement = ref(false)
  // Both fields stay empty until getCodeImg has run; set-up does not call it, so the caller must.
  const codeImg = ref<ImageCaptcha>({ captcha_key: '', captcha_img: '' })

  const { run: getCodeImg, pending: loadingCodeImg } = useGuardedAction(async () => {
    try {
      codeImg.value = await generateApi()
    } catch (error) {
      // The picture shown before stays in place when loading fails.
      showToast({ title: toApiError(error).msg })
    }
  })

  const { captchaText, running, getCaptcha } = useSmsCode({
    phone: form,
    seconds,
    // Checked before an SMS is requested, because the server is sent the picture code along with
    // the number.
    gap: () => (form.captcha_code ? '' : '请输入图片验证码'),
    // The key names the picture the code was read from, so both are taken at the moment of
    // sending.
    send: request =>
      getRegCodeApi({
        ...request,
        captcha_code: form.captcha_code,
        captcha_key: codeImg.value.captcha_key,
      }),
  })

  /** True once the server has taken the new password. */
  async function submit() {
    const gap = passwordFormGap(form, confirmAgreement.value)
    if (gap) {
      showToast({ title: gap })
      return false
    }
    const [phone_area, mobile] = splitPhone(form.mobile, form.countryCodeText)
    const saved = await attempt(() =>
      save({
        mobile,
        password: form.password,
        confirm_password: form.confirm_password,
        phone_area,
        sms_code: form.captcha,
        captcha_code: form.captcha_code,
        captcha_key: codeImg.value.captcha_key,
      }),
    )
    // A failed save fetches a new picture. It is not awaited, so the caller learns of the failure
    // at once.
    if (!saved) getCodeImg()
    return saved
  }

  return {
    form,
    confirmAgreement,
    codeImg,
    loadingCodeImg,
    getCodeImg,
    captchaText,
    running,
    getCaptcha,
    submit,
  }
}
