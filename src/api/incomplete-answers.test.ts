/*
 * Checks that API calls keep the usable part of an answer that is incomplete or oddly typed. Each
 * row names a call, the answer the mocked get resolves to, and the part that must survive.
 */
import { expect, it, vi } from 'vitest'
import request from '@/utils/request'
import { getSealsApi } from './seals'
import { getEatmergeDataInfoApi } from './spellrice'
import { getGoodsDetailsApi, getMaterialApi } from './store/good'

// The other exports stay real, so API modules that import named helpers from here still work.
vi.mock('@/utils/request', async original => ({
  ...(await original<object>()),
  default: { get: vi.fn(), post: vi.fn() },
}))

const goods = { id: 7, title: '椰浆饭', thumb: '', price: '9.90', old_price: 0 }

it.each<[what: string, call: () => Promise<unknown>, sent: object, kept: object]>([
  [
    'stamps that are plain numbers',
    () => getSealsApi(1),
    { seal: { id: 3, collect_seal_number: 5 }, records: [4, '5', { id: 6 }] },
    { records: [4, '5', { id: 6 }] },
  ],
  [
    "a set meal's own ids",
    () => getMaterialApi({ goods_id: 1 }),
    [{ type: 1, title: '内含', comboProducts: [{ id: '0012', name: '豆花' }] }],
    [{ comboProducts: [{ id: '0012' }] }],
  ],
  [
    'goods without their store',
    () => getGoodsDetailsApi({ sid: 1, id: 7 }),
    { goodsDetail: goods, store: null },
    { goodsDetail: { title: '椰浆饭' } },
  ],
  [
    'a meal without its cashback',
    () => getEatmergeDataInfoApi({ sid: 1, spellrice_id: 2 }),
    { goods: [{ goods_id: 7, sid: 1, title: '椰浆饭', spellOrderSetting: [] }], store: null },
    { goods: [{ goods_id: 7 }] },
  ],
])('keeps %s', async (_, call, sent, kept) => {
  vi.mocked(request.get).mockResolvedValue(sent)
  // Extra properties are ignored, so filled-in defaults do not fail a row; arrays must still match
  // in length.
  expect(await call()).toMatchObject(kept)
})
