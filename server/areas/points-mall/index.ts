import type * as client from '@/api/creditshop'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { sum, toRinggit } from '../../kit/money'
import { bannerPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { redPackets } from '../benefits/benefits'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { findOrder, type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { CATEGORIES, LIMIT, MALL_GOODS, type MallGoods, PACKETS } from './goods'
import { dayOf, LADDER, signIns, signInToday, streakOf } from './sign-in'

const DAY = 86_400_000

interface Exchange extends LineOrder {
  goods: MallGoods
  state: { status: number; text: string }
}
const exchanges = owned((): Exchange[] => [])

const WAITING = { status: 1, text: '待取货' }

const orderRecord = (platform: Platform, order: Exchange, origin: string): client.PointsOrder => ({
  id: order.bill.id,
  order_sn: order.bill.sn,
  is_pay: order.bill.paid ? 1 : 0,
  status: order.bill.paid ? order.state.status : 0,
  status_cn: order.bill.paid ? order.state.text : '待支付',
  good_thumb: origin + order.goods.picture,
  goods_name: order.bill.title,
  use_credit1: order.goods.points,
  use_credit2: toRinggit(order.bill.fee),
  addtime_cn: platform.clock.text(order.bill.openedAt),
})

const goodsRecord = (goods: MallGoods, origin: string): client.PointsGoods => ({
  id: goods.id,
  title: goods.title,
  thumb: origin + goods.picture,
  description: `<p>${goods.note}</p>`,
  use_credit1: goods.points,
  use_credit2: toRinggit(goods.fee),
  options: goods.specs,
})

const find = ({ input }: { input: UserCall['input'] }) => {
  const goods = MALL_GOODS.find(({ id }) => id === input.number('goods_id'))
  if (!goods) throw new Refusal('商品不存在或已下架')
  return goods
}

/** What the user has exchanged and not let lapse */
const standing = (platform: Platform, user: User) =>
  exchanges(platform).filter(
    ({ uid, bill }) => uid === user.uid && (bill.paid || (bill.deadline ?? 0) > platform.clock.now()),
  )

function refusalOf(platform: Platform, user: User, goods: MallGoods) {
  const mine = standing(platform, user)
  if (mine.filter(order => order.goods.id === goods.id).length >= LIMIT)
    return `每个ID限定${LIMIT}张，您已兑换完`
  // Points of an order that is still to be paid are spoken for.
  const reserved = sum(mine.flatMap(({ bill, goods: { points } }) => (bill.paid ? [] : points)))
  return goods.points > user.points - reserved ? '积分不足' : ''
}

function exchange(platform: Platform, { user, ...call }: UserCall) {
  const { clock } = platform
  const goods = find(call)
  const spec = call.input.number('options_index', -1)
  if (goods.specs ? !goods.specs[spec] : spec !== -1) throw new Refusal('请选择规格')
  const refusal = refusalOf(platform, user, goods)
  if (refusal) throw new Refusal(refusal)

  const hand = () => {
    user.points -= goods.points
    if (!goods.packet) return
    const { discount, condition } = goods.packet
    redPackets(platform).push({
      ...{ id: platform.nextId(), uid: user.uid, sid: 0, title: '积分兑换红包', discount, condition },
      endsAt: clock.now() + 30 * DAY,
    })
  }
  const bill = openBill(platform, {
    type: 'creditshop',
    uid: user.uid,
    title: [goods.title, goods.specs?.[spec]].filter(Boolean).join(' '),
    fee: goods.fee,
    deadline: clock.now() + PAYMENT_TIME,
    onPaid: hand,
  })
  const state = goods.packet ? { status: 2, text: '已完成' } : WAITING
  exchanges(platform).push({ uid: user.uid, bill, goods, state })
  if (goods.fee) return { data: { order_id: bill.id } }
  bill.paid = { at: clock.now(), method: 'points' }
  hand()
  return { msg: '兑换成功' }
}

function calls({ get, post, open }: Api, platform: Platform) {
  const MALL = 'api/user.creditshop.creditshop'
  const ORDERS = 'api/user.creditshop.CreditshopOrder'

  get<typeof client.getUserIntegral>(`${MALL}/getUserCreditShop`, ({ user, origin }) => {
    const { days, isDone, credit } = streakOf(platform, user)
    return {
      credit1: user.points.toFixed(2),
      today_credit1: credit,
      continuous_sign: days,
      is_sign: isDone ? 0 : 1,
      signs: LADDER,
      redpackets: PACKETS.map(goods => ({
        ...goodsRecord(goods, origin),
        redpacket: { discount: toRinggit(goods.packet?.discount ?? 0) },
        category_id: goods.cid,
      })),
      slides: [
        { thumb: origin + bannerPath('lucky-draw'), wxapp_link: '/draw-page/index?id=1' },
        {
          thumb: origin + bannerPath('stamps'),
          wxapp_link: '/plugin-page/collectionSeal/collectionSeal?id=1',
        },
      ],
      categorys: CATEGORIES,
    }
  })
  post<typeof client.signInApi>(`${MALL}/CreditShopSign`, ({ user }) => ({
    msg: `签到成功，积分+${signInToday(platform, user)}`,
  }))
  open.get<typeof client.getClass>(`${MALL}/getGoodsByCid`, ({ input, origin }) => {
    const cid = input.number('cid')
    return input
      .page(MALL_GOODS.filter(goods => !cid || goods.cid === cid))
      .map(goods => goodsRecord(goods, origin))
  })
  open.get<typeof client.getCommodityDetail>(`${MALL}/getGoodsDetail`, call => {
    const goods = find(call)
    const record = goodsRecord(goods, call.origin)
    return {
      ...record,
      sale: exchanges(platform).filter(order => order.goods.id === goods.id).length + (goods.id % 17) * 9,
      old_price: toRinggit(goods.worth),
      chance: LIMIT,
      purchase_notes: goods.packet ? '' : '<p>兑换后七天内凭订单到 Velnora 服务点领取，积分不退还。</p>',
      description: `${record.description}<img width="1200" src="${record.thumb}">`,
    }
  })
  post<typeof client.postEexchange>('api/user.creditshop.creditshop_order/creditExchange', call =>
    exchange(platform, call),
  )
  get<typeof client.getCreditshopOrderList>(`${ORDERS}/getOrderList`, call =>
    call.input
      .page(ordersOf(exchanges(platform), call))
      .map(order => orderRecord(platform, order, call.origin)),
  )
  get<typeof client.getCreditshopOrderDetail>(`${ORDERS}/getOrderDetail`, call => ({
    ...orderRecord(platform, findOrder(exchanges(platform), call), call.origin),
    username: call.user.nickname,
    mobile: call.user.mobile,
  }))
}

function seed(platform: Platform) {
  const { uid } = TEST_USER.user
  signIns(platform).push({ uid, date: dayOf(platform, 1), streak: 3 })
  const add = (id: number, goodsId: number, daysAgo: number, state?: Exchange['state']) => {
    const goods = MALL_GOODS.find(row => row.id === goodsId)
    if (!goods) throw new Error(`no goods ${goodsId}`)
    const { title, fee } = goods
    const order = pastOrder(platform, { id, type: 'creditshop', title, fee, daysAgo, unpaid: !state })
    exchanges(platform).push({ ...order, goods, state: state ?? WAITING })
  }
  add(551, 711, 52, { status: 2, text: '已完成' })
  add(552, 712, 8, WAITING)
  add(553, 713, 0.3)
}

/** Points for signing in every day, and what they buy. */
export const pointsMallArea: Area = { calls, seed }
