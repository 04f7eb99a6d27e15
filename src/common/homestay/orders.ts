/** Text and colour of an order by its status */
const STATES: [text: string, color: string][] = [
  ['未支付', '#e02020'],
  ['待入住', '#c26a00'],
  ['已入住', '#3579ab'],
  ['已离店', '#3579ab'],
  ['已完成', '#058505'],
  ['已取消', '#e02020'],
]
export const stayState = (status: number) => STATES[status] ?? ['', '']

/** How long a stay is: in the words of its choice, else by its nights. */
export const stayLength = (words: string, nights: number) => `共${words || (nights ? `${nights}晚` : '')}`
