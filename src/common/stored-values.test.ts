/*
 * Proves that what one part of the app keeps in storage can be read back by its own reader, and
 * that an unusable value reads the same as nothing kept. The first test walks a table of storage
 * keys, each with a function that keeps and one that reads, and overwrites the entry with damaged
 * values. The other tests go the opposite way: entries with odd field types must still give up
 * whatever is usable in them.
 */
import { expect, it } from 'vitest'
import { handDriverOver, takeDriver } from '@/packages/carRental/driver'
import { storedPeriod, storePeriod } from '@/packages/carRental/period'
import {
  cinemaCity,
  keepCinema,
  keepCinemaCity,
  keepSeats,
  seatChoice,
  showContext,
} from '@/packages/cinema-page/booking'
import { rememberedTabs } from '@/packages/pages/index/tabs'
import { recallBranch, rememberBranch } from '@/packages/store-page/linkage/remembered-branch'
import { keepStay, keptStay, nightStay } from '@/packages/tour-page/stay'
import { setStorageSync } from '@/platform/storage'
import { isTheme, keepTheme } from '@/state/theme'
import { setCache } from '@/utils/cache'
import {
  getLocationInfoFromCache,
  getTangshiCacheInfoData,
  getTokenFromCache,
  getUserHistorySearchCacheData,
  getUserInfoFromCache,
  setKeywordToUserHistorySearchCache,
  setLocationInfoToCache,
  setTangshiInfoDataToCache,
  setTokenToCache,
  setUserInfoToCache,
} from '@/utils/user-cache'
import { centreKinds } from './order/centre/order-kinds'
import { storeFromCard } from './store/view'

const MENU = {
  color: '#111',
  selectedColor: '#222',
  data: [{ text: '逛逛', iconPath: 'a', selectedIconPath: 'b' }],
}
const BRANCH = { id: 5, mainPic: '', address: '茨厂街', lat: 3.1, lng: 101.7, telephone: '' }
const DRIVER = { id: 1, user_name: '陈', id_no: 'E1', phone_area: '+60', phone: '123' }
const SEATS = { buySeats: [{ seatId: '3' }], acceptChangeseat: 1, showId: 4, money: '39.00', fastPrice: 36 }
/**
 * Months count from zero here, so this is 1 August 2026. It is handed to both `nightStay` and
 * `keptStay`, so the stay until 4 August is judged against this day and not against the real
 * clock.
 */
const NOW = new Date(2026, 7, 1)
const PERIOD = {
  start: { date: '2026-08-01', weekDay: '周六', time: '10:00', fullDateTime: '2026-08-01T10:00:00' },
  end: { date: '2026-08-02', weekDay: '周日', time: '10:00', fullDateTime: '2026-08-02T10:00:00' },
  duration: { days: 1, hours: 0, totalHours: 24 },
}

/**
 * Wrong types, empty containers, and objects that have the right outer keys with nothing usable
 * inside. A reader that checks only the outer shape would let the later ones through.
 */
const DAMAGES: unknown[] = [
  7,
  [],
  {},
  [null],
  { data: null },
  { start: {}, end: {} },
  { data: {}, expire: -1 },
]

// A reader that takes an argument gets the one its entry was kept with: card 7, store 2, the day
// `NOW`. With another argument it could find nothing for a reason that has nothing to do with the
// key.
it.each<[string, keep: () => void, read: () => unknown]>([
  ['sv_tabbar-menu', () => setCache('sv_tabbar-menu', MENU), rememberedTabs],
  ['sv_token', () => setTokenToCache('t'), getTokenFromCache],
  ['sv_user-info', () => setUserInfoToCache({ uid: 1 }), () => getUserInfoFromCache()?.uid],
  ['sv_location-info', () => setLocationInfoToCache({ lat: 3.1, lng: 101.7 }), getLocationInfoFromCache],
  ['sv_user_search_history', () => setKeywordToUserHistorySearchCache('面'), getUserHistorySearchCacheData],
  ['sv_tangshi-info', () => setTangshiInfoDataToCache(true, 12, '3'), getTangshiCacheInfoData],
  ['theme', () => keepTheme({ name: 'green' }), isTheme],
  ['store_order_filter', () => setStorageSync('store_order_filter', ['外卖']), centreKinds],
  ['shop', () => setStorageSync('shop', { id: 7, title: '兴记茶餐室' }), () => storeFromCard(7)],
  ['template-1-id', () => rememberBranch(2, BRANCH), () => recallBranch(2)],
  ['selectedDateTime', () => storePeriod(PERIOD), storedPeriod],
  ['driverData', () => handDriverOver(DRIVER), takeDriver],
  ['dateRecord', () => keepStay(nightStay(NOW, new Date(2026, 7, 4))), () => keptStay(NOW)],
  ['movieAdd', () => keepCinemaCity({ cityId: 6, cityName: '新山', cityPinyin: 'X' }), cinemaCity],
  ['movieInfo', () => keepCinema({ cinemaName: '光影', address: '茨厂街' }), showContext],
  ['info', () => keepSeats(SEATS), seatChoice],
])('reads from %s what was kept there, and damaged values as none', (key, keep, read) => {
  // Must come before `keep()`. Readers differ in what they give for an empty entry, a flag from
  // `isTheme` but an object from `rememberedTabs`, so each is compared with its own empty answer
  // instead of null.
  const none = read()
  keep()
  // Ties the key in the table to the one the keeper really writes; under a different key, the
  // damage below would land beside the entry.
  expect(localStorage.getItem(key)).not.toBeNull()
  expect(read()).not.toEqual(none)
  for (const value of DAMAGES) {
    // Each damaged value goes in twice, written directly and then through `setCache`. The message
    // names the value that failed, and the prefix "kept:" tells the second way from the first.
    setStorageSync(key, value)
    expect(read(), JSON.stringify(value)).toEqual(none)
    setCache(key, value)
    expect(read(), `kept: ${JSON.stringify(value)}`).toEqual(none)
  }
})

// Fields are converted one by one: the number 60123456789 comes back as text and the text '3.1' as
// a number, while `uid` stays '7' or 7 as it was kept.
it.each<[string, key: string, kept: object, read: () => object | null, value: object]>([
  [
    'an account with a phone that is a number and no picture',
    'sv_user-info',
    { uid: '7', nickname: '陈', mobile: 60123456789, avatar: null },
    getUserInfoFromCache,
    { uid: '7', nickname: '陈', mobile: '60123456789' },
  ],
  [
    'an account with a damaged field',
    'sv_user-info',
    { uid: 7, nickname: {}, avatar: '/a.jpg' },
    getUserInfoFromCache,
    { uid: 7, avatar: '/a.jpg' },
  ],
  [
    'a place of texts without an address',
    'sv_location-info',
    { lat: '3.1', lng: '101.7', address: null, expireTime: '0' },
    getLocationInfoFromCache,
    { lat: 3.1, lng: 101.7, address: '', expireTime: 0 },
  ],
  [
    'tabs with a flag that is a text and a tab without pictures',
    'sv_tabbar-menu',
    { isTabbarDiy: '1', data: [{ id: 1, text: '逛逛', iconPath: null }] },
    () => ({ ...rememberedTabs(), items: rememberedTabs().items.map(({ title }) => title) }),
    { byPath: true, items: ['逛逛'] },
  ],
])('still reads %s', (_, key, kept, read, value) => {
  setCache(key, kept)
  // Compares only the listed fields. For the damaged account this means `uid` and `avatar` have to
  // survive a nickname that is an object.
  expect(read()).toMatchObject(value)
})

it('keeps the picture of an account whose other fields an earlier version wrote otherwise', () => {
  setCache('sv_user-info', { uid: 7, mobile: 60123456789, avatar: '/a.jpg' })
  // Hands over the nickname alone, so the other three fields can only come from the entry written
  // just before. The exact comparison below also shows the phone turned into text.
  setUserInfoToCache({ nickname: '陈' })
  expect(getUserInfoFromCache()).toEqual({ uid: 7, mobile: '60123456789', avatar: '/a.jpg', nickname: '陈' })
})
