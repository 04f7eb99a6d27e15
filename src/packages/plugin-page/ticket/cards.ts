/*
 * Turns vouchers from the API into cards for the ticket component and finds the page where a held
 * one is spent. A claimable voucher gets `get: 0`, a held one `get: 1`. A held card with
 * `encrypted_data` leads to the write-off page, one without it to the store's products.
 */
import type { ClaimableVoucher, MemberVoucher } from '@/api/coupon'
import type { Id } from '@/api/wire'
import type { TicketCard } from '@/components/redpacket-ticket/ticket'
import { pageUrl } from '@/utils/route'

export interface VoucherCard extends TicketCard {
  id: Id
  sid: Id
  encrypted_data?: string
}

export const claimableCard = (voucher: ClaimableVoucher): VoucherCard => ({
  id: voucher.aid,
  sid: voucher.sid,
  title: voucher.title,
  image: voucher.logo || '',
  endtime: voucher.endtime || '',
  get: 0,
  percent: voucher.percent,
  discount: voucher.discount,
  limit: voucher.couponInfo,
  type: voucher.type,
})

/**
 * The named fields come after the spread and win over it. `endtime` passes through unchanged, so a
 * 0 stays 0, whereas `claimableCard` turns it into an empty text.
 */
export function heldCard({ aid, logo, is_multiple = false, ...voucher }: MemberVoucher): VoucherCard {
  const { title } = voucher
  return {
    ...voucher,
    id: aid,
    image: logo || '',
    get: 1,
    is_multiple,
    limit: is_multiple ? `可在门店 ${title} 多次使用` : `仅限门店 ${title} 使用`,
  }
}

/** Where a voucher that the user holds is spent */
export const spendingPlace = ({ sid, encrypted_data }: Pick<VoucherCard, 'sid' | 'encrypted_data'>) =>
  encrypted_data
    ? pageUrl('/order-page/write-off/store', { encrypted_data })
    : pageUrl('/store-page/product-showcase/template-1', { sid })
