const STATES = ['未支付', '待入住', '已入住', '已离店', '已完成', '已取消']
export const stayState = (status: number) => STATES[status] ?? ''

/** How long a stay is: in the words of its choice, else by its nights. */
export const stayLength = (words: string, nights: number) => `共${words || (nights ? `${nights}晚` : '')}`
