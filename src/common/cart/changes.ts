import { getAddBargainApi } from '@/api/bargain'
import { getStoreShoppingCartDataApi } from '@/api/store'
import {
  addGoodToCartApi,
  addTangshiGoodToCartApi,
  clearStoreShoppingCartApi,
  getStoreShoppingCartSpecGoodNumApi,
  type StoreCartStep,
  updateGoodCartApi,
} from '@/api/store/shopping-cart'
import { type Id, isSameId } from '@/api/wire'
import { forgetEntries } from '@/base/useKeptEntries'
import { cartHome } from '@/common/checkout/entry'
import { appEvents } from '@/common/events'
import type { AmountRequest } from '@/common/menu/menu-store'
import { ApiError } from '@/utils/request'
import { showModal } from '@/utils/toast'
import { toStoreCartLines } from './lines'
import { noteTableUse } from './table-visit'
import type { Cart, StoreCartLine } from './types'
import { untilSent } from './usePendingSteps'

// Guests at a table share its cart; whoever sits at none has their own. A table's cart knows steps only.

const isTable = (tableId?: Id) => Boolean(tableId) && String(tableId) !== '0'

interface ChosenGoods {
  goodsId: Id
  optionId?: Id
}

interface Line extends Cart, ChosenGoods {}

/** Goods without options have "", " " or "0" for one, and the last separator of a set meal may be missing. */
const choiceOf = (optionId: Id = '') =>
  String(optionId)
    .trim()
    .replace(/n$/, '')
    .replace(/^(?=_|$)/, '0')
export const cartKey = ({ sid, tableId }: Cart) => `${sid}/${isTable(tableId) ? tableId : ''}`
const lineKey = (line: Line) => `${cartKey(line)}/${line.goodsId}/${choiceOf(line.optionId)}`

/** Lines whose last change got no answer: the server may have made it. */
const inDoubt = new Set<string>()
export const isInDoubt = (line: Line) => inDoubt.has(lineKey(line))

/** The carts as the user last saw them, for buttons that don't show what the cart holds */
const seenCarts = new Map<string, StoreCartLine[]>()
export function noteSeenCart(cart: Cart, lines: StoreCartLine[]) {
  seenCarts.set(cartKey(cart), lines)
  if (!lines.length) boughtAtSale.delete(cartKey(cart))
}

/**
 * With what the sales of a cart's goods were last left for the checkout: whoever comes back may want another choice, or
 * fewer.
 */
export const boughtAtSale = new Map<string, Record<Id, { optionId: string; num: number }>>()
appEvents.on('refresh_store', () => {
  seenCarts.clear()
  boughtAtSale.clear()
})

/** Keeps to what the user sees now: what covers the cart asks when it opens. Undefined: the cart wasn't shown. */
export function seenAmounts(cart: Cart) {
  const lines = seenCarts.get(cartKey(cart))
  if (!lines) return () => undefined
  return (line: ChosenGoods) => findLine(lines, line)?.num ?? 0
}

const findLine = (lines: StoreCartLine[], { goodsId, optionId }: ChosenGoods) =>
  lines.find(line => isSameId(line.goodId, goodsId) && choiceOf(line.optionId) === choiceOf(optionId))

/** What the cart holds of a goods in one choice, with its price */
export async function readLine({ sid, tableId, ...chosen }: Line) {
  const { cart } = await getStoreShoppingCartDataApi({ sid, tableId })
  return findLine([cart].flat().flatMap(toStoreCartLines), chosen)
}

/** What the cart holds of a goods, by choice */
export async function readAmounts({ sid, tableId }: Cart, goodsId: Id) {
  const { cartOptions = {} } = await getStoreShoppingCartSpecGoodNumApi({ sid, goodsId, tableId })
  return new Map(Object.entries(cartOptions).map(([optionId, { num }]) => [choiceOf(optionId), num]))
}
export const amountOf = (amounts: Map<string, number>, optionId?: Id) => amounts.get(choiceOf(optionId)) ?? 0

async function send(line: Line, change: () => Promise<unknown>) {
  try {
    await change()
  } catch (error) {
    if (!(error instanceof ApiError && error.answered)) inDoubt.add(lineKey(line))
    throw error
  }
}

const mayAdd = (held: number, num: number) =>
  showModal({
    title: '提示',
    content: `购物车中已有${held}份该商品，是否再加${num}份？`,
    showCancel: true,
  })

interface Step extends Line {
  sign: '+' | '-'
  num: number
}

/** Sends a step; on a line in doubt only what the cart still lacks of the amount that the user wants. */
async function sendStep(
  step: Step,
  change: (num: number) => Promise<unknown>,
  seen = seenAmounts(step)(step),
) {
  let { num } = step
  if (isInDoubt(step)) {
    const held = amountOf(await readAmounts(step, step.goodsId), step.optionId)
    if (seen !== undefined) num -= Math.max(0, step.sign === '+' ? held - seen : seen - held)
    // Nothing tells whether they were there before.
    else if (held && !(await mayAdd(held, num))) num = 0
    inDoubt.delete(lineKey(step))
  }
  if (num > 0) await send(step, () => change(num))
}

/** `seen` is the amount of the line on the screen when the user tapped, where there is one. */
export const changeCart = (step: StoreCartStep, seen?: number) =>
  sendStep(
    step,
    num => {
      if (!isTable(step.tableId)) return addGoodToCartApi({ ...step, num, tableId: '' })
      noteTableUse(step.sid)
      return addTangshiGoodToCartApi({ ...step, num })
    },
    seen,
  )

export const addBargain = ({ sid, goods_id }: { sid: Id; goods_id: Id }) =>
  sendStep({ sid, goodsId: goods_id, sign: '+', num: 1 }, async () => {
    if (!(await getAddBargainApi({ sid, goods_id, option_id: '', sign: '+' })))
      throw new ApiError({ code: 0, msg: '添加失败，请重试' })
  })

/** Makes a line hold `num` items, whatever the user saw: a tap elsewhere may have changed it since. */
export async function setCartAmount({ sid, tableId }: Cart, line: AmountRequest, num: number) {
  await untilSent()
  const { goodsId, options_id } = line
  const target = { sid, tableId, goodsId, optionId: options_id }
  if (!isTable(tableId)) return send(target, () => updateGoodCartApi({ sid, goodsId, num, options_id }))
  const held = amountOf(await readAmounts(target, goodsId), options_id)
  if (num !== held)
    await changeCart({ ...target, sign: num > held ? '+' : '-', num: Math.abs(num - held) }, held)
}

/** Takes lines out and leaves the others. */
export async function takeOut({ sid, tableId }: Cart, lines: StoreCartLine[]) {
  for (const { goodId, optionId, num } of lines)
    await changeCart({ sid, tableId, goodsId: goodId, optionId, sign: '-', num }, num)
}

export async function clearCart(cart: Cart, lines: StoreCartLine[]) {
  await untilSent()
  if (isTable(cart.tableId)) return takeOut(cart, lines)
  await clearStoreShoppingCartApi({ sid: cart.sid })
  boughtAtSale.delete(cartKey(cart))
  forgetEntries(cartHome(cart.sid))
}
