/*
 * Lists the stores that take the code handed over in the page's query, and opens the chosen one
 * with it. The query is read once, at setup; without a code the page closes on load and the show
 * hook fetches nothing. With one, each show starts a search for the position and refreshes the
 * list side by side. The rows for the view are derived from the loaded stores, with the nearest
 * one marked.
 */
import { computed, ref, shallowRef } from 'vue'
import { getDIYStoreListDataApi } from '@/api/home'
import type { StoreRow } from '@/api/store'
import type { Id } from '@/api/wire'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { usePagedList } from '@/base/usePagedList'
import { cityAt } from '@/common/address/city'
import { locateDevice, type Point } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { type Branch, nearestOf } from '@/common/store/branch'
import { isShut } from '@/common/store/open-state'
import { openStorePage } from '@/common/store/opening'
import { onLoad, onUnload, usePage } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'

/** Some servers write the unit themselves. */
const metresText = (distance: Id = 0) => {
  // 350 gives "距离350m", while "1.2km" is not a number and so gets no second unit: "距离1.2km". Zero,
  // an empty text and a missing distance give no text at all.
  if (Number(distance) === 0) return ''
  return `距离${distance}${Number(distance) ? 'm' : ''}`
}
const toBranch = (store: StoreRow): Branch => ({
  id: store.id,
  title: store.title,
  address: store.address ?? '',
  telephone: store.telephone,
  lat: store.lat ?? 0,
  lng: store.lng ?? 0,
  hours: store.business_hours?.map(({ s, e }) => `${s}-${e}`),
  isOpen: !isShut(store),
  distance: metresText(store.distance),
})

/** The stores that take a voucher from elsewhere. */
export function useRedeemingStores() {
  const page = usePage()
  const { query } = page
  const code_string = query.code_string
  const encrypted_data = query.encrypted_data
  const write_off_type = query.write_off_type || 'alipay'
  // Either form of the code will do; writeOff picks between them.
  const hasCode = Boolean(code_string || encrypted_data)

  const city = ref('')
  const keyWord = ref('')
  const center = shallowRef<Point>(getLocationInfoFromCache())

  const list = usePagedList<StoreRow>({
    pageSize: 20,
    key: ({ id }) => id,
    // This `page` is the number of the list's page and hides the page object outside. The keyword
    // is read at the time of the call, so search() has to set it before it restarts the list.
    load: async (page, psize) =>
      (
        await getDIYStoreListDataApi({
          cid: query.cid || 0,
          page,
          psize,
          is_ali_shop: 1,
          keyword: keyWord.value,
        })
      ).stores,
  })

  // Both awaits in locate() leave time for the user to pick a city, and every show locates again;
  // without this flag the device's city would overwrite the choice. The centre still follows the
  // device.
  let isCityChosen = false
  async function locate() {
    try {
      const point = await locateDevice()
      center.value = point
      const name = await cityAt(point)
      if (name && !isCityChosen) city.value = name
    } catch (error) {
      // Nobody awaits locate(), so the error has to end here; what was already found stays.
      console.warn('[write-off]获取定位失败', error)
    }
  }

  onLoad(() => {
    if (!hasCode) {
      showToast({ title: '核销码不存在' })
      return closePage(page)
    }
    // A missing coordinate becomes NaN, and then the cached position is left alone; a 0 in either
    // one has the same effect.
    const [lat, lng] = [Number(query.lat), Number(query.lng)]
    if (lat && lng) setLocationInfoToCache({ lat, lng })
  })
  useLoadOnShow(async () => {
    if (!hasCode) return
    locate()
    await list.refresh()
  })
  // The list itself is asked for anew as the user comes back from the cities.
  onUnload(
    appEvents.on('city', ({ cityName }) => {
      isCityChosen = true
      city.value = cityName
    }),
  )

  function search(text: string) {
    keyWord.value = text
    list.restart()
  }
  // A plain code travels under the name of the encrypted one, which wins when both are there.
  const writeOff = (store: StoreRow) =>
    openStorePage(store, { encrypted_data: encrypted_data || code_string, write_off_type })

  // The rows compare by identity, so this has to be one of the list's own objects and not a copy.
  const nearest = computed(() => nearestOf(list.items.value))
  return {
    city,
    keyWord,
    center,
    list,
    rows: computed(() =>
      list.items.value.map(store => ({
        store,
        branch: toBranch(store),
        isNearest: store === nearest.value,
      })),
    ),
    search,
    writeOff,
  }
}
