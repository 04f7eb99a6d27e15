import type { Id, Money } from '@/api/wire'

export interface ServiceAddress {
  address: string
  realname: string
  phone_area: string
  mobile: string
}

/** What the orders of all service lines share; each line adds its own records. */
export interface ServiceOrder<Amount = Money> {
  order_sn: string
  /** 10: unpaid; the other values are the line's own. Not every line's orders tell it. */
  order_status?: number
  order_status_text: string
  create_time: string
  product_name: string
  product_img?: string
  product?: { id?: Id; product_img?: string }
  order_amount?: Amount
  pay_id_text?: string
  address?: ServiceAddress
}

export interface VisaOrder extends ServiceOrder<number> {
  order_status_desc: string
  delivery_code?: string
  driver?: { name?: string; phone?: string; contact_url?: string }
  /** 1: the order carries a name and a passport number */
  order_type?: number
  user_name?: string
  passport_no?: string
  user_address?: ServiceAddress
}

export interface AirportTransferOrder extends ServiceOrder<number> {
  /** 1 pick-up at the airport, otherwise drop-off */
  order_type: number
  choose_datetime: string
  airport_name: string
  delivery_code?: string
  vehicle?: {
    type_name?: string
    driver_name?: string
    driver_phone?: string
    vehicle_no?: string
    driver_contact_url?: string
  }
  traveller?: { first_name: string; last_name: string; phone_area: string; phone: string }
  flightInfo?: { flight_no?: string }
}

/** The answers about the pet: 1 yes, 2 no */
export interface PetCondition {
  pet_name: string
  is_bite_people: number
  is_skin_sensitive: number
  is_knotting: number
  is_has_flea: number
}

export interface PetWashOrder extends ServiceOrder {
  product_price?: Money
  visit_fee?: Money
  tax?: Money
  washPet?: PetCondition
}

export interface ServiceOrderQuery {
  sn: Id
}
