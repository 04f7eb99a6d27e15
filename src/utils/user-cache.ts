import {
  LOCATION_INFO,
  ORDER_ADDRESS_CHOOSE_ID,
  TANGSHI_INFO,
  TOKEN_KEY,
  USER_INFO,
  USER_SEARCH_HISTORY,
} from '@/config/storage-keys'
import { isFlag, isId, isNumber, isText, listOf, maybe, recordOf } from '@/platform/shape'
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

const isUserInfo = recordOf<Partial<UserInfo>>({
  avatar: maybe(isText),
  nickname: maybe(isText),
  mobile: maybe(isText),
  uid: maybe(isId),
})
export const getUserInfoFromCache = () => getCache(USER_INFO, isUserInfo)
export const clearCacheUserInfo = () => removeCache(USER_INFO)
export const setUserInfoToCache = (fields: Partial<UserInfo>) =>
  setCache(USER_INFO, { ...getUserInfoFromCache(), ...fields })

const isLocationInfo = recordOf<LocationInfo>({
  lat: isNumber,
  lng: isNumber,
  address: isText,
  expireTime: maybe(isNumber),
})
export function setLocationInfoToCache({
  lat,
  lng,
  address,
}: {
  lat?: number
  lng?: number
  address?: string
}) {
  const minutes = Number.parseInt(String(getCache('user_address_auth_min')), 10) || 0
  setCache(LOCATION_INFO, {
    ...getCache(LOCATION_INFO, isLocationInfo),
    lat: lat || 0,
    lng: lng || 0,
    address: address || '',
    expireTime: minutes ? Date.now() + minutes * 60 * 1000 : 0,
  })
}
export const getLocationInfoFromCache = (): LocationInfo =>
  getCache(LOCATION_INFO, isLocationInfo) ?? { lat: 1, lng: 1, address: '' }
export const clearCacheLocationInfo = () => removeCache(LOCATION_INFO)

export const setSubmitOrderChooseAddressId = (id: Id) => setCache(ORDER_ADDRESS_CHOOSE_ID, id)
export const getSubmitOrderChooseAddressId = () => getCache(ORDER_ADDRESS_CHOOSE_ID, isId)
export const clearSubmitOrderChooseAddressId = () => removeCache(ORDER_ADDRESS_CHOOSE_ID)

const HISTORY_LENGTH = 10
export const getUserHistorySearchCacheData = () => getCache(USER_SEARCH_HISTORY, listOf(isText)) ?? []
export function setKeywordToUserHistorySearchCache(keyword: string) {
  const keywords = getUserHistorySearchCacheData()
  if (keywords.includes(keyword)) return
  setCache(USER_SEARCH_HISTORY, [keyword, ...keywords.slice(0, HISTORY_LENGTH - 1)])
}
export const clearUserHistorySearchData = () => removeCache(USER_SEARCH_HISTORY)

const isTangshiInfo = recordOf<TangshiInfo>({ status: isFlag, sid: isId, tableId: isId })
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
