import { computed, ref, shallowRef } from 'vue'
import { getCity1, getCityByLocationApi } from '@/api/movie'
import type { BranchStore } from '@/api/store'
import { aside } from '@/base/aside'
import { usePagedList } from '@/base/usePagedList'
import { cityAt, findCity } from '@/common/address/city'
import { locateDevice, type Place, type Point } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { type Branch, isOpenAt } from '@/common/store/branch'
import { FINDER_CITY } from '@/config'
import { onLoad, onShow, onUnload } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'
import { useChain } from './useChain'

const titleOf = ({ title, name, storeName }: BranchStore, isOutside: boolean) =>
  (isOutside ? name : title) || storeName || ''

function toBranch(row: BranchStore, isOutside: boolean): Branch {
  const { starttime, endtime, distancekm } = row
  return {
    id: row.storeCode || row.id,
    title: titleOf(row, isOutside),
    picture: row.mainPic,
    address: row.address,
    lat: row.lat,
    lng: row.lng,
    hours: starttime && endtime ? [`${starttime}-${endtime}`] : [],
    isOpen: isOpenAt(new Date(), starttime, endtime),
    distance: distancekm ? `${distancekm}km` : '',
    telephone: row.telephone,
  }
}

async function cityOfDevice() {
  const point = await locateDevice()
  return (await getCityByLocationApi(point)).data
}
/** Nobody needs to know the city for its branches to be found. */
async function nameOfCity(point: Point): Promise<string> {
  const log = '[linkage]获取城市失败'
  return (await aside(cityAt(point), '', log)) || aside(cityOfDevice(), '', log)
}

interface Whereabouts {
  /** Found out from the point when missing */
  city?: string
  picked?: Point
}

/** The branches of a chain around the user, or around a place or in a city that the user picks. */
export function useBranchFinder() {
  const chain = useChain()
  const center = shallowRef<Point>(getLocationInfoFromCache())
  const city = ref('')
  const keywords = ref('')
  /** The brand has nothing in this city: another one may help. */
  const isElsewhere = ref(false)
  const all = shallowRef<BranchStore[]>([])
  let where: Whereabouts = {}
  let newest = 0

  async function settleCity(place: Whereabouts) {
    place.city ??= await nameOfCity(place.picked ?? center.value)
    if (place === where) city.value = place.city
    return place.city || FINDER_CITY
  }

  async function findBranches(): Promise<BranchStore[]> {
    const place = where
    const text = keywords.value
    if (!chain.isByCity) {
      settleCity(place)
      return chain.list({ keywords: text, cityId: '' })
    }
    const name = await settleCity(place)
    const cities = getCity1()
    const known = await aside(cities, undefined, '[linkage]获取城市列表失败')
    if (!known) {
      // The chain may know what is around a point, whatever its city.
      const { lat, lng } = place.picked ?? center.value
      const near = await chain.list({ cityId: '', lat, lng, keywords: text })
      if (near.length) return near
    }
    const record = findCity(known ?? (await cities), name)
    if (place === where) isElsewhere.value = !record
    if (!record) return []
    const search = { cityId: record.cityId, lat: place.picked?.lat, lng: place.picked?.lng }
    const found = await chain.list({ ...search, keywords: text })
    if (found.length || !text || text !== keywords.value) return found
    showToast({ title: '暂未搜索到相关信息' })
    keywords.value = ''
    return chain.list({ ...search, keywords: '' })
  }

  // The server answers with all branches; they are drawn a few at a time.
  const list = usePagedList<BranchStore>({
    async load(page, size) {
      if (page === 1) {
        const run = ++newest
        const found = await findBranches()
        if (run === newest) all.value = found
      }
      return all.value.slice((page - 1) * size, page * size)
    },
  })

  function lookIn(place: Whereabouts) {
    where = place
    return list.restart()
  }
  function search(text: string) {
    keywords.value = text
    return list.restart()
  }
  function showPlace({ lat, lng }: Place) {
    center.value = { lat, lng }
    lookIn({ picked: { lat, lng } })
  }

  onLoad(() => lookIn({}))
  onUnload(
    appEvents.on('city', ({ cityName }) => {
      city.value = cityName
      lookIn({ city: cityName })
    }),
  )

  // The app may have started without a position.
  onShow(async () => {
    const known = getLocationInfoFromCache()
    if (known.lat && known.lng) return
    try {
      setLocationInfoToCache({ ...known, ...(await locateDevice()) })
    } catch (error) {
      console.warn('[linkage]获取定位失败', error)
    }
  })

  const view = (row: BranchStore) => toBranch(row, chain.isByCity)
  return {
    title: chain.title,
    center,
    city,
    keywords,
    isElsewhere,
    list,
    /** Undefined until the list is there */
    count: computed(() => (list.loaded.value ? all.value.length : undefined)),
    /** On the map all of them stand at once. */
    marks: computed(() => all.value.map(view)),
    rows: computed(() => list.items.value.map(row => ({ row, branch: view(row) }))),
    search,
    showPlace,
    choose: chain.choose,
  }
}
