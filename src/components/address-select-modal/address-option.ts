import type { AddressInfo } from '@/api/address'

/** A saved address as the address sheet shows it. */
export interface AddressOption {
  id: number
  username: string
  mobile: string
  sex: string
  address: string
  /** House or room number */
  number: string
  lat?: number
  lng?: number
}

export const toAddressOption = (saved: AddressInfo): AddressOption => ({
  id: saved.id,
  username: saved.realname,
  mobile: saved.mobile,
  sex: saved.sex,
  address: saved.address,
  number: saved.number,
  lat: saved.location_x,
  lng: saved.location_y,
})

/** "Lot 10" and the house number "8" are not "Lot 108". */
export const addressLine = ({ address, number }: Pick<AddressOption, 'address' | 'number'>) =>
  `${address} ${number}`.trim()
