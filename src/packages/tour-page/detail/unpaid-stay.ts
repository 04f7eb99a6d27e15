import { HotelUserHomeOrderDetail, HotelUserHomeOrderList, type HouseDetail } from '@/api/tour'
import type { Id } from '@/api/wire'
import { isLoggedIn } from '@/utils/auth'
import type { DateRecord } from '../stay'

const UNPAID = 0

type Place = Pick<HouseDetail, 'name' | 'store_id'>
type Dates = Pick<DateRecord, 'startDate' | 'endDate'>

/**
 * The platform tells of a house that it is taken, not by whom: it may be the user, with an order that waits for
 * its payment.
 */
export async function unpaidStay(house: Place, { startDate, endDate }: Dates): Promise<Id | undefined> {
  if (!isLoggedIn()) return undefined
  const orders = await HotelUserHomeOrderList({ status: UNPAID })
  const alike = orders.filter(
    ({ house_name, start_date, end_date }) =>
      house_name === house.name && start_date < endDate && end_date > startDate,
  )
  for (const { id } of alike) {
    // Other homestays have houses of the same name.
    const { data } = await HotelUserHomeOrderDetail({ id })
    if (String(data.store_id) === String(house.store_id)) return id
  }
  return undefined
}
