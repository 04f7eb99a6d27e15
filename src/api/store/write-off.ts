import request from '@/utils/request'

/** Succeeds when all of the codes, joined by ",", can be redeemed. */
export const checkCodeDataApi = (codes: { code: string; type: 'alipay' }) =>
  request.post('api/user.tuangouquan.write_off/checkCodeData', codes)
