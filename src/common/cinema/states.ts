const STATES: Record<string, string> = {
  bidding: '竞价中',
  drawDoing: '正在出票',
  drawSuccess: '已出票',
  dispute: '纠纷',
  drawClose: '关闭退款',
  confirmSuccess: '确认收货',
}

/** The words for a ticket order's state; none until the supplier tells one */
export const ticketState = (status = '') => status && (STATES[status] ?? '确认收货')

/** The supplier is still at work on the tickets. */
export const isIssuing = (status: string) => ['bidding', 'drawDoing'].includes(status)

/** Nothing changes any more. */
export const isSettled = (status: string) => ['drawSuccess', 'drawClose', 'confirmSuccess'].includes(status)
