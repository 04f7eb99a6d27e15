/*
 * Reads settings that hold for the whole tenant: its name and logos with several switches, whether
 * the sign-in buttons show in "mine", and the default currency, each by a GET without parameters.
 */
import request from '@/utils/request'

export interface TenantInfo {
  name: string
  logo: string
  login_logo?: string
  is_refund?: number
  /** 0: phone numbers are typed, 1: the platform hands them over. */
  user_mobile_auth?: number
  is_message?: number
  is_wechat_login?: number
}

export const getUniacidInfoApi = () => request.get<TenantInfo>('api/user.home.home/getUniacidInfo')

export const getAuthButtonsApi = () =>
  request.get<{ show_in_mine?: number }>('api/user.home.home/getAuthButtons')

export const getInternationalDefaultSet = () =>
  request.get<{ currency: string }>('api/user.home.home/getInternationalDefaultSet')
