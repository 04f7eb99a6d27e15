import type { Amount, Id, Keyed } from '@/api/wire'

/** Recharging `rechargeMul` times the amount makes the order free. */
export interface FreeOrderOffer {
  status: boolean
  rechargeMul?: number
}

export interface MealRedPacket {
  id: Id
  title: string
  remark: string
  discount: Amount
  condition: Amount
  day_cn: string
  /** "waimai": usable on store orders */
  scene: string
  /** 0 any order, 1 takeout only, 2 in the store only */
  order_type_limit: number
}

export type MealRedPackets = Keyed<MealRedPacket>

export interface MealRedPacketDosage {
  name: string
  discount: Amount
  number: number
  price: Amount
  origin_price: Amount
  redpackets: MealRedPackets
}

export interface MealRedPacketOffer {
  /** Empty when the store offers none; the other fields count only with it. */
  data?: MealRedPackets | false
  can_buy_meal_redpacket: boolean
  is_show_in_order_page?: number
  title?: string
  simple_discount_meal_redpackets_info?: { discount: Amount; num: number }
  new_person_price?: Amount
  price?: Amount
  meal_redpackets_num?: number
  dosages?: MealRedPacketDosage[]
}
