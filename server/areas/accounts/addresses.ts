/*
 * Defines a saved address and its store, and the helpers other code uses to read one user's
 * addresses or attach one to an order. Rows belong to a user through `uid`, and `addressesOf` is
 * the filter that keeps users apart.
 */
import type { ServiceAddress } from '@/api/order/service-order'
import { Refusal, type UserCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'

export interface Address {
  id: number
  uid: number
  lat: number
  lng: number
  address: string
  name: string
  number: string
  realname: string
  sex: string
  phoneArea: string
  mobile: string
  areaId: string
  areaParentId: string
  isDefault: boolean
}

export const addresses = owned((): Address[] => [])

/**
 * The array is new but its rows are the stored objects: changing a row changes the store, while
 * pushing to the array does not.
 */
export const addressesOf = (platform: Platform, { uid }: User) =>
  addresses(platform).filter(address => address.uid === uid)

/** The address that a service order was placed for. */
export function chosenAddress(platform: Platform, { user, input }: UserCall): Address {
  const found = addressesOf(platform, user).find(({ id }) => id === input.number('user_address_id'))
  if (!found) throw new Refusal('请选择地址')
  // A copy, so that editing the saved address later does not alter the one handed out here.
  return { ...found }
}

/** "Lot 10" and the house number "8" are not "Lot 108". */
export const addressLine = ({ address, number }: Pick<Address, 'address' | 'number'>) =>
  `${address} ${number}`.trim()

export const serviceAddress = (address: Address): ServiceAddress => ({
  address: addressLine(address),
  realname: address.realname,
  phone_area: address.phoneArea,
  mobile: address.mobile,
})
