/** Amounts in ringgit; the days count from the start of the server. */
export const RED_PACKETS: [id: number, title: string, discount: number, condition: number, days: number][] = [
  [1, '新人红包', 5, 30, 14],
  [2, '无门槛红包', 2, 0, 7],
  [3, '周末加餐红包', 8, 60, 21],
  [4, '早餐红包', 3, 15, -2],
]
export const VOUCHERS: [id: number, sid: number, discount: number, condition: number, days: number][] = [
  [11, 1, 6, 35, 30],
  [12, 2, 3, 15, 30],
  [13, 7, 4, 25, 10],
]
/** Vouchers that anyone may take: the share that is gone already, in percent */
export const CLAIMABLE: [sid: number, discount: number, condition: number, taken: number][] = [
  [1, 3, 20, 42],
  [6, 10, 60, 71],
  [9, 5, 50, 18],
  [14, 8, 70, 90],
  [35, 4, 30, 55],
]
/** What a red packet without a condition may grow to, and where */
export const UPGRADE = { sid: 6, discount: 5 }
