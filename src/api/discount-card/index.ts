import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface DiscountCardOption {
  id: Id
  /** Length in months */
  month: number
  /** Price to pay */
  discountPrice: Amount
  /** Full price of a personal card */
  price?: Amount
  /** Full price of an enterprise card */
  old_price?: Amount
  /** `discountPrice` in percent of the full price */
  discount: number
}

export interface DiscountCardPackage {
  id: Id
  /** Number of staff that an enterprise card binds */
  title: string
  discount: DiscountCardOption[]
}

interface CardMember {
  /** Expiry in seconds since 1970 */
  deadline?: number
  card_type?: string
  type?: string
}

export interface MemberCenter {
  /** Missing without a card */
  memberInfo?: CardMember
  show_in_mine?: number
  person?: { discount?: Amount }
  enterprise?: { discount?: Amount }
}

/** Rates in tenths: 10 is the full price. */
export interface StoreDiscount {
  discount_card_id: Id
  takeout_discount: Amount
  in_store_discount: Amount
}

export interface EnterpriseApplication {
  company_name: string
  company_address: string
  contact: string
  mobile: string
}

/** The personal answer is one package whose `discount` lists the cards on sale. */
export const getCardListApi = (choice: { type: 'person' | 'enterprise'; sid?: Id }) =>
  request.get<DiscountCardPackage[]>('api/user.discountCard.card/index', choice)

export const postCreateOrderApi = (choice: { discount_card_id: Id }) =>
  outgoing(() => request.post<{ data: { id: Id } }>('api/user.discountCard.order/createOrder', choice))

/** Empty (null, a record or a list without entries) when the user has given no company details. */
export const getInfoByUidApi = () => request.get<object | null>('api/user.discountCard.enterprise/infoByUid')

export const postApplyApi = (application: EnterpriseApplication) =>
  outgoing(() => request.post('api/user.discountCard.enterprise/apply', application))

export const getMemberCenterInfoApi = () =>
  request.get<MemberCenter>('api/user.discountCard.card/memberCenterInfo')

export const getStoreDiscountApi = (store: { sid: Id }) =>
  request.get<StoreDiscount[]>('api/user.discountCard.card/storeDiscount', store)

export const postMyQrCodeApi = () => request.post<{ data: string }>('api/user.discountCard.member/myQrCode')

export const postInterviewApi = (invitation: { member_id: Id }) =>
  request.post('api/user.discountCard.member/interview', invitation)
