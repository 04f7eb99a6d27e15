/*
 * Requests for a member's balances: recharging, listing records, refunding and choosing a default,
 * for the platform balance as well as balances held per agent, store or brand. Reads go straight
 * to `request.get`. Recharge orders, recharge cards and refunds are handed to `outgoing` as a
 * closure, so the post happens when `outgoing` runs it. Three record lists fill in their paging
 * through `pageOf`, while the brand list and one store list send the caller's query as it is.
 */
import type { Amount, Id, Page } from '@/api/wire'
import { orZero } from '@/api/wire'
import { state } from '@/state'
import request, { outgoing } from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

export interface RechargeItem {
  /** Amount paid */
  charge?: Amount
  /** Gift credited on top */
  back?: Amount
  /** "credit1": the gift is points, otherwise money */
  type: string
}

/**
 * The agent endpoint answers with this under `data`, the store endpoint with the bare object.
 */
interface RechargeSetting {
  is_open: boolean
  charge_list: RechargeItem[]
}

/**
 * The platform's row shares this shape and the list with the brands, so `type` is what tells them
 * apart.
 */
export interface BrandBalance {
  id: Id
  title: string
  logo: string
  balance: Amount
  /** "platform" for the row of the platform's own balance */
  type: 'brand' | 'platform'
}

export interface BrandChainRecharge {
  /** 0: the platform balance only; above 0: balances per brand */
  is_open?: number
  /** The chosen one goes back with the recharge. */
  brandList: AsSent<BrandBalance>[]
  /** Hides the platform's row in the brand list. */
  is_close_credit?: number
  is_only_brand?: number
  only_brand_id?: Id
  only_brand_balance?: Amount
}

export interface BalanceRecord {
  id: Id
  /** Signed: a debit contains "-" */
  num: string
  remark: string
  createtime: string
}

/** The records of a store's balance come bare or wrapped. */
export type StoreBalanceRecords = BalanceRecord[] | { records?: BalanceRecord[] }

/**
 * Same purpose as `BalanceRecord`, but the amount and the time come under other names, so the two
 * can't be swapped in a list.
 */
interface BrandBalanceRecord {
  id: Id
  amount: string
  remark: string
  create_time: string
}

/**
 * `send` is a part of `credit2`, so adding the two counts the gift twice: with `credit2` 100 and
 * `send` 20, the member has 100 to spend, 80 of it not gift money.
 */
export interface WalletBalance {
  /** Available, gift money included */
  credit2: Amount
  /** The gift money in `credit2`, never refunded */
  send: Amount
}
export interface AgentBalance extends WalletBalance {
  agentid: Id
  agent_title: string
}
interface StoreBalance extends WalletBalance {
  sid: Id
  store_title: string
}

export interface MemberCard {
  agent_title: string
  card_no: string
}

/**
 * `type` decides which id must go along, so an agent wallet without `sub_agentid` or a store
 * wallet without `sid` does not compile.
 */
export type PayCodeWallet =
  { type: 'platform' } | { type: 'agent'; sub_agentid: Id } | { type: 'store'; sid: Id }

/**
 * Missing and 0 both fall back, as `||` is used: `{ page: 3 }` gives page 3 with 20 rows, and `{
 * page: 0 }` gives page 1. Other keys of the argument are dropped.
 */
const pageOf = ({ page, psize }: Page) => ({ page: page || 1, psize: psize || 20 })

export const getBalanceInfoApi = () =>
  request.get<{ recharge: { items: RechargeItem[] } }>('api/user.member.credit.RechargeOrderCreate/index')

export const getBrandChainRechargeModelApi = () =>
  request.get<BrandChainRecharge>('api/user.member.credit.RechargeOrderCreate/getBrandChainRechargeModel')

/**
 * The whole chosen row is posted as `current`, not just its id; null stands for no row. The new
 * order's id is at the top level of the answer, unlike that of a store recharge.
 */
export const submitBalanceOrderApi = (order: { price: number; current: BrandBalance | null }) =>
  outgoing(() => request.post<{ id: Id }>('api/user.member.credit.RechargeOrderCreate/submit', order))

export const submitRechargeCardApi = (card_no: string) =>
  outgoing(() =>
    request.post<{ msg?: string }>('api/user.member.credit.RechargeOrderCreate/rechargecard', { card_no }),
  )

/**
 * `state.appMode` is read on each call, so a change of mode takes effect with the next request.
 * Both endpoints answer with the same record shape.
 */
export const getBalanceDetailListApi = (page: Page = {}) =>
  request.get<{ records: BalanceRecord[] }>(
    state.appMode === 1
      ? 'api/user.member.credit.RechargeOrderCreate/creditListBySingleStore'
      : 'api/user.member.credit.RechargeOrderCreate/creditLists',
    pageOf(page),
  )

/**
 * No paging defaults here: a `page` or `psize` that the caller leaves out is not filled in.
 */
export const getRechargeDetailListByBrandApi = (query: Page & { brand_id: Id }) =>
  request.get<BrandBalanceRecord[]>('api/user.member.account/creditListsByBrand', query)

/**
 * `data` may be missing, so callers need a fallback before they calculate with it.
 */
export const getCanRefundBalanceApi = (sub_agentid: Id) =>
  request.get<{ data?: Amount }>('api/user.member.credit.RechargeOrderCreate/getCanRefundNum', {
    sub_agentid,
  })

/** Refunded only when `data` is exactly true: a refusal, in words or a number, is a successful answer too. */
export const refundBalanceApi = (sub_agentid: Id) =>
  outgoing(() =>
    request.post<{ data?: unknown }>('api/user.member.credit.RechargeOrderCreate/refund', { sub_agentid }),
  )

export const getBalanceAgencyChainSettingApi = () =>
  request.get<{ data: boolean }>('api/user.member.credit.balance_agency_chain_setting/isOpen')

export const getRechargeAgentSettingApi = () =>
  request.get<{ data: RechargeSetting }>(
    'api/user.member.credit.balance_agency_chain_setting/getRechargeConfig',
  )

export const balanceListByAgentApi = () =>
  request.get<AgentBalance[]>('api/user.member.credit.user_balance_by_agent/index')

/**
 * The agent id is split off first because `pageOf` keeps nothing but the paging. Called without an
 * argument, it sends page 1, 20 rows and `sub_agentid` 0.
 */
export const balanceListByAgentDetailApi = ({ sub_agentid, ...page }: Page & { sub_agentid?: Id } = {}) =>
  request.get<{ records: BalanceRecord[] }>('api/user.member.credit.RechargeOrderCreate/creditListsByAgent', {
    ...pageOf(page),
    sub_agentid: orZero(sub_agentid),
  })

export const cardListByAgentApi = () =>
  request.get<MemberCard[]>('api/user.member.credit.user_balance_by_agent/cardList')

/**
 * Posted directly, without `outgoing`, so calling this function already sends the request; the
 * same holds for setting a default.
 */
export const unbindApi = (card_no: string) =>
  request.post('api/user.member.credit.user_balance_by_agent/unbind', { card_no })

export const setDefaultByAgentApi = (id: Id) =>
  request.post('api/user.member.credit.user_balance_by_agent/setDefault', { id })

export const getStoreBalanceIsOpenApi = () =>
  request.get<{ data: boolean }>('api/user.member.credit.user_balance_by_store/getStoreBalanceIsOpen')

export const balanceListByStoreApi = () =>
  request.get<StoreBalance[]>('api/user.member.credit.user_balance_by_store/index')

/**
 * Uses the same endpoint as `getCreditListsByStoreApi`, but fills in page 1, 20 rows and `sid` 0
 * for what is missing. The answer may be a bare list or a wrapped one, so callers must handle
 * both.
 */
export const balanceListByStoreDetailApi = ({ sid, ...page }: Page & { sid?: Id } = {}) =>
  request.get<StoreBalanceRecords>('api/user.member.credit.user_balance_by_store/creditListsByStore', {
    ...pageOf(page),
    sid: orZero(sid),
  })

export const getCreditListsByStoreApi = (query: Page & { sid: Id }) =>
  request.get<StoreBalanceRecords>('api/user.member.credit.user_balance_by_store/creditListsByStore', query)

export const getMemberStoreRechargeSettingApi = (sid: Id) =>
  request.get<RechargeSetting>('api/user.member.credit.user_balance_by_store/getMemberStoreRechargeSetting', {
    sid,
  })

/**
 * The order's id is `data` itself, not an `id` field.
 */
export const submitStoreBalanceOrderApi = (order: { price: number; sid: Id }) =>
  outgoing(() =>
    request.post<{ data: Id }>('api/user.member.credit.user_balance_by_store/createOrder', order),
  )

export const getCanRefundStoreBalanceApi = (sid: Id) =>
  request.get<{ data?: Amount }>('api/user.member.credit.user_balance_by_store/getCanRefundNum', { sid })

/** Refunded only when `data` is exactly true: a refusal, in words or a number, is a successful answer too. */
export const refundBalanceByStoreApi = (sid: Id) =>
  outgoing(() =>
    request.post<{ data?: unknown }>('api/user.member.credit.user_balance_by_store/refund', { sid }),
  )

export const setDefaultByStoreApi = (id: Id) =>
  request.post('api/user.member.credit.user_balance_by_store/setDefault', { id })

/**
 * The wallet is the request body as it stands, so its `type` and id reach the server under these
 * names.
 */
export const getAuthcodeApi = (wallet: PayCodeWallet) =>
  request.post<{ data: string }>('api/user.member.credit.credit_authcode/myAuthcode', wallet)
