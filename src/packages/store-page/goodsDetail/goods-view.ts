/*
 * Derives what the detail page shows from the goods answer: slides, service lines and the running
 * flash sale. The functions keep no state, and an absent or `false` sale gives NO_SALE.
 */
import type { DescriptionLine, GoodsDetail, GoodsStore } from '@/api/store/good'

export interface Slide {
  type: 'video' | 'image'
  url: string
}

export function slidesOf({ video, slides, thumb }: GoodsDetail): Slide[] {
  const pictures = slides?.length ? slides : [thumb].filter(Boolean)
  return [
    ...(video ? [{ type: 'video' as const, url: video }] : []),
    ...pictures.map(url => ({ type: 'image' as const, url })),
  ]
}

const PROMISES = [
  { title: '配送', detail: '付款后24小时内发货 | 包邮' },
  { title: '保障', detail: '退货包运费 · 假一赔十 · 七天无理由' },
]

/** The service lines of a goods. What the first two leave empty its store says, or the platform. */
export function serviceLines({ other_desc: lines = [] }: GoodsDetail, store?: GoodsStore): DescriptionLine[] {
  // Lines match by place, and empty strings fall through like missing ones. A goods without any
  // lines gets none, not the promises.
  return lines.map((line, place) => {
    const promise = PROMISES[place]
    const own = store?.other_desc?.[place]
    if (!promise) return line
    return {
      title: line.title || own?.title || promise.title,
      detail: line.detail || own?.detail || promise.detail,
    }
  })
}

export interface FlashSale {
  type: string
  activity_id: number | string
}

export const NO_SALE: FlashSale = { type: '', activity_id: '' }

/**
 * The answer may hold `false` for no sale; as undefined it suits the optional chaining below.
 */
const flashSale = ({ seckillInfo }: GoodsDetail) => seckillInfo || undefined

/** The flash sale under which the goods is sold now. */
export function saleOf(goods: GoodsDetail): FlashSale {
  const sale = flashSale(goods)
  return sale?.status ? { type: 'seckill', activity_id: sale.info?.activity_id ?? '' } : NO_SALE
}

/**
 * With 60 seconds remaining this is now plus 60,000 ms; without a sale it is simply now.
 */
export const saleEnd = (goods: GoodsDetail) =>
  Date.now() + (flashSale(goods)?.info?.remaining_seconds ?? 0) * 1000
