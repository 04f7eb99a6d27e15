/*
 * Checks when the category's list is requested as the user's position becomes known or changes,
 * what a chosen class searches for, and when a position gets its address. Positions go through the
 * real cache, while the requests and page hooks are mocked, so the number of list requests shows
 * each reload.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { getNearAddressPoisApi } from '@/api/address'
import { getDIYStoreListDataApi } from '@/api/home'
import { getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'
import { useCategoryStores } from './useCategoryStores'

vi.mock('@/api/address')
vi.mock('@/api/home')
vi.mock('@/platform/page-hooks')

const HERE = { lat: 3.1, lng: 101.7 }
const lists = () => vi.mocked(getDIYStoreListDataApi).mock.calls.length

/**
 * The composable registers a clean-up on its scope, so it runs inside one. The check narrows the
 * type, as run may return undefined.
 */
function openCategory(cid: string) {
  const category = effectScope().run(() => useCategoryStores(cid))
  if (!category) throw new Error('no category')
  return category
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(getDIYStoreListDataApi).mockResolvedValue({ stores: [] })
  vi.mocked(getNearAddressPoisApi).mockResolvedValue({ address: '亚罗街' })
})

// Each row gives the category, the place cached before opening, the place found later, and the
// list requests made at once and in the end. Rounded to three decimals, 3.1001 and 3.1 are both
// 3.100, so a few steps cause no second request.
it.each([
  ['without a place, once the check is over', '1', undefined, undefined, [0, 1]],
  ['at once where a place is known', '1', HERE, undefined, [1, 1]],
  ['anew when the user is elsewhere', '1', HERE, { lat: 5.4, lng: 100.3 }, [1, 2]],
  ['but not for a few steps', '1', HERE, { lat: 3.1001, lng: 101.7 }, [1, 1]],
  ['at once in the category without places', '740220', undefined, undefined, [1, 1]],
])('lists %s', async (_, cid, before, found, [atOnce, inTheEnd]) => {
  if (before) setLocationInfoToCache(before)
  const { isLocating } = openCategory(cid)
  expect(lists()).toBe(atOnce)
  if (found) setLocationInfoToCache(found)
  isLocating.value = false
  // The watcher on isLocating runs only after this tick. In the last row the value was false
  // already, so nothing fires.
  await nextTick()
  expect(lists()).toBe(inTheEnd)
})

it('looks in a chosen class for what stands in the field', () => {
  const { keyword, choose } = openCategory('740220')
  keyword.value = '面'
  choose(3)
  expect(getDIYStoreListDataApi).toHaveBeenLastCalledWith(
    expect.objectContaining({ cid: 3, page: 1, keyword: '面' }),
  )
})

it('names the device’s new place, and neither an unknown nor a chosen one', async () => {
  const { nameThePlace } = openCategory('1')
  // The cache does not hold this position, so no address may be written for it.
  await nameThePlace({ lat: 1, lng: 1, address: '' })
  expect(localStorage.getItem('sv_location-info')).toBeNull()

  // A position that brings its own address is left as it is.
  setLocationInfoToCache({ ...HERE, address: '我家' })
  await nameThePlace({ ...HERE, address: '我家' })
  expect(getLocationInfoFromCache().address).toBe('我家')

  setLocationInfoToCache(HERE)
  await nameThePlace({ ...HERE, address: '' })
  expect(getLocationInfoFromCache().address).toBe('亚罗街')
})
