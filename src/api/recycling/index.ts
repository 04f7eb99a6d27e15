/*
 * Requests for offering used goods for recycling, following the offers and answering a quote, and
 * for browsing brands and their goods. Categories and sample photos tell what to photograph, and
 * the offer then carries picture references. Offers made together come back under one master
 * order, while details, cancelling and the answer to a quote work on a single order through o_id.
 */
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface RecyclingBrand {
  id: Id
  name: string
  logo: string
}

/** A view of the goods to photograph, with its example picture. */
export interface SamplePhoto {
  name: string
  image: string
  required?: boolean
}

export interface RecyclingCategory {
  id: Id
  name: string
  recovery_config: SamplePhoto[]
}

/** The address that the upload answered, as it goes back to the server. */
export interface PictureReference {
  url: string
}

/** One goods as it is offered. */
export interface RecyclingItem {
  brandId: Id
  brandName: string
  brandLogo: string
  phone: string
  /** Its name */
  category: string
  /**
   * References and not bare addresses: each picture goes out as an object with a url.
   */
  images: PictureReference[]
  description: string
  condition: string
  productNumber: string
  noteImages: PictureReference[]
  noteTxt: string
}

export type RecyclingStatus =
  'pending' | 'processing' | 'quoted' | 'accepted' | 'rejected' | 'cancelled' | 'completed'

interface RecyclingOrder {
  id: Id
  brand?: { name: string; logo: string }
  status_text: RecyclingStatus
  description: string
  condition: string
  productNumber?: string
  quotedPrice?: Amount
}
/**
 * The list gives pictures as objects with a url, but the detail record gives plain strings. That
 * is why images is declared in the two derived types and not in RecyclingOrder; code that shows
 * both must convert one of them.
 */
export interface ListedRecyclingOrder extends RecyclingOrder {
  images: PictureReference[]
}
interface RecyclingOrderDetail extends RecyclingOrder {
  images: string[]
  quoteRemark?: string
  noteTxt?: string
  noteImages: string[]
}

/** Everything that was offered at once. */
interface RecyclingMasterOrder {
  master_order_sn: string
  create_time: string
  order_list: ListedRecyclingOrder[]
}

export interface BrandDetail extends RecyclingBrand {
  bg_img?: string
  details?: string
}

export interface BrandGoods {
  id: Id
  sid?: Id
  thumb?: string
  img?: string
  title: string
  content?: string
  price: Amount
  old_price?: Amount
  discount_txt?: string
  comment_good?: number
  is_hot?: number
}

interface BrandGoodsQuery {
  id: Id
  page: number
  limit: number
  order?: 'asc' | 'desc'
  sort_field?: 'price'
}

/**
 * Sent as the status of editRecoveryApi. These numbers are separate from the words of
 * RecyclingStatus, which is what the server answers with.
 */
export const ACCEPT_QUOTE = 2
export const REJECT_QUOTE = 3

// The paths are the server's spelling.
const PATH = 'api/user.recovery.recovery'

export const gteRecoveryList = (query: { page: number }) =>
  request.get<RecyclingMasterOrder[]>(`${PATH}/gteRecoveryList`, query)

export const getBrandLsitApi = (query: { cate?: string }) =>
  request.get<{ hotBrands: RecyclingBrand[]; dataList: RecyclingBrand[] }>(`${PATH}/getBrandLsit`, query)

export const getSampleGraphApi = () => request.get<SamplePhoto[]>(`${PATH}/getSampleGraph`)

/**
 * Takes one item directly or several under goodsList, and passes either shape on unchanged.
 */
export const submitRecyclingApi = (offer: RecyclingItem | { goodsList: RecyclingItem[] }) =>
  outgoing(() => request.post(`${PATH}/submitRecycling`, offer))

export const cancelRequestApi = (order: { o_id: Id }) => request.post(`${PATH}/cancelRequest`, order)

export const getRecoveryInfoApi = (order: { o_id: Id }) =>
  request.post<RecyclingOrderDetail>(`${PATH}/getRecoveryInfo`, order)

/**
 * The type admits only the two quote answers, so another status number fails to compile.
 */
export const editRecoveryApi = (answer: { o_id: Id; status: typeof ACCEPT_QUOTE | typeof REJECT_QUOTE }) =>
  request.post(`${PATH}/editRecovery`, answer)

export const getCateApi = () => request.post<RecyclingCategory[]>(`${PATH}/getCate`)

export const getBrandDetailApi = (brand: { id: Id }) =>
  request.get<BrandDetail>(`${PATH}/getBrandDetail`, brand)

/** The server answers with a page record or with the bare list. */
export async function getBrandProductsApi(query: BrandGoodsQuery): Promise<BrandGoods[]> {
  const answer = await request.get<{ data?: { list?: BrandGoods[] } } | BrandGoods[]>(
    `${PATH}/getBrandProducts`,
    query,
  )
  // The bare list is tested first, since an array has no data field to look into. An answer of {
  // data: { list: [a, b] } } gives [a, b]; a missing answer, data or list gives an empty array, so
  // callers can loop without a check. A failed request still rejects.
  return (Array.isArray(answer) ? answer : answer?.data?.list) ?? []
}
