/*
 * Lists, shows, saves and deletes the signed-in user's addresses and finds the one nearest to a
 * position. Lookups by id go through `findAddress`, which searches only the caller's own rows, so
 * a foreign id is refused just like an unknown one. `record` turns a stored row into the client's
 * shape, where location_x is the latitude and location_y the longitude.
 */
import type { AddressInfo, NearestAddress } from '@/api/address'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { distanceBetween, nameOf, visitorPosition } from '../../kit/places'
import { type Platform, remove } from '../../kit/platform'
import { type Address, addresses, addressesOf } from './addresses'

/** A saved address this near is where the user stands. */
const SAME_PLACE = 200

const record = (address: Address): AddressInfo => ({
  id: address.id,
  location_x: address.lat,
  location_y: address.lng,
  address: address.address,
  name: address.name,
  number: address.number,
  realname: address.realname,
  sex: address.sex,
  phone_area: address.phoneArea,
  mobile: address.mobile,
  area_id: address.areaId,
  area_parentid: address.areaParentId,
  is_default: address.isDefault ? 1 : 0,
})

export function addressCalls({ get, post }: Api, platform: Platform) {
  const findAddress = (call: UserCall) => {
    const found = addressesOf(platform, call.user).find(({ id }) => id === call.input.number('id'))
    if (!found) throw new Refusal('地址不存在')
    return found
  }

  get('api/user.member.address/list', call => ({ addresses: addressesOf(platform, call.user).map(record) }))
  get('api/user.member.address/detail', call => ({ data: record(findAddress(call)) }))
  get('api/user.member.address/del', call => {
    const found = findAddress(call)
    // The comparison is by identity, which works because addressesOf filters the stored rows
    // without copying them.
    remove(addresses(platform), address => address === found)
  })

  post('api/user.member.address/addressModify', call => {
    const { input, user } = call
    // Without an id a new address is made; with one, the address has to exist and belong to the
    // caller.
    const found = input.text('id') ? findAddress(call) : undefined
    const address: Address = {
      id: found?.id ?? platform.nextId(),
      uid: user.uid,
      lat: input.number('location_x'),
      lng: input.number('location_y'),
      address: input.text('address'),
      name: input.text('name'),
      number: input.text('number'),
      realname: input.text('realname'),
      sex: input.text('sex', '先生'),
      phoneArea: input.text('phone_area', '+86'),
      mobile: input.text('mobile'),
      areaId: input.text('area_id'),
      areaParentId: input.text('area_parentid'),
      isDefault: input.number('is_default') === 1,
    }
    const { lat, lng, number, realname, mobile } = address
    // This check runs before anything is changed, so a refused save leaves the current default
    // alone. A coordinate of 0 counts as missing.
    if (!lat || !lng || !number || !realname || !mobile) throw new Refusal('必填信息未填写')

    // Clearing comes before saving: when the edited address is itself the default, Object.assign
    // sets its flag again afterwards.
    if (address.isDefault) for (const other of addressesOf(platform, call.user)) other.isDefault = false
    if (found) Object.assign(found, address)
    else addresses(platform).push(address)
    return { id: address.id }
  })

  get('api/user.member.address/getNearestAddress', (call): NearestAddress => {
    const point = visitorPosition(call.input.number('lat'), call.input.number('lng'))
    const addresses = addressesOf(platform, call.user)
    const distances = addresses.map(address => distanceBetween(address, point))
    // With distances 850, 120 and 2300 the index is 1. With no addresses Math.min gives Infinity,
    // the index is -1 and `row` is undefined, so the answer is find: false.
    const index = distances.indexOf(Math.min(...distances))
    const row = addresses[index]
    const here = { formatted_address: nameOf(point), ...point }
    // A distance of exactly 200 still counts as the same place.
    if (!row || (distances[index] ?? 0) > SAME_PLACE) return { find: false, ...here }
    return { find: true, id: row.id, row: record(row), index, ...here }
  })
}
