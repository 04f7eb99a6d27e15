/*
 * Pins down the payloads that the API functions build from their arguments: defaults filled in,
 * names changed and surplus fields dropped. Both tables hold a label, a function that makes the
 * call and the payload expected from it. The request module is stubbed, so calls are only
 * recorded; reads are compared by query alone, changes by path and body.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getShoppingCartListApi } from '@/api/cart'
import { getBrandStoreListDataApi, getDIYGodGoodsDataApi, getDIYStoreListDataApi } from '@/api/home'
import request from '@/utils/request'
import {
  getCategorys,
  getStoreCommentListApi,
  getStoreGoodsListApi,
  getStoreShoppingCartDataApi,
  getStoreTangshiGoodsListApi,
} from '.'
import { getGoodSpecInfoApi } from './good'
import {
  addGoodToCartApi,
  addTangshiGoodToCartApi,
  getStoreShoppingCartSpecGoodNumApi,
  updateGoodCartApi,
} from './shopping-cart'

// Vitest hoists this above the imports, so the API modules already load with the stubs in place.
vi.mock('@/utils/request', () => ({ default: { get: vi.fn(), post: vi.fn() } }))

beforeEach(() => {
  // Forgets the calls of the row before; otherwise the second row of the change table would count
  // two posts.
  vi.clearAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

/**
 * What a menu request carries when only `sid` is given. Rows spread it and override single fields;
 * a 0 for `is_takeout` must arrive as 0, not fall back to -1.
 */
const plainMenu = {
  sid: 42,
  child_id: '',
  search: '',
  order_id: '',
  cid: '',
  page: 1,
  is_api_shop: '',
  storeCode: '',
  api_brand: '',
  order_type: '',
  encrypted_data: '',
  write_off_type: '',
  is_promotion: -1,
  chrid: '',
  is_takeout: -1,
  version: '',
  psize: '',
  slide: '',
  offset: '',
}
/**
 * Leaves out `page` and `psize`, which the paged row adds itself. An empty `cids` array is
 * expected as '', while [4, 6] stays an array.
 */
const plainStoreList = {
  order_by: 'displayorder',
  cid: 0,
  keyword: '',
  cids: '',
  cate_childid1: '',
  sortExtra: '',
}

// Page 0 is expected to become 1, and `is_takeout` -5 to become -1. Spreading `{ sid: 42 }` gets
// an extra field past TypeScript's excess property check, to show that it is not sent on.
it.each([
  ['the menu of a store alone', () => getStoreGoodsListApi({ sid: 42 }), plainMenu],
  [
    'a menu page of an order eaten in the store',
    () => getStoreGoodsListApi({ sid: 42, orderId: 7, page: 3, is_takeout: 0, is_promotion: 1, psize: 20 }),
    { ...plainMenu, order_id: 7, page: 3, is_takeout: 0, is_promotion: 1, psize: 20 },
  ],
  [
    'the menu of a table',
    () => getStoreTangshiGoodsListApi({ sid: 42, tableId: 5 }),
    { sid: 42, search: '', table_id: 5, clear: false },
  ],
  [
    'the cart of a table',
    () => getStoreShoppingCartDataApi({ sid: 42, tableId: 5, is_takeout: -5 }),
    { sid: 42, table_id: 5, encrypted_data: '', is_takeout: -1 },
  ],
  [
    'reviews',
    () => getStoreCommentListApi({ sid: 42, page: 2, pSize: 20 }),
    { sid: 42, type: '', note: 0, page: 2, psize: 20 },
  ],
  [
    'top classes without the store',
    () => getCategorys({ template_id: 3, ...{ sid: 42 } }),
    { template_id: 3 },
  ],
  ['specs of a goods', () => getGoodSpecInfoApi({ sid: 42, goodsId: 9 }), { sid: 42, goods_id: 9 }],
  [
    'amounts per spec',
    () => getStoreShoppingCartSpecGoodNumApi({ sid: 42, goodsId: 9 }),
    { sid: 42, goods_id: 9, table_id: '' },
  ],
  ['all carts', () => getShoppingCartListApi({ page: 0 }), { page: 1, psize: 20 }],
  [
    'nearby stores',
    () => getDIYStoreListDataApi({ page: 2, psize: 15, cids: [] }),
    { ...plainStoreList, page: 2, psize: 15 },
  ],
  [
    'filtered nearby stores',
    () => getDIYStoreListDataApi({ order_by: 'distance', cids: [4, 6], is_recommend: 1 }),
    { ...plainStoreList, order_by: 'distance', cids: [4, 6], is_recommend: 1 },
  ],
  [
    'brand stores by page alone',
    () => getBrandStoreListDataApi({ page: 1, psize: 20, ...{ cid: 3 } }),
    { page: 1, psize: 20 },
  ],
  [
    'special prices',
    () => getDIYGodGoodsDataApi(),
    { sids: '', max_num: 9, sort_method: 'random', is_recommend: 0 },
  ],
])('asks for %s', (_, call, query) => {
  call()
  // `toEqual` treats a key set to undefined like a missing one.
  expect(vi.mocked(request.get).mock.lastCall?.[1]).toEqual(query)
})

// An `optionId` of 0 is expected as '', a missing `activity_id` as 0.
it.each([
  [
    'store cart',
    () => addGoodToCartApi({ sid: 42, goodsId: 9, sign: '+', num: 2, optionId: 0 }),
    'api/user.store.goods/cart',
    {
      sid: 42,
      goods_id: 9,
      spellrice_id: '',
      option_id: '',
      sign: '+',
      type: '',
      table_id: '',
      activity_id: 0,
      num: 2,
      miniProgramPath: '',
    },
  ],
  [
    'table cart',
    () =>
      addTangshiGoodToCartApi({ sid: 42, goodsId: 9, sign: '-', num: 1, optionId: '301_0s0', tableId: 5 }),
    'api/user.store.table/cart',
    { sid: 42, goods_id: 9, option_id: '301_0s0', sign: '-', type: '', table_id: 5, num: 1 },
  ],
  [
    'amount of a cart line',
    () => updateGoodCartApi({ sid: 42, goodsId: 9, num: 4, options_id: '301' }),
    'api/user.store.goods/updateCart',
    { sid: 42, goods_id: 9, num: 4, options_id: '301' },
  ],
])('changes the %s', (_, call, path, body) => {
  call()
  expect(request.post).toHaveBeenCalledExactlyOnceWith(path, body)
})
