/*
 * Serves the canteen where food is paid by weight: binding plates, showing the running meal,
 * listing orders and asking for refunds. The meals themselves live in the meals module, where
 * dishes carry the moment they are taken and catchUp weighs, ends and refunds as time passes. The
 * handlers here check the input, call into it and turn a meal into a row or a full record. A
 * meal's status is not stored but worked out from its bill, end and refund.
 */
import type * as client from '@/api/tray'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toCents, toRinggit } from '../../kit/money'
import { logoPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { findOrder, ordersOf } from '../payments/line-orders'
import {
  addPlate,
  CANTEEN,
  catchUp,
  mealDue,
  mealUnderWay,
  portionsOf,
  seedMeals,
  type TrayMeal,
  trayMeals,
} from './meals'
import { contentOf, priceOf } from './menu'

/**
 * These numbers go to the app as order_status and are keys of the texts below, so they can't be
 * renumbered here alone.
 */
const [UNDER_WAY, PAID, DUE, REFUND_ASKED, REFUNDED] = [1, 2, 4, 6, 7]
const STATUS_TEXTS: Record<number, string> = {
  [UNDER_WAY]: '进行中',
  [PAID]: '已支付',
  [DUE]: '待支付',
  [REFUND_ASKED]: '退款审核中',
  [REFUNDED]: '已退款',
}

/**
 * The order of the tests matters: a meal with a refund request has been paid as well, so testing
 * for payment first would hide the request. Only a meal with none of these marks is judged by
 * whether it has ended.
 */
function statusOf({ bill, endedAt, refund }: TrayMeal) {
  if (bill.refundedAt) return REFUNDED
  if (refund) return REFUND_ASKED
  if (bill.paid) return PAID
  return endedAt ? DUE : UNDER_WAY
}

function orderRow({ clock }: Platform, meal: TrayMeal, origin: string): client.TrayOrderRow {
  const { bill } = meal
  // Dishes are planned ahead when a plate is bound, so only those whose time has come are named
  // and counted.
  const dishes = portionsOf(meal, clock.now())
  const status = statusOf(meal)
  const is_pay = bill.paid ? 1 : 0
  return {
    id: bill.id,
    sid: CANTEEN.sid,
    store: { logo: origin + logoPath('bento-box', CANTEEN.title), title: CANTEEN.title },
    storeInfo: { business: true },
    status_text: STATUS_TEXTS[status] ?? '',
    goods_string: dishes.map(({ dish }) => dish.name).join('、'),
    goods_num: dishes.length,
    total_fee: toRinggit(bill.fee),
    createTime: clock.text(bill.openedAt),
    order_status: status,
    orderStatus: status,
    is_pay,
    isPay: is_pay,
    store_telephone: CANTEEN.telephone,
  }
}

function orderRecord({ clock }: Platform, meal: TrayMeal): client.TrayOrder {
  const { bill, plates, changedAt } = meal
  const now = clock.now()
  const eaten = portionsOf(meal, now)
  const kcal = contentOf(eaten, 'kcal')
  // Grouped by plate, and a plate just bound appears with an empty list. Plate numbers become
  // keys, which works because checkPlate refuses a number that already lies in a running meal.
  const list = plates.map(({ number, portions }): [string, client.TrayDish[]] => [
    number,
    portions
      .filter(({ at }) => at <= now)
      .map(portion => ({ name: portion.dish.name, weight: portion.grams, payable: priceOf(portion) })),
  ])
  // The end of dinner is 90 minutes after the bill was opened, cut down to hours and minutes. A
  // meal waiting for payment has its energy under total, any other under calorie. The four values
  // of y follow the order of the names in x.
  return {
    id: bill.id,
    order_sn: bill.sn,
    total_fee: toRinggit(bill.fee),
    createTime: clock.text(bill.openedAt),
    payTime: bill.paid ? clock.text(bill.paid.at) : '',
    modifyTime: clock.text(changedAt),
    end_dinner_time: clock.text(bill.openedAt + 90 * 60_000).slice(11, 16),
    list: Object.fromEntries(list),
    stat: { ...(statusOf(meal) === DUE ? { total: kcal } : { calorie: kcal }), recommend_kcal: 700 },
    x: ['蛋白质', '脂肪', '碳水化合物', '膳食纤维'],
    y: [
      contentOf(eaten, 'protein'),
      contentOf(eaten, 'fat'),
      contentOf(eaten, 'carbs'),
      contentOf(eaten, 'fibre'),
    ],
    goods: eaten.map((portion, place) => ({
      value: String(place),
      name: portion.dish.name,
      price: toRinggit(priceOf(portion)),
      checked: false,
    })),
  }
}

/** The app tells the reasons apart by their codes. */
const [TOO_LITTLE, NOTICE, UNPAID, MEAL_OVER] = [2, 3, 4, 5]
const LEAST_BALANCE = 5
/** Plates that are refused on purpose; the first two until the balance is high enough. */
const TEST_PLATES = { tooLittle: '3002', notice: '3003', unpaid: '3004', over: '3005' }
/**
 * Higher than the usual minimum, so the two test plates are refused to a user with 50 while an
 * ordinary plate would be accepted.
 */
const TEST_BALANCE = 100

/**
 * Returns the plate number or throws, and the first reason found wins: form, plate in use, unpaid
 * meal, meal over, balance. The code passed with a refusal tells the app which it was.
 */
function checkPlate(platform: Platform, { user, input }: UserCall) {
  const number = input.text('plate_no')
  // Optional letters and at least four digits: "A1001" passes, "123" does not.
  if (!/^[A-Z]*\d{4,}$/i.test(number)) throw new Refusal('餐盘不存在')
  // Only meals still under way hold their plates; once a meal has ended, its numbers can be bound
  // again.
  const holder = trayMeals(platform).find(
    ({ endedAt, plates }) => !endedAt && plates.some(plate => plate.number === number),
  )
  if (holder) throw new Refusal(holder.uid === user.uid ? '该餐盘已绑定' : '该餐盘正在被他人使用')

  // Has to run before the check for a due meal, which it is meant to trigger. Paid meals are
  // marked as well, but mealDue passes over them, so a user without an unpaid meal isn't stopped
  // here.
  if (number === TEST_PLATES.unpaid)
    for (const meal of trayMeals(platform)) if (meal.uid === user.uid && meal.endedAt) meal.isDue = true
  if (mealDue(platform, user)) throw new Refusal('您有一笔餐盘订单未支付，请支付后再绑定新的餐盘', UNPAID)
  if (number === TEST_PLATES.over) throw new Refusal('本餐次已结束，请在用餐时间内绑定餐盘', MEAL_OVER)

  const isTest = number === TEST_PLATES.tooLittle || number === TEST_PLATES.notice
  const least = isTest ? TEST_BALANCE : LEAST_BALANCE
  // A plate that comes with an out_order_no skips the balance, because such a meal is settled
  // through that payment at its end and not from the account.
  if (user.balance < least && !input.text('out_order_no'))
    throw new Refusal(
      `账户余额不足${least}元，请充值后再取餐`,
      number === TEST_PLATES.notice ? NOTICE : TOO_LITTLE,
    )
  return number
}

function calls({ get, post }: Api, platform: Platform) {
  const ORDERS = 'api/user.tray.tray_order'
  // Without a meal the data is undefined, so callers may pass on the result of a search as it is.
  const record = (meal?: TrayMeal) => ({ data: meal && orderRecord(platform, meal) })

  post<typeof client.getIngOrderApi>(`${ORDERS}/getIngOrder`, ({ user }) => {
    // With the setting on, a meal is started for a user who has none, without the checks of
    // checkPlate. The meal is then searched for again, since addPlate returns nothing.
    if (settings(platform).trayMeal && !mealUnderWay(platform, user)) addPlate(platform, user, '1001')
    return record(mealUnderWay(platform, user))
  })
  get<typeof client.getAbnormalOrderApi>(`${ORDERS}/getAbnormalOrder`, ({ user }) =>
    record(mealDue(platform, user)),
  )
  get<typeof client.getTrayInfoApi>(`${ORDERS}/getTrayInfo`, () => {
    const { lat, lng, address } = CANTEEN
    return { lat, lng, agent_address: address }
  })
  // The first digit decides how a plate is paid: "2001" goes by payscore, "1001" by credit.
  get<typeof client.getPayMethodApi>(`${ORDERS}/getPayMethod`, ({ input }) => ({
    data: input.text('plate_no').startsWith('2') ? 'payscore' : 'credit',
  }))
  post<typeof client.createPayScoreOrderApi>(`${ORDERS}/createPayScoreOrder`, ({ input }) => ({
    out_order_no: `PS${platform.nextId()}`,
    mchid: '1600000000',
    package: `plate-${input.text('plate_no')}`,
    timestamp: String(Math.floor(platform.clock.now() / 1000)),
    nonce: crypto.randomUUID(),
    sign: 'development',
  }))
  post<typeof client.bindTrayApi>(`${ORDERS}/bindTray`, call => {
    // checkPlate runs while the arguments are worked out, so a plate it refuses never reaches
    // addPlate.
    addPlate(platform, call.user, checkPlate(platform, call), call.input.text('out_order_no'))
  })

  get<typeof client.getOrderListApi>(`${ORDERS}/getOrderList`, call => {
    const rows = ordersOf(trayMeals(platform), call)
    const size = call.input.number('pageSize', 15)
    // Pages count from 1: page 2 of 15 starts at row 15. A page past the end gives an empty list.
    const start = (call.input.number('page', 1) - 1) * size
    return rows.slice(start, start + size).map(meal => orderRow(platform, meal, call.origin))
  })
  get<typeof client.getOrderDetailApi>(`${ORDERS}/getOrderDetail`, call => ({
    data: orderRecord(platform, findOrder(trayMeals(platform), call)),
  }))
  // Only notes the request; catchUp pays it out once more than a minute has passed, and until then
  // the meal shows as under examination.
  post<typeof client.applyRefundApi>(`${ORDERS}/applyRefund`, call => {
    const meal = findOrder(trayMeals(platform), call)
    const cents = toCents(call.input.number('price'))
    // A meal that already has a request is no longer PAID, so a second one can't replace the
    // first.
    if (statusOf(meal) !== PAID) throw new Refusal('该订单不能申请退款')
    // Compared in cents, like the fee: from a bill of 1250, any amount from 1 to 1250 can be asked
    // back.
    if (cents <= 0 || cents > meal.bill.fee) throw new Refusal('退款金额不正确')
    meal.refund = { cents, at: platform.clock.now() }
  })
}

/** Meals that are weighed on the tray */
export const trayArea: Area = { calls, catchUp, seed: seedMeals }
