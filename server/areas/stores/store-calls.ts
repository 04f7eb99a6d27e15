/*
 * Serves the calls of a single store's pages: its record, its opening hours, the other branches of
 * its chain and the codes on its tables. Stores come from the catalog, and what the user adds
 * (favourites, vouchers, position) is looked up anew for each call, so the handlers keep no state
 * of their own. Two helpers inside storeCalls do the shaping: storeRecord for one store, branches
 * for a chain. Picture paths are joined to the origin of the call, because the app needs full
 * addresses.
 */
import type { BranchStore, StoreRecord } from '@/api/store'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import { coverPath } from '../../kit/pictures/paths'
import { byDistance, distanceBetween } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { claimableFor } from '../benefits/calls'
import { settings } from '../dev/settings'
import { findStore, type Store, storeById, stores } from './catalog'
import { favouriteStores } from './favourite-calls'
import { vipConfig } from './membership'
import { hoursOf, storeFields } from './records'

export function storeCalls({ open }: Api, platform: Platform) {
  const { clock } = platform

  open.get('api/user.store.store/index', (call): { store: StoreRecord } => {
    const store = findStore(platform, call.input.number('sid'))
    return { store: storeRecord(store, call) }
  })

  // The shared fields are spread first, so a key that is written again below them, such as
  // distance, wins. Keep the spread on top when adding fields. For the header and the page layout
  // a development setting other than 0 beats the store's own trait, and the trait beats the
  // default.
  function storeRecord(store: Store, call: GuestCall): StoreRecord {
    const { traits, goods } = store
    const [opens, closes] = hoursOf(store)
    const { origin, user, input } = call
    // Without a table number the record has no table key at all, rather than an empty one. With
    // table_id 3 the title becomes "A3".
    const table = input.number('table_id')
    // The rows are tuples that start with the store's id. The first voucher left after the filter
    // also gives the coupon price, which is 0 if the list is empty.
    const vouchers = claimableFor(platform, user)
      .filter(([sid]) => sid === store.id)
      .map(([, discount, condition]) => ({ discount, condition }))
    // At most three goods are shown, so the slides and thumbs hold up to four pictures with the
    // store front before them.
    const pictures = goods.slice(0, 3).map(({ picture }) => origin + picture)
    return {
      ...storeFields(store, call, clock),
      // Kilometres here, metres in the lists.
      distance: (distanceBetween(store, call.position) / 1000).toFixed(1),
      is_system_brand: traits.brand ?? 0,
      is_favorite: favouriteStores.has(platform, user, store.id),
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
      class_type: settings(platform).storeHeader || (traits.header ?? 2),
      pageShowType: settings(platform).storeLayout || (traits.layout ?? 1),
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
      coupon: { coupons: vouchers, price: vouchers[0]?.discount ?? 0 },
      vip_config: traits.vip ? vipConfig : [],
      multiple_cart_is_open: 0,
      multiple_cart_add_fee: 0,
      ...(table ? { table: { title: `A${table}` } } : {}),
      tangshi: { person_num_status: 1, image_url: origin + coverPath('fork-and-knife-with-plate', 32) },
      return_page: 1,
    }
  }

  // Nearest first from the caller's position. A store without a brand has no number to equal, so
  // it never shows up here, and empty keywords let every title through. The distance is text in
  // kilometres: 1234 metres become "1.2".
  const branches = (brand: number, { position, origin }: GuestCall, keywords = ''): BranchStore[] =>
    byDistance(
      stores(platform).filter(({ traits, title }) => traits.brand === brand && title.includes(keywords)),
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
  // A list with one entry or none: an unknown store and one without a chain both give the empty
  // list instead of a refusal.
  open.get('api/user.store.store/getIsBrandStore', ({ input }) => {
    const brand = storeById(platform, input.number('sid'))?.traits.brand
    return brand ? [{ id: brand }] : []
  })
  // Filtering after branches keeps the order by distance. No keywords are passed, so the whole
  // chain is looked through for favourites.
  open.get('api/user.store.store/getFaviateBrandStoreList', call =>
    branches(call.input.number('system_brand_id'), call).filter(({ id }) =>
      favouriteStores.has(platform, call.user, id),
    ),
  )

  // A table's code names its store and its number: "7-3".
  open.get('api/user.store.store/getCodeInfo', ({ input }) => {
    // "7-3" becomes 7 and 3. A code without a dash leaves the table undefined, and text that is no
    // number becomes NaN.
    const [sid, table] = input.text('code').split('-').map(Number)
    // One falsy test covers a table that is absent, zero or NaN. The store has to exist too, so a
    // well-formed code for an unknown store is refused alike.
    if (!table || !storeById(platform, sid ?? 0)) throw new Refusal('桌码无效')
    return { sid, table_id: table, tableInfo: { status: 1 } }
  })
  open.get('api/user.store.store/isShopBusiness', ({ input }) => {
    const [s, e] = hoursOf(findStore(platform, input.number('sid')))
    return [{ s, e }]
  })

  open.post('api/user.tuangouquan.write_off/searchRecords', () => ({ data: [] }))
}
