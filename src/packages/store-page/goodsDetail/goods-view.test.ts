/*
 * Checks how slides, service lines and the flash sale are derived from a goods answer. Each case
 * overrides a few fields of one minimal goods and store, so the result depends on those fields
 * alone.
 */
import { expect, it } from 'vitest'
import type { GoodsDetail, GoodsStore } from '@/api/store/good'
import { saleOf, serviceLines, slidesOf } from './goods-view'

const goods: GoodsDetail = { id: 1, title: '', thumb: 'thumb', price: 1, old_price: 1 }
const store: GoodsStore = { id: 1, title: '', logo: '' }

it('shows the video first and the thumbnail only without pictures', () => {
  const urls = (fields: Partial<GoodsDetail>) => slidesOf({ ...goods, ...fields }).map(({ url }) => url)
  expect(urls({ video: 'video', slides: ['a', 'b'] })).toEqual(['video', 'a', 'b'])
  expect(urls({ slides: [] })).toEqual(['thumb'])
  // An empty thumbnail is dropped rather than shown as a slide without a url.
  expect(urls({ thumb: '' })).toEqual([])
})

it('fills the service lines from the store, then from the platform', () => {
  const lines = serviceLines(
    { ...goods, other_desc: [{ title: '', detail: '' }, { detail: '' }, { title: '产地', detail: '' }] },
    { ...store, other_desc: [{ title: '营业时间', detail: '' }, {}, { title: '包装', detail: '纸盒' }] },
  )
  // The first line gets its title from the store and its detail from the platform, the second both
  // from the platform. The third has no promise at its place, so it stays as it is and the store's
  // 纸盒 is not used.
  expect(lines).toEqual([
    { title: '营业时间', detail: '付款后24小时内发货 | 包邮' },
    { title: '保障', detail: '退货包运费 · 假一赔十 · 七天无理由' },
    { title: '产地', detail: '' },
  ])
})

it('sells under a flash sale while it runs', () => {
  const info = { activity_id: 4, remaining_seconds: 60 }
  expect(saleOf({ ...goods, seckillInfo: { status: true, info } })).toEqual({
    type: 'seckill',
    activity_id: 4,
  })
  expect(saleOf({ ...goods, seckillInfo: { status: false, info } }).type).toBe('')
  expect(saleOf({ ...goods, seckillInfo: false }).type).toBe('')
})
