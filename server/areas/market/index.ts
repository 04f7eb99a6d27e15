/*
 * Answers the app's calls for a market of used goods, in one group for goods and one for orders.
 * The goods handlers filter, extend and change the list behind saleGoods directly, while the order
 * handlers check the request and leave the sale itself to sell, ship and receive. Prices are held
 * in cents and become ringgit on the way out. An order has no id of its own: the app gets the id
 * of its bill and sends that back in later order calls.
 */
import type * as client from '@/api/market'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toCents, toRinggit } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { addresses } from '../accounts/addresses'
import { memberOf } from '../circle/people'
import {
  categories,
  categoryTitle,
  findGoods,
  OFF_SHELF,
  ON_SALE,
  type SaleGoods,
  SOLD,
  STATUS_TEXTS,
  saleGoods,
  statusOf,
} from './goods'
import { closeUnpaid, findSale, orderedGoods, orderRecord, receive, salesOf, sell, ship } from './orders'
import { pictureAddress } from './pictures'
import { seedMarket } from './seed'

/** How the app asks for what is on sale */
const ALL_ON_SALE = 100

/**
 * A value that is not an array gives an empty list, and entries without a url are dropped, so [{
 * url: '/a.png' }, {}] becomes ['/a.png'].
 */
const readPictures = (value: unknown): string[] =>
  Array.isArray(value) ? value.flatMap(picture => (picture?.url ? [String(picture.url)] : [])) : []

/**
 * Builds the whole record first and checks it afterwards, so the checks see trimmed and converted
 * values. It stores nothing: a refusal leaves the list as it was, and the publish call pushes the
 * result.
 */
function readGoods(platform: Platform, { input, user }: UserCall): SaleGoods {
  const [price, express] = [input.text('price'), input.text('express_price')]
  const thumbs = readPictures(input.fields.thumb)
  const goods: SaleGoods = {
    id: platform.nextId(),
    uid: user.uid,
    title: input.text('title').trim(),
    price: toCents(Number(price)),
    express: toCents(Number(express)),
    category: input.number('cid'),
    thumb: thumbs[0] ?? '',
    album: readPictures(input.fields.album),
    description: input.text('description'),
    address: input.text('address'),
    at: platform.clock.now(),
  }
  if (!goods.title) throw new Refusal('请输入商品名称')
  // The negated comparison also refuses NaN, which Number gives for text such as 'abc' and for
  // which every comparison is false. The postage check works the same way but lets 0 through, and
  // an empty text counts as 0 in Number.
  if (!(goods.price > 0)) throw new Refusal('请输入正确的商品价格')
  if (!(goods.express >= 0)) throw new Refusal('请输入正确的快递费')
  if (!goods.address) throw new Refusal('请选择发货地')
  // The category must be one of the known ids, since the list filters by it and asks categoryTitle
  // for its title.
  if (!categories.some(({ id }) => id === goods.category)) throw new Refusal('请选择商品分类')
  if (!goods.thumb) throw new Refusal('请上传商品缩略图')
  return goods
}

function goodsCalls({ open, get, post }: Api, platform: Platform) {
  open.get<typeof client.getMarkeCateApi>('api/user.hand2market.Category/list', ({ origin }) =>
    categories.map(row => ({ ...row, cover: origin + row.cover })),
  )
  open.get<typeof client.getMarkeGoodsListApi>('api/user.hand2market.index/list', ({ input, origin }) => {
    // Pages count from zero: index 2 with size 10 gives the slice from 20 up to, but not
    // including, 30.
    const [cid, page, size] = [input.number('cid'), input.number('pageIndex'), input.number('pageSize', 10)]
    // A category of 0 means no filter. Sorting works on a copy, so the shared list keeps its
    // order; filtering comes before slicing, so a page is cut from matching goods only.
    const list = saleGoods(platform)
      .filter(goods => statusOf(goods, platform) === ON_SALE && (!cid || goods.category === cid))
      .toSorted((a, b) => b.at - a.at)
      .slice(page * size, (page + 1) * size)
      .map(({ id, thumb, title, price, category }) => ({
        id,
        thumb: pictureAddress(origin, thumb),
        title,
        price: toRinggit(price),
        category: { title: categoryTitle(category) },
      }))
    return { list }
  })
  open.get<typeof client.getMarkeGoodsInfoApi>('api/user.hand2market.index/detail', ({ input, origin }) => {
    // The seller's details from memberOf are spread last into the answer, so a field there with
    // the same name as one above would replace it.
    const { uid, title, price, album, description } = findGoods(platform, input.number('id'))
    return {
      data: {
        title,
        price: toRinggit(price),
        album: album.map(picture => pictureAddress(origin, picture)),
        description,
        ...memberOf(platform, uid, origin),
      },
    }
  })

  post<typeof client.postMarkeGoodsApi>('api/user.hand2market.index/publish', call => {
    const goods = readGoods(platform, call)
    saleGoods(platform).push(goods)
    return { data: goods.id }
  })
  get<typeof client.postMarkeMyGoodsApi>(
    'api/user.hand2market.index/mySellItem',
    ({ input, user, origin }) => {
      // The app's 100 is translated to ON_SALE and any other number is compared as it is, so a
      // status that no goods have gives an empty list.
      const wanted = input.number('status')
      return saleGoods(platform)
        .filter(({ uid }) => uid === user.uid)
        .filter(goods => statusOf(goods, platform) === (wanted === ALL_ON_SALE ? ON_SALE : wanted))
        .toSorted((a, b) => b.at - a.at)
        .map(goods => {
          const status = statusOf(goods, platform)
          return {
            id: goods.id,
            thumb: pictureAddress(origin, goods.thumb),
            title: goods.title,
            price: toRinggit(goods.price),
            createtime_text: platform.clock.text(goods.at),
            status,
            status_text: STATUS_TEXTS[status] ?? '',
          }
        })
    },
  )
  post('api/user.hand2market.index/modify', ({ input, user }) => {
    const goods = findGoods(platform, input.number('id'))
    // Goods of another user are refused in words that speak of missing or deleted goods, which
    // does not tell the caller that they belong to someone else.
    if (goods.uid !== user.uid) throw new Refusal('商品不存在或已删除')
    // A sale is final: sold goods can't be put up again, taken down or deleted by their seller.
    if (goods.ended === SOLD) throw new Refusal('商品已售出')
    const change = input.text('type')
    // Taking goods down or deleting them first closes the bills still waiting for them. Paying
    // such a bill would make onPaid in sell look the goods up again, so it must not stay payable
    // after the removal. Putting goods up closes nothing, and bills closed earlier stay closed, so
    // those buyers have to order again.
    if (change !== 'up') closeUnpaid(platform, goods.id)
    if (change === 'delete') remove(saleGoods(platform), row => row === goods)
    else if (change === 'down') goods.ended = OFF_SHELF
    else if (change === 'up') goods.ended = undefined
    else throw new Refusal('操作失败')
  })
}

function orderCalls({ get, post }: Api, platform: Platform) {
  get<typeof client.getMarkePreGoodsApi>('api/user.hand2market.Order/OrderCal', ({ input, origin }) => {
    // The total is added up in cents and converted once, which keeps fractions out of the sum:
    // 13850 + 1000 is 14850, shown as 148.5.
    const goods = findGoods(platform, input.number('id'))
    return {
      order: {
        goods: orderedGoods(goods, origin),
        goods_price: toRinggit(goods.price),
        express_price: toRinggit(goods.express),
        order_price: toRinggit(goods.price + goods.express),
      },
    }
  })
  post<typeof client.postMarkeCreateOrderApi>('api/user.hand2market.order/createOrder', ({ input, user }) => {
    const goods = findGoods(platform, input.number('good_id'))
    // The address must belong to the caller. Someone else's id finds nothing and is refused like a
    // missing choice.
    const address = addresses(platform).find(
      row => row.uid === user.uid && row.id === input.number('address_id'),
    )
    if (!address) throw new Refusal('请选择地址')
    if (goods.uid === user.uid) throw new Refusal('不能购买自己发布的商品')
    // This is the only check of the status before a sale, as sell makes none. Ordering does not
    // reserve the goods, so several buyers can hold unpaid orders for them until one pays.
    if (statusOf(goods, platform) !== ON_SALE) throw new Refusal('商品已售出或已下架')
    return { order_id: sell(platform, goods, address).bill.id }
  })
  get<typeof client.getMarkeGoodsDetailApi>('api/user.hand2market.order/orderDetail', call => ({
    order: orderRecord(findSale(platform, call), platform, call.origin),
  }))
  // The status is worked out inside orderRecord, so the filter has to follow it. It also runs
  // before the paging, which therefore counts only orders of the wanted status.
  get<typeof client.getMarkeGoodsListlApi>('api/user.hand2market.order/getOrderList', call => ({
    list: call.input.page(
      salesOf(platform, call)
        .map(sale => orderRecord(sale, platform, call.origin))
        .filter(({ status }) => status === call.input.number('status')),
    ),
  }))
  post<typeof client.postMarketGoodSendOutApi>('api/user.hand2market.order/OrderFaHuo', call => {
    ship(platform, call)
    return { msg: '发货成功' }
  })
  post<typeof client.postMarketGoodFinishApi>('api/user.hand2market.order/OrderFinish', call => {
    receive(platform, call)
    return { msg: '收货成功' }
  })
}

/** Second-hand goods that users sell to one another. */
export const marketArea: Area = {
  calls(api, platform) {
    goodsCalls(api, platform)
    orderCalls(api, platform)
  },
  seed: seedMarket,
}
