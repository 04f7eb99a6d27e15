import type { RecyclingStatus } from '@/api/recycling'

interface StatusView {
  text: string
  color: string
  /** What it means for the user */
  tips: string
}

const GREEN = '#1e8e3e'
const STATUSES: Record<RecyclingStatus, StatusView> = {
  pending: { text: '待处理', color: '#b86200', tips: '您的回收申请已提交，请等待工作人员处理' },
  processing: { text: '处理中', color: '#1f6fd0', tips: '工作人员正在处理您的申请' },
  quoted: { text: '已报价', color: GREEN, tips: '已为您的商品进行报价，请查看' },
  accepted: { text: '已接受', color: GREEN, tips: '您已接受报价，工作人员将尽快与您联系' },
  rejected: { text: '已拒绝', color: '#c9302c', tips: '您已拒绝报价，期待下次为您服务' },
  cancelled: { text: '已取消', color: '#757575', tips: '您已取消申请，期待下次为您服务' },
  completed: { text: '已完成', color: GREEN, tips: '回收已完成' },
}

/** Nothing is said of a status that the app doesn't know. */
export const statusView = (status: RecyclingStatus): Partial<StatusView> => STATUSES[status] ?? {}
