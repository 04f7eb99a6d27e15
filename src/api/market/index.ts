/*
 * Lets users trade second-hand goods, with calls for both sides. A seller publishes goods, takes
 * them down or puts them up again, and ships what was ordered. A buyer browses, sees the
 * calculated price, orders with an address and finally closes the order. Order status climbs from
 * 0 to 3 along that way. Reads are GETs and changes are POSTs, whatever the function names say;
 * publishing and ordering also go through outgoing.
 */
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface MarketCategory {
  id: Id
  title: string
  cover: string
}

/** What every list says of second-hand goods. */
interface GoodsFacts {
  thumb: string
  title: string
  price?: Amount
}

interface MarketGoods extends GoodsFacts {
  id: Id
  category?: { title: string }
}

interface MarketGoodsDetail {
  title: string
  price?: Amount
  album: string[]
  /** The seller's */
  avatar: string
  nickname: string
  description: string
}

export interface OwnMarketGoods extends GoodsFacts {
  id: Id
  createtime_text: string
  status: number
  status_text: string
}

/** `url` is the uploaded file's `uri`. */
interface GoodsPicture {
  url: string
}

/**
 * Pictures go out as objects with a `url`, although the lists return `thumb` as a plain string.
 * Either coordinate may be '' while no position is known.
 */
interface NewMarketGoods {
  title: string
  price: Amount
  express_price: Amount
  cid: Id
  thumb: GoodsPicture[]
  album: GoodsPicture[]
  description: string
  address: string
  province: string
  city: string
  /** Latitude */
  location_x: number | ''
  /** Longitude */
  location_y: number | ''
}

interface OrderedMarketGoods extends GoodsFacts {
  description?: string
  total?: number
  /** Where an order goes to */
  address?: string
}

export interface MarketOrder {
  id: Id
  ordersn: string
  /** 0 unpaid, 1 to be shipped, 2 on its way, 3 completed */
  status: number
  status_text: { text: string }
  /** The buyer's */
  uid: Id
  /**
   * Buyer and seller read the same order; comparing a user's id with these two tells which side
   * that user is on.
   */
  seller_uid: Id
  express_no: string
  goods: OrderedMarketGoods
  express_price?: Amount
  final_fee?: Amount
  mobile: string
  addtime: string
  /** How it was paid */
  from_path: string
}

interface MarketOrderCalc {
  goods: OrderedMarketGoods
  goods_price?: Amount
  express_price?: Amount
  order_price?: Amount
}

interface GoodsQuery {
  /** 0: every category */
  cid: Id
  keyword: string
  /** Counted from 0 */
  pageIndex: number
  /**
   * With a size of 10, `pageIndex` 2 asks for entries 21 to 30.
   */
  pageSize: number
}

// The paths are the server's spelling.
const PATH = 'api/user.hand2market.'

export const getMarkeCateApi = () => request.get<MarketCategory[]>(`${PATH}Category/list`)

export const getMarkeGoodsListApi = (query: GoodsQuery) =>
  request.get<{ list: MarketGoods[] }>(`${PATH}index/list`, query)

export const getMarkeGoodsInfoApi = (goods: { id: Id }) =>
  request.get<{ data: MarketGoodsDetail }>(`${PATH}index/detail`, goods)

/** Without `data` in the answer nothing was published. */
export const postMarkeGoodsApi = (goods: NewMarketGoods) =>
  outgoing(() => request.post<{ data?: unknown }>(`${PATH}index/publish`, goods))

/**
 * All three changes share one path, so `type` alone separates hiding goods from deleting them.
 */
export const postMarkeGoodsStatusApi = (change: { id: Id; type: 'down' | 'up' | 'delete' }) =>
  request.post(`${PATH}index/modify`, change)

/**
 * A read in spite of its name: it gets the user's own goods of one status.
 */
export const postMarkeMyGoodsApi = (query: { status: Id }) =>
  request.get<OwnMarketGoods[]>(`${PATH}index/mySellItem`, query)

export const getMarkePreGoodsApi = (goods: { id: Id }) =>
  request.get<{ order: MarketOrderCalc }>(`${PATH}Order/OrderCal`, goods)

export const postMarkeCreateOrderApi = (order: { good_id: Id; address_id: Id }) =>
  outgoing(() => request.post<{ order_id: Id }>(`${PATH}order/createOrder`, order))

/**
 * `id` is an order's, not that of the goods; getMarkeGoodsInfoApi reads the goods themselves.
 */
export const getMarkeGoodsDetailApi = (order: { id: Id }) =>
  request.get<{ order: MarketOrder }>(`${PATH}order/orderDetail`, order)

/**
 * Pages by `page` and `limit`, where the goods list uses `pageIndex` and `pageSize`; the two
 * queries cannot be swapped.
 */
export const getMarkeGoodsListlApi = (query: { status: Id; page: number; limit: number }) =>
  request.get<{ list: MarketOrder[] }>(`${PATH}order/getOrderList`, query)

/**
 * `msg` is optional here and in postMarketGoodFinishApi, so a caller needs a text of its own to
 * fall back on.
 */
export const postMarketGoodSendOutApi = (parcel: { id: Id; express_no: string }) =>
  request.post<{ msg?: string }>(`${PATH}order/OrderFaHuo`, parcel)

export const postMarketGoodFinishApi = (order: { id: Id }) =>
  request.post<{ msg?: string }>(`${PATH}order/OrderFinish`, order)
