/** How an order went, where it wasn't delivered and paid as usual. */
interface Course {
  review?: string
  unpaid?: boolean
  /** Cancelled or asked back so many minutes after it was placed */
  cancelledAfter?: number
  refundAfter?: number
  isPickup?: boolean
  /** Booked for so many hours later */
  bookedFor?: number
}

const HOUR = 60
const DAY = 24 * HOUR

/** What the test user ordered before: store, minutes ago, goods by their place on the menu. */
export const PAST_ORDERS: [id: number, sid: number, minutesAgo: number, goods: number[], course?: Course][] =
  [
    [114, 5, 2, [0], { unpaid: true }],
    [113, 16, 1, [0, 2]],
    [112, 19, 3, [1]],
    [111, 3, 5, [0, 1], { isPickup: true }],
    [110, 13, 12, [0]],
    [109, 6, 2 * HOUR, [0, 3], { bookedFor: 26 }],
    [108, 1, 1.2 * DAY, [0, 5, 16]],
    [107, 2, 2.9 * DAY, [0]],
    [106, 14, 6.1 * DAY, [1, 3], { review: '刺身很新鲜，骑手也准时。' }],
    [105, 7, 9.3 * DAY, [0, 1, 8]],
    [104, 9, 12.4 * DAY, [1], { refundAfter: 2 }],
    [103, 17, 15.2 * DAY, [0, 2], { unpaid: true, cancelledAfter: 4 }],
    [102, 18, 18.1 * DAY, [3], { unpaid: true }],
    [101, 1, 24.3 * DAY, [2, 4], { review: '老味道，饭也香。' }],
  ]
