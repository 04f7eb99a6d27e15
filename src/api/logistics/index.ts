/*
 * Forwards parcels through a warehouse to their receiver. A parcel is reported in advance or
 * claimed after it arrived unannounced, goes into stock, and is packed with others into a
 * shipment, which is then paid for and followed. Up to packing, the courier's tracking number
 * identifies a parcel; from then on the calls work on shipment orders. Item categories feed both
 * reporting and claiming, and a shipping line must be chosen before packing. All requests are
 * POSTs, with paths built by three small helpers.
 */
import type { ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, PayType } from '@/api/pay-type'
import type { Amount, Id, Money, ServicePage, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

/** Who sends and who receives, on parcels, shipments and waybills. */
export interface ParcelAddress {
  sender_name?: string
  sender_phone?: string
  sender_city?: string
  sender_country?: string
  receiver_name?: string
  receiver_phone?: string
  receiver_city?: string
  receiver_country?: string
  receiver_email?: string
}

export interface ParcelRecord {
  /** Of the courier in China; it names the parcel in every call. */
  tracking_no: string
  package_weight?: string
  item_names?: string
  report_remark?: string
  create_time?: string
  address?: ParcelAddress
}

/** A parcel that reached the warehouse unannounced. */
interface UnclaimedParcel {
  tracking_no: string
  create_time?: string
}

export interface ItemCategory {
  id: AsSent<Id>
  name: string
}
/**
 * The parent is only a heading and carries no id, so the ids sent as `item_ids` come from
 * `child_list`.
 */
export interface ItemCategoryGroup {
  parent_name: string
  child_list: ItemCategory[]
}

interface WarehouseAddress {
  name?: string
  address: string
  zip_code?: string
  phone?: string
}

/** Where shipments go unless told otherwise; without `address` there is none yet. */
export interface DefaultAddress {
  id?: Id
  address?: string
  realname?: string
  mobile?: string
  phone_area?: string
}

export interface ShippingLine {
  id: AsSent<Id>
  name: string
}

/**
 * Joins the parcels of `tracking_no_list` into one shipment. No field is optional, so an input
 * left blank goes out as an empty string instead of being dropped.
 */
export interface PackRequest {
  receiver_name: string
  remark: string
  line_id: Id
  sender_email: string
  declared_val: string
  item_name: string
  receiver_zip_code: string
  /** With its calling code, as in "+60123456789" */
  receiver_phone: string
  receiver_address: string
  receiver_city: string
  receiver_country: string
  tracking_no_list: string[]
}

/** `order_status`: 5 unpacking, 10 unpaid, 20 awaiting dispatch, 29 dispatched, 30 completed */
export interface ShipmentOrder {
  order_sn: string
  order_status: number
  order_status_text?: string
  tracking_no?: string
  line_name?: string
  create_time?: string
  address?: ParcelAddress
  order_amount?: Money
}

export interface ShipmentOrderDetail extends ShipmentOrder {
  pack_item_name?: string
  pack_remark?: string
  /** HTML: how the freight came about */
  cal_desc?: string
  /**
   * Missing as a whole or field by field, so a page has to check both levels before it shows a
   * weight or size.
   */
  detail?: {
    package_weight?: Money
    real_package_weight?: Money
    package_length?: Money
    package_width?: Money
    package_height?: Money
  }
}

/**
 * Status names and ways to pay arrive in one answer, so a page that needs both makes one call.
 */
interface LogisticsDict {
  order_status_list: { status: number; name: string }[]
  payment_list: PayType[]
}

/**
 * Measures stay text, as typed into a form; nothing here converts or checks them.
 */
interface ParcelSize {
  weight: string
  length: string
  width: string
  height: string
}
/**
 * `id` is what shippingInfoApi takes to get the limits and weight steps of the quoted line.
 */
export interface LineQuote {
  id: Id
  name?: string
  price?: Amount
  img_url?: string
  estimate_arrive_time?: string
}
export interface LineInfo {
  first_weight?: string
  continue_weight?: string
  weight_limit?: string
  length_limit?: string
  limit_desc?: string
  line_desc?: string
}

interface TrackingEvent {
  operate?: string
  time?: string
  address?: string
}
export interface WaybillTrack {
  /** 1: the parcel is followed on the web page at `url`. */
  version?: number
  url?: string
  tracking_no?: string
  /** The means of transport; the server spells it so. */
  ransport_type?: string
  status_desc?: string
  delivery_time?: string
  freight?: string
  /**
   * The tracking events lie inside the address, beside sender and receiver, and not at the top
   * level of the answer.
   */
  address?: ParcelAddress & { detail_list?: TrackingEvent[] }
}

/**
 * The key of a parcel in requests. claimListApi makes it optional to search, and claimApi adds the
 * item ids to it.
 */
interface Parcel {
  tracking_no: string
}

/**
 * Each helper stands for one server controller: tool('getLineList') gives
 * "api/user.logistics.tool/getLineList". A name passed to the wrong helper still compiles but
 * yields another path.
 */
const tool = (name: string) => `api/user.logistics.tool/${name}`
const parcels = (name: string) => `api/user.logistics.package/${name}`
const orders = (name: string) => `api/user.logistics.order/${name}`

export const getWarehouseAddressApi = () => request.post<WarehouseAddress>(tool('getWarehouseAddress'))

export const getDefaultAddressApi = () => request.post<DefaultAddress>(tool('getDefaultAddress'))

/**
 * Only the id of an address is sent, so the address itself must exist already.
 */
export const saveDefaultAddressApi = (choice: { address_id: Id }) =>
  request.post(tool('saveDefaultAddress'), choice)

export const getItemListApi = () => request.post<ItemCategoryGroup[]>(tool('getItemList'))

/**
 * One report may cover several parcels, and its items and remark then count for all of them.
 * claimApi, in contrast, takes a single parcel.
 */
export const reportApi = (report: { tracking_no_list: string[]; item_ids: Id[]; remark: string }) =>
  request.post(parcels('report'), report)

/** `status`: 1 on the way to the warehouse, 5 in stock */
export const stockPendingListApi = (query: ServicePage & { status: 1 | 5 }) =>
  request.post<{ list: ParcelRecord[] }>(parcels('list'), query)

export const cancelApplyApi = (parcel: Parcel) => request.post(parcels('cancelApply'), parcel)

/** Without a number: the whole list. */
export const claimListApi = (search: Partial<Parcel> = {}) =>
  request.post<UnclaimedParcel[]>(parcels('claimList'), search)

export const claimApi = (claim: Parcel & { item_ids: Id[] }) => request.post(parcels('claim'), claim)

export const putInStorageApi = (stock: { tracking_no_list: string[]; storage_id?: string }) =>
  request.post(parcels('putInStorage'), stock)

export const getLineListApi = () => request.post<ShippingLine[]>(tool('getLineList'))

/**
 * The answer is left untyped; the `order_sn` of a shipment comes from getListApi.
 */
export const applyPackApi = (pack: PackRequest) => outgoing(() => request.post(parcels('applyPack'), pack))

export const estimatedFreightApi = (parcel: ParcelSize) =>
  request.post<LineQuote[]>(tool('estimatedFreight'), parcel)

export const shippingInfoApi = (line: { id: Id }) => request.post<LineInfo>(tool('shippingInfo'), line)

export const logisticsQueryApi = (parcel: Parcel) =>
  request.post<WaybillTrack>(tool('logisticsQuery'), parcel)

export const dictApi = (device: { scene_id: number }) => request.post<LogisticsDict>(orders('dict'), device)

export const getListApi = (query: ServicePage & { order_status: number }) =>
  request.post<{ list: ShipmentOrder[] }>(orders('list'), query)

export const orderDetailApi = (order: ServiceOrderQuery) =>
  request.post<ShipmentOrderDetail>(orders('detail'), order)

/**
 * Packing and paying are separate steps: a PackRequest holds no payment choice, so the freight is
 * paid here, on the existing order.
 */
export const goPayApi = (payment: ServiceOrderQuery & ServicePayChoice) =>
  outgoing(() => request.post<OrderCharge>(orders('goPay'), payment))
