/*
 * Sells cat washes at home, from the product list to the order, its progress and its cancellation.
 * No status is stored: `stepOf` works it out on every read from the bill's payment, its closing
 * time and the platform's clock. An order therefore holds on to its bill object, and cancelling
 * means closing that bill and refunding it. `seed` adds a few past orders for the test user, which
 * pass through the same functions as new ones.
 */
import type { PetWashOrder } from '@/api/order'
import type * as client from '@/api/pet-wash'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import type { Input } from '../../kit/input'
import { moneyOf } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, addressesOf, chosenAddress, serviceAddress } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { type Bill, openBill, refund } from '../payments/bills'
import { payTypeText, submitAndPay } from '../payments/service-pay'
import { BUY_NOTES, PRODUCTS, type WashProduct } from './products'

const TYPE = 'wash_pet'
/**
 * Milliseconds, like the clock's times.
 */
const SECOND = 1000
const DAY = 86_400_000

/**
 * One order with the things it was made from. The bill supplies number, fee, opening time and
 * payment; `uid` is needed because the orders of all users lie in one list.
 */
interface WashOrder {
  uid: number
  bill: Bill
  product: WashProduct
  pet: NonNullable<PetWashOrder['washPet']>
  address?: Address
}

const washOrders = owned((): WashOrder[] => [])
/**
 * In cents. Product 2 costs 12800 + 2000 + 888 = 15688.
 */
const feeOf = ({ price, visitFee, tax }: WashProduct) => price + visitFee + tax

/**
 * Kept apart from `STEPS` because time alone never leads here. Its 40 lies above the 20 of
 * `CONFIRMED`, so a cancelled order can't be cancelled again.
 */
const CANCELLED = { status: 40, text: '已取消' }
const CONFIRMED = { status: 20, text: '待上门' }
/**
 * Time since payment at which each step begins. The rows must stay in ascending order, since
 * `stepOf` takes the last one reached: 200 seconds after payment that is the row of 150 seconds,
 * status 25.
 */
const STEPS = [
  { after: 0, status: 15, text: '待确认' },
  { after: 30 * SECOND, ...CONFIRMED },
  { after: 150 * SECOND, status: 25, text: '洗护中' },
  { after: 420 * SECOND, status: 30, text: '已完成' },
]

/**
 * Closing is tested first, because a cancelled order may have been paid and would otherwise go on
 * advancing. Without a payment `since` is undefined, no step matches and the order counts as
 * unpaid, status 10. A step begins exactly at its `after`, so a payment made this instant already
 * gives 15.
 */
function stepOf({ clock }: Platform, { bill }: WashOrder) {
  const { paid, closedAt } = bill
  if (closedAt) return CANCELLED
  const since = paid && clock.now() - paid.at
  return (
    STEPS.findLast(({ after }) => since !== undefined && since >= after) ?? { status: 10, text: '待付款' }
  )
}

/**
 * Turns a product into what the app shows, with money converted from cents and the picture's
 * address completed by the caller's origin. List, detail and orders all build on it.
 */
const productRecord = (product: WashProduct, origin: string): client.PetWashProduct => ({
  id: product.id,
  product_name: product.name,
  product_img: origin + goodsPath(product.icon, product.name),
  sale_price: moneyOf(product.price),
  visit_fee: moneyOf(product.visitFee),
  tax: moneyOf(product.tax),
  visaType: product.kind ? { sub_type_name: product.kind } : undefined,
})

/**
 * The total comes from the bill, while its parts are read from the product, so the parts add up to
 * the total only as long as the bill was opened with `feeOf`.
 */
function orderRecord(platform: Platform, order: WashOrder, origin: string): PetWashOrder {
  const { bill, product, address, pet } = order
  const { status, text } = stepOf(platform, order)
  const { product_img, sale_price, visit_fee, tax } = productRecord(product, origin)
  return {
    order_sn: bill.sn,
    order_status: status,
    order_status_text: text,
    create_time: platform.clock.text(bill.openedAt),
    product_name: product.name,
    product: { id: product.id, product_img },
    product_price: sale_price,
    visit_fee,
    tax,
    order_amount: moneyOf(bill.fee),
    pay_id_text: payTypeText(bill),
    washPet: pet,
    address: address && serviceAddress(address),
  }
}

/** 1 yes, 2 no */
const answer = (input: Input, name: string) => (input.number(name) === 1 ? 1 : 2)

/** Cats washed at home. */
function calls({ open, post }: Api, platform: Platform) {
  // Only the caller's own orders, newest first. `findOrder` searches this list too, so someone
  // else's order number is refused just like one that doesn't exist.
  const ordersOf = ({ user }: UserCall) =>
    washOrders(platform)
      .filter(({ uid }) => uid === user.uid)
      .toSorted((a, b) => b.bill.openedAt - a.bill.openedAt)
  function findOrder(call: UserCall): WashOrder {
    const order = ordersOf(call).find(({ bill }) => bill.sn === call.input.text('sn'))
    if (!order) throw new Refusal('订单不存在')
    return order
  }
  function findProduct(id: number): WashProduct {
    const product = PRODUCTS.find(row => row.id === id)
    if (!product) throw new Refusal('商品不存在或已下架')
    return product
  }

  open.post<typeof client.projectList>('api/user.product.washPet/list', ({ origin }) => ({
    list: PRODUCTS.map(product => productRecord(product, origin)),
    count: PRODUCTS.length,
  }))
  open.post<typeof client.getSPDetail>('api/user.product.washPet/detail', ({ input, origin }) => {
    const product = findProduct(input.number('id'))
    // The steps are matched to the app's field names purely by position.
    const [body_check, customized_clean, thoughtful_care, fine_wash, wash_protect] = product.steps
    return {
      ...productRecord(product, origin),
      buy_notes: BUY_NOTES,
      service_process: { body_check, customized_clean, thoughtful_care, fine_wash, wash_protect },
    }
  })

  post<typeof client.submitAndPay>('api/user.order.washPet/submitAndPay', call => {
    const { input, user } = call
    const product = findProduct(input.number('pid'))
    const address = chosenAddress(platform, call)
    // Any answer but 1 is stored as 2, which means no.
    const pet = {
      pet_name: input.text('pet_name'),
      is_bite_people: answer(input, 'is_bite_people'),
      is_skin_sensitive: answer(input, 'is_skin_sensitive'),
      is_knotting: answer(input, 'is_knotting'),
      is_has_flea: answer(input, 'is_has_flea'),
    }
    // Product, address and name are all checked before `submitAndPay`, so a refused form leaves no
    // bill behind.
    if (!pet.pet_name) throw new Refusal('请输入宠物名字')
    const purchase = { type: TYPE, title: product.name, fee: feeOf(product) }
    // The order is stored from the callback because it needs the bill that `submitAndPay` hands
    // over.
    return submitAndPay(platform, call, purchase, bill =>
      washOrders(platform).push({ uid: user.uid, bill, product, pet, address }),
    )
  })
  post<typeof client.getCatOrderListApi>('api/user.order.washPet/list', call => ({
    list: call.input.page(ordersOf(call)).map(order => orderRecord(platform, order, call.origin)),
  }))
  post<typeof client.getCatOrderDetailApi>('api/user.order.washPet/detail', call =>
    orderRecord(platform, findOrder(call), call.origin),
  )
  post('api/user.order.washPet/cancel', call => {
    const order = findOrder(call)
    // Statuses 10, 15 and 20 may be cancelled; 25, 30 and 40 may not. With the steps above, a paid
    // order can be cancelled for its first 150 seconds.
    if (stepOf(platform, order).status > CONFIRMED.status) throw new Refusal('订单当前状态无法取消')
    // This time alone makes `stepOf` report the order as cancelled from now on.
    order.bill.closedAt = platform.clock.now()
    refund(platform, order.bill)
  })
}

/**
 * The first number becomes the bill's id, the second must be the id of an entry in `PRODUCTS`.
 */
const PAST: [id: number, product: number, daysAgo: number, pet: string, cancelled?: boolean][] = [
  [301, 2, 34, '年糕'],
  [302, 3, 21, '年糕', true],
  [303, 1, 6, '小橘'],
]

function seed(platform: Platform) {
  const { user } = TEST_USER
  const [address] = addressesOf(platform, user)
  for (const [id, productId, daysAgo, pet_name, isCancelled] of PAST) {
    const product = PRODUCTS.find(row => row.id === productId)
    // A row naming an unknown product stops the seeding instead of leaving an order without one.
    if (!product) throw new Error(`No wash product ${productId}`)
    const openedAt = platform.clock.now() - daysAgo * DAY
    // Paid rows count as paid when they were opened, days ago, so they are long past the 420
    // seconds that lead to the final step. The cancelled row was never paid and closed one hour
    // after opening.
    const bill = openBill(platform, {
      id,
      uid: user.uid,
      type: TYPE,
      title: product.name,
      openedAt,
      fee: feeOf(product),
      paid: isCancelled ? undefined : { at: openedAt, method: 'wechat' },
      closedAt: isCancelled ? openedAt + DAY / 24 : undefined,
    })
    const pet = { pet_name, is_bite_people: 2, is_skin_sensitive: 2, is_knotting: 1, is_has_flea: 2 }
    washOrders(platform).push({ uid: user.uid, bill, product, pet, address })
  }
}

export const washPetArea: Area = { calls, seed }
