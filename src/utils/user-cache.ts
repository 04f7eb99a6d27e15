import {
  LOCATION_INFO,
  ORDER_ADDRESS_CHOOSE_ID,
  TANGSHI_INFO,
  TOKEN_KEY,
  USER_INFO,
  USER_SEARCH_HISTORY,
} from '@/config/storage-keys'
import { isId, isText, listOf, numberOf, recordOf, textOf } from '@/platform/shape'
import { getCache, removeCache, setCache } from './cache'

type Id = number | string

export interface UserInfo {
  avatar: string
  nickname: string
  mobile: string
  uid: Id
}

export interface LocationInfo {
  /** GCJ-02 degrees; 1 means that no position is known. */
  lat: number
  lng: number
  address: string
  /** When the position should be asked again; 0 = never. */
  expireTime?: number
}

interface TangshiInfo {
  status: boolean
  sid: Id
  tableId: Id
}

export const setTokenToCache = (token: string) => setCache(TOKEN_KEY, token)
export const getTokenFromCache = () => getCache(TOKEN_KEY, isText)
export const clearCacheToken = () => removeCache(TOKEN_KEY)

const isRecord = recordOf<Record<string, unknown>>({})

/** What is missing or damaged costs nothing but itself: the rest is kept on with the next change. */
export function getUserInfoFromCache(): Partial<UserInfo> | null {
  const kept = getCache(USER_INFO, isRecord)
  if (!kept) return null
  const { avatar, nickname, mobile, uid } = kept
  return {
    avatar: textOf(avatar),
    nickname: textOf(nickname),
    mobile: textOf(mobile),
    uid: isId(uid) ? uid : undefined,
  }
}
export const clearCacheUserInfo = () => removeCache(USER_INFO)
export const setUserInfoToCache = (fields: Partial<UserInfo>) =>
  setCache(USER_INFO, { ...getUserInfoFromCache(), ...fields })

function keptLocation(): LocationInfo | null {
  const kept = getCache(LOCATION_INFO, isRecord)
  const [lat, lng] = [numberOf(kept?.lat), numberOf(kept?.lng)]
  if (lat === undefined || lng === undefined) return null
  return { lat, lng, address: textOf(kept?.address) ?? '', expireTime: numberOf(kept?.expireTime) }
}
/** `addressId`: the saved address that stands there. The same place keeps it when only its text is found. */
export function setLocationInfoToCache({
  lat,
  lng,
  address,
  addressId,
}: {
  lat?: number
  lng?: number
  address?: string
  addressId?: Id
}) {
  const minutes = Number.parseInt(String(getCache('user_address_auth_min')), 10) || 0
  const kept = getCache(LOCATION_INFO, isRecord)
  const isSamePlace = kept?.lat === lat && kept?.lng === lng
  setCache(LOCATION_INFO, {
    ...kept,
    lat: lat || 0,
    lng: lng || 0,
    address: address || '',
    addressId: addressId ?? (isSamePlace ? kept?.addressId : undefined),
    expireTime: minutes ? Date.now() + minutes * 60 * 1000 : 0,
  })
}
export const getLocationInfoFromCache = (): LocationInfo => keptLocation() ?? { lat: 1, lng: 1, address: '' }
export const clearCacheLocationInfo = () => removeCache(LOCATION_INFO)

export const setSubmitOrderChooseAddressId = (id: Id) => setCache(ORDER_ADDRESS_CHOOSE_ID, id)
export const getSubmitOrderChooseAddressId = () => getCache(ORDER_ADDRESS_CHOOSE_ID, isId)
export const clearSubmitOrderChooseAddressId = () => removeCache(ORDER_ADDRESS_CHOOSE_ID)

/** Where the next order goes unless the user says otherwise: the last choice, or the saved address on the home */
export const wantedAddressId = () =>
  Number(getSubmitOrderChooseAddressId() ?? getCache(LOCATION_INFO, isRecord)?.addressId) || ''
/** The server has refused it, or it is gone. */
export function forgetWantedAddress() {
  clearSubmitOrderChooseAddressId()
  const place = getCache(LOCATION_INFO, isRecord)
  if (place) setCache(LOCATION_INFO, { ...place, addressId: undefined })
}

const HISTORY_LENGTH = 10
export const getUserHistorySearchCacheData = () => getCache(USER_SEARCH_HISTORY, listOf(isText)) ?? []
export function setKeywordToUserHistorySearchCache(keyword: string) {
  const keywords = getUserHistorySearchCacheData()
  if (keywords.includes(keyword)) return
  setCache(USER_SEARCH_HISTORY, [keyword, ...keywords.slice(0, HISTORY_LENGTH - 1)])
}
export const clearUserHistorySearchData = () => removeCache(USER_SEARCH_HISTORY)

const isTangshiInfo = recordOf<TangshiInfo>({ sid: isId, tableId: isId })
export const getTangshiCacheInfoData = (): TangshiInfo =>
  getCache(TANGSHI_INFO, isTangshiInfo) ?? { status: false, sid: 0, tableId: 0 }
/** An empty table belongs to no earlier store: only the same store keeps its table. */
export function setTangshiInfoDataToCache(status: boolean, sid?: Id, tableId?: Id) {
  const old = getTangshiCacheInfoData()
  const sameStore = !sid || !old.sid || String(sid) === String(old.sid)
  setCache(TANGSHI_INFO, { status, sid: sid || old.sid, tableId: tableId || (sameStore ? old.tableId : 0) })
}
export const clearTangshiCacheInfoData = () => removeCache(TANGSHI_INFO)

export const setCopyRightCache = (text: string) => setCache('copyright', text)
export const getCopyRightCache = () => getCache('copyright', isText)
export const setUserAddressAuthMin = (minutes: number | string) => setCache('user_address_auth_min', minutes)
