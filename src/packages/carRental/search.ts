import type { RentalPlace, RentalSearch } from '@/api/car-rental'
import { hasPassed } from '@/common/time/chosen-time'
import { type AddressOption, addressLine } from '@/components/address-select-modal/address-option'
import { calendarDaysText } from './period'

/** What the user fills in to find a car. Moments are "YYYY-MM-DD HH:MM", empty while there is none. */
export interface RentalForm {
  pickCity: string
  pickPlace?: AddressOption
  /** The car is returned in another place. */
  isReturnElsewhere: boolean
  returnCity: string
  returnPlace?: AddressOption
  pickTime: string
  returnTime: string
  isToDoor: boolean
}

export const placeText = (place?: Pick<AddressOption, 'address' | 'number'>) =>
  place ? addressLine(place) : ''

/** What keeps a search from being made; empty when nothing does. */
export function searchFault(form: RentalForm, now = new Date()): string {
  if (form.isToDoor && !form.pickPlace?.id) return '请选择取车地点'
  if (form.isToDoor && form.isReturnElsewhere && !form.returnPlace?.id) return '请选择还车地点'
  if (!form.pickTime || !form.returnTime) return '请选择完整的租车时间'
  return hasPassed(form.pickTime, now) ? '取车时间不能早于当前时间' : ''
}

/** Where the car is delivered to is told only with door delivery; else the place just says what is near. */
export function toSearch(form: RentalForm): RentalSearch {
  const { pickPlace, isReturnElsewhere, isToDoor, pickTime, returnTime } = form
  const returnPlace = isReturnElsewhere ? form.returnPlace : pickPlace
  const at = (place: AddressOption | undefined, time: string): RentalPlace => ({
    longitude: place?.lng,
    latitude: place?.lat,
    time,
    address: (isToDoor && place?.id) || '',
  })
  return {
    pick_city: form.pickCity,
    pick_time: pickTime,
    is_to_door: isToDoor ? 1 : 2,
    return_time: returnTime,
    show_time: calendarDaysText(pickTime, returnTime),
    address_name: isToDoor ? placeText(pickPlace) : '',
    switchValue: isReturnElsewhere,
    ...(isReturnElsewhere && { return_city: form.returnCity }),
    return: { ...at(returnPlace, returnTime), address_name: isToDoor ? placeText(returnPlace) : '' },
    pick: at(pickPlace, pickTime),
  }
}

function toPlace(place: RentalPlace | undefined, address: string): AddressOption | undefined {
  if (!place?.address && place?.latitude === undefined) return undefined
  const { address: id, latitude: lat, longitude: lng } = place
  return { id: Number(id), address, number: '', username: '', mobile: '', sex: '', lat, lng }
}

/** The form as it was when it made the search. */
export const toForm = (search: Partial<RentalSearch>): RentalForm => ({
  pickCity: search.pick_city ?? '',
  pickPlace: toPlace(search.pick, search.address_name ?? ''),
  isReturnElsewhere: search.switchValue === true,
  returnCity: search.return_city ?? '',
  returnPlace: search.switchValue ? toPlace(search.return, search.return?.address_name ?? '') : undefined,
  pickTime: search.pick_time ?? '',
  returnTime: search.return_time ?? '',
  isToDoor: search.is_to_door === 1,
})

/** For a link that others open: neither the user's home nor where they stand. */
export const withoutPlaces = (search: RentalSearch): RentalSearch => ({
  ...search,
  is_to_door: 2,
  address_name: '',
  pick: { time: search.pick_time, address: '' },
  return: { time: search.return_time, address: '', address_name: '' },
})
