import request from '@/utils/request'

export const getShopListApi = () => request.get('api/user.tuangouquan.write_off/getShopList')

/** Succeeds when all of the codes, joined by ",", can be redeemed. */
export const checkCodeDataApi = (codes: { code: string; type: 'alipay' }) =>
  request.post('api/user.tuangouquan.write_off/checkCodeData', codes)
