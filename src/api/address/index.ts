import type { Id } from '@/api/wire'
import request from '@/utils/request'

/** In every position of the server `location_x` is the latitude and `location_y` the longitude. */
export interface ServerPosition {
  location_x: number
  location_y: number
}

export interface AddressInfo extends ServerPosition {
  id: number
  address: string
  /** The place that the position was taken from */
  name?: string
  /** House or room number */
  number: string
  realname: string
  /** "先生" or "女士" */
  sex: string
  /** "+86" or "+60" */
  phone_area?: string
  mobile: string
  /** The floor, or the area when it has no floors */
  area_id?: Id
  /** The area of a floor, else 0 */
  area_parentid?: Id
  is_default?: number
}

export type NewAddress = Omit<AddressInfo, 'id'>

export interface AreaFloor {
  id: Id
  title: string
}
export interface DeliveryArea {
  id: Id
  title: string
  floor?: AreaFloor[]
}
export interface AddressRegion {
  id?: Id
  title?: string
  /** Other than 0: addresses are chosen from `area`, not on a map. */
  address_type?: number
  area: DeliveryArea[]
}

export interface NearestAddress {
  /** A saved address lies at the point. */
  find: boolean
  id?: Id
  row?: AddressInfo
  /** Position of `row` in the user's address list */
  index?: number
  formatted_address: string
  lat: number
  lng: number
}

export interface AddressPlace extends ServerPosition {
  address: string
}

export interface GeofencedArea {
  title: string
  geofence: { map: { lat: number; lng: number } }
}

interface Coordinates {
  latitude: number
  longitude: number
}

export const getUserAddressListApi = () =>
  request.get<{ addresses?: AddressInfo[] }>('api/user.member.address/list')

export const getAddressInfoWithIDApi = (id: Id) =>
  request.get<{ data: AddressInfo }>('api/user.member.address/detail', { id })

export const addAddressApi = (address: NewAddress) =>
  request.post('api/user.member.address/addressModify', address)

/** The server tells an edit from a new address by the `id`. */
export const editAddressApi = (address: NewAddress & { id: Id }) =>
  request.post('api/user.member.address/addressModify', address)

export const deleteAddressApi = (id: Id) => request.get('api/user.member.address/del', { id })

export const getAddressAreaListDataApi = () => request.get<AddressRegion>('api/user.arealist.AreaList/list')

export const getNearestAddressApi = (point: { lat: number; lng: number }) =>
  request.get<NearestAddress>('api/user.member.address/getNearestAddress', point)

export const getNearAreaApi = ({ latitude, longitude }: Coordinates) =>
  request.get<AddressPlace[]>('api/user.home.home/getOtherAgents', { latitude, longitude })

export const getDefaultAgentApi = () => request.get<{ title?: string }>('api/user.home.home/getDefaultAgent')

export const getNearAddressPoisApi = ({ latitude, longitude }: Coordinates) =>
  request.get<{ address?: string; pois?: AddressPlace[] }>('api/Map/regeo', { latitude, longitude })

export const getAddressInfoWithKeyword = (keywords: string) =>
  request.get<(AddressPlace & { name: string })[]>('api/Map/suggestion', { keywords })

export const getAgentListByKeywordsApi = (keywords: string) =>
  request.get<GeofencedArea[]>('api/Map/getAgentListByKeywords', { keywords })

export const getAddressByIpApi = () => request.get<GeofencedArea[]>('api/Map/getIp')

/** `data` false: the server cannot place the network address, and there is no position. */
export const locationByIpApi = () =>
  request.get<{ lat?: number; lng?: number; address?: string; data?: false }>('api/Map/locationByIp')
