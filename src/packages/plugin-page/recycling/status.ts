/*
 * Maps each recycling status to the text, colour, explanation and icon that stand for it.
 * `statusView` reads the table and gives an empty object for a missing or unknown status, so
 * whoever uses it has to cope with absent fields.
 */
import type { RecyclingStatus } from '@/api/recycling'
import { statusColors } from '@/common/order/orderStatus'

const { orangeYellow, blue, darkGreen, red, grey } = statusColors

interface StatusView {
  text: string
  color: string
  /** What it means for the user */
  tips: string
  icon: string
}

/**
 * `Record` over the status type makes the compiler ask for an entry as soon as a status is added
 * there.
 */
const STATUSES: Record<RecyclingStatus, StatusView> = {
  pending: {
    text: '待处理',
    color: orangeYellow,
    tips: '您的回收申请已提交，请等待工作人员处理',
    icon: 'underway-o',
  },
  processing: { text: '处理中', color: blue, tips: '工作人员正在处理您的申请', icon: 'todo-list-o' },
  quoted: { text: '已报价', color: darkGreen, tips: '已为您的商品进行报价，请查看', icon: 'description-o' },
  accepted: {
    text: '已接受',
    color: darkGreen,
    tips: '您已接受报价，工作人员将尽快与您联系',
    icon: 'passed',
  },
  rejected: { text: '已拒绝', color: red, tips: '您已拒绝报价，期待下次为您服务', icon: 'close' },
  cancelled: { text: '已取消', color: grey, tips: '您已取消申请，期待下次为您服务', icon: 'revoke' },
  completed: { text: '已完成', color: darkGreen, tips: '回收已完成', icon: 'certificate' },
}

/** Nothing is said of a status that the app doesn't know. */
export const statusView = (status?: RecyclingStatus): Partial<StatusView> =>
  (status && STATUSES[status]) ?? {}
