/*
 * Registers the calls behind the home page: designed pages as JSON, slides, notices, shop
 * categories, recommended shops, bargains, picked goods and the popups. Handlers build their
 * answers on request from fixed tables, the stores area and the platform's clock, and the dev
 * settings switch popups and the choice of home blocks. These calls only read; the one that stores
 * something is the form submission, which homeArea registers beside them with the same api and
 * platform.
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
} from '@/api/home'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { hash } from '../../kit/pictures/icons'
import { bannerPath, gridIconPath } from '../../kit/pictures/paths'
import { areasAt } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { bargainsOf } from '../stores/bargain-calls'
import { type Goods, goodsById, storeById, stores } from '../stores/catalog'
import { SHOP_CATEGORIES } from '../stores/data/shop-categories'
import { brandStore, kindOf, listedGoods, storeRow, takesOrders } from '../stores/records'
import { DIY_PAGES, homeBlocks, NOTICES, navEntries, noticeRows, slides } from './blocks'
import { formCalls } from './forms'
import { everyBlock } from './showcase'

/**
 * Upper limit of the recommended list. The brand strip cuts its four shops from that same list, so
 * a lower value here can shorten both.
 */
const RECOMMENDED = 8
/** The page that shows them */
const EVERY_BLOCK = 3

function homeCalls({ open }: Api, platform: Platform) {
  const { clock } = platform
  // The blocks travel as one JSON string in `data`, so the receiver has to parse it to get at the
  // array, and a block may hold only what JSON.stringify keeps.
  const page = (blocks: object[], title: string, origin: string): DiyPage => ({
    data: JSON.stringify(blocks),
    custom_enjoy_title: title,
    custom_enjoy_image: origin + bannerPath('welcome'),
  })
  // An unknown id becomes a Refusal here, so the detail call can destructure the result without a
  // check. The goodsList call takes the other way and leaves out ids that it can't find.
  const openGoods = (id: number) => {
    const goods = goodsById(platform, id)
    if (!goods) throw new Refusal('商品不存在或已下架')
    return goods
  }
  // An empty array is truthy, so attributes are judged by their length, while options and add-ons
  // count as soon as they are present.
  const specFlags = (goods: Goods) => ({
    is_attrs: goods.attributes.length ? 1 : 0,
    is_options: goods.options ? 1 : 0,
    is_materials: goods.addOns ? 1 : 0,
  })

  open.get(
    'api/user.config.HomepageCustomization/getIndexSearchStyleInfo',
    (): IndexSearchStyle => ({ index_search_style: 0, is_positioning: 1, custom_text: '', custom_link: '' }),
  )
  // The switch is read at each request, not at registration, so a change in the settings shows the
  // next time the home is loaded.
  open.get('api/user.config.HomepageCustomization/getDefaultDiypage', ({ origin }) =>
    page(
      settings(platform).homeBlocks ? everyBlock(origin) : homeBlocks(origin),
      'Velnora · 想吃什么，马上到',
      origin,
    ),
  )
  open.get('api/user.config.HomepageCustomization/getDiypage', ({ input, origin }) => {
    const id = input.number('id')
    // Tested before the table lookup: page 3 comes from the showcase, whatever DIY_PAGES holds
    // under that id.
    if (id === EVERY_BLOCK) return page(everyBlock(origin), '全部模块', origin)
    const found = DIY_PAGES[id]
    if (!found) throw new Refusal('页面不存在')
    return page(found.blocks(origin), found.title, origin)
  })
  open.post('api/user.config.HomepageCustomization/getInfoByAppid', () => ({}))
  // The count follows the clock instead of chance, so it holds still for ten minutes and then
  // moves within 18 to 31. With minutes at 45, the floor gives 4 and the answer is 22.
  open.get('api/user.config.HomepageCustomization/getDeliveryerNum', () => ({
    data: 18 + (Math.floor(clock.local().minutes / 10) % 14),
  }))

  open.get('api/user.home.Home/slideList', ({ origin }) => ({ slides: slides(origin) }))
  open.get('api/user.home.Home/navList', ({ origin }) => ({ navs: navEntries(origin) }))
  open.get('api/user.home.Home/noticeList', () => ({ notices: noticeRows() }))
  open.get('api/user.home.home/noticeDetail', ({ input }) => {
    // The id is a position counted from 1: id 1 reads NOTICES[0]. Id 0 reads index -1, which is
    // undefined and ends in the refusal, as does an id past the end.
    const notice = NOTICES[input.number('id') - 1]
    if (!notice) throw new Refusal('公告不存在')
    return { detail: { title: notice.title, content: notice.content } }
  })

  // The tree has two levels: top rows have parentid 0, their children carry the id of the row
  // above. A child's picture number is derived from its icon name alone, so it stays the same
  // between requests.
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

  // Worked out anew for each call, because whether a shop takes orders depends on the clock.
  // Filtering comes before the cut, so a closed shop doesn't use up one of the eight places. Equal
  // scores are decided by the number sold.
  const recommended = () =>
    stores(platform)
      .filter(store => kindOf(store) === 0 && takesOrders(store, clock))
      .toSorted((a, b) => b.score - a.score || b.sold - a.sold)
      .slice(0, RECOMMENDED)

  open.get('api/user.home.Home/recommendStoreList', call => ({
    recommendStores: recommended().map(store => storeRow(store, call, clock)),
  }))

  // The first four recommended shops, in the same order. `thumb` stands after the spread so that
  // the shop front wins over a thumb from brandStore. Places 0 and 2 get showcsstype 1, places 1
  // and 3 get 0.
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
    // Without sids the strip draws on every shop. The filter also makes a new array, so the
    // in-place sort below leaves the array from bargainsOf in its order.
    const bargains = bargainsOf(platform, origin).filter(({ sid }) => !sids.length || sids.includes(sid))
    // "random" changes every day, not with every look.
    if (input.text('sort_method', 'random') === 'random')
      bargains.sort((a, b) => hash(`${today}${a.goods_id}`) - hash(`${today}${b.goods_id}`))
    // Branches of one kitchen share their offers: a dish stands in the strip once.
    const titles = new Set<string>()
    // Set.add returns the set, which is truthy, so the first bargain of each title passes and
    // later ones fail. This runs after the sort, which thus decides whose offer stays, and before
    // the cut, so repeats don't eat into max_num.
    const different = bargains.filter(({ title }) => !titles.has(title) && titles.add(title))
    return { bargains: different.slice(0, input.number('max_num', 9)) }
  })

  open.get('api/user.home.home/goodsList', ({ input, origin }): { lists: PickedGoods[] } => ({
    lists: input.ids('ids').flatMap(id => {
      // A dish without a record, or whose shop is gone, yields an empty array and drops out. The
      // others keep the order of the requested ids.
      const goods = goodsById(platform, id)
      const store = goods && storeById(platform, goods.sid)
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

  open.get('api/user.home.Home/getNearAgent', ({ position }): ServiceArea[] =>
    areasAt(position).map(({ title, lat, lng }) => ({ title, map: { lat, lng } })),
  )

  open.get(
    'api/user.home.Home/guide',
    ({ input, origin }): StartPageAds | StartPageRedpackets | PullDownBanner => {
      // Type 1 asks for the start page ads, type 3 for the pull-down banner, and any other type
      // gets the red packets. A setting only fills `status`: the pictures and links are sent even
      // when it is off.
      const { startAds, startRedPackets, pullDownBanner } = settings(platform)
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
      // The end date is always seven days after the request, cut to its ten-character date, so
      // these packets never run out.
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

  open.get('api/user.home.Vadozedid/getVadoZedidList', ({ user, origin }): SkyRedpackets => {
    const packets = [
      { title: '通用红包', discount: 5, condition: 25 },
      { title: '宵夜红包', discount: 8, condition: 40, use_days_limit_text: '7天后' },
    ]
    // A missing shop 1 and an empty menu both leave `goods` undefined, which gives an empty
    // voucher list instead of an error. The setting for this popup empties both lists but keeps
    // the rest of the answer.
    const [goods] = storeById(platform, 1)?.goods ?? []
    const store = { title: storeById(platform, 1)?.title ?? '' }
    const vouchers = goods
      ? [{ good: { thumb: origin + goods.picture, title: goods.title, price: goods.price }, store }]
      : []
    return {
      uid: user?.uid ?? 0,
      activity_name: '天降红包',
      redpackets: settings(platform).skyRedPackets ? packets : [],
      tuangouquan: settings(platform).skyRedPackets ? vouchers : [],
    }
  })
}

export const homeArea: Area = {
  calls(api, platform) {
    homeCalls(api, platform)
    formCalls(api, platform)
  },
}
