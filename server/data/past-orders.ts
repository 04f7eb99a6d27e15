/** What the test user ordered before: store, days ago, goods by their place on the menu, and a review. */
export const PAST_ORDERS: [sid: number, daysAgo: number, goods: number[], review?: string][] = [
  [1, 1.2, [0, 5, 16]],
  [2, 2.9, [0]],
  [14, 6.1, [1, 3], '刺身很新鲜，骑手也准时。'],
  [7, 9.3, [0, 1, 8]],
]

/** Amounts in ringgit; the days count from the start of the server. */
export const RED_PACKETS: [title: string, discount: number, condition: number, days: number][] = [
  ['新人红包', 5, 30, 14],
  ['无门槛红包', 2, 0, 7],
  ['周末加餐红包', 8, 60, 21],
  ['早餐红包', 3, 15, -2],
]
export const VOUCHERS: [sid: number, discount: number, condition: number, days: number][] = [
  [1, 6, 35, 30],
  [2, 3, 15, 30],
  [7, 4, 25, 10],
]
/** Vouchers that anyone may take: the share that is gone already, in percent */
export const CLAIMABLE: [sid: number, discount: number, condition: number, taken: number][] = [
  [1, 3, 20, 42],
  [6, 10, 60, 71],
  [9, 5, 50, 18],
  [14, 8, 70, 90],
  [35, 4, 30, 55],
]
