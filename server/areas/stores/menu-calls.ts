/*
 * Serves a store's menu, the detail of a goods and the choices it offers. The menu call narrows
 * the goods by search and tab, picks the categories to show, lines the goods up by category and
 * cuts out a chunk. Rows take today's price and the amount in the caller's cart, so an earlier
 * order has to be put into the cart before they are built. The detail and choice calls share one
 * lookup that refuses unknown goods.
 */
import type { CategoryRow, CategoryWithGoods, GoodsRow, StoreMenu } from '@/api/store'
import type { GoodsDetailAnswer } from '@/api/store/good'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import { Input } from '../../kit/input'
import { written } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { mallPurchases } from '../mall/orders'
import { orders } from '../orders/orders'
import { amountInCart, atTodaysPrice, cartLines, cartOwner, stepCart } from './cart'
import { type Category, findStore, type Goods, goodsById, type Store } from './catalog'
import { favouriteGoods } from './favourite-calls'
import { flashSaleOf } from './flash-sale'
import { goodsRow, hoursOf, isInBusiness, kindOf, voucherTerms } from './records'
import { comboGroups, specsOf } from './specs'

const PAGE = 20
/**
 * The place in this list is the child_id that the app sends back, so reordering changes what a tab
 * means.
 */
const CHILDREN: { title: string; holds: (goods: Goods) => boolean }[] = [
  { title: '全部', holds: () => true },
  { title: '人气', holds: ({ sold }) => sold > 500 },
  { title: '实惠', holds: ({ price }) => price < 15 },
]

/** Who orders again finds what the store still has of it in the cart. */
function orderAgain(platform: Platform, { input, user }: GuestCall) {
  // The order must belong to the caller: a foreign order's id finds nothing, and so does a guest.
  const order = [...orders(platform), ...mallPurchases(platform)].find(
    ({ bill, uid }) => bill.id === input.number('order_id') && uid === user?.uid,
  )
  // A cart that already holds something from this store stays as it is. Loading the menu again
  // with the same order_id therefore doesn't add the lines twice.
  if (!order || cartLines(platform, String(order.uid), order.sid).length) return
  for (const { goodsId, choice, num } of order.lines) {
    const line = { sid: order.sid, goods_id: goodsId, option_id: choice, num, sign: '+' }
    try {
      stepCart(platform, String(order.uid), new Input(line))
    } catch (reason) {
      // A refused line is skipped and the next one still tried, so one sold-out goods doesn't
      // spoil the rest. Any other error goes on to the caller.
      if (!(reason instanceof Refusal)) throw reason
    }
  }
}

export function menuCalls({ open }: Api, platform: Platform) {
  const { clock } = platform

  // The price is adjusted on the way into the row, while the cart is asked about the catalogue's
  // own goods.
  const rows = (goods: Goods[], call: GuestCall): GoodsRow[] => {
    const owner = cartOwner(call)
    return goods.map(row =>
      goodsRow(atTodaysPrice(platform, row), call.origin, amountInCart(platform, owner, row)),
    )
  }
  // goods_count counts the category's whole stock list, not just what a search or tab has left.
  const categoryRow = (category: Category, store: Store, origin: string): CategoryRow => ({
    id: category.id,
    title: category.title,
    thumb: origin + category.picture,
    description: category.window ? `${category.window.from}-${category.window.to}` : '',
    category_min_fee: category.minimum,
    is_mandatory: category.mandatory ? 1 : 0,
    child: CHILDREN.map(({ title }, id) => ({ id, title })),
    is_showtime: category.window ? 1 : 0,
    week: category.window?.week ?? '',
    start_time: category.window?.from ?? '',
    end_time: category.window?.to ?? '',
    goods_count: store.goods.filter(({ cid }) => cid === category.id).length,
  })
  // Categories without matching goods stay, with an empty list, so that their places agree with
  // the store's categories.
  const wholeMenu = (store: Store, goods: Goods[], call: GuestCall): CategoryWithGoods[] =>
    store.categories.map(category => ({
      ...categoryRow(category, store, call.origin),
      goods: rows(
        goods.filter(({ cid }) => cid === category.id),
        call,
      ),
    }))

  open.get('api/user.store.goods/goods', (call): StoreMenu => {
    const { input } = call
    const store = findStore(platform, input.number('sid'))
    const { categories } = store
    const search = input.text('search').toLowerCase()
    // Only the plain first page counts. Searching, choosing a category or scrolling on must not
    // fill the cart again after the user has emptied it.
    const isFirstLook = !search && !input.number('cid') && !input.number('offset') && input.number('page') < 2
    if (input.number('order_id') && isFirstLook) orderAgain(platform, call)
    // The default of -1 keeps a missing value apart from a sent one.
    const isPromotion = input.number('is_promotion', -1) === 1
    const matching = store.goods.filter(
      goods =>
        goods.title.toLowerCase().includes(search) &&
        (CHILDREN[input.number('child_id')]?.holds(goods) ?? true) &&
        (!isPromotion || goods.promoted || goods.specialPrice),
    )

    // Gives -1 for no category or an unknown one, which the lines below treat alike.
    const chosen = categories.findIndex(({ id }) => id === input.number('cid'))
    const first = Math.max(0, chosen)
    // A sliding list goes on with the categories after the chosen one, any other shows that one alone.
    const slides = input.number('slide') && !search
    // The whole menu is shown only without a chosen category, and then for a sliding list, a
    // search, a promotion or a wanted goods. Otherwise the first category stands in for the
    // missing choice.
    const isWhole = chosen < 0 && (slides || search || isPromotion || input.number('chrid'))
    // With five categories and the third one chosen, a sliding list shows places 2, 3 and 4, any
    // other only place 2.
    const shown = categories.filter((_, place) => isWhole || (slides ? place >= first : place === first))
    // Goes through the categories and not the goods, so the list follows the menu's order of
    // sections.
    const listed = shown.flatMap(({ id }) => matching.filter(({ cid }) => cid === id))
    // The goods that the page was opened for has to be among the first.
    const wanted = input.number('chrid')
    // The sort is stable, so only the wanted goods moves and the others keep their order. It works
    // in place, which is fine as flatMap has made a new array.
    if (wanted && chosen < 0) listed.sort((a, b) => Number(b.id === wanted) - Number(a.id === wanted))

    // Chunks that grow can't be counted in pages.
    const offset = input.number('offset')
    // A missing or zero psize becomes 20. It sets the chunk only when an offset is sent; the first
    // chunk comes from page.
    const psize = input.number('psize') || PAGE
    // A layout from the settings wins over the store's own, and 1 is the last resort.
    const layout = settings(platform).storeLayout || (store.traits.layout ?? 1)
    const template_page = layout - 1
    // Layouts count from 1 and template_page from 0. Layout 1 also gets the matching goods of all
    // categories at once, beside the paged list.
    return {
      template_page,
      result: {
        template_page,
        goods: rows(offset ? listed.slice(offset, offset + psize) : input.page(listed, PAGE), call),
        category: categories.map(category => categoryRow(category, store, call.origin)),
        cid: categories[first]?.id,
        cindex: first,
        psize,
      },
      ...(layout === 1 ? { cate_has_goods: wholeMenu(store, matching, call) } : {}),
    }
  })

  open.get('api/user.store.table/goods', call => {
    const store = findStore(platform, call.input.number('sid'))
    const search = call.input.text('search').toLowerCase()
    const goods = store.goods.filter(({ title }) => title.toLowerCase().includes(search))
    return { cate_has_goods: wholeMenu(store, goods, call) }
  })

  // Takes the parameter's name because detail sends the goods as id, the choice calls as goods_id.
  const findGoods = ({ input }: GuestCall, name: string) => {
    const goods = goodsById(platform, input.number(name))
    if (!goods) throw new Refusal('商品不存在或已下架')
    return goods
  }

  open.get('api/user.store.goods/detail', (call): GoodsDetailAnswer => {
    const { origin, user } = call
    const goods = findGoods(call, 'id')
    const store = findStore(platform, goods.sid)
    // The sale shows only when the page was opened from it; otherwise the same goods appears at
    // its usual price.
    const sale = call.input.text('type') === 'seckill' ? flashSaleOf(platform, goods) : undefined
    // Takes the shared row for its flags and formatted prices. The cart amount of 0 doesn't
    // matter, as totalnum isn't read here.
    const { price, total, sailed, old_price, is_attrs, is_options, is_materials, is_api } = goodsRow(
      goods,
      origin,
      0,
    )
    const picture = origin + goods.picture
    return {
      goodsDetail: {
        id: goods.id,
        title: goods.title,
        thumb: picture,
        slides: [picture, origin + store.front],
        video: '',
        description: `<p>${goods.content || goods.title}</p><p><img src="${picture}"></p><p>由${store.title}现点现做，图片仅供参考。</p>`,
        content: goods.content,
        desc: goods.content,
        price: goods.specialPrice ? written(goods.specialPrice) : (price ?? 0),
        old_price: old_price ?? goods.price,
        total,
        sailed,
        is_attrs,
        is_options,
        is_materials,
        is_api,
        is_favorite: favouriteGoods.has(platform, user, goods.id),
        other_desc: [
          { title: '配送', detail: `约 ${store.preparation + 15} 分钟送达` },
          { title: '保障', detail: '洒漏包赔 · 超时赔付' },
        ],
        seckillInfo: sale ? { status: true, info: sale } : false,
        ...(sale ? { seckill_price: sale.price } : {}),
        ...(kindOf(store) === 1 ? voucherTerms(goods) : {}),
      },
      store: {
        id: store.id,
        title: store.title,
        logo: origin + store.logo,
        is_rest: store.traits.resting || !isInBusiness(store, clock) ? 1 : 0,
        delivery_time: store.preparation + 15,
        delivery_price: store.traits.deliveryFee ?? 4,
        is_haodian: kindOf(store),
        custom_links: store.traits.link ?? '',
        pageShowType: store.traits.layout ?? 1,
        custom_service_type: 1,
        telephone: store.telephone,
        other_desc: [{ title: '营业时间', detail: hoursOf(store).join(' - ') }],
      },
      scene: { is_scene: 2, icon: '', mobile: store.telephone },
    }
  })

  // Options are priced from today's price, so that they agree with the menu's rows.
  open.get('api/user.store.goods/material', call =>
    specsOf(atTodaysPrice(platform, findGoods(call, 'goods_id'))),
  )
  open.get('api/user.store.goods/initMaterial', call => ({ data: findGoods(call, 'goods_id').combo }))
  open.get('api/user.store.goods/initAttrs', call =>
    specsOf(atTodaysPrice(platform, findGoods(call, 'goods_id'))),
  )
  open.get('api/user.store.goods/getMaterial', call =>
    findGoods(call, 'goods_id').combo ? comboGroups(call.origin) : [],
  )
  open.get('api/user.store.goods/getApiGoodsDetail', () => ({ comboItems: [] }))
  open.get('api/user.store.goods/getSpecialOfferGoods', () => ({ data: [] }))
}
