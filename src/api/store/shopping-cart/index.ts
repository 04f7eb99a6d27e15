import { type Id, orEmpty, orZero } from '@/api/wire'
import request from '@/utils/request'

/** `cartOptions` is keyed by the goods' option key; anything but a record holds no amounts. */
export const getStoreShoppingCartSpecGoodNumApi = ({
  sid,
  goodsId,
  tableId,
}: {
  sid: Id
  goodsId: Id
  tableId?: Id
}) =>
  request.get<{ cartOptions?: Record<string, { num: number }> }>('api/user.store.goods/cartOption', {
    sid,
    goods_id: goodsId,
    table_id: orEmpty(tableId),
  })

interface CartStep {
  sid: Id
  goodsId: Id
  /** The option key of the chosen spec; none for goods without specs. */
  optionId?: Id
  sign: '+' | '-'
  /** The amount of this step, not of the line. */
  num: number
  type?: string
  tableId?: Id
}

export interface StoreCartStep extends CartStep {
  spellriceId?: Id
  activity_id?: Id
  miniProgramPath?: string
}

export const addGoodToCartApi = (step: StoreCartStep) =>
  request.post('api/user.store.goods/cart', {
    sid: step.sid,
    goods_id: step.goodsId,
    spellrice_id: orEmpty(step.spellriceId),
    option_id: orEmpty(step.optionId),
    sign: step.sign,
    type: orEmpty(step.type),
    table_id: orEmpty(step.tableId),
    activity_id: orZero(step.activity_id),
    num: step.num,
    miniProgramPath: orEmpty(step.miniProgramPath),
  })

export const addTangshiGoodToCartApi = (step: CartStep) =>
  request.post('api/user.store.table/cart', {
    sid: step.sid,
    goods_id: step.goodsId,
    option_id: orEmpty(step.optionId),
    sign: step.sign,
    type: orEmpty(step.type),
    table_id: orEmpty(step.tableId),
    num: step.num,
  })

/** Sets the amount of one line of the user's own cart, named by its option key. */
export const updateGoodCartApi = ({
  sid,
  goodsId,
  num,
  options_id,
}: {
  sid: Id
  goodsId: Id
  num: number | string
  options_id: Id
}) =>
  request.post('api/user.store.goods/updateCart', {
    sid,
    goods_id: goodsId,
    num,
    options_id,
  })

/** Empties the user's own cart at a store. */
export const clearStoreShoppingCartApi = ({ sid }: { sid: Id }) =>
  request.get('api/user.store.goods/truncate', { sid })
