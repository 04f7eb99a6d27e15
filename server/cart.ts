/*
 * Keeps all carts as one flat list of lines in the platform's state and prices them on demand.
 * `stepCart` and `setCart` differ only in how they reach the new amount; `changeLine` does the
 * checking and storing for both. Lines hold no prices, so `priceCart` always works with the
 * current goods and sales.
 */
import { type GuestCall, Refusal } from './api'
import type { Goods } from './catalog'
import { flashSaleOf } from './flash-sale'
import type { Input } from './input'
import type { Platform } from './platform'
import { takesOrders } from './records'
import { choiceKey, readChoice, round } from './specs'
import type { CartLine } from './state'

// A cart is keyed by its owner, store, goods and choice.

/** A table's cart belongs to everyone who sits at it. */
export function cartOwner({ input, user }: GuestCall): string {
  // Table 5 of store 1 gives `table:1:5`, whoever calls. Without a table the user's id is the key,
  // and a guest gets an empty one.
  const table = input.number('table_id')
  return table ? `table:${input.number('sid')}:${table}` : String(user?.uid ?? '')
}

/**
 * An empty owner sees no lines, so guests without a table don't look into a common cart. Leaving
 * out `sid` covers all stores.
 */
export const cartLines = ({ state }: Platform, owner: string, sid?: number) =>
  owner ? state.cartLines.filter(line => line.owner === owner && (sid === undefined || line.sid === sid)) : []

export const countGoods = (lines: CartLine[]) => lines.reduce((sum, { num }) => sum + num, 0)

/**
 * Counts every choice of the goods together, because stock and purchase limit belong to the goods
 * and not to one choice.
 */
export const amountInCart = (platform: Platform, owner: string, goods: Goods) =>
  countGoods(cartLines(platform, owner, goods.sid).filter(({ goodsId }) => goodsId === goods.id))

function checkCanAdd(platform: Platform, goods: Goods, choice: string, amount: number) {
  const store = platform.state.store(goods.sid)
  if (!store || !takesOrders(store, platform.clock)) throw new Refusal('店铺休息中，暂时无法下单')
  // A negative stock sets no bound, and neither does a `buyLimit` of 0.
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
  const { state } = platform
  const goods = state.goods(input.number('goods_id'))
  if (!goods || goods.sid !== input.number('sid')) throw new Refusal('商品不存在或已下架')

  const choice = choiceKey(input.text(key))
  const line = cartLines(platform, owner, goods.sid).find(
    row => row.goodsId === goods.id && row.choice === choice,
  )
  const before = line?.num ?? 0
  // Taking 3 from 2 empties the line instead of going below zero.
  const num = Math.max(0, next(before))
  // Only a rise is checked, so users can still take things out when the store is closed or stock
  // has shrunk. With 2 of this choice and 1 of another, going to 4 checks 3 - 2 + 4 = 5.
  if (num > before) checkCanAdd(platform, goods, choice, amountInCart(platform, owner, goods) - before + num)

  // A line once added from a flash sale keeps the mark, even if later steps come from elsewhere.
  const fromSale = line?.fromSale || input.text('type') === 'seckill'
  // Drops the line when its amount is 0 and keeps all others.
  state.cartLines = state.cartLines.filter(row => row !== line || num > 0)
  if (line) Object.assign(line, { num, fromSale })
  else if (num) state.cartLines.push({ owner, sid: goods.sid, goodsId: goods.id, choice, num, fromSale })
  return num
}

/** One step of the goods stepper. */
export function stepCart(platform: Platform, owner: string, input: Input): number {
  // Whole and at least 1, so 2.7 counts as 2 and -3 as 1; the direction comes from `sign` alone.
  const step = Math.max(1, Math.floor(input.number('num', 1)))
  return changeLine(platform, owner, input, 'option_id', num =>
    input.text('sign') === '-' ? num - step : num + step,
  )
}

/** An amount that the user typed. */
export function setCart(platform: Platform, owner: string, input: Input): number {
  // A missing amount becomes -1 and is refused, while a typed 0 is valid and removes the line.
  const num = input.number('num', -1)
  if (!Number.isInteger(num) || num < 0) throw new Refusal('请输入正确的商品数量')
  return changeLine(platform, owner, input, 'options_id', () => num)
}

/** The lines of a store's cart with what each costs now. */
export function priceCart(platform: Platform, owner: string, sid: number) {
  const lines = cartLines(platform, owner, sid).flatMap(line => {
    const goods = platform.state.goods(line.goodsId)
    // Lines whose goods are gone are left out of the answer but stay in the cart.
    if (!goods) return []
    // The sale is looked up anew each time, so the mark on a line by itself guarantees no sale
    // price.
    const sale = line.fromSale ? flashSaleOf(platform, goods) : undefined
    const { title, price } = readChoice(goods, line.choice, sale?.price)
    return [{ line, goods, title, price, total: round(price * line.num) }]
  })
  return {
    lines,
    goodsTotal: round(lines.reduce((sum, { total }) => sum + total, 0)),
    boxTotal: round(lines.reduce((sum, { goods, line }) => sum + goods.boxFee * line.num, 0)),
  }
}
