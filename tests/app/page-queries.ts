/** Calls the platform as the user; the answer is what stands at the mark's brackets. */
export type Ask = (call: string, mark: RegExp, body?: object) => Promise<string>
/**
 * The parameters a page is opened with, as flat pairs of a name and a string or number. Nested
 * data does not fit this type, so pages that take a whole object get it as one JSON string, as
 * 'carRental/list' does with { data: json(RENTAL) }. Names differ in case and spelling from page
 * to page and are passed on as they stand.
 */
type Query = Record<string, string | number>
/**
 * A query that can only be made once the platform has answered, for instance because an order
 * number is not known beforehand. Nothing is asked when this module loads: orderOf, withPicture
 * and withCart only build such functions, and the calls go out when one is run. Whoever reads
 * PAGE_QUERIES therefore has to tell a function from a plain object, call it with an Ask and await
 * the result. No answer is kept, so running the same function twice asks twice.
 */
type LateQuery = (ask: Ask) => Promise<Query>

/**
 * Turns a nested value into the single string that Query allows. Keys become strings on the way: {
 * 1: { id: 1, title: '马来西亚' } } turns into {"1":{"id":1,"title":"马来西亚"}}, and the page has to
 * parse it back.
 */
const json = (value: unknown) => JSON.stringify(value)

/**
 * Gives the day that many days from now as YYYY-MM-DD, by adding days of 86,400,000 ms and keeping
 * the first ten characters of the ISO string. Month ends take care of themselves: on the 30th of a
 * month with 30 days, inDays(3) gives the 3rd. The day is the one in UTC, whatever the time zone
 * of the machine. The constants and tables below call it while the module loads, so their dates
 * stay fixed for as long as the process runs.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10)

/**
 * One place shared by both trips below. RENTAL takes its address and coordinates from here, but
 * TRANSFER takes only the address and repeats 2.7456 and 101.7099 under field names of its own, so
 * a change of the coordinates has to be made in both places.
 */
const AIRPORT = { address: '吉隆坡国际机场', lat: 2.7456, lng: 101.7099 }
/**
 * A rental from day 5 to day 8, both at 10:00. The 3天 in show_time is written by hand to match 8 -
 * 5 = 3 and has to follow when either date moves. Both dates lie within the range from day 1 to
 * day 180 that 'carRental/chooseDate' is opened with. The object travels as JSON under data:
 * 'carRental/list' gets it as it is, and 'carRental/pay' gets a copy with pid and id set to 101.
 * Only the return place carries an address_name inside, besides the one at the top level.
 */
const RENTAL = {
  pick_city: '吉隆坡',
  pick_time: `${inDays(5)} 10:00`,
  return_time: `${inDays(8)} 10:00`,
  is_to_door: 2,
  show_time: '3天',
  address_name: AIRPORT.address,
  switchValue: false,
  pick: AIRPORT,
  return: { ...AIRPORT, address_name: AIRPORT.address },
}
/**
 * A transfer five days ahead, passed as JSON under data to both 'airportPickup/chooseCard' and
 * 'airportPickup/riderInfo', so a change here reaches both pages. It holds two pairs of
 * coordinates: longitude and latitude are the same point that 'system-page/add-address/google' is
 * opened with, while the other pair is the airport's. The field names are uneven, as in
 * airportLatitude next to airportlongitude, and JSON keeps them letter for letter. As it is
 * exported, other modules can use the plain object without parsing anything.
 */
export const TRANSFER = {
  order_type: 1,
  flight_id: 1,
  date: inDays(5),
  time: '12:00',
  adults: 4,
  child: '',
  user_address_id: 1,
  longitude: 101.7137,
  latitude: 3.1478,
  airportLatitude: 2.7456,
  airportlongitude: 101.7099,
  arriveAirport: AIRPORT.address,
  arriveAddress: '双子星公寓',
}

/** For numbers that carry the date of the order */
const orderOf =
  (call: string, name = 'order_sn', mark = /"order_sn":"(\d+)"/): LateQuery =>
  async ask => ({ [name]: await ask(call, mark) })

/**
 * Goes out as receive_id when the voucher is claimed. It is not the id the voucher pages are
 * opened with; that one comes from the coupon_id in the answer.
 */
const FREE_VOUCHER = 360006
/**
 * Claims a voucher and opens the page with the one just received. Two pages use this, couponQrCode
 * and coupon, and each run sends a claim of its own. The mark expects bare digits after
 * "coupon_id":, unlike the default mark of orderOf, which expects them in quotes. An answer
 * holding "coupon_id":88 gives { id: '88' }, a string, since the digits are cut out of the text of
 * the answer.
 */
const voucher: LateQuery = async ask => ({
  id: await ask('POST api/user.tuangouquan.index/receive', /"coupon_id":(\d+)/, { receive_id: FREE_VOUCHER }),
})

/**
 * Adds a picture that the platform itself serves to a query, taken from a product_img in the
 * user's list of guide orders. That list therefore needs an order with a picture; the mark asks
 * for at least one character, so an empty product_img does not match. The picture is set after the
 * spread and wins over an entry of the same name. withPicture({ title: 'TNG支付' }, 'url') gives the
 * title plus the picture under url, and withPicture() gives the picture alone under img.
 */
const withPicture =
  (query: Query = {}, name = 'img'): LateQuery =>
  async ask => ({
    ...query,
    [name]: await ask('POST api/user.order.localGuide/list', /"product_img":"([^"]+)"/),
  })

/**
 * The state two locker pages, successOpenDoor and payOrder, are opened with, as JSON under item.
 * Several values stand here twice and have to stay equal: lock_id 17 at the top and in cabInfo,
 * and 1.2 as price and as total_fee. The other pages of take-outCabinets-page that take a lock_id
 * are opened with 17 as well. The code 6789 and the price 1.2 are also what MAIN_CALLS looks for
 * on the pickup and deposits pages.
 */
const DEPOSIT = {
  lock_id: 17,
  cabInfo: { id: 1, lock_id: 17, channel: 1, name: 1 },
  address: '双子星公寓',
  code: '6789',
  price: 1.2,
  orderInfo: { id: 1, total_fee: 1.2 },
}

/** The checkouts need something in the cart. */
const withCart =
  (query: Query): LateQuery =>
  async ask => {
    // One piece of a single product from store 10. The store has to be the one the checkout is
    // opened for: both pages that use withCart name it, as sid: 10 and as sids: '10'. A page for
    // another store would need a line of its own.
    const line = { sid: 10, goods_id: 100003, sign: '+', num: 1 }
    // Only the effect of this call matters, so the number found by the mark is dropped; the mark
    // is there because Ask requires one. The await keeps the order: the query is handed out only
    // after the platform has answered, so the checkout is not opened before the line is in the
    // cart. The line is posted again on each run, whatever the cart already holds.
    await ask('POST api/user.store.goods/cart', /"num":(\d+)/, line)
    // The query comes back unchanged. The cart lives on the platform, and the page gets nothing
    // about it beyond the store's number.
    return query
  }

/** What the app hands over when it opens a page; the other pages open without anything. */
export const PAGE_QUERIES: Record<string, Query | LateQuery> = {
  'activity/pages/awardget': { id: 1, parent_uid: 1000086 },
  'diy-page/index': { id: 2 },
  'pages/home/category': { cid: 12 },
  'plugin/pages/paotui/diy': { id: 1 },

  'reservation-page/reservation/index': { id: 10 },
  'reservation-page/reservation/details': { id: 703 },
  'reservation-page/reservation/moveconfir': {
    appointment_goods_id: 10,
    clerk_id: 10,
    start: `${inDays(3)} 10:00`,
    end: `${inDays(3)} 11:30`,
  },
  'reservation-page/reservation/movetime': { appointment_goods_id: 10, clerk_id: 10 },
  'reservation-page/reservation/result': { id: 703 },
  'reservation-page/reservation/selectlist': { appointment_goods_id: 10 },
  'reservation-page/reservation/servicelist': {
    appointment_goods_id: 10,
    appointment_title: '剪发',
    appointment_duration: 60,
  },

  'supermall-page/brand/brandProducts': { id: 1 },
  'supermall-page/order-detail/index': { id: 711 },
  'supermall-page/orderDetail/orderDetail': { id: 553 },

  'system-page/agreement/index': { name: 'member:privacy_policy' },
  'system-page/add-address/google': { lat: 3.1478, lng: 101.7137 },
  'system-page/help-center/detail': { id: 1 },
  'system-page/notice/detail': { id: 1 },
  'system-page/noticeBg/index': withPicture({ title: '公告' }),
  'system-page/webview/webview': withPicture({ title: 'TNG支付' }, 'url'),

  'store-page/goodsDetail/index': { sid: 5, id: 50011 },
  'store-page/tuangouquan/couponCenter/details': { id: 360003 },
  'store-page/tuangouquan/couponCenter/couponQrCode': voucher,
  'store-page/tuangouquan/coupon': voucher,
  'store-page/tuangouquan/detail': { sid: 36, id: 360003 },
  'store-page/search-store-list/index': { keyword: '咖啡' },
  'store-page/product-showcase/template-1': { sid: 1 },
  'store-page/template-skyline/template-skyline': { sid: 1 },
  'store-page/store-list/index': { cid: 1 },
  'store-page/tangshi/index': { sid: 5, table_id: 3 },
  'store-page/groupBuyingFood/groupBuyingFood': { sid: 42, store_type: 2 },
  'store-page/store-index/store-index': { sid: 1 },
  'store-page/booking/booking': { sid: 1 },

  'order-page/submit-order/index': withCart({ sid: 10 }),
  'order-page/submit-tangshi-order/index': { sid: 5, table_id: 3, personNum: 2 },
  'order-page/one-touch-submit-order/index': withCart({ sids: '10' }),
  'order-page/takeout-order-detail/index': { id: 113 },
  'order-page/takeout-order-detail/record': { order_id: 113, type: 'delivery' },
  'order-page/takeout-order-refund/index': { id: 113 },
  'order-page/appraise-order/index': { id: 113 },
  'order-page/appraise-order/errander-order-appeal': { id: 403 },
  'order-page/errander-order-detail/index': { id: 406 },
  'order-page/express-order-detail/index': { id: 507 },
  'order-page/express-order-detail/wuliu': { id: 507 },
  'order-page/paybill-order-detail/index': { id: 453 },
  'order-page/household-order-detail/index': orderOf('POST api/user.order.household/list'),
  'order-page/washpet-order-detail/index': orderOf('POST api/user.order.washPet/list'),
  'order-page/visa-order-detail/index': orderOf('POST api/user.visa.order/list'),
  'order-page/airportTransfer-order-detail/index': orderOf('POST api/user.airportTransfer.order/list'),
  'order-page/logistics-order-detail/index': orderOf('POST api/user.logistics.order/list'),
  'order-page/write-off/store': { code_string: '1', write_off_type: 1 },

  'draw-page/index': { uid: 1000086, id: 1 },
  'plugin-page/errander/index': { pageId: 1 },
  'plugin-page/errander/index3': { pageId: 3 },
  'plugin-page/take-express/index': { pageId: 6 },
  'plugin-page/express-delivery/express-delivery': { pageId: 5 },
  'plugin-page/sharepacket/index': { id: 1, parent_uid: 1000086 },
  'plugin-page/sharepacket/marge': { id: 1 },
  'plugin-page/school-news/news-info': { id: 1 },
  'plugin-page/recycling/recyclingDetail': { id: 307 },
  'plugin-page/collectionSeal/collectionSeal': { id: 1 },
  'plugin-page/equityCard/index': { sid: 1 },
  'plugin-page/paybill/index': { sid: 3 },
  'plugin-page/paybill/index2': { sid: 3 },
  'plugin-page/invoice/invoice': { order_ids: '103', price: '20.00', order_type: 1 },
  'plugin-page/invoice/invoice_details': { id: 512 },

  'circle-page/circle/index': { type: 1, title: '美食', num: 3, img: '' },
  'circle-page/create/index': { id: 1, title: '提交动态内容' },
  'circle-page/detail/index': { id: 1 },
  'circle-page/blogger/index': { id: 1000086 },
  'circle-page/news/index': { uid: 1000086 },
  'circle-page/today-up/today-up': { id: 1 },
  'circle-page/search-detail/search-detail': { id: 1 },

  'market-page/product/list': { cid: 1 },
  'market-page/product/detail': { id: 3101 },
  'market-page/suborder/sub-order': { goodsid: 3101 },
  'market-page/orderdetail/order-detail': { id: 3205 },

  'SP/detail': { id: 1 },
  'SP/pay': {
    id: 1,
    product_name: '旅游签证',
    product_desc: '材料线上提交',
    sale_price: 100,
    product_img: '',
    root_visa_type: 1,
  },
  'SP/informationWP': orderOf('POST api/user.visa.order/list', 'sn'),

  'prepaidRecharge/order/detail': orderOf('POST api/user.order.phoneRecharge/list'),
  'tngRecharge/order/detail': orderOf(
    'POST api/user.order.phoneRecharge/list',
    'order_sn',
    /"order_sn":"(\d+)"[^{}]*"phone_recharge_tng"/,
  ),
  'tngRecharge/notice': withPicture({ title: '充值流程' }),
  'SIM/detail': { id: 1 },
  'SIM/pay': {
    data: json({
      pid: 1,
      package_id: 1,
      region: '',
      card_type: 1,
      product_name: '流量卡',
      cardName: 'eSIM',
      price: 9.9,
      currency: 'RM',
    }),
  },
  'SIM/order/detail': orderOf('POST api/user.order.phoneRecharge.sim/list'),
  'SIM/country': { list: json({ 1: { id: 1, title: '马来西亚' } }) },

  'carRental/chooseDate': { minDate: inDays(1), maxDate: inDays(180) },
  'carRental/list': { data: json(RENTAL) },
  'carRental/pay': { data: json({ ...RENTAL, pid: 101, id: 101 }) },
  'carRental/order/detail': orderOf('POST api/user.order.carRental/list'),
  'airportPickup/chooseFlight': { type: 1 },
  'airportPickup/chooseCard': { data: json(TRANSFER) },

  'guide/detail': { id: 1 },
  'guide/pay': {
    data: json({
      pid: 1,
      package_id: 1,
      product_name: '马六甲古城一日',
      cardName: '八小时',
      price: 520,
      currency: 'RM',
      day: inDays(5),
      start: '09:00',
      end: '13:00',
    }),
  },
  'guide/order/index': orderOf('POST api/user.order.localGuide/list'),
  'housewifery/pay': {
    data: json({
      id: 1,
      product_name: '日常保洁',
      sale_price: { value: 80, unit: 'RM' },
      tax: { value: 4.8, unit: 'RM' },
    }),
  },
  'housewifery/evaluate': orderOf('POST api/user.order.household/list'),
  'cat/detail': { id: 1 },
  'cat/pay': { data: json({ id: 1, product_name: '短毛猫上门洗护', sale_price: { value: 88, unit: 'RM' } }) },

  'physicalDistribution/stored/pack': { tracking_no_list: '1' },
  'physicalDistribution/estimateFreight/estimateFreight': {
    list: json([{ id: 1, name: '空运', price: '60' }]),
    weight: 1,
  },
  'physicalDistribution/estimateFreight/info': { id: 1, weight: 1, price: 10 },
  'physicalDistribution/recruitment/detail': { order_sn: 'VN10883MY' },

  'tour-page/detail/index': { store_id: 1 },
  'tour-page/calendar/index': { id: 11 },
  'tour-page/order/creatOrder': { id: 11, room_id: 111, store_id: 1 },
  'tour-page/order/orderDetail': { id: 972 },
  'ticket-page/ticket/detail': { goods_id: 1 },
  'ticket-page/ticket/order': { order_id: 963 },
  'tray-page/order/orderOverDetail': { id: 618 },
  'tray-page/order/orderRefund': { order_id: 618 },
  'jielong-page/index/index': { jielong_id: 1 },

  'cinema-page/film': { type: 1, cityId: 601 },
  'cinema-page/filmInfo': { filmId: 1 },
  'cinema-page/cinemaInfo': { filmId: 1, cinemaId: 71, cityId: 601, standardId: 9071 },
  'cinema-page/selectSeat': {
    showId: `71-1-${inDays(2).replaceAll('-', '')}-1`,
    cinemaId: 71,
    name: '双峰塔店',
  },
  'cinema-page/orderInfo': { outId: 903 },
  'airportPickup/riderInfo': { data: json(TRANSFER) },
  'store-page/application-vip/application-vip': { sid: 1 },
  'take-outCabinets-page/take-out-cabinets/take-out-cabinets': { lock_id: 17 },
  'take-outCabinets-page/deposits/deposits': { lock_id: 17 },
  'take-outCabinets-page/pickup/pickup': { lock_id: 17 },
  'take-outCabinets-page/locker-records/locker-records': { lock_id: 17 },
  'ticket-page/ticket/priviewOrder': {
    cart_list: json([{ goods_id: 1, num: 1, attr: [{ attr_group_id: 1, attr_id: 1 }] }]),
    type: 0,
    start_time: inDays(0),
    end_time: inDays(0),
  },
  'airportPickup/WeChat': withPicture(),
  'system-page/WeChat/index': withPicture({ title: '客服' }),
  'system-page/balance-list/agency_balance_detail_list': { agentid: 1 },
  'take-outCabinets-page/successOpenDoor/successOpenDoor': { item: json(DEPOSIT) },
  'take-outCabinets-page/payOrder/payOrder': { item: json(DEPOSIT) },
  'take-outCabinets-page/cabinetStatus/cabinetStatus': { statu: 1, channel: 1, lock_id: 17 },
}

/** Pages that ask for several things: the call that brings the main one, what it shows, the button that leads on. */
export const MAIN_CALLS: Record<string, [call: RegExp, thing: string, button: string | RegExp]> = {
  'pages/index/pages/home': [
    /getDefaultDiypage|Home.storeList/,
    '招牌：黑糖珍珠鲜奶',
    '茶里茶气（柏威年店）',
  ],
  'pages/home/category': [/Home.storeList/, '招牌：椰浆饭配炸鸡腿', '大树下椰浆饭'],
  'pages/mine/mine': [/mine.index/, '1280.00', '联系客服'],
  'activity/pages/awardget': [/award.index.index/, '好友', '立即分享赚红包'],
  'diy-page/index': [/getDiypage/, '一个厨房，八道招牌', '点餐'],

  'user-info-page/user-info/index': [/mine.index/, '陈小满', '登录密码'],
  'supermall-page/supermall-home/index': [/getGoodsByCid/, '手冲咖啡壶', '购买'],
  'supermall-page/brand/brandProducts': [/getBrandProducts/, '岚山时计', '价格'],
  'system-page/balance-recharge/index': [/isOpen|RechargeOrderCreate.index/, '赠送60元', '确认充值'],
  'system-page/balance-recharge/refund': [/getCanRefundNum/, '', '确认退款'],
  'system-page/balance-list/agency_list': [/user_balance_by_store.index/, '南洋小厨', '余额明细'],
  'system-page/choose-address/index': [/address.list/, '双子星公寓', '新增地址'],
  'system-page/help-center/index': [/help.index/, '订单多久能送到', '发票怎么开'],

  'store-page/goodsDetail/index': [/goods.detail/, '坦都里烤鸡腿', '加入购物车'],
  'store-page/search-store-list/index': [/Home.storeList/, '招牌：单品手冲', '咖啡研究所'],
  'store-page/god-price-list/index': [/bargain.goods.index/, '怡保芽菜滑鸡', '马上抢'],
  'store-page/store-list/index': [/Home.storeList/, '招牌：双层牛肉芝士套餐', '大师傅西餐厅'],
  'store-page/store-index/store-index': [/memberStoreInfo/, '南洋小厨', '外卖点餐'],
  'store-page/product-showcase/template-1': [/goods.goods/, '小炒热菜', '选规格'],
  'store-page/template-skyline/template-skyline': [/goods.goods/, '小炒热菜', '选规格'],
  'store-page/tangshi/index': [/store.store.index|table.goods/, '扁担饭', '开始点餐'],
  'store-page/linkage/linkpage': [/getCity|getOrderDinnerStoreList/, '金堡汉堡（时代广场店）', '导航'],
  'store-page/category/category': [/plugin_/, '海南白切鸡饭', '选规格'],

  'order-page/submit-order/index': [/orderCreate.index/, '气泡水', '提交订单'],
  'order-page/one-touch-submit-order/index': [/oneTouchIndex/, '气泡水', '提交订单'],
  'order-page/submit-tangshi-order/index': [/table.create/, '哈密嘛嘛档', '继续点餐'],
  'order-page/takeout-order-detail/index': [/order.order.detail/, '招牌叉烧云吞面', '退款'],
  'order-page/takeout-order-refund/index': [/order.order.detail/, '招牌叉烧云吞面', '申请退款'],
  'order-page/errander-order-detail/index': [/errander.detail/, '热拿铁两杯', '立即支付'],
  'order-page/write-off/store': [/Home.storeList/, '大师傅西餐厅', '导航'],

  'plugin-page/ticket/index': [/coupon.list/, '满20元可用', '立即领券'],
  'plugin-page/school-news/index': [/newslist/, '三十二个摊位', '校园美食节'],
  'plugin-page/take-express/index': [/getErranderPageParams/, '代取快递', '立即下单'],
  'plugin-page/express-delivery/express-delivery': [/getErranderPageParams/, '寄快递', '立即下单'],

  'circle-page/circle/index': [/blog.circle.index|BlogTie.list/, '路线：Bukit Tabur', '已关注'],
  'circle-page/home/index': [/blog.circle.index|BlogTie.list/, '榴莲季还剩两周', '发布动态'],
  'circle-page/news/index': [/BlogMessage.Message/, '最喜欢他们家的燕麦拿铁', '浏览'],
  'circle-page/blogger/index': [/bloger_detail/, '陈小满', '关注'],
  'circle-page/detail/index': [/BlogTie.detail/, '蒂蒂旺沙湖滨公园', '发送'],
  'market-page/home/index': [/hand2market.index.list/, '碳素羽毛球拍', '发布宝贝'],

  'carRental/list': [/carRental.list/, '日均RM98', '宝腾 Saga'],
  'SIM/detail': [/sim.detail/, '', '立即购买'],
  'physicalDistribution/address': [/getWarehouseAddress/, '振兴路 68 号', '一键复制'],
  'physicalDistribution/order/index': [/logistics.order.list/, '空运普货专线', '复制'],
  'ticket-page/ticket/index': [/ticket.goods.list/, '随时入园', '吉隆坡塔观景台'],
  'spread-page/spread/index': [/spread.index.index/, '1094.00', '设置账户'],
  'jielong-page/index/index': [/activity.detail/, '零食柴米一起囤', '参与下单'],
  'take-outCabinets-page/pickup/pickup': [/myWaitTakeoutOrder/, '6789', '取该订单'],
  'take-outCabinets-page/deposits/deposits': [/getPrice/, '1.2元/单', '开大柜'],
  'cinema-page/index': [/getMovieOnInfoList/, '林晓岚', '山那边的海'],
  'cinema-page/film': [/getCinemaList/, '武吉免登路 168 号', '柏威年光影会'],
  'cinema-page/filmInfo': [/getCinemaList/, '武吉免登路 168 号', '柏威年光影会'],
  // Late in the evening all of today's shows are over.
  'cinema-page/cinemaInfo': [/getSchedule.cinemaId/, '10:35', /购票|停售/],
  'cinema-page/selectSeat': [/getSeats/, '银幕', '确认座位'],
  'cinema-page/cityList': [/getCity/, '八打灵再也', '槟城'],
}
