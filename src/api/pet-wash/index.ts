/*
 * Requests for pet washing, from the product list and detail to the order and its cancellation. A
 * purchase joins the product, the address and the answers about the pet with the chosen way to
 * pay, and one call both places the order and asks for its payment. Products are looked up by id,
 * existing orders by sn.
 */
import type { PetCondition, PetWashOrder, ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface PetWashProduct {
  id: Id
  product_name: string
  product_img: string
  sale_price?: Money
  visit_fee?: Money
  tax?: Money
  visaType?: { sub_type_name?: string }
}

interface PetWashProductDetail extends PetWashProduct {
  buy_notes?: string
  service_process?: {
    body_check: string
    customized_clean: string
    thoughtful_care: string
    fine_wash: string
    wash_protect: string
  }
}

interface PetWashPurchase extends PetCondition {
  pid: Id
  user_address_id: Id
}

export const getSPDetail = (product: { id: Id }) =>
  request.post<PetWashProductDetail>('api/user.product.washPet/detail', product)

/**
 * Called without an argument it posts an empty object, so no category is named.
 */
export const projectList = (category: { id?: Id } = {}) =>
  request.post<{ list: PetWashProduct[]; count?: number }>('api/user.product.washPet/list', category)

/**
 * Wrapped in outgoing, unlike the other calls here.
 */
export const submitAndPay = (purchase: PetWashPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.washPet/submitAndPay', purchase))

export const getCatOrderListApi = (page: { page: number; page_size: number }) =>
  request.post<{ list: PetWashOrder[] }>('api/user.order.washPet/list', page)

export const getCatOrderDetailApi = (order: ServiceOrderQuery) =>
  request.post<PetWashOrder>('api/user.order.washPet/detail', order)

export const cancelCatOrderApi = (order: ServiceOrderQuery) =>
  request.post('api/user.order.washPet/cancel', order)
