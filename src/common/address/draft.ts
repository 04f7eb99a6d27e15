import type { AddressInfo, AddressRegion, AreaFloor, DeliveryArea, NewAddress } from '@/api/address'
import type { Id } from '@/api/wire'
import { callingCodeOf, isChineseMobile, splitPhone } from '@/common/account/phone'
import { isKnownPoint, type Place, type Point } from './place'

/** A saved address while the user fills it in. */
export interface AddressDraft extends Required<Place> {
  number: string
  realname: string
  sex: string
  phone_area: string
  mobile: string
  area_id: Id
  area_parentid: Id
  is_default: number
}

export const newDraft = (mobile = ''): AddressDraft => ({
  lat: 0,
  lng: 0,
  name: '',
  address: '',
  number: '',
  realname: '',
  sex: '先生',
  phone_area: callingCodeOf(mobile),
  mobile,
  area_id: '',
  area_parentid: '',
  is_default: 0,
})

export const draftOf = (saved: AddressInfo): AddressDraft => ({
  lat: saved.location_x,
  lng: saved.location_y,
  name: saved.name || '',
  address: saved.address,
  number: saved.number,
  realname: saved.realname,
  sex: saved.sex || '先生',
  phone_area: saved.phone_area || '+86',
  mobile: saved.mobile,
  area_id: saved.area_id || '',
  area_parentid: saved.area_parentid ?? '',
  is_default: saved.is_default ?? 0,
})

export function toRecord({ lat, lng, ...draft }: AddressDraft): NewAddress {
  const [phone_area, mobile] = splitPhone(draft.mobile, draft.phone_area)
  return { ...draft, phone_area, mobile, location_x: lat, location_y: lng }
}

/** A place found by its name belongs to no delivery area. */
export const placeFields = ({ lat, lng, address, name = '' }: Place) => ({
  lat,
  lng,
  address,
  name,
  area_id: '',
  area_parentid: '',
})

/** What the platform has for an address in an area while nobody knows where the user is */
const UNKNOWN: Point = { lat: 0.995, lng: 1 }

/** An area has no position of its own: the address lies where the user is. */
export const areaFields = (
  region: AddressRegion,
  area: DeliveryArea,
  floor?: AreaFloor,
  { lat, lng } = UNKNOWN,
) => ({
  lat,
  lng,
  address: region.title + area.title + (floor?.title ?? ''),
  name: '',
  area_id: floor?.id ?? area.id,
  area_parentid: floor ? area.id : 0,
})

const hasContact = ({ phone_area, mobile, number, realname, sex }: AddressDraft) =>
  [phone_area, mobile, number, realname, sex].every(Boolean)

const isPlaced = (draft: AddressDraft) =>
  isKnownPoint(draft) || (draft.lat === UNKNOWN.lat && draft.lng === UNKNOWN.lng)

export const isComplete = (draft: AddressDraft) => hasContact(draft) && isPlaced(draft)

/** Everything is filled in, but nobody knows where the address lies. */
export const lacksOnlyPosition = (draft: AddressDraft) =>
  hasContact(draft) && draft.address !== '' && !isPlaced(draft)

/** Without the platform's list of countries only Chinese numbers are accepted. */
export const isMobileAllowed = (mobile: string, isInternational: boolean) =>
  isInternational || isChineseMobile(mobile)
