/*
 * Sells data cards, lists the ones a user has, and sells plan changes and extra data for them.
 * Each purchase follows the same path: the choice is looked up in the catalogue, its price goes
 * into a purchase, and submitAndPay hands back a bill with which the card or the extra data is
 * stored. Cards are found again through findSale, and their later changes are written onto the
 * sale it returns.
 */
import type * as client from '@/api/sim'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { moneyOf } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { chosenAddress } from '../accounts/addresses'
import { submitAndPay } from '../payments/service-pay'
import {
  findSale,
  flowOf,
  isActive,
  newCardNumber,
  ORDER_TYPE,
  productOf,
  type SimSale,
  seedSims,
  simOrder,
  simRows,
  simSales,
} from './orders'
import {
  BOOSTS,
  boostTree,
  CARD_TYPES,
  lowestPrice,
  PHYSICAL,
  PRODUCTS,
  type Product,
  plansOf,
  planTree,
  REGION_NAMES,
} from './plans'

const BUY_NOTES = `<p>1. 套餐自激活起按自然日计算，请在出行前安装、抵达后开启数据漫游。</p>
<p>2. eSIM 需设备支持，同一二维码只能安装一次，请勿删除。</p><p>3. 流量卡不含通话和短信。</p>`

/**
 * The names follow the order of CARD_TYPES, whatever order the product lists its own in. The price
 * shown is the lowest one, as the plan is not chosen yet.
 */
const productRecord = (product: Product, origin: string) => ({
  product_name: product.name,
  product_img: origin + goodsPath(product.icon, product.name),
  card_type_text: CARD_TYPES.filter(({ id }) => product.cardTypes.includes(id))
    .map(({ val }) => val)
    .join('/'),
  sale_price: moneyOf(lowestPrice(product)),
})

function findProduct(id: number): Product {
  const product = PRODUCTS.find(row => row.id === id)
  if (!product) throw new Refusal('商品不存在或已下架')
  return product
}

function shop({ open, post }: Api, platform: Platform) {
  open.post<typeof client.projectList>('api/user.product.phoneRecharge.sim/list', ({ input, origin }) => ({
    list: input.page(PRODUCTS).map(product => ({ id: product.id, ...productRecord(product, origin) })),
  }))
  open.post<typeof client.getSPDetail>('api/user.product.phoneRecharge.sim/detail', ({ input, origin }) => {
    const product = findProduct(input.number('id'))
    return {
      detail: { ...productRecord(product, origin), buy_notes: BUY_NOTES },
      card_type_list: CARD_TYPES.filter(({ id }) => product.cardTypes.includes(id)),
      region_list: product.regions,
    }
  })
  open.post<typeof client.getPackageListApi>(
    'api/user.product.phoneRecharge.sim/packageList',
    ({ input }) => {
      const { regions } = findProduct(input.number('product_id'))
      const region = input.text('region')
      // A region that the product does not cover gives an empty list and no refusal, so the client
      // can simply show that there is nothing.
      return regions.includes(region) ? planTree(plansOf(region, input.number('card_type'))) : []
    },
  )
  post<typeof client.submitAndPayApi>('api/user.order.phoneRecharge.sim/submitAndPay', call => {
    const product = findProduct(call.input.number('pid'))
    const cardType = call.input.number('card_type')
    const plan = findPlan(call, cardType)
    // findPlan looks at region and card type but knows nothing of the product, so a plan that
    // exists may still not belong to this one.
    if (!product.regions.includes(plan.region) || !product.cardTypes.includes(cardType))
      throw new Refusal('该套餐已下架，请重新选择')
    // Only a physical card has to be sent somewhere; for the other types no address is asked for
    // and the field stays undefined.
    const address = cardType === PHYSICAL ? chosenAddress(platform, call) : undefined
    // The fee is the plan's own price; no amount is read from the request.
    const purchase = { type: ORDER_TYPE, title: product.name, fee: plan.price }
    // The sale is put together in the callback because it needs the bill, which it keeps and from
    // whose id the card number is made.
    return submitAndPay(platform, call, purchase, bill =>
      simSales(platform).push({
        uid: call.user.uid,
        bill,
        product: product.id,
        cardType,
        plan,
        number: newCardNumber(bill.id),
        address,
        remark: '',
        readAt: platform.clock.now(),
        isLackRead: false,
        boosts: [],
      }),
    )
  })
}

/**
 * Shared by the first purchase and the change of plan. The package id is searched only among the
 * plans of the given region and card type, so an id from another region is refused.
 */
function findPlan({ input }: UserCall, cardType: number) {
  const plan = plansOf(input.text('region'), cardType).find(({ id }) => id === input.number('package_id'))
  if (!plan) throw new Refusal('该套餐已下架，请重新选择')
  return plan
}

function cards({ post }: Api, platform: Platform) {
  // The detail call below passes 'sn' to findSale, while the calls that use this one rely on its
  // default key.
  const find = (call: UserCall) => findSale(platform, call)

  post<typeof client.listApi>('api/user.order.phoneRecharge.sim/list', call => ({
    list: call.input.page(simRows(platform, call)),
  }))
  post<typeof client.getOrderDetailApi>('api/user.order.phoneRecharge.sim/detail', call =>
    simOrder(platform, findSale(platform, call, 'sn'), call.origin),
  )
  post<typeof client.queryFlowApi>('api/user.order.phoneRecharge.sim/queryFlow', call => {
    const sale = find(call)
    // Set before flowOf is asked, so the sale it receives already carries the time of this
    // reading.
    sale.readAt = platform.clock.now()
    return flowOf(platform, sale)
  })
  post('api/user.order.phoneRecharge.sim/remark', call => {
    find(call).remark = call.input.text('remark')
  })
  post('api/user.order.phoneRecharge.sim/markReadFlowLack', call => {
    find(call).isLackRead = true
  })
}

/** Another plan for a card, and more data for the one it has. */
function changes({ open, post }: Api, platform: Platform) {
  // Guards every call that alters a card or lists what can be bought for it; the refusal comes
  // before any plan or price is looked up.
  function findActive(call: UserCall): SimSale {
    const sale = findSale(platform, call)
    if (!isActive(platform, sale)) throw new Refusal('该卡当前状态无法办理')
    return sale
  }

  open.post<typeof client.getCountryListApi>('api/user.product.phoneRecharge.simPackageChange/dict', () => ({
    region_list: REGION_NAMES,
  }))
  // The card type comes from the card and not from the request, so only plans for the kind of card
  // the user already has are offered.
  post<typeof client.packageChangeListApi>(
    'api/user.product.phoneRecharge.simPackageChange/packageList',
    call => planTree(plansOf(call.input.text('region'), findActive(call).cardType)),
  )
  post<typeof client.submitAndPayPackageApi>(
    'api/user.order.phoneRecharge.simPackageChange/submitAndPay',
    call => {
      const sale = findActive(call)
      // Searched with the card's own type again, so a package id for another type is refused on
      // paying as well as left out of the list.
      const plan = findPlan(call, sale.cardType)
      const purchase = {
        type: ORDER_TYPE,
        title: `${productOf(sale)?.name ?? ''}（更换套餐）`,
        fee: plan.price,
        // The old sale is marked as replaced by onPaid, while the callback given to submitAndPay
        // adds the new one.
        onPaid: () => {
          sale.isReplaced = true
        },
      }
      // The new sale takes over the number, address and remark of the old one under a new bill and
      // plan. It needs a boosts array of its own: with the copied one, data bought for one sale
      // would show up in both.
      return submitAndPay(platform, call, purchase, bill =>
        simSales(platform).push({ ...sale, bill, plan, isChange: true, isLackRead: false, boosts: [] }),
      )
    },
  )

  post<typeof client.listMealApi>('api/user.product.phoneRecharge.simAddTraffic/list', call => {
    // Called for its refusal only; the packs on offer are the same for every active card.
    findActive(call)
    return boostTree()
  })
  post<typeof client.submitAndPayMealApi>('api/user.order.phoneRecharge.simAddTraffic/submitAndPay', call => {
    const sale = findActive(call)
    // Size and days must both match one entry, and the price is then taken from that entry.
    const boost = BOOSTS.find(
      ({ gigabytes, days }) => gigabytes === call.input.number('flow') && days === call.input.number('day'),
    )
    if (!boost) throw new Refusal('请选择流量包')
    const { gigabytes, days, price: fee } = boost
    const purchase = { type: ORDER_TYPE, title: `加油包 ${gigabytes}GB`, fee }
    // Extra data is kept with the card it was bought for, not as a sale of its own, and carries
    // its own bill.
    return submitAndPay(platform, call, purchase, bill =>
      sale.boosts.push({ uid: sale.uid, bill, gigabytes, days }),
    )
  })
}

/** Travel data cards: the shop, the user's cards, and what is bought for them later. */
export const simArea: Area = {
  calls(api, platform) {
    shop(api, platform)
    cards(api, platform)
    changes(api, platform)
  },
  seed: seedSims,
}
