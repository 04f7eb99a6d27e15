import request from '@/utils/request'
import type { UserInfo } from '@/utils/user-cache'

/** What every way to sign in ends with. */
export interface LoginResult extends UserInfo {
  token: string
}

export interface ImageCaptcha {
  /** Names the picture on the server; goes back with what the user read off it. */
  captcha_key: string
  captcha_img: string
}

interface Invitation {
  invite_code: string
}

/** How a new password proves that the phone is the user's. */
export interface NewPassword {
  mobile: string
  password: string
  confirm_password: string
  phone_area: string
  sms_code: string
  captcha_code: string
  captcha_key: string
}

export const wechatAppLoginApi = (login: Invitation & { wechat_code: string }) =>
  request.post<LoginResult>('api/user.member.account/wechatAppLogin', login)

export const appleAuthLoginApi = (login: Invitation & { sign: string; apple_user_info: object }) =>
  request.post<LoginResult>('api/user.member.account/appleAuthLogin', login)

export const mobileLoginAccountLoginApi = (
  login: Invitation & { mobile: string; password: string; username: string; phone_area: string },
) => request.post<LoginResult>('api/user.member.account/accountLogin', login)

/** A number without an account gets one. */
export const mobileLoginAutoRegisterApi = (
  login: Invitation & { mobile: string; code: string; phone_area: string },
) => request.post<LoginResult>('api/user.member.account/mobileLoginAutoRegister', login)

export const mobileLoginAccountRegisterApi = (account: Invitation & NewPassword) =>
  request.post<LoginResult>('api/user.member.account/accountReg', account)

export const openidLoginAutoRegisterApi = (login: { openid: string }) =>
  request.post<LoginResult>('api/user.member.account/openidLoginAutoRegister', login)

export const forgetPwdApi = (account: NewPassword) =>
  request.post('api/user.member.account/forgetPwd', account)

export const generateApi = () => request.post<ImageCaptcha>('api/Captcha/generate')
