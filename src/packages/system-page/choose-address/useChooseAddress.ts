import { computed, ref, shallowRef } from 'vue'
import {
  type AddressPlace,
  type GeofencedArea,
  getAddressByIpApi,
  getAddressInfoWithKeyword,
  getAgentListByKeywordsApi,
  getNearAddressPoisApi,
  getNearAreaApi,
  getUserAddressListApi,
} from '@/api/address'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { checkHasPositionInfo } from '@/common/address/authorizationLocation'
import { isKnownPoint, type Place, type Point, toPlace } from '@/common/address/place'
import { usePlaceSearch } from '@/common/address/usePlaceSearch'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { onLoad, onUnload } from '@/platform/page-hooks'
import { globalData } from '@/state'
import { isLoggedIn } from '@/utils/auth'
import { openLoginPage } from '@/utils/login-page'
import { navBack, navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import {
  clearSubmitOrderChooseAddressId,
  getLocationInfoFromCache,
  setLocationInfoToCache,
} from '@/utils/user-cache'

const toArea = ({ title, geofence: { map } }: GeofencedArea): Place => ({
  lat: map.lat,
  lng: map.lng,
  address: title,
})
/** The text of a nearby place holds its name already. */
const toNearPlaces = (rows: AddressPlace[] = []): Place[] =>
  rows.map(row => ({ ...toPlace(row), name: undefined }))

function logged<T>(fallback: T) {
  return (error: unknown) => {
    console.warn('[choose-address]获取地址失败', error)
    return fallback
  }
}

const findAreas = async (keyword: string) => (await getAgentListByKeywordsApi(keyword)).map(toArea)

/** The place that the app lists stores for: found by the phone, or taken from one of the lists. */
export function useChooseAddress() {
  const own = useOwnPage()
  const location = ref<Point | null>(null)
  const currentAddress = ref('')
  const isNaming = ref(false)
  const nearAddress = shallowRef<Place[]>([])
  const areasAround = shallowRef<Place[]>([])
  const areasOfNetwork = shallowRef<Place[]>([])
  const userAddress = usePageData(
    async () => {
      if (!isLoggedIn()) return []
      return ((await getUserAddressListApi()).addresses ?? []).map(toAddressOption)
    },
    { log: '[choose-address]获取收货地址失败' },
  )

  const isFirstCheck = ref(true)
  const checkHasLocationPermission = ref(false)
  const isLocating = computed(() => isFirstCheck.value || checkHasLocationPermission.value || isNaming.value)

  // Answers for an earlier point, or after a place was chosen, must change nothing.
  let lastPoint = 0
  let isLeft = false
  let loginTimer: ReturnType<typeof setTimeout> | undefined
  onUnload(() => {
    isLeft = true
    lastPoint++
    clearTimeout(loginTimer)
  })

  async function getAddressByIp() {
    const areas = await getAddressByIpApi().catch(logged<GeofencedArea[]>([]))
    areasOfNetwork.value = areas.map(toArea)
  }

  async function getNearAreaInfo(point: Point, run: number) {
    const areas = await getNearAreaApi({ latitude: point.lat, longitude: point.lng }).catch(logged([]))
    if (run === lastPoint) areasAround.value = toNearPlaces(areas)
  }

  async function getNearAddressInfo(point: Point, run: number) {
    isNaming.value = true
    const answer = await getNearAddressPoisApi({ latitude: point.lat, longitude: point.lng }).catch(
      logged(null),
    )
    if (run !== lastPoint) return
    isNaming.value = false
    currentAddress.value = answer?.address ?? ''
    nearAddress.value = toNearPlaces(answer?.pois)
    if (!answer) return
    setLocationInfoToCache({ ...point, address: answer.address })
    if (!nearAddress.value.length) getAddressByIp()
  }

  function handleLocationAuthSuccess({ lat, lng, address }: Place) {
    if (isLeft) return
    const run = ++lastPoint
    isNaming.value = false
    if (!isKnownPoint({ lat, lng })) {
      getAddressByIp()
      return
    }
    location.value = { lat, lng }
    currentAddress.value = address
    getNearAddressInfo({ lat, lng }, run)
    getNearAreaInfo({ lat, lng }, run)
  }

  // The page itself is the way on without a position: it opens without a dialog about it.
  onLoad(async () => {
    await checkHasPositionInfo().catch(logged(undefined))
    isFirstCheck.value = false
    handleLocationAuthSuccess(getLocationInfoFromCache())
  })

  function reSetLocationEvent() {
    checkHasLocationPermission.value = true
  }

  function chooseCurrentAddress() {
    if (isLocating.value && !currentAddress.value) return
    if (!location.value || !currentAddress.value) return reSetLocationEvent()
    setLocationInfoToCache({ ...location.value, address: currentAddress.value })
    navBack()
  }

  /** What is ordered next goes to a saved address that was chosen here, not to that of an abandoned checkout. */
  function chooseAddressEvent({ lat, lng, address }: Partial<Place>, addressId: Id = '') {
    setLocationInfoToCache({ lat, lng, address, addressId })
    clearSubmitOrderChooseAddressId()
    globalData.isChangeAddress = true
    navBack()
  }

  const chooseSavedAddress = (saved: AddressOption) => chooseAddressEvent(saved, saved.id)

  function toAddAddress() {
    if (isLoggedIn()) return navPage('/system-page/add-address/index')
    showToast({ title: '请先登录' })
    clearTimeout(loginTimer)
    loginTimer = setTimeout(() => own.isInFront() && openLoginPage(), 1000)
  }

  const {
    keyword: searchValue,
    found: searchResultData,
    status: searchStatus,
    search,
  } = usePlaceSearch(async keyword => {
    const [places, areas] = await Promise.all([
      getAddressInfoWithKeyword(keyword),
      aside(findAreas(keyword), [], '[choose-address]获取地址失败'),
    ])
    return { places: places.map(toPlace), areas }
  })

  function handleSearchBtnClickEvent() {
    if (searchValue.value.trim()) search()
    else showToast({ title: '搜索关键词不能为空' })
  }

  return {
    currentAddress,
    isLocating,
    nearAddress,
    nearArea: computed(() => (areasAround.value.length ? areasAround.value : areasOfNetwork.value)),
    userAddress,
    checkHasLocationPermission,
    handleLocationAuthSuccess,
    reSetLocationEvent,
    chooseCurrentAddress,
    chooseAddressEvent,
    chooseSavedAddress,
    toAddAddress,
    searchValue,
    searchResultData,
    searchStatus,
    handleSearchBtnClickEvent,
  }
}
