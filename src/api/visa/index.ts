/*
 * Types the visa products, purchases and material uploads and posts each request to its endpoint.
 * The list, the detail and the payment choices go out as soon as their function is called. The
 * purchase does not: it is handed back wrapped, for its sender to transmit.
 */
import type { PayType, ServicePayment } from '@/api/pay-type'
import type { Id, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface VisaMaterial {
  /** A sample */
  img_url?: string
  title: string
  desc: string
}

export interface VisaStep {
  sort_num: number
  title: string
  desc: string
}

export interface VisaProduct {
  id: Id
  product_name?: string
  visaType?: { sub_type_name?: string }
  /** In ringgit */
  sale_price?: number
  product_desc?: string
  product_img?: string
  /** 1: for a name and a passport, whose pictures follow; 2: sent to an address */
  root_visa_type?: number
}

/**
 * Beyond the id everything is optional, the two lists included, so a page has to do without any of
 * it.
 */
export interface VisaProductDetail extends VisaProduct {
  handle_day?: string
  visa_valid_time?: string
  allow_stay_time?: string
  dep_time?: string
  visa_type_name?: string
  entry_times?: string
  material_list?: VisaMaterial[]
  process_list?: VisaStep[]
  /** HTML, with newlines */
  note_points?: string
}

interface VisaPurchase {
  pid: Id
  user_address_id: Id
  user_name: string
  user_passport: string
}

interface VisaMaterials {
  sn: string
  passport_img_urls: string[]
  half_body_img_url: string
}

/**
 * Sends no page or size, and count may be missing from the answer.
 */
export const projectList = () =>
  request.post<{ list: VisaProduct[]; count?: number }>('api/user.visa.product/list')

export const getSPDetail = (product: { id: Id }) =>
  request.post<VisaProductDetail>('api/user.visa.product/detail', product)

export const getPayType = (scene: { scene_id: number }) =>
  request.post<{ payment_list: PayType[] }>('api/user.visa.product/dict', scene)

/**
 * Answers an Outgoing instead of a promise, so that whoever sends it can note the purchase on the
 * device before calling transmit.
 */
export const submitAndPay = (purchase: VisaPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.visa.order/submitAndPay', purchase))

export const uploadMaterial = (materials: VisaMaterials) =>
  request.post('api/user.visa.order/uploadMaterial', materials)
