/*
 * Describes a single store to the app: its full record, reviews, branches, table codes and
 * membership. Most handlers go through findStore, which refuses an unknown id, while a few lookups
 * answer with an empty list instead. Reviews written by users are joined with generated ones,
 * whose number and content follow from the store's own data. Favourites and memberships are sets
 * of "user:store" keys in the shared state.
 */
import type { BranchStore, StoreComment, StoreRecord, StoreScores } from '@/api/store'
import { type Api, type GuestCall, Refusal } from '../api'
import type { Store } from '../catalog'
import { review } from '../data/people'
import { hash } from '../pictures/icons'
import { avatarPath, bannerPath } from '../pictures/paths'
import { byDistance, distanceBetween } from '../places'
import type { Platform } from '../platform'
import { hoursOf, storeFields } from '../records'
import { reviewsOf } from './reviews'

const DAY = 86_400_000

/**
 * Shared by the handlers that cannot go on without a store, so they need no check of their own.
 */
export function findStore({ state }: Platform, sid: number): Store {
  const store = state.store(sid)
  if (!store) throw new Refusal('店铺不存在或已下线')
  return store
}

export function storeRoutes({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  open.get('api/user.store.store/index', (call): { store: StoreRecord } => {
    const store = findStore(platform, call.input.number('sid'))
    return { store: storeRecord(store, call) }
  })

  // Builds the record from three layers: the common store fields, the store's own traits, and
  // defaults where a trait is missing. Fields written after the spread replace common ones of the
  // same name, so their position matters.
  function storeRecord(store: Store, call: GuestCall): StoreRecord {
    const { traits, goods } = store
    const [opens, closes] = hoursOf(store)
    const { origin, user, input } = call
    // A table number adds a title such as "A3"; without one the table key is left out altogether.
    const table = input.number('table_id')
    // Up to three dishes, used twice below behind the picture of the store front.
    const pictures = goods.slice(0, 3).map(({ picture }) => origin + picture)
    return {
      ...storeFields(store, call, clock),
      // Kilometres here, metres in the lists.
      distance: (distanceBetween(store, call.position) / 1000).toFixed(1),
      is_system_brand: traits.brand ?? 0,
      is_favorite: platform.state.favouriteStores.has(`${user?.uid}:${store.id}`),
      address: `吉隆坡${store.address}`,
      telephone: store.telephone,
      location_x: store.lat,
      location_y: store.lng,
      business_hours_cn: `${opens} - ${closes}`,
      business_hours: [{ s: opens, e: closes }],
      self_pickup_min_price: 0,
      selfpickup_type: traits.pickupModes ?? 3,
      top_option_takeout: '外卖送',
      top_option_selfPickUp: '到店取',
      content: `${store.cuisine} · 已为街坊送出 ${store.sold} 单`,
      notice: traits.notice ?? '餐具按需提供，请在备注里注明份数。',
      is_notice: traits.notice ? 1 : 0,
      noticeThumb: traits.notice ? [{ image: origin + store.front }] : [],
      notice1_title: '点餐须知',
      notice1_description: `<p>${traits.notice ?? ''}</p>`,
      notice2_title: '配送时间',
      notice2_description: `<p>营业时间 ${opens} - ${closes}，高峰期可能延后十分钟。</p>`,
      class_type: traits.header ?? 2,
      data: {
        default_display_selection: traits.layout === 3 ? 2 : 1,
        show_store_info: traits.hidesFees ? 'store_distance' : 'delivery_info',
      },
      storeShow: {
        content: `走进${store.title}：当日食材，现点现做。`,
        images: [origin + store.front, ...pictures],
        video: '',
      },
      thumbs: [{ image: origin + store.front }, ...pictures.map(image => ({ image }))],
      qualification: { licence: { thumb: `${origin}/static/brand/licence.svg` } },
      cart_icon: `${origin}/static/icons/shopping-bags-44.svg`,
      coupon: { coupons: [] },
      vip_config: traits.vip ? [{ name: '普通会员', price_sum: 0, discount: 90 }] : [],
      multiple_cart_is_open: 0,
      multiple_cart_add_fee: 0,
      ...(table ? { table: { title: `A${table}` } } : {}),
      tangshi: { person_num_status: 1, image_url: origin + bannerPath('group') },
      return_page: 1,
    }
  }

  open.get('api/user.store.store/comment', (call): { stat: StoreScores; comments: StoreComment[] } => {
    const { input, origin } = call
    const store = findStore(platform, input.number('sid'))
    // Depends on the title alone, so a store keeps its reviews and its percentage between
    // requests. A salt of 345 leaves 1 when divided by 8, which makes 92 + 1 = 93 percent.
    const salt = hash(store.title) % 1000
    // Between 12 and 61 generated reviews: 130 sold gives 12 + 30 = 42. They stay bare numbers
    // until paging has picked the ones to show.
    const numbers = Array.from({ length: 12 + (store.sold % 50) }, (_, index) => index)
    const written = reviewsOf(platform, ({ sid }) => sid === store.id, call)
    return {
      stat: {
        score: store.score,
        goods_quality: store.score,
        delivery_service: Math.min(5, store.score + 0.1).toFixed(1),
        delivery_service_percent: 92 + (salt % 8),
      },
      comments: input.page([...written, ...numbers], 20).map(index => {
        // Rows that users wrote are finished already. They stand before the numbers, so they fill
        // the first pages.
        if (typeof index !== 'number') return index
        const { name, face, text, stars, reply, withPictures } = review(index, salt)
        // Age grows with the index, which keeps the generated rows newest first: index 0 is 0.3
        // days old, index 5 is 8.3 days old.
        const at = clock.now() - (index * 1.6 + 0.3) * DAY
        // The remainder goes round the menu again when there are more reviews than dishes. With no
        // goods it is NaN and the lookup gives undefined, hence the test before the picture is
        // used.
        const goods = store.goods[index % store.goods.length]
        // Index 5 of store 7 gets id 7005; the index stays below 62, so the ids of two stores do
        // not meet. A reply is dated an eighth of a day, three hours, after its review, which is
        // still in the past even for index 0.
        return {
          id: store.id * 1000 + index,
          avatar: origin + avatarPath(face, 20 + ((index * 47) % 300)),
          mobile: name,
          scores: '★'.repeat(stars),
          addtime: clock.text(at).slice(0, 16),
          note: text,
          thumbs: withPictures && goods ? [origin + goods.picture] : [],
          reply,
          replytime: reply ? clock.text(at + DAY / 8).slice(0, 16) : '',
        }
      }),
    }
  })

  // Empty keywords match every title, so leaving them out lists the whole brand. The nearest
  // branch comes first, and metres become kilometres: 2540 turns into "2.5".
  const branches = (brand: number, { position, origin }: GuestCall, keywords = ''): BranchStore[] =>
    byDistance(
      platform.state.stores.filter(({ traits, title }) => traits.brand === brand && title.includes(keywords)),
      position,
    ).map(store => ({
      id: store.id,
      title: store.title,
      mainPic: origin + store.logo,
      address: `吉隆坡${store.address}`,
      lat: store.lat,
      lng: store.lng,
      starttime: hoursOf(store)[0],
      endtime: hoursOf(store)[1],
      distancekm: (distanceBetween(store, position) / 1000).toFixed(1),
      telephone: store.telephone,
    }))
  open.post('api/user.store.store/getBrandStoreList', call =>
    branches(call.input.number('system_brand_id'), call, call.input.text('keywords')),
  )
  open.get('api/user.store.store/getIsBrandStore', ({ input }) => {
    // An unknown store and a store without a brand both give an empty list.
    const brand = platform.state.store(input.number('sid'))?.traits.brand
    return brand ? [{ id: brand }] : []
  })
  // Filtering keeps the order by distance. A guest's key matches no favourite, so the list is
  // empty.
  open.get('api/user.store.store/getFaviateBrandStoreList', call =>
    branches(call.input.number('system_brand_id'), call).filter(({ id }) =>
      platform.state.favouriteStores.has(`${call.user?.uid}:${id}`),
    ),
  )

  // No store of this platform is run through an outside brand's system.
  open.get('api/user.store.store/getBrand', () => ({ type: '', code: '' }))
  open.get('api/user.store.store/getOrderDinnerStoreId', () => ({ sid: 0 }))
  open.get('api/user.store.store/getOrderDinnerStoreList', () => [])

  // A table's code names its store and its number: "7-3".
  open.get('api/user.store.store/getCodeInfo', ({ input }) => {
    // "7-3" gives store 7 and table 3. With "7" the table is undefined and with "7-x" it is NaN;
    // both are refused, as is table 0.
    const [sid, table] = input.text('code').split('-').map(Number)
    if (!table || !platform.state.store(sid ?? 0)) throw new Refusal('桌码无效')
    return { sid, table_id: table, tableInfo: { status: 1 } }
  })
  // The app gets a list of opening spans, here with one entry.
  open.get('api/user.store.store/isShopBusiness', ({ input }) => {
    const [s, e] = hoursOf(findStore(platform, input.number('sid')))
    return [{ s, e }]
  })

  open.get('api/user.mealRedpacket.meal_redpacket/checkExchange', () => ({ data: 0 }))
  open.post('api/user.tuangouquan.write_off/searchRecords', () => ({ data: [] }))

  open.get('api/user.store.store/storeVip', ({ input, origin, user }) => {
    const store = findStore(platform, input.number('sid'))
    return {
      store_info: { logo: origin + store.logo, title: store.title },
      vip_config: [{ name: '普通会员', price_sum: 0, discount: 90 }],
      is_vip: platform.state.memberships.has(`${user?.uid}:${store.id}`) ? 1 : 0,
    }
  })
  // findStore throws before the set is touched, so an unknown store leaves no key. Joining twice
  // changes nothing, and storeVip reads the same key.
  post('api/user.store.store/joinStoreVip', ({ input, user }) => {
    platform.state.memberships.add(`${user.uid}:${findStore(platform, input.number('sid')).id}`)
  })
}
