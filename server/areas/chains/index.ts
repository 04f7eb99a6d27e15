/*
 * Serves the pages of store chains: finding branches of outside brands, a store's member home, the
 * branches of one chain, and the check of voucher codes. Opening a member home notes the store's
 * chain for that user, and the branch list reads the note later. The home must therefore be opened
 * first, or the list has no chain to match. The finders for outside brands don't use the note and
 * take the type from the request.
 */
import type * as movie from '@/api/movie'
import type * as client from '@/api/store'
import type * as member from '@/api/store/member'
import type * as writeOff from '@/api/store/write-off'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { byDistance, distanceBetween } from '../../kit/places'
import { type Platform, part } from '../../kit/platform'
import { redPackets, usableBenefits, vouchers } from '../benefits/benefits'
import { HOME_CITY } from '../cinema/cities'
import { findStore, outsideBranches, type Store, storeById, stores } from '../stores/catalog'
import { favouriteStores } from '../stores/favourite-calls'
import { hoursOf, takesOrders } from '../stores/records'
import { balanceOf } from '../wallet/ledger'
import { homePictures, waysPicture } from './pictures'

/** Bought on an outside platform and not used yet */
const CODES = ['ALI-88001', 'ALI-88002', 'ALI-88003']

/** The chain whose member home a user, or a guest (0), opened last: its branches are asked for without its name. */
const openedChains = part(() => new Map<number, number | undefined>())

/** The chains' own pages: finders of branches, member homes and vouchers from elsewhere. */
function calls({ open, post }: Api, platform: Platform) {
  open.get<typeof movie.getCityByLocationApi>('api/map/getCityByLocation', () => ({
    data: HOME_CITY.cityName,
  }))

  // Distances are divided by 1000 and sent as text with one decimal: 1234 metres become '1.2'.
  const branchRecord = (store: Store, { origin, position }: GuestCall): client.BranchStore => ({
    id: store.id,
    storeCode: store.traits.outside?.code,
    name: store.title,
    mainPic: origin + store.logo,
    address: `吉隆坡${store.address}`,
    lat: store.lat,
    lng: store.lng,
    starttime: hoursOf(store)[0],
    endtime: hoursOf(store)[1],
    distancekm: (distanceBetween(store, position) / 1000).toFixed(1),
    telephone: store.telephone,
  })
  open.get<typeof client.getOrderDinnerStoreListApi>('api/user.store.store/getOrderDinnerStoreList', call => {
    const { input, position } = call
    // Without a city the position counts.
    if (input.text('cityId') && input.number('cityId') !== HOME_CITY.cityId) return []
    const picked = { lat: input.number('lat'), lng: input.number('lng') }
    // Title and address are joined, so a keyword may match in either, whatever its case. An empty
    // keyword matches them all.
    const found = outsideBranches(platform, input.text('type')).filter(({ title, address }) =>
      `${title}${address}`.toLowerCase().includes(input.text('keywords').toLowerCase()),
    )
    // A latitude of 0 counts as no point picked, and the caller's own position is used.
    return byDistance(found, picked.lat ? picked : position).map(store => branchRecord(store, call))
  })
  open.get<typeof client.getOrderDinnerStoreIdApi>(
    'api/user.store.store/getOrderDinnerStoreId',
    ({ input }) => {
      const code = input.text('storeCode')
      const branch = outsideBranches(platform, input.text('type')).find(
        ({ traits }) => traits.outside?.code === code,
      )
      // An unknown code answers with sid 0 instead of a refusal.
      return { sid: branch?.id ?? 0 }
    },
  )
  open.get<typeof client.getBrandApi>('api/user.store.store/getBrand', ({ input }) => {
    // An unknown store and one without an outside brand both answer with two empty texts.
    const outside = storeById(platform, input.number('sid'))?.traits.outside
    return { type: outside?.brand ?? '', code: outside?.code ?? '' }
  })

  open.get<typeof member.getBgimages>('api/user.store.store/getBgInfo', ({ input, origin }) =>
    homePictures(findStore(platform, input.number('sid')), origin),
  )
  open.get<typeof member.getinfoData>('api/user.store.store/memberStoreInfo', ({ input, origin, user }) => {
    const store = findStore(platform, input.number('sid'))
    // Noted before the return for guests below, as they use the branch list too. Guests share the
    // key 0, so the home opened last by one of them counts for all.
    openedChains(platform).set(user?.uid ?? 0, store.traits.brand)
    const storeInfo = { title: store.title, logo: origin + store.logo }
    if (!user) return { storeInfo }
    // There is no cart at this point, so goods is infinite, an amount that no finite minimum
    // exceeds.
    const usable = usableBenefits(platform, [...redPackets(platform), ...vouchers(platform)], {
      uid: user.uid,
      store,
      goods: Number.POSITIVE_INFINITY,
    })
    // credit2 is the balance kept under this store's own key, apart from the user's balance on the
    // platform.
    return {
      storeInfo,
      memberInfo: {
        avatar: user.avatar,
        mobile: user.mobile,
        credit2: toRinggit(balanceOf(platform, user, `store${store.id}`)),
        platform_credit2: user.balance,
      },
      redpacketList: usable.map(({ id, title }) => ({ id, title })),
    }
  })
  open.get<typeof member.getStorCity>('api/user.store.store/getStoreListByCity', call => {
    const { input, user, position, origin } = call
    // A longer text that contains the home city's name passes; an empty or other city lists
    // nothing.
    if (!input.text('city').includes(HOME_CITY.cityName)) return []
    // With no home opened, or one of a store without a brand, the chain becomes 0. Left undefined,
    // it would equal the missing brand of independent stores and list those.
    const chain = openedChains(platform).get(user?.uid ?? 0) ?? 0
    const found = byDistance(stores(platform), position).filter(
      ({ id, title, traits }) =>
        traits.brand === chain &&
        title.includes(input.text('keywords')) &&
        (input.text('is_favorite') !== 'true' || favouriteStores.has(platform, user, id)),
    )
    // Pages count from 1: page 2 with 10 to a page starts at index 10 and ends before 20.
    const start = (input.number('pindex', 1) - 1) * input.number('psize', 10)
    return found.slice(start, start + input.number('psize', 10)).map(store => ({
      id: store.id,
      logo: origin + store.logo,
      title: store.title,
      name: store.title,
      address: `吉隆坡${store.address}`,
      is_rest: takesOrders(store, platform.clock) ? 0 : 1,
      location_x: store.lat,
      location_y: store.lng,
    }))
  })

  open.get('api/user.tuangouquan.write_off/getShopList', () => [])
  post<typeof writeOff.checkCodeDataApi>('api/user.tuangouquan.write_off/checkCodeData', ({ input }) => {
    // Several codes come joined by commas, and the first unknown one refuses them together. An
    // empty text splits into one empty code, which is refused as well.
    const wrong = input
      .text('code')
      .split(',')
      .find(code => !CODES.includes(code))
    if (wrong !== undefined) throw new Refusal(`核销码 ${wrong} 无效或已使用`)
  })
}

export const chainsArea: Area = {
  calls,
  // The path must match the one that homePictures sends as bg2_image.
  web: app => void app.get('/static/chains/ways.svg', waysPicture),
}
