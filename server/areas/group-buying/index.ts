/*
 * Sells, gives away, shows, redeems and refunds the vouchers of group-buy stores. A priced voucher
 * starts as a bill, and only its payment issues the voucher; a free one is issued at once without
 * a bill. Later steps start from the user's issued vouchers, from which refunded ones are left
 * out, so a refund also hides the voucher from the detail call and frees its place in the purchase
 * limit. Redeeming comes in through a separate web route and sets the mark that blocks a refund.
 */
import type { Hono } from 'hono'
import type { getCouponDetailsApi } from '@/api/coupon'
import type { getTuangouquanOrderAddApi } from '@/api/order/create'
import type * as centre from '@/api/store'
import type { getDatas } from '@/api/store/group-buy'
import { type GuestCall, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { openBill, PAYMENT_TIME, refund } from '../payments/bills'
import { findStore, type Goods } from '../stores/catalog'
import { favouriteGoods, favouriteStores } from '../stores/favourite-calls'
import { hoursOf, kindOf } from '../stores/records'
import { round, specsOf } from '../stores/specs'
import { type GroupVoucher, groupBuyStores, groupVouchers, groupVouchersOf, issueVoucher } from './vouchers'

/**
 * An old price of 0 counts as none, so the current price stands in for it.
 */
const faceValue = ({ oldPrice, price }: Goods) => oldPrice || price

/**
 * Only goods of group-buy stores are found, so an id from another kind of store is refused. Stock
 * isn't looked at here; the order call checks it itself.
 */
function findVoucherGoods(platform: Platform, id: number): Goods {
  const goods = groupBuyStores(platform)
    .flatMap(store => store.goods)
    .find(row => row.id === id)
  if (!goods) throw new Refusal('代金券不存在或已下架')
  return goods
}

/**
 * Searches the caller's own vouchers alone: another user's id gets the same refusal as an unknown
 * or refunded one.
 */
function findVoucher(platform: Platform, { user }: UserCall, id: number): GroupVoucher {
  const voucher = groupVouchersOf(platform, user.uid).find(row => row.id === id)
  if (!voucher) throw new Refusal('代金券不存在')
  return voucher
}

/** The order doesn't say what was chosen, only what it costs: that has to be one of the voucher's prices. */
function priceFor(goods: Goods, wanted: number) {
  // Options, where there are any, replace the base price altogether. Both sides are compared in
  // cents, so 328 matches an option priced "328.00" without relying on equal fractions. The
  // offered price is returned rather than the one sent in.
  const { options } = specsOf(goods)
  const prices = options.length ? options.map(({ price }) => Number(price)) : [goods.price]
  const price = prices.find(offered => toCents(offered) === toCents(wanted))
  if (price === undefined) throw new Refusal('价格已变动，请刷新后重试')
  return price
}

/**
 * Counts redeemed and expired vouchers too, since no status is passed; only refunded ones drop
 * out. A free voucher that was used therefore can't be claimed again.
 */
const timesTaken = (platform: Platform, uid: number, goods: Goods) =>
  groupVouchersOf(platform, uid).filter(voucher => voucher.goods.id === goods.id).length

/** Stands in for the till of a store. */
function till(app: Hono, platform: Platform) {
  app.post('/dev/redeem', async context => {
    const { code } = await context.req.json<{ code: string }>()
    // The till knows a code but no user, so the search covers the vouchers of all users. An
    // unknown, redeemed or refunded code gets the same 400 answer.
    const voucher = groupVouchers(platform).find(row => row.code === code)
    if (!voucher || voucher.redeemedAt || voucher.bill?.refundedAt)
      return context.json({ error: 'No voucher to redeem by this code' }, 400)
    // This time stamp is the whole record of use: it moves the voucher to status 2 and makes the
    // refund call refuse it.
    voucher.redeemedAt = platform.clock.now()
    return context.json({ title: voucher.goods.title })
  })
}

export const groupBuyingArea: Area = {
  calls({ open, get, post }, platform) {
    const { clock } = platform

    // A store of another kind gets an empty goods list, and free or sold-out goods are left out.
    // The review count is derived from sales and stays between 12 and 61: with 130 sold it is 12 +
    // 30 = 42.
    open.get<typeof getDatas>('api/user.store.store/tuangouquan', ({ input, origin, user }) => {
      const store = findStore(platform, input.number('sid'))
      // The front comes first, followed by up to four goods pictures, so a store without goods
      // still has one.
      const pictures = [store.front, ...store.goods.slice(0, 4).map(({ picture }) => picture)]
      return {
        storeInfo: {
          store: {
            id: store.id,
            title: store.title,
            content: '先买券再到店，随时可退，过期自动退。',
            thumbs: pictures.map(picture => ({ image: origin + picture })),
            is_rest: store.traits.resting ? 1 : 0,
            business_hours_cn: hoursOf(store).join(' - '),
            activity: { labels: [{ title: '随时退' }, { title: '过期自动退' }] },
            telephone: store.telephone,
            address: store.address,
            location_x: store.lat,
            location_y: store.lng,
            data: { comment_titles: { taste_custom_title: '体验', package_custom_title: '环境' } },
          },
        },
        comment: { stat: { score: store.score, all: 12 + (store.sold % 50) } },
        goods: store.goods
          .filter(({ price, stock }) => kindOf(store) === 1 && price && stock)
          .map(goods => ({
            id: goods.id,
            goods_id: goods.id,
            title: goods.title,
            thumb: origin + goods.picture,
            price: goods.price,
            old_price: faceValue(goods),
            sailed: goods.sold,
          })),
        is_favorite: favouriteStores.has(platform, user, store.id),
      }
    })

    // Shared by the list and the detail call, so a voucher shows the same prices and sales in
    // both.
    const centreRow = (goods: Goods, { origin }: GuestCall): centre.CentreVoucher => ({
      id: goods.id,
      sid: goods.sid,
      thumb: origin + goods.picture,
      store_title: findStore(platform, goods.sid).title,
      title: goods.title,
      all_receive_num: goods.sold,
      old_price: faceValue(goods),
      price: goods.price,
    })
    // Free vouchers stay in this list, unlike on the store's page, because it is where they are
    // claimed from; only sold-out ones are dropped.
    open.post<typeof centre.postTuangouquanList>('api/user.tuangouquan.index/index', call =>
      groupBuyStores(platform)
        .flatMap(({ goods }) => goods)
        .filter(({ stock }) => stock)
        .map(goods => centreRow(goods, call)),
    )

    open.post<typeof centre.postTuangouquanDetail>('api/user.tuangouquan.index/detail', call => {
      const { input, user } = call
      const goods = findVoucherGoods(platform, input.number('receive_id'))
      // A guest is looked up under uid 0, which relies on no user having that uid. The result is
      // undefined for an unknown voucher and for a free one, which has no bill.
      const bill = groupVouchersOf(platform, user?.uid ?? 0).find(
        ({ id }) => id === input.number('coupons_id'),
      )?.bill
      // A voucher can be claimed when its price is 0 and the user has none of it yet. The order
      // info is spread in only for a paid bill, since spreading undefined adds nothing. The fee is
      // kept in cents: 32800 becomes "328.00".
      return {
        ...centreRow(goods, call),
        content: `<p>${goods.content}</p><p>请在有效期内到店出示券码，由店员核销。</p>`,
        can_receive: !goods.price && !timesTaken(platform, user?.uid ?? 0, goods),
        is_favorite: favouriteGoods.has(platform, user, goods.id),
        ...(bill?.paid && {
          orderInfo: {
            order_no: bill.sn,
            user_mobile: user?.mobile ?? '',
            paytime: clock.text(bill.paid.at),
            num: 1,
            pay_price: (bill.fee / 100).toFixed(2),
          },
        }),
      }
    })

    post<typeof centre.postTuangouquanReceive>('api/user.tuangouquan.index/receive', ({ input, user }) => {
      const goods = findVoucherGoods(platform, input.number('receive_id'))
      // Priced goods must go through the order call, or they would be handed out without a bill.
      if (goods.price) throw new Refusal('该代金券需要购买')
      if (timesTaken(platform, user.uid, goods)) throw new Refusal('您已领取过该代金券')
      return { coupon_id: issueVoucher(platform, user.uid, goods).id }
    })

    post<typeof getTuangouquanOrderAddApi>('api/user.tuangouquan.order/submit', ({ input, user }) => {
      const goods = findVoucherGoods(platform, input.number('id'))
      if (!goods.price) throw new Refusal('该代金券可免费领取')
      if (!goods.stock) throw new Refusal('该代金券已售完')
      // A missing or zero limit means no limit. With a limit of 2, a user who has two unrefunded
      // vouchers is refused the third.
      if (goods.buyLimit && timesTaken(platform, user.uid, goods) >= goods.buyLimit)
        throw new Refusal(`该代金券限购${goods.buyLimit}份`)
      // The callback uses the bill that this very call returns, so it may run only after openBill
      // has returned; earlier, reading the constant would throw. Handing the bill to the voucher
      // is what lets the refund and the detail call find it later.
      const bill = openBill(platform, {
        type: 'tuangouquan',
        uid: user.uid,
        title: goods.title,
        fee: toCents(round(priceFor(goods, input.number('finalPrice')))),
        deadline: clock.now() + PAYMENT_TIME,
        onPaid: () => issueVoucher(platform, user.uid, goods, bill),
      })
      return { order_id: bill.id }
    })

    get<typeof getCouponDetailsApi>('api/user.tuangouquan.order/detail', call => {
      const { id, goods, code, issuedAt, endsAt } = findVoucher(
        platform,
        call,
        call.input.number('coupon_id'),
      )
      const store = findStore(platform, goods.sid)
      // The first ten characters of the clock's text are the date. The client gets the same end
      // date under two field names.
      const end = clock.text(endsAt).slice(0, 10)
      return {
        id,
        goods_id: goods.id,
        title: goods.title,
        write_off: code,
        start_time_cn: clock.text(issuedAt).slice(0, 10),
        end_time_cn: end,
        endtime_cn: end,
        storeInfo: { title: store.title, logo: call.origin + store.logo },
        goodsInfo: { old_price: faceValue(goods) },
      }
    })

    post('api/user.tuangouquan.order/refund', ({ input, user }) => {
      // The order id is the bill's id, not the voucher's. An unpaid order has no voucher yet and a
      // refunded one is filtered out, so both end in the refusal for an unknown order.
      const voucher = groupVouchersOf(platform, user.uid).find(
        ({ bill }) => bill?.id === input.number('order_id'),
      )
      if (!voucher?.bill) throw new Refusal('订单不存在')
      // Has to come before the refund, or a voucher could be used and paid back as well.
      if (voucher.redeemedAt) throw new Refusal('代金券已使用，不能退款')
      refund(platform, voucher.bill)
    })
  },
  web: till,
}
