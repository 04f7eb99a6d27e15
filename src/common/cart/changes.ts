import {
  addGoodToCartApi,
  addTangshiGoodToCartApi,
  clearStoreShoppingCartApi,
  type StoreCartStep,
  updateGoodCartApi,
} from '@/api/store/shopping-cart'
import type { Id } from '@/api/wire'
import type { AmountRequest } from '@/common/menu/menu-store'
import type { StoreCartLine } from './types'

// Guests at a table share its cart; whoever sits at none has their own. A table's cart knows steps only.

const isTable = (tableId?: Id) => Boolean(tableId) && String(tableId) !== '0'

interface Cart {
  sid: Id
  tableId?: Id
}

export const changeCart = (step: StoreCartStep) =>
  isTable(step.tableId) ? addTangshiGoodToCartApi(step) : addGoodToCartApi({ ...step, tableId: '' })

/** Makes a line hold `num` items instead of those that the user saw. */
export async function setCartAmount({ sid, tableId }: Cart, line: AmountRequest, num: number) {
  const { goodsId, options_id, value } = line
  if (!isTable(tableId)) return void (await updateGoodCartApi({ sid, goodsId, num, options_id }))
  if (num === value) return
  const sign = num > value ? '+' : '-'
  const step = { sid, tableId, goodsId, optionId: options_id }
  await addTangshiGoodToCartApi({ ...step, sign, num: Math.abs(num - value) })
}

export async function clearCart({ sid, tableId }: Cart, lines: StoreCartLine[]) {
  if (!isTable(tableId)) return void (await clearStoreShoppingCartApi({ sid }))
  for (const { goodId, optionId, num } of lines)
    await addTangshiGoodToCartApi({ sid, tableId, goodsId: goodId, optionId, sign: '-', num })
}
