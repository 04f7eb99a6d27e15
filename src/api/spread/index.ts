import type { SkyRedpacket } from '@/api/home'
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface SpreadGroup {
  id: Id
  name: string
  /** Background picture of the level card */
  url: string
  can_upgrade: boolean
  upgrade_text: string
  /** Progress to the next level, 0 to 100 */
  percent: number
  /** Front and back picture of the badge */
  grade1: string
  grade2: string
}

interface SpreadIndex {
  /** 0: the programme is off */
  spread_status?: number
  /** 1: the user must apply first, and the fields below are missing */
  become?: number
  member?: { spread_groupid: Id }
  spread?: {
    commission_grandtotal: Amount
    commission_getcash_apply: Amount
    commission_getcash_success: Amount
  }
  /** Team members */
  down?: number
  order?: number
}

interface SpreadMember {
  nickname: string
  addtime: string
  price?: Amount
  frquency?: number
}

export interface SpreadTeam {
  level1?: number
  level2?: number
  /** `level` 2: a second level counts */
  config: { level?: number }
  members: SpreadMember[]
}

interface CommissionRecord {
  /** 1 commission credited, 2 withdrawal, 3 other change */
  trade_type: number
  fee: Amount
  amount: Amount
  addtime: string
}

export type PayoutChannel = 'credit' | 'wechat' | 'bank' | 'alipay'

export interface WithdrawConfig {
  /** Smallest amount */
  withdraw: Amount
  /** Fee rate in percent */
  withdrawcharge: Amount
  cashcredit: PayoutChannel[]
  /** 0 or empty: no invoice; anything else, missing too: an invoice is required */
  upload_invoice_status?: number | ''
}

interface WithdrawalRecord {
  trade_no: string
  get_fee: Amount
  final_fee: Amount
  take_fee: Amount
  addtime: string
  /** 1 succeeded, 2 pending, 3 cancelled */
  status: number
}

interface PayoutAccount {
  account: string
  realname: string
}

interface SpreadPoster {
  bg: string
  qrcode: string
  /** Place and size of the code, in pixels of the background */
  qrcode_position_x: number
  qrcode_position_y: number
  qrcode_size: number
}

interface PosterGoodsConfig {
  poster_image: string
  giftPack: { sid: Id; goods_id: Id }
}

interface SpreadApplicationForm {
  name: string
  mobile: string
  remark: string
}
interface SpreadApplication extends SpreadApplicationForm {
  /** 0 waiting, 1 accepted, 2 rejected */
  status: number
}

export interface AgentReportRequest {
  timeType: 'day' | 'week' | 'month' | 'custom'
  start_date: string
  end_date: string
  agentids: string
}

export interface AgentFigures {
  orderCount: number
  store_final_fee: Amount
  agent_final_fee: Amount
  total_fee: Amount
}
interface AgentReport extends AgentFigures {
  business_data: (AgentFigures & { stat_day: string })[]
  agent_data: (AgentFigures & { title: string })[]
  goods_data: { goods_id: Id; goods_title: string; goods_num: number; goods_price: Amount }[]
}

export const getSpreadIndex = () => request.get<SpreadIndex>('api/user.spread.index/index')

/** `current` is the position of the user's level in `list`. */
export const allGroupsApi = () =>
  request.get<{ list: SpreadGroup[]; current?: number }>('api/user.spread.index/allGroups')

export const getSpreadMyTeam = (level: { spreadid: 'spread1' | 'spread2' }) =>
  request.get<SpreadTeam>('api/user.spread.index/down', level)

export const getCurrentLogList = (filter: { trade_type?: Id }) =>
  request.get<CommissionRecord[]>('api/user.spread.current_log/list', filter)

export const getSpreadWithdrawal = () =>
  request.get<{ config: WithdrawConfig; member: { spreadcredit2: Amount } }>('api/user.spread.get_cash/index')

export const applyWithdrawal = (withdrawal: { fee: Amount; channel: PayoutChannel; invoice: string }) =>
  outgoing(() => request.post('api/user.spread.get_cash/apply', withdrawal))

export const getWithdrawalRecord = (filter: { status?: Id }) =>
  request.get<WithdrawalRecord[]>('api/user.spread.get_cash/list', filter)

export const getAccount = () => request.post<Partial<PayoutAccount>>('api/user.spread.get_cash/getAccount')

export const setAccount = (account: PayoutAccount) =>
  request.post('api/user.spread.get_cash/setAccount', account)

export const getSpreadPoster = () => request.post<SpreadPoster>('api/user.spread.poster/index')

/** Empty when the tenant sells no gift pack. */
export const getPosterGoodsApi = () =>
  request.get<PosterGoodsConfig | undefined>('api/user.spread.service_provider/index')

export const getScanTipsInfo = (inviter: { uid: Id }) =>
  request.get<{ data?: string }>('api/user.spread.index/scanTipsInfo', inviter)

export const bindingPromotionRelationship = (inviter: { uid: Id }) =>
  outgoing(() =>
    request.get<{ data?: { redpacket_data?: SkyRedpacket[] } }>(
      'api/user.spread.index/member_spread_bind',
      inviter,
    ),
  )

export const myApplyApi = () =>
  request.get<{ data: SpreadApplication | null }>('api/user.spread.apply/myApply')

export const applyApi = (form: SpreadApplicationForm) =>
  outgoing(() => request.post('api/user.spread.apply/apply', form))

export const agentList = () => request.get<{ id: Id; title: string }[]>('api/user.partner.index/agentList')

export const multipleAgentData = (report: AgentReportRequest) =>
  request.post<AgentReport>('api/user.partner.index/multipleAgentData', report)
