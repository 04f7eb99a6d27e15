/*
 * Lets a user offer goods for buy-back, follow them and answer the quote. A submission is read
 * into goods records that are stored as one offer, and every later call finds a record through the
 * caller's own offers and changes it in place. The status decides what may happen next: pending
 * goods can be cancelled, pending or processing goods can be quoted through a development route,
 * and quoted goods can be accepted or rejected.
 */
import type { Hono } from 'hono'
import type * as client from '@/api/recycling'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { Input } from '../../kit/input'
import type { Platform } from '../../kit/platform'
import { brandCalls } from './brands'
import { categories, commonViews } from './categories'
import { addOffer, offers, pictureAddress, type RecyclingGoods, seedOffers } from './orders'

/**
 * The number a client sends to take a quote; editRecovery reads any other number as a rejection.
 */
const ACCEPTED = 2

/**
 * A value that is no array gives an empty list, and an entry without a url becomes an empty text.
 * The picture check in readGoods therefore looks for a filled url and not at the length of the
 * list.
 */
const references = (value: unknown): client.PictureReference[] =>
  Array.isArray(value) ? value.map(picture => ({ url: String(picture?.url ?? '') })) : []

function readGoods(platform: Platform, input: Input): RecyclingGoods {
  const goods: RecyclingGoods = {
    id: platform.nextId(),
    status: 'pending',
    brandId: input.number('brandId'),
    brandName: input.text('brandName'),
    brandLogo: input.text('brandLogo'),
    phone: input.text('phone'),
    category: input.text('category'),
    images: references(input.fields.images),
    description: input.text('description'),
    condition: input.text('condition'),
    productNumber: input.text('productNumber'),
    noteImages: references(input.fields.noteImages),
    noteTxt: input.text('noteTxt'),
  }
  if (!goods.category || !goods.description || !goods.phone) throw new Refusal('请填写完整的商品信息')
  // One filled url is enough; empty entries beside it stay in the list.
  if (!goods.images.some(({ url }) => url)) throw new Refusal('请上传商品图片')
  return goods
}

/**
 * Holds what the list and the detail have in common; pictures are left to the callers, because the
 * list wants objects with a url and the detail plain addresses. The price is missing until there
 * is a quote, and 2150 is written as "2150.00".
 */
function orderRecord(goods: RecyclingGoods, origin: string) {
  const { id, status, brandName, brandLogo, description, condition, productNumber, quote } = goods
  return {
    id,
    brand: { name: brandName, logo: brandLogo && pictureAddress(origin, { url: brandLogo }) },
    status_text: status,
    description,
    condition,
    productNumber,
    quotedPrice: quote?.price.toFixed(2),
  }
}

/** Goods that users offer to the platform, and its quotes for them. */
function calls(api: Api, platform: Platform) {
  const { open, get, post } = api
  brandCalls(api, platform)

  // The filtered list is new but the goods in it are the stored objects, which is why setting a
  // status on them later is enough to save it.
  const offersOf = ({ user }: UserCall) => offers(platform).filter(({ uid }) => uid === user.uid)
  function findGoods(call: UserCall): RecyclingGoods {
    const goods = offersOf(call)
      .flatMap(offer => offer.goods)
      .find(({ id }) => id === call.input.number('o_id'))
    // Goods of another user end here too, with the same answer as an id that does not exist.
    if (!goods) throw new Refusal('回收订单不存在')
    return goods
  }

  open.post<typeof client.getCateApi>('api/user.recovery.recovery/getCate', ({ origin }) =>
    categories(origin),
  )
  open.get<typeof client.getSampleGraphApi>('api/user.recovery.recovery/getSampleGraph', ({ origin }) =>
    commonViews(origin),
  )

  post('api/user.recovery.recovery/submitRecycling', ({ input, user }) => {
    const { goodsList } = input.fields
    // A call carries either several goods in goodsList or the fields of a single one at its top
    // level. Only an array that is present but empty leads to the refusal below.
    const items = Array.isArray(goodsList) ? goodsList.map(fields => new Input(fields)) : [input]
    if (!items.length) throw new Refusal('请至少添加一个商品')
    // Every item is read before addOffer runs, so one incomplete item refuses the whole submission
    // and nothing is stored.
    addOffer(
      platform,
      user.uid,
      items.map(item => readGoods(platform, item)),
    )
  })

  get<typeof client.gteRecoveryList>('api/user.recovery.recovery/gteRecoveryList', call =>
    call.input.page(offersOf(call)).map(({ sn, at, goods }) => ({
      master_order_sn: sn,
      create_time: platform.clock.text(at),
      order_list: goods.map(row => ({
        ...orderRecord(row, call.origin),
        images: row.images.map(picture => ({ url: pictureAddress(call.origin, picture) })),
      })),
    })),
  )
  post<typeof client.getRecoveryInfoApi>('api/user.recovery.recovery/getRecoveryInfo', call => {
    const goods = findGoods(call)
    const addresses = (pictures: client.PictureReference[]) =>
      pictures.map(picture => pictureAddress(call.origin, picture))
    return {
      ...orderRecord(goods, call.origin),
      images: addresses(goods.images),
      quoteRemark: goods.quote?.remark,
      noteTxt: goods.noteTxt,
      noteImages: addresses(goods.noteImages),
    }
  })

  post('api/user.recovery.recovery/cancelRequest', call => {
    const goods = findGoods(call)
    if (goods.status !== 'pending') throw new Refusal('该申请已在处理，无法取消')
    goods.status = 'cancelled'
  })
  post('api/user.recovery.recovery/editRecovery', call => {
    const goods = findGoods(call)
    // Answering moves the goods out of "quoted", so a second answer is refused.
    if (goods.status !== 'quoted') throw new Refusal('报价已失效，请刷新后查看')
    goods.status = call.input.number('status') === ACCEPTED ? 'accepted' : 'rejected'
  })
}

/** Stands in for the staff: quotes the newest goods that wait for it, or those of the given id. */
function staff(app: Hono, platform: Platform) {
  app.post('/dev/recycling-quote', async context => {
    const {
      id,
      price,
      remark = '',
    } = await context.req.json<{ id?: number; price: number; remark?: string }>()
    // Offers stand newest first, so without an id the first match belongs to the latest offer that
    // still has waiting goods. On the seeded data alone that is the coat with id 307.
    const goods = offers(platform)
      .flatMap(offer => offer.goods)
      .find(row => (id === undefined || row.id === id) && ['pending', 'processing'].includes(row.status))
    // Written as a negation so that a missing price is turned down as well: undefined > 0 is
    // false.
    if (!goods || !(price > 0))
      return context.json({ error: 'Takes {price, remark?, id?} for waiting goods' }, 400)
    Object.assign(goods, { status: 'quoted', quote: { price, remark } })
    return context.json({ id: goods.id, description: goods.description })
  })
}

export const recyclingArea: Area = { calls, seed: seedOffers, web: staff }
