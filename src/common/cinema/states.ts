const BUSY = '#d6244f'
const DONE = '#1c7c45'

const STATES: Record<string, [text: string, color: string]> = {
  bidding: ['竞价中', BUSY],
  drawDoing: ['正在出票', BUSY],
  drawSuccess: ['已出票', DONE],
  dispute: ['纠纷', BUSY],
  drawClose: ['关闭退款', BUSY],
  confirmSuccess: ['确认收货', DONE],
}

/** The words for a ticket order's state, and their colour. */
export const ticketState = (status = '') => STATES[status] ?? ['确认收货', BUSY]

/** The supplier is still at work on the tickets. */
export const isIssuing = (status: string) => ['bidding', 'drawDoing'].includes(status)

/** Nothing changes any more. */
export const isSettled = (status: string) => ['drawSuccess', 'drawClose', 'confirmSuccess'].includes(status)
