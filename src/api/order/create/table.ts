import type { CartLine } from '@/api/store'
import type { Amount } from '@/api/wire'
import type { NamedFee } from './preview'

export interface TableSettings {
  /** 1: take-away is offered at the table */
  is_ziti?: number
  mobile_status?: number
  is_custom?: number
  custom_title?: string
  order_note_show?: number
}

export interface TableOrderPreview {
  /** Missing when the table has nothing new to order. */
  cart?: { data: CartLine[][] }
  order: {
    serve_fee?: Amount
    packing_price?: Amount
    box_price?: Amount
    total_fee?: Amount
    discount_fee?: Amount
    final_fee?: Amount
    data?: { extra_fee?: NamedFee[] }
  }
  store: {
    title: string
    logo: string
    selfpickup_type?: number
    data?: { tangshi?: { is_ziti?: number } }
  }
  table?: { title?: string; tablearea?: { title?: string } }
  tangshi_setting?: TableSettings
  /** The table pays after the meal. */
  is_finishMeal?: boolean
}

/** A table without an order in progress has `data` false, or nothing at all. */
export interface OpenTableOrder {
  data?: boolean | Record<string, unknown>
  id?: number
  order_items?: unknown[]
  total_fee?: Amount
  final_fee?: Amount
}

export interface TableBatch {
  /** 0 unpaid, 1 paid, 2 paid together with other batches */
  is_pay: number
  goods: {
    thumb: string
    goods_title: string
    goods_options_title: string
    goods_price: Amount
    goods_num: number
  }[]
}

export interface TableCart {
  batch: TableBatch[]
  unpaid_amount?: Amount
  paid_amount?: Amount
}
