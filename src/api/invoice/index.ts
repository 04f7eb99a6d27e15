/*
 * Takes an invoice from its title to the finished files. A title must be saved before applying,
 * because applyApi sends its title_id and none of its fields. The orders to choose from come
 * grouped by day, and the chosen ids go out with the title. After that the application appears in
 * the records with a status, and getDetailApi adds its orders and files.
 */
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

/** Whom an invoice is for; a form sends the fields of both types. */
export interface InvoiceTitle {
  /** Null until the title is saved. */
  id: Id | null
  type: 'company' | 'person'
  company_name: string
  tax_number: string
  address: string
  bank_name: string
  bank_account: string
  personal_name: string
  id_card: string
  email: string
  phone: string | null
}
/**
 * For a title that has no id yet; addInvoiceApi returns the new one under `data`, which may be
 * missing.
 */
export type InvoiceTitleFields = Omit<InvoiceTitle, 'id'>

export type InvoiceOrderType = 'takeout' | 'errander'

interface OrderGoods {
  goods_thumb: string
  goods_title: string
}
interface OrderStore {
  logo: string
  title: string
}

interface OrderBase {
  id: Id
  /** Store orders */
  itemList?: OrderGoods[]
  /** Errands */
  ordersn?: string
  info?: { name: string }
}

export interface InvoiceOrder extends OrderBase {
  final_fee: Amount
  stat_day_cn: string
  storeInfo?: OrderStore
}

/**
 * The store is under `storeList` here but under `storeInfo` in InvoiceOrder. Both hold one store,
 * not an array.
 */
export interface InvoicedOrder extends OrderBase {
  paytime: string
  storeList?: OrderStore
}

interface InvoiceOrderGroup {
  stat_day_cn: string
  list: InvoiceOrder[]
}

interface InvoiceFacts
  extends Pick<InvoiceTitle, 'type' | 'company_name' | 'personal_name' | 'tax_number' | 'phone' | 'email'> {
  create_time: string
  amount: Amount
}

interface InvoiceRecord extends InvoiceFacts {
  id: Id
  /** 0 not invoiced yet, 1 invoiced, 2 cancelled, 3 void */
  status: number
}

export interface InvoiceFile {
  name: string
  url: string
}

interface InvoiceDetail extends InvoiceFacts {
  order_type: InvoiceOrderType
  orderListCount: number
  orderList: InvoicedOrder[]
  file_path: InvoiceFile[]
}

/**
 * Orders 12 and 15 go out as the single string "12,15", not as an array.
 */
interface InvoiceApplication {
  title_id: Id
  /** Joined by "," */
  order_ids: string
  order_type: string
}

/**
 * Both prefixes end in a slash, so a call adds just the action: TITLE with "add" gives
 * "api/user.invoice.invoice_title/add".
 */
const TITLE = 'api/user.invoice.invoice_title/'
const INVOICE = 'api/user.invoice.invoice/'

export const getInvoiceListApi = () => request.get<{ list: InvoiceTitle[] }>(`${TITLE}index`)
export const getInvoiceDetailApi = (title: { id: Id }) =>
  request.get<{ data: InvoiceTitle }>(`${TITLE}detail`, title)
export const addInvoiceApi = (title: InvoiceTitleFields) =>
  request.post<{ data?: { id: Id } }>(`${TITLE}add`, title)
/** The changed title may have another id than the one before. */
export const editInvoiceApi = (title: InvoiceTitle) =>
  request.post<{ data?: { id?: Id } }>(`${TITLE}edit`, title)
export const deleteInvoiceApi = (title: { id: Id }) => request.post(`${TITLE}delete`, title)

/**
 * The answer is the array of day groups itself, whereas the titles and the records come wrapped in
 * `list`.
 */
export const getInvoiceOrderListApi = (orders: { order_type: string }) =>
  request.get<InvoiceOrderGroup[]>(`${INVOICE}index`, orders)
export const applyApi = (application: InvoiceApplication) =>
  outgoing(() => request.post(`${INVOICE}apply`, application))
export const getRecordListApi = () => request.get<{ list: InvoiceRecord[] }>(`${INVOICE}record`)
export const getDetailApi = (invoice: { id: Id }) =>
  request.get<{ data: InvoiceDetail }>(`${INVOICE}detail`, invoice)
export const cancelApplyApi = (invoice: { id: Id }) => request.post(`${INVOICE}cancel`, invoice)
