import { type GuestCall, Refusal } from '../../kit/api'
import type { Input } from '../../kit/input'
import { type Platform, part, remove } from '../../kit/platform'
import { settings } from '../dev/settings'
import { type Goods, goodsById, storeById } from './catalog'
import { flashSaleOf } from './flash-sale'
import { checkHours, takesOrders } from './records'
import { atGroupPrice, choiceKey, readChoice, round } from './specs'

/** A cart is keyed by its owner, store, goods and choice. */
interface CartLine {
  /** The user's, or the table's that several users share */
  owner: string
  sid: number
  goodsId: number
  /** See specs.ts */
  choice: string
  num: number
  /** Added from a flash sale, at whose price it is sold while that runs */
  fromSale: boolean
  /** Ordered together with others, at the price for groups */
  inGroup?: boolean
}

const allLines = part((): CartLine[] => [])

/** A table's cart belongs to everyone who sits at it. */
export function cartOwner({ input, user }: GuestCall): string {
  const table = input.number('table_id')
  return table ? `table:${input.number('sid')}:${table}` : String(user?.uid ?? '')
}

export const cartLines = (platform: Platform, owner: string, sid?: number) =>
  owner
    ? allLines(platform).filter(line => line.owner === owner && (sid === undefined || line.sid === sid))
    : []

export const dropLines = (platform: Platform, lines: CartLine[]) =>
  remove(allLines(platform), line => lines.includes(line))

export const countGoods = (lines: CartLine[]) => lines.reduce((sum, { num }) => sum + num, 0)

export const amountInCart = (platform: Platform, owner: string, goods: Goods) =>
  countGoods(cartLines(platform, owner, goods.sid).filter(({ goodsId }) => goodsId === goods.id))

function checkCanAdd(platform: Platform, goods: Goods, choice: string, amount: number) {
  const store = storeById(platform, goods.sid)
  if (!store || !takesOrders(store, platform.clock)) throw new Refusal('店铺休息中，暂时无法下单')
  checkHours(store, goods, platform.clock)
  if (goods.stock >= 0 && amount > goods.stock) throw new Refusal('商品库存不足')
  if (goods.buyLimit && amount > goods.buyLimit) throw new Refusal(`该商品限购${goods.buyLimit}份`)
  readChoice(goods, choice)
}

/** Changes one line to what `next` makes of its amount, and answers the new amount. */
function changeLine(
  platform: Platform,
  owner: string,
  input: Input,
  key: string,
  next: (before: number) => number,
) {
  const goods = goodsById(platform, input.number('goods_id'))
  if (!goods || goods.sid !== input.number('sid')) throw new Refusal('商品不存在或已下架')

  const choice = choiceKey(input.text(key))
  const line = cartLines(platform, owner, goods.sid).find(
    row => row.goodsId === goods.id && row.choice === choice,
  )
  const before = line?.num ?? 0
  const num = Math.max(0, next(before))
  if (num > before) checkCanAdd(platform, goods, choice, amountInCart(platform, owner, goods) - before + num)

  const fromSale = line?.fromSale || input.text('type') === 'seckill'
  const inGroup = line?.inGroup || input.text('type') === 'spellrice'
  if (!num) dropLines(platform, line ? [line] : [])
  if (line) Object.assign(line, { num, fromSale, inGroup })
  else if (num)
    allLines(platform).push({ owner, sid: goods.sid, goodsId: goods.id, choice, num, fromSale, inGroup })
  return num
}

/** Fills a cart, whatever the store would say to it. */
export const putIntoCart = (platform: Platform, uid: number, { id, sid }: Goods, num: number) =>
  allLines(platform).push({ owner: String(uid), sid, goodsId: id, choice: '', num, fromSale: false })

/** One step of the goods stepper. */
export function stepCart(platform: Platform, owner: string, input: Input): number {
  const step = Math.max(1, Math.floor(input.number('num', 1)))
  // One portion is ordered with a group: another takes the place of the one that was left at the checkout.
  if (input.text('type') === 'spellrice')
    dropLines(
      platform,
      cartLines(platform, owner, input.number('sid')).filter(({ inGroup }) => inGroup),
    )
  return changeLine(platform, owner, input, 'option_id', num =>
    input.text('sign') === '-' ? num - step : num + step,
  )
}

/** An amount that the user typed. */
export function setCart(platform: Platform, owner: string, input: Input): number {
  const num = input.number('num', -1)
  if (!Number.isInteger(num) || num < 0) throw new Refusal('请输入正确的商品数量')
  return changeLine(platform, owner, input, 'options_id', () => num)
}

/** Whoever has had the day's bargains pays the regular price. */
export const atTodaysPrice = (platform: Platform, goods: Goods): Goods =>
  settings(platform).bargainsLeft ? goods : { ...goods, specialPrice: 0 }

/** The lines of a store's cart with what each costs now. */
export function priceCart(platform: Platform, owner: string, sid: number) {
  const lines = cartLines(platform, owner, sid).flatMap(line => {
    const goods = goodsById(platform, line.goodsId)
    if (!goods) return []
    const sale = line.fromSale ? flashSaleOf(platform, goods) : undefined
    const offered = line.inGroup ? atGroupPrice(goods) : atTodaysPrice(platform, goods)
    const { title, price } = readChoice(offered, line.choice, sale?.price)
    return [{ line, goods, title, price, total: round(price * line.num) }]
  })
  return {
    lines,
    goodsTotal: round(lines.reduce((sum, { total }) => sum + total, 0)),
    boxTotal: round(lines.reduce((sum, { goods, line }) => sum + goods.boxFee * line.num, 0)),
  }
}
