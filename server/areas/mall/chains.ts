/*
 * Holds the fixed group chains and answers the page that shows one. A chain picks goods from a
 * store's shelves, and its hours are worked out from the current day at every call. The list of
 * buyers joins real purchases, read from the mall's orders, with made-up earlier ones. Checkout
 * shares the same table through chainOf and checkChain, so the rules a buyer meets there are those
 * of the chain shown here.
 */
import type { getOrderJielongDetailApi, JielongActivity } from '@/api/jielong'
import type { JieLongConfig } from '@/api/order/mall'
import { type Api, Refusal } from '../../kit/api'
import { avatarPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { userById } from '../../kit/users'
import { findStore, type Goods } from '../stores/catalog'
import { review } from '../stores/data/reviewers'
import { goodsRow } from '../stores/records'
import { mallPurchases } from './orders'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const RUNNING = 1
const COMING = 2

/** Goods that neighbours order together by post. */
interface Chain {
  /** What its organiser asks of those who join */
  config: JieLongConfig
  sid: number
  name: string
  desc: string
  content: string
  /** Which goods of the store are in it */
  picks: (goods: Goods) => boolean
  /** Days from today's midnight */
  from: number
  until: number
  /** Who had joined at the start */
  joined: number
  startImages?: string[]
  buttons?: JielongActivity['buttons']
  fillsCart?: true
}

const CHAINS: Record<number, Chain> = {
  1: {
    config: { is_address: 1, is_buyer_message: 1, buyer_message_text: '请写明群昵称，方便团长核对' },
    sid: 10,
    name: '零食柴米一起囤',
    desc: '双峰塔小区第 18 期接龙。周末统一发货，满一箱的邻居最多。',
    content:
      '<p><strong>怎么参加</strong></p><p>选好商品，点“参与下单”，留言写上群昵称。</p><p>截止后第二天由快递送到家，缺货商品原路退款。</p>',
    // Picks a scattered sample by id, here 3, 10, 17 and so on. Only a stock of exactly 0 drops an
    // item, so goods without a stock figure stay in.
    picks: ({ stock, id }) => stock !== 0 && id % 7 === 3,
    from: -1,
    until: 2,
    joined: 8,
    startImages: ['fresh', 'night'],
    buttons: [
      { title: '我的订单', url: '/system-page/order/index', bgcolor: '#FFCA28', color: '#151515' },
      { title: '进店', url: '/store-page/product-showcase/template-1?sid=10', bgcolor: '', color: '' },
    ],
  },
  2: {
    config: { is_address: 0, is_buyer_message: 0, buyer_message_text: '到团长家自提，可写取货时间' },
    sid: 3,
    name: '下午茶拼一单',
    desc: '团长家自提，三点前下单四点可取。',
    content: '<p>自提点：B 座大堂，找团长小雯。</p>',
    picks: ({ stock, combo }) => stock !== 0 && !combo,
    from: 0,
    until: 1,
    joined: 3,
    fillsCart: true,
  },
  3: {
    config: { is_address: 1, is_buyer_message: 0, buyer_message_text: '' },
    sid: 10,
    name: '周末早餐接龙',
    desc: '明天零点开始。',
    content: '',
    picks: ({ stock, id }) => stock !== 0 && id % 11 === 5,
    from: 1,
    until: 3,
    joined: 0,
  },
}
const GOODS = 6

export const chainOf = (id: number): Chain | undefined => CHAINS[id]

/**
 * Finds local midnight by cutting the time to the minute and taking off the minutes of the day:
 * 10:30:20 becomes 10:30:00, less 630 minutes gives 00:00. As the hours move along with today,
 * chain 3, which starts tomorrow, stays in the coming state every day. The others keep running,
 * since their end is always at least the next midnight.
 */
function hoursOf({ clock }: Platform, { from, until }: Chain) {
  const now = clock.now()
  const today = Math.floor(now / MINUTE) * MINUTE - clock.local().minutes * MINUTE
  const [start, end] = [today + from * DAY, today + until * DAY]
  return { start, end, status: start > now ? COMING : RUNNING }
}

export function checkChain(platform: Platform, id: number) {
  const chain = chainOf(id)
  // An id without a chain passes silently. Checkout relies on this, as it calls here for ordinary
  // orders too.
  if (chain && hoursOf(platform, chain).status !== RUNNING) throw new Refusal('接龙活动未开始')
}

/** From the newest on */
function buyersOf(platform: Platform, id: number, { joined }: Chain, goods: Goods[], origin: string) {
  const { clock } = platform
  // Unpaid and refunded purchases don't count as joined. New orders are appended to the list, so
  // reversing the filtered copy puts the latest first and leaves the shared list as it was.
  const here = mallPurchases(platform)
    .filter(({ chain, bill }) => chain === id && bill.paid && !bill.refundedAt)
    .toReversed()
    .map(({ uid, bill, lines }) => ({
      avatar: origin + (userById(platform, uid)?.avatar ?? ''),
      nickname: userById(platform, uid)?.nickname ?? '',
      pay_time: clock.text(bill.paid?.at),
      good_name: lines[0]?.title ?? '',
    }))
  // Invented buyers, spaced 47 minutes apart from 12 minutes ago: 12, 59, 106 and so on. Their
  // times are counted back from now, so they move with the clock. They take turns with the first
  // three goods, and the title is empty if fewer were picked.
  const before = Array.from({ length: joined }, (_, place) => {
    const { name, face } = review(place, id * 4)
    return {
      avatar: origin + avatarPath(face, 36),
      nickname: name,
      pay_time: clock.text(clock.now() - (place * 47 + 12) * MINUTE),
      good_name: goods[place % 3]?.title ?? '',
    }
  })
  return [...here, ...before]
}

export function chainCalls({ open }: Api, platform: Platform) {
  open.get<typeof getOrderJielongDetailApi>('api/user.jielong.activity/detail', ({ input, origin }) => {
    const id = input.number('id')
    const chain = chainOf(id)
    if (!chain) throw new Refusal('接龙活动不存在')
    const { start, end, status } = hoursOf(platform, chain)
    // At most six goods are shown, in the order of the store's shelves.
    const goods = findStore(platform, chain.sid).goods.filter(chain.picks).slice(0, GOODS)
    // Built before the goods because each item below collects the avatars of buyers whose
    // good_name equals its title. For a purchase of several lines that is the first line only.
    const buyers = buyersOf(platform, id, chain, goods, origin)
    return {
      data: {
        sid: chain.sid,
        name: chain.name,
        desc: chain.desc,
        content: chain.content,
        start_images: (chain.startImages ?? []).map(name => `${origin}/static/posters/${name}.svg`),
        buttons: chain.buttons ?? [],
        buy_record: buyers,
        goods: goods.map(row => {
          const { is_attrs = 0, is_options = 0, is_materials = 0 } = goodsRow(row, origin, 0)
          return {
            id: row.id,
            thumb: origin + row.picture,
            title: row.title,
            introduction: row.content,
            member_headimg: buyers
              .filter(({ good_name }) => good_name === row.title)
              .map(({ avatar }) => avatar),
            price: row.price,
            old_price: row.oldPrice || row.price,
            is_attrs,
            is_options,
            is_materials,
          }
        }),
        is_auto_cart: chain.fillsCart ? 1 : 0,
        timestamp: Math.floor(platform.clock.now() / 1000),
        start_time: start / 1000,
        end_time: end / 1000,
        activity_status: status,
      },
    }
  })
}
