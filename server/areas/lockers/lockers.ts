/** Of the stores' orders: pickup only */
export const STORE_LOCKER = { id: 1, name: '双子星公寓大堂智能外卖柜' }

interface Locker {
  id: number
  name: string
  /** What a deposit costs, in cents */
  price: { big: number; small: number }
  /** The numbers of its doors */
  doors: { big: number[]; small: number[] }
  /** Its doors hear, but they neither open nor answer. */
  isSilent?: boolean
}

const PRICE = { big: 120, small: 80 }

/** Couriers leave food in them for anyone. */
export const LOCKERS: Locker[] = [
  {
    id: 17,
    name: '吉隆坡武吉免登路168号柏威年写字楼A座大堂',
    price: PRICE,
    doors: { big: [1, 2, 3, 4], small: [5, 6, 7, 8, 9, 10, 11, 12] },
  },
  { id: 18, name: '孟沙高原公寓保安亭旁', price: PRICE, doors: { big: [1], small: [] } },
  { id: 19, name: '安邦路183号地下停车场', price: PRICE, doors: { big: [1], small: [2] }, isSilent: true },
]
