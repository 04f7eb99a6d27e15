import type { OpenPage } from '@/platform/pages'
import { showModal } from '@/utils/toast'

const DELAY =
  '马来西亚官方充值延迟属正常；若未到账，请核实运营商并耐心等候，如选错系统将自动退款，1–2 个工作日原路退回。仍有疑问请联系客服'

/** What a user should know before the credit fails to arrive at once. */
export const tellDelay = (page: OpenPage) =>
  showModal({ title: '提示', content: `${DELAY}。`, showCancel: false }, page)

export const NOTES = [
  '1.话费到账金额政府会扣6%SST税款;',
  `2.${DELAY};`,
  '3.未激活未实名认证的卡请勿充值，订单充值成功无法退款;',
]
