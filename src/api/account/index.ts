import request, { outgoing } from '@/utils/request'

export interface SmsRequest {
  /** With the digits of the calling code in front, except for +86. */
  mobile: string
  countryCodeText?: string
}

interface PhoneBinding {
  mobile: string
  phone_area?: string
}

/** -1: the server merged the account into the one that held the number. Anything else is a plain binding. */
interface BindingResult {
  data?: number
}

export const sendVerifyCodeApi = ({ mobile, countryCodeText }: SmsRequest) =>
  request.post('api/user.system.code/getCode', { mobile, countryCodeText })

export const getRegCodeApi = ({
  mobile,
  countryCodeText,
  captcha_code,
  captcha_key,
}: SmsRequest & { captcha_code: string; captcha_key: string }) =>
  request.post('api/user.system.code/getRegCode', { mobile, countryCodeText, captcha_code, captcha_key })

export const updateMobileApi = ({ mobile, code, phone_area }: PhoneBinding & { code: string }) =>
  outgoing(() =>
    request.post<BindingResult>('api/user.member.account/moblieBind', { mobile, code, phone_area }),
  )

/** Takes the same record as the binding by SMS; its code stays on the device. */
export const updateMobileByWechatAuthApi = ({ mobile, phone_area }: PhoneBinding & { code?: string }) =>
  outgoing(() =>
    request.post<BindingResult>('api/user.member.account/moblieBindByWechatAuth', { mobile, phone_area }),
  )

/** Above 0: another account holds the number. */
export const checkMobileAccountApi = ({ mobile, phone_area }: PhoneBinding) =>
  request.post<{ data?: number }>('api/user.member.account/checkMobileAccountApi', { mobile, phone_area })

/** A list that is not empty allows phone numbers of every country. */
export const getI18nApi = () => request.get<{ is_google_map?: number }[]>('api/user.system.code/getI18n')

export const changePwdApi = (passwords: {
  old_password: string
  password: string
  confirm_password: string
}) => request.post('api/user.member.account/changePwd', passwords)

/** A legal document of the tenant as rich text. */
export const getAgreementApi = ({ name }: { name?: string }) =>
  request.post<{ value: string }>('api/text/getAgreement', { name })
