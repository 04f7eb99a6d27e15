/*
 * Loads the voucher named by the page's query and hands it on with its id as a string.
 */
import { getCouponDetailsApi } from '@/api/coupon'
import { usePageData } from '@/base/usePageData'
import { usePageQuery } from '@/platform/page-hooks'
import { ApiError } from '@/utils/request'

/** The voucher that the page shows the code of. */
export function useHeldVoucher() {
  const { id = '' } = usePageQuery()
  return usePageData(
    async () => {
      const voucher = await getCouponDetailsApi({ id })
      // A missing, zero or non-numeric id in the answer means there is no such voucher.
      if (!Number(voucher?.id)) throw new ApiError({ code: 0, msg: '代金券不存在' })
      return { ...voucher, id: String(voucher.id) }
    },
    { log: '[tuangouquan]获取券码失败', onlyOnce: true },
  )
}
