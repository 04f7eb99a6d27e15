/*
 * Holds the draft of one address and takes it from opening to saving or deleting. On creation it
 * requests the list of areas and the calling codes, and either loads the address to change or
 * prepares a new one from the query and the cached location. Those answers decide whether a tap
 * opens the web map, the area list or the place search, and all three write into the same draft.
 * Saving and deleting share one guard and close the page when done.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { getI18nApi } from '@/api/account'
import {
  type AddressRegion,
  type AreaFloor,
  addAddressApi,
  type DeliveryArea,
  deleteAddressApi,
  editAddressApi,
  getAddressAreaListDataApi,
  getAddressInfoWithIDApi,
} from '@/api/address'
import { aside } from '@/base/aside'
import { mayBeDone } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { checkHasPositionInfo } from '@/common/address/authorizationLocation'
import {
  areaFields,
  draftOf,
  isComplete,
  isMobileAllowed,
  lacksOnlyPosition,
  newDraft,
  placeFields,
  toRecord,
} from '@/common/address/draft'
import { isKnownPoint, locateOnMap, type Place, type Point, placeOfQuery } from '@/common/address/place'
import { hasWebMap } from '@/common/address/web-map'
import { usePageQuery } from '@/platform/page-hooks'
import { openForResult } from '@/platform/pages'
import { globalData } from '@/state'
import { toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import {
  clearSubmitOrderChooseAddressId,
  getLocationInfoFromCache,
  getSubmitOrderChooseAddressId,
  getUserInfoFromCache,
} from '@/utils/user-cache'

/** Adds a saved address or, with the `id` of one in the page's query, changes or deletes it. */
export function useAddressEditor() {
  const own = useOwnPage()
  const query = usePageQuery()
  const { id = '', from = '' } = query
  // A new address starts with the user's own mobile number; for an existing one the server's
  // record fills it in.
  const draft = reactive(newDraft(id ? '' : getUserInfoFromCache()?.mobile))
  // When true, the draft already holds the user's kept entries, and neither the loaded record nor
  // the query's place may overwrite them.
  const isKept = useKeptEntries(draft)
  const isLoading = ref(id !== '')

  /** Where the user is; an address from the list of areas lies there. */
  const position = ref<Point>()
  const region = shallowRef<AddressRegion>()
  const i18nIsOpen = ref(false)
  let isGoogleMap = false
  const checkLocationPermission = ref(false)
  const showPlaceChooseModal = ref(false)
  const showAreaAddressChooseModal = ref(false)

  function handleLocationSuccess({ lat, lng }: Point) {
    if (!isKnownPoint({ lat, lng })) return
    position.value = { lat, lng }
    // Completes an address picked from the areas before the position was known. A draft that has
    // its own point keeps it.
    if (region.value && draft.address && !isKnownPoint(draft)) Object.assign(draft, { lat, lng })
  }

  async function getAddressInfo() {
    try {
      const { data } = await getAddressInfoWithIDApi(id)
      if (!isKept) Object.assign(draft, draftOf(data))
      // The address's point serves as the position, so an area picked during a change has one
      // without asking for the user's location.
      handleLocationSuccess(draft)
      isLoading.value = false
    } catch (error) {
      console.error('[add-address]获取地址信息失败', error)
      // An empty form would look like the address itself, so the page closes after the message.
      await own.ask({ title: '提示', content: '获取地址信息失败, 请重试' })
      own.close()
    }
  }

  async function startNewAddress() {
    const place = placeOfQuery(query)
    if (place && !isKept) Object.assign(draft, placeFields(place))
    handleLocationSuccess(getLocationInfoFromCache())
    // Without a position places are still found by name: nothing to trouble the user with yet.
    await checkHasPositionInfo().catch(error => console.warn('[add-address]获取定位失败', error))
    // Read a second time because the check above may have brought a location into the cache; an
    // unknown one changes nothing.
    handleLocationSuccess(getLocationInfoFromCache())
  }

  async function getAddressAreaListData() {
    try {
      const answer = await getAddressAreaListDataApi()
      // A type of 0 leaves the region unset, as a failed request does, and the tap then offers the
      // place search.
      if (answer.address_type) region.value = answer
    } catch (error) {
      console.error('[add-address]获取地址对应区域列表数据失败', error)
    }
  }

  async function getI18n() {
    try {
      const codes = await getI18nApi()
      i18nIsOpen.value = codes.length > 0
      isGoogleMap = Boolean(codes[0]?.is_google_map)
    } catch (error) {
      console.warn('[add-address]获取国际区号失败', error)
    }
  }

  const areaList = getAddressAreaListData()
  const callingCodes = getI18n()
  // Not awaited, yet startNewAddress runs up to its first await before the next statements, so a
  // cached location is already in position when mapCenter is read.
  if (id) getAddressInfo()
  else startNewAddress()
  // A map that came with a later position would push the form away under the user's finger.
  const mapCenter = id ? undefined : position.value

  async function toGoogleMap() {
    // Without a location the map still opens, just with no coordinates in its URL.
    const here = await locateOnMap().catch((error): Partial<Point> => {
      console.warn('[add-address]获取定位失败', error)
      return {}
    })
    // Locating takes time, and a user who has moved on must not be pulled to the map.
    if (!own.isInFront()) return
    const place = await openForResult<Place>(pageUrl('/system-page/add-address/google', { ...here }))
    // Nothing comes back if the user leaves the map without choosing; the draft then stays as it
    // was.
    if (place) choosePlace(place)
  }

  // The server's settings decide what a tap opens, so an early tap waits for them, but not for long.
  const { run: clickChooseAddress, pending: isOpening } = useGuardedAction(async () => {
    await aside(Promise.all([areaList, callingCodes]), undefined, '[add-address]获取地址设置失败')
    if (!own.isInFront()) return
    if (isGoogleMap && hasWebMap) await toGoogleMap()
    else if (region.value) showAreaAddressChooseModal.value = true
    else showPlaceChooseModal.value = true
  })

  const choosePlace = (place: Place) => Object.assign(draft, placeFields(place))

  function confirmAreaSelectModalEvent(area: DeliveryArea, floor?: AreaFloor) {
    if (!region.value) return
    Object.assign(draft, areaFields(region.value, area, floor, position.value))
    // The area is in the draft but has no point yet. Once the page reports one, say 3.15, 101.71,
    // handleLocationSuccess puts it into the draft.
    if (!position.value) checkLocationPermission.value = true
  }

  function askPosition() {
    if (region.value) showAreaAddressChooseModal.value = true
    else showPlaceChooseModal.value = true
  }

  async function save() {
    // Has to come before the check for completeness, which would report missing fields although
    // the user has filled in all that can be typed.
    if (lacksOnlyPosition(draft)) return askPosition()
    if (!isComplete(draft)) {
      showToast({ title: '必填信息未填写' })
      return
    }
    if (!isMobileAllowed(draft.mobile, i18nIsOpen.value)) {
      showToast({ title: '手机号格式不正确,请输入11位手机格式' })
      return
    }
    try {
      // The id is added to the record here, as it comes from the query and not from the draft.
      if (id) await editAddressApi({ ...toRecord(draft), id })
      else await addAddressApi(toRecord(draft))
    } catch (error) {
      // Returns without closing, so the form keeps its entries for another attempt.
      showToast({ title: toApiError(error).msg })
      return
    }
    if (!id) {
      // Drops the address chosen earlier, so that it does not stand in the way of the new one at
      // the checkout.
      if (from === 'order') clearSubmitOrderChooseAddressId()
      globalData.isAddAddress = true
    }
    await showToast({ title: id ? '编辑地址成功' : '新增地址成功' })
    own.close()
  }

  async function remove() {
    if (!(await showModal({ content: '确认需要删除吗？', showCancel: true }))) return
    try {
      await deleteAddressApi(id)
    } catch (error) {
      console.error('[add-address]删除地址失败', error)
      // A clear failure leaves the page open for another try. If the server may have deleted the
      // address all the same, the user is sent back to the list to see.
      if (!mayBeDone(error)) return void showToast({ title: '删除地址失败' })
      await showToast({ title: '网络不稳定，是否已删除请以地址列表为准' })
      return own.close()
    }
    // Compared as strings, since the stored id can be a number while the query's is text. A
    // deleted address must not stay chosen for an order.
    if (String(getSubmitOrderChooseAddressId()) === id) clearSubmitOrderChooseAddressId()
    await showToast({ title: '删除地址成功' })
    own.close()
  }

  // One at a time, until the page has closed: neither a second address nor a save of a deleted one.
  const { run, pending: isBusy } = useGuardedAction((change: () => Promise<void>) => change())

  return {
    isEditing: id !== '',
    draft,
    isLoading,
    isOpening,
    isBusy,
    isReady: computed(() => isComplete(draft)),
    position,
    mapCenter,
    region,
    checkLocationPermission,
    showPlaceChooseModal,
    showAreaAddressChooseModal,
    handleLocationSuccess,
    clickChooseAddress,
    choosePlace,
    confirmAreaSelectModalEvent,
    // Passing through the same run makes isBusy cover both actions: two quick taps on save send
    // one request, and a delete cannot start during a save.
    submitAddressInfo: () => run(save),
    deleteAddressEvent: () => run(remove),
  }
}
