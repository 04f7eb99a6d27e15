/*
 * Answers what the home page and its start screens ask for: page layouts, notices, categories,
 * store and goods strips, posts and promotions. Fixed content comes from the data modules, while
 * stores, goods and switches are read from the shared state at each request. Picture paths are
 * stored without a host, so handlers put the caller's origin in front. Lists drop what they cannot
 * find, whereas requests for one page, notice or dish are refused.
 */
import type {
  AdImage,
  AdStore,
  DiyPage,
  HomeBargain,
  IndexSearchStyle,
  PickedGoods,
  PickedGoodsDetail,
  PullDownBanner,
  ServiceArea,
  ShopCategory,
  SkyRedpackets,
  StartPageAds,
  StartPageRedpackets,
  StorePost,
} from '@/api/home'
import { type Api, type GuestCall, Refusal } from '../api'
import type { Goods, Store } from '../catalog'
import type { Clock } from '../clock'
import { DIY_PAGES, homeBlocks, NOTICES, navEntries, noticeRows, slides } from '../data/home'
import { review } from '../data/people'
import { SHOP_CATEGORIES } from '../data/shop-categories'
import { hash } from '../pictures/icons'
import { avatarPath, bannerPath, gridIconPath } from '../pictures/paths'
import { areasAt, byDistance, distanceBetween, type Position } from '../places'
import type { Platform } from '../platform'
import { discountOf, kindOf, listedGoods, storeRow, takesOrders } from '../records'
import { bargainsOf } from './bargain'

/**
 * An upper limit: the list is shorter when fewer stores pass the filter.
 */
const RECOMMENDED = 8

export function homeRoutes({ open, get }: Api, platform: Platform) {
  const { clock } = platform
  // The blocks travel as a JSON string inside the JSON answer, so the receiver has to parse data a
  // second time.
  const page = (blocks: object[], title: string, origin: string): DiyPage => ({
    data: JSON.stringify(blocks),
    custom_enjoy_title: title,
    custom_enjoy_image: origin + bannerPath('welcome'),
  })
  // Narrows the type as well: callers get goods that exist, or the request ends in a refusal.
  const openGoods = (id: number) => {
    const goods = platform.state.goods(id)
    if (!goods) throw new Refusal('商品不存在或已下架')
    return goods
  }
  // The attributes are counted because an empty array would still be truthy; options and add-ons
  // are tested for presence.
  const specFlags = (goods: Goods) => ({
    is_attrs: goods.attributes.length ? 1 : 0,
    is_options: goods.options ? 1 : 0,
    is_materials: goods.addOns ? 1 : 0,
  })

  open.get(
    'api/user.config.HomepageCustomization/getIndexSearchStyleInfo',
    (): IndexSearchStyle => ({ index_search_style: 0, is_positioning: 1, custom_text: '', custom_link: '' }),
  )
  open.get('api/user.config.HomepageCustomization/getDefaultDiypage', ({ origin }) =>
    page(homeBlocks(origin), 'Velnora · 想吃什么，马上到', origin),
  )
  open.get('api/user.config.HomepageCustomization/getDiypage', ({ input, origin }) => {
    // The page holds a function for its blocks, since their content needs the origin of this
    // request.
    const found = DIY_PAGES[input.number('id')]
    if (!found) throw new Refusal('页面不存在')
    return page(found.blocks(origin), found.title, origin)
  })
  open.post('api/user.config.HomepageCustomization/getInfoByAppid', () => ({}))
  // The number holds for ten minutes and stays between 18 and 31. At 45 minutes, 45 / 10 rounds
  // down to 4, and 18 + 4 is 22.
  open.get('api/user.config.HomepageCustomization/getDeliveryerNum', () => ({
    data: 18 + (Math.floor(clock.local().minutes / 10) % 14),
  }))

  open.get('api/user.home.Home/slideList', ({ origin }) => ({ slides: slides(origin) }))
  open.get('api/user.home.Home/navList', ({ origin }) => ({ navs: navEntries(origin) }))
  open.get('api/user.home.Home/noticeList', () => ({ notices: noticeRows() }))
  open.get('api/user.home.home/noticeDetail', ({ input }) => {
    // Notice ids start at 1 and the array at 0, so id 1 reads the first entry. Id 0 reads index
    // -1, finds nothing and is refused.
    const notice = NOTICES[input.number('id') - 1]
    if (!notice) throw new Refusal('公告不存在')
    return { detail: { title: notice.title, content: notice.content } }
  })

  // A child's second path argument comes from a hash of its icon name, so an icon keeps the same
  // path wherever it appears; the parents share 30.
  open.get('api/user.home.Home/shopCategoryList', ({ origin }): ShopCategory[] =>
    SHOP_CATEGORIES.map(({ id, title, icon, children }) => ({
      id,
      title,
      thumb: origin + gridIconPath(icon, 30),
      parentid: 0,
      children: children.map(child => ({
        id: child.id,
        title: child.title,
        thumb: origin + gridIconPath(child.icon, hash(child.icon) % 360),
        parentid: id,
      })),
    })),
  )

  // A function, not a constant, because whether a store takes orders depends on the clock.
  // Filtering comes before the cut, so a closed store does not use up one of the places. Equal
  // scores are decided by the number sold.
  const recommended = () =>
    platform.state.stores
      .filter(store => kindOf(store) === 0 && takesOrders(store, clock))
      .toSorted((a, b) => b.score - a.score || b.sold - a.sold)
      .slice(0, RECOMMENDED)

  open.get('api/user.home.Home/recommendStoreList', call => ({
    recommendStores: recommended().map(store => storeRow(store, call, clock)),
  }))

  // Takes the first four of the recommended stores. Places 0 and 2 get showcsstype 1, places 1 and
  // 3 get 0.
  open.get('api/user.home.Home/brandStoreList', (call): { brandStores: AdStore[] } => ({
    brandStores: recommended()
      .slice(0, 4)
      .map((store, place) => ({
        ...brandStore(store, call, clock),
        thumb: call.origin + store.front,
        showcsstype: place % 2 ? 0 : 1,
        is_stick: 0,
      })),
  }))

  open.get('api/user.home.Home/storeAdImage', ({ origin }): { list: AdImage[]; storeListNum: number } => ({
    list: [{ image: origin + bannerPath('invite'), is_random: 0, position_index: 5 }],
    storeListNum: 15,
  }))

  open.get('api/user.home.Home/bargainGoods', ({ input, origin }): { bargains: HomeBargain[] } => {
    const sids = input.ids('sids')
    const today = clock.local().date
    // An empty sids list means no restriction. The filter also makes a new array, so the sort in
    // place below does not reorder what bargainsOf returned.
    const bargains = bargainsOf(platform, origin).filter(({ sid }) => !sids.length || sids.includes(sid))
    // "random" changes every day, not with every look.
    if (input.text('sort_method', 'random') === 'random')
      bargains.sort((a, b) => hash(`${today}${a.goods_id}`) - hash(`${today}${b.goods_id}`))
    // Branches of one kitchen share their offers: a dish stands in the strip once.
    const titles = new Set<string>()
    // Set.add returns the set, which is truthy, so the first bargain with a title passes and is
    // noted in one step. Titles A, B, A leave A and B. This runs after the sort, which therefore
    // decides whose offer stays, and before the cut, so max_num counts different dishes.
    const different = bargains.filter(({ title }) => !titles.has(title) && titles.add(title))
    return { bargains: different.slice(0, input.number('max_num', 9)) }
  })

  open.get('api/user.home.home/goodsList', ({ input, origin }): { lists: PickedGoods[] } => ({
    lists: input.ids('ids').flatMap(id => {
      // Missing goods or a missing store give an empty array, which flatMap drops; the remaining
      // goods keep the order of the ids asked for.
      const goods = platform.state.goods(id)
      const store = goods && platform.state.store(goods.sid)
      if (!store) return []
      return [
        { ...listedGoods(goods, origin), sid: store.id, s_logo: origin + store.logo, s_title: store.title },
      ]
    }),
  }))
  open.get('api/user.home.home/getGoodsDetail', ({ input, origin }): PickedGoodsDetail => {
    const goods = openGoods(input.number('id'))
    const { id, sid, title, content, picture } = goods
    return { id, sid, title, desc: content, thumb: origin + picture, ...specFlags(goods) }
  })

  const posts = (stores: Store[], origin: string, position: Position): StorePost[] =>
    stores.flatMap(store => {
      // The arguments depend on the store's id alone: store 3 asks for review 6 with salt 1.
      const { name, face, text, withPictures } = review(store.id * 2, 1)
      // Up to three dishes when the review has pictures, otherwise one. A store without goods gets
      // no images, and the fallback sentence below uses a general word for the dish.
      const goods = store.goods.slice(0, withPictures ? 3 : 1)
      return [
        {
          id: store.id,
          details: text || `${store.title}的${goods[0]?.title ?? '招牌'}，值得专程来一趟。`,
          imgs: goods.map(({ picture }) => origin + picture),
          distance: distanceBetween(store, position),
          member: { avatar: origin + avatarPath(face, 36), nickname: name },
        },
      ]
    })
  // Stores are sorted before paging, so the pages continue one another by distance, and posts are
  // built for the requested page alone.
  open.get('api/user.home.Home/tieStoreList', ({ input, origin, position }) => ({
    list: posts(input.page(byDistance(platform.state.stores, position), 15), origin, position),
  }))
  // An unknown store gives an empty list here, not a refusal.
  open.post('api/user.blog.blogTie/getStoreTieList', ({ input, origin, position }) => ({
    list: posts(
      input.page(
        platform.state.stores.filter(({ id }) => id === input.number('store_id')),
        15,
      ),
      origin,
      position,
    ),
  }))

  open.get('api/user.home.Home/getNearAgent', ({ position }): ServiceArea[] =>
    areasAt(position).map(({ title, lat, lng }) => ({ title, map: { lat, lng } })),
  )

  open.get(
    'api/user.home.Home/guide',
    ({ input, origin }): StartPageAds | StartPageRedpackets | PullDownBanner => {
      // Read at each call, so a change through /dev/settings shows in the next answer. The
      // settings only fill the status fields; the content is sent either way. Type 1 gets the ads,
      // type 3 the banner and other values the red packets.
      const { startAds, startRedPackets, pullDownBanner } = platform.state.settings
      if (input.number('type') === 1) {
        const ad = (name: string, pagePath: string) => ({
          imgUrl: `${origin}/static/posters/${name}.svg`,
          pagePath,
        })
        return {
          params: { status: startAds },
          showSetting: 1,
          data: {
            a: ad('welcome', '/store-page/store-list/index?cid=1'),
            b: ad('durian', '/store-page/product-showcase/template-1?sid=3'),
          },
        }
      }
      if (input.number('type') === 3)
        return {
          image: origin + bannerPath('night'),
          name: '深夜食堂',
          pagePath: '/diy-page/index?id=2',
          status: pullDownBanner,
        }
      // The end is counted from the moment of the request, so it lies seven days ahead at each
      // look.
      const packet = (id: number, name: string, full: number, reduce: number) => ({
        id,
        image: `${origin}/static/icons/red-envelope-8.svg`,
        name,
        remarks: '全平台商家可用',
        endtime: clock.text(clock.now() + 7 * 86_400_000).slice(0, 10),
        full,
        reduce,
        btnText: '立即领券',
        pagePath: '/plugin-page/redpacket/index',
        but_name: '立即领券',
      })
      return {
        params: { status: startRedPackets },
        page: { image: origin + bannerPath('invite'), sharemodal: { backgroundColor: '#F25C54' } },
        redpackets: {
          a: packet(1, '新客红包', 30, 8),
          b: packet(2, '夜宵红包', 25, 5),
          c: packet(3, '奶茶红包', 15, 3),
        },
      }
    },
  )

  open.get('api/user.home.Vadozedid/getVadoZedidList', ({ user }): SkyRedpackets => {
    const packets = [
      { title: '通用红包', discount: 5, condition: 25 },
      { title: '宵夜红包', discount: 8, condition: 40 },
    ]
    // A guest gets uid 0. With the setting off the activity is still named, but its packet list is
    // empty.
    return {
      uid: user?.uid ?? 0,
      activity_name: '天降红包',
      redpackets: platform.state.settings.skyRedPackets ? packets : [],
      tuangouquan: [],
    }
  })

  get('api/user.tray.tray_order/getAbnormalOrder', () => ({ data: false }))
}

/** A store as a promotion shows it, with its best goods. */
export const brandStore = (store: Store, call: GuestCall, clock: Clock) => {
  // Delivery figures and flags come from the same row as the store lists, so both agree. Values
  // the row may lack become an empty string or 0, and the goods are the first six in the store's
  // own order.
  const row = storeRow(store, call, clock)
  return {
    id: store.id,
    title: store.title,
    logo: call.origin + store.logo,
    content: row.content ?? '',
    score: store.score,
    sailed: store.sold,
    delivery_time: row.delivery_time ?? 0,
    delivery_price: row.delivery_price ?? 0,
    delivery_type: row.delivery_type,
    is_haodian: row.is_haodian,
    custom_links: row.custom_links,
    pageShowType: row.pageShowType,
    goods: store.goods
      .slice(0, 6)
      .map(goods => ({ ...listedGoods(goods, call.origin), discount: discountOf(goods) })),
  }
}
