/*
 * Maps an order kind to a function that fetches one page of its orders and turns each into a card
 * row. The functions hide how the endpoints differ: the name of the page size, and whether the
 * answer is the list itself or holds it in a field. Kinds such as takeout and top-up have no
 * entry, so a lookup by id can give undefined.
 */
import { getAirportPickupListApi } from '@/api/airport-transfer'
import { orderListApi } from '@/api/car-rental'
import { getCreditshopOrderList } from '@/api/creditshop'
import { getHousewiferyListOrderListApi } from '@/api/household'
import { getGuideOrderListApi } from '@/api/local-guide'
import { getMoverOrderList } from '@/api/movie'
import { getPaybillOrderListApi, getVisaOrderListApi } from '@/api/order'
import { getCatOrderListApi } from '@/api/pet-wash'
import * as kinds from './order-kinds'
import {
  airportRow,
  carRow,
  catRow,
  cinemaRow,
  cleaningRow,
  guideRow,
  paybillRow,
  pointsMallRow,
  type ServiceRow,
  visaRow,
} from './service-rows'

/** Who tells the orders of a kind, page by page. */
export const serviceLists: Record<
  number,
  (page: number, psize: number) => Promise<ServiceRow[] | undefined>
> = {
  // An answer without a list gives undefined, not an empty array; the caller has to allow for
  // both.
  [kinds.VISA]: async (page, psize) => (await getVisaOrderListApi({ page, psize })).list?.map(visaRow),
  [kinds.CAR_RENTAL]: async (page, page_size) => (await orderListApi({ page, page_size })).list?.map(carRow),
  [kinds.GUIDE]: async (page, page_size) =>
    (await getGuideOrderListApi({ page, page_size })).list?.map(guideRow),
  [kinds.AIRPORT]: async (page, psize) =>
    (await getAirportPickupListApi({ page, psize })).list?.map(airportRow),
  [kinds.PET_WASH]: async (page, page_size) =>
    (await getCatOrderListApi({ page, page_size })).list?.map(catRow),
  [kinds.CLEANING]: async (page, psize) =>
    (await getHousewiferyListOrderListApi({ page, psize })).list?.map(cleaningRow),
  [kinds.POINTS_MALL]: async (page, psize) =>
    (await getCreditshopOrderList({ page, psize })).map(pointsMallRow),
  [kinds.PAYBILL]: async (page, psize) =>
    (await getPaybillOrderListApi({ page, psize })).orders?.map(paybillRow),
  // The page size is not passed on here: this request takes the page alone.
  [kinds.CINEMA]: async page => (await getMoverOrderList({ page })).map(cinemaRow),
}
