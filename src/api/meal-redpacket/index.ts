import type { SkyRedpacket } from '@/api/home'
import type { StoreRow } from '@/api/store'
import type { Amount, Id, Keyed, Page } from '@/api/wire'
import { orZero } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface MealRedpacketPackage {
  id: Id
  data: {
    /** The red packets of one month */
    redpackets: Keyed<{ discount: Amount }>
    params?: {
      /** Price of one month */
      new_person_price?: Amount
      /** Regular price */
      price?: Amount
    }
  }
}

export interface MealRedpacketDosage {
  name: string
  /** Amount of each packet */
  discount: Amount
  /** Packets in the pack */
  number: number
  price: Amount
  origin_price: Amount
}

export interface MealRedpacketIndex {
  /** 1 on sale, 2 ended */
  status: number
  /** Missing when there is none to buy */
  mealRedpacket?: MealRedpacketPackage
  dosages: MealRedpacketDosage[]
  /** False once the month has been bought. */
  can_buy_meal_redpacket: boolean
  exchanges?: { stores?: StoreRow[] }
}

export interface RedpacketExchange {
  /** 0 or missing: nothing to upgrade, and the other fields are missing too */
  data?: number
  redpacket?: { id: Id; discount: Amount }
  exchange?: { sid: Id; redpacketid: Id; discount: Amount; condition: Amount }
}

export interface Redpacket {
  id: Id
  /** Missing or 0: usable in every store */
  sid?: Id
  title: string
  endtime?: string
  discount: Amount
  condition: Amount
  limit_cn: string
  is_haodian?: number
  custom_links?: string
}

export const getMealRedpacket = () =>
  request.get<MealRedpacketIndex>('api/user.mealRedpacket.meal_redpacket/index')

export const createOrderTcRedpacket = (choice: { mealRedpacket_id: Id }) =>
  outgoing(() =>
    request.post<{ data: { id: Id } }>('api/user.mealRedpacket.meal_redpacket_order/createOrder', choice),
  )

export const createOrderJlRedpacket = (choice: { mealRedpacket_id: Id; dosages_index: number }) =>
  outgoing(() =>
    request.post<{ data: { id: Id } }>('api/user.mealRedpacket.meal_redpacket_order/createAddOrder', choice),
  )

/** The end date of the membership, empty without one. */
export const checkSvipApi = () =>
  request.get<{ data?: string }>('api/user.mealRedpacket.meal_redpacket_order/checkSvip')

export const checkExchangeApi = (sid: Id) =>
  request.get<RedpacketExchange>('api/user.mealRedpacket.meal_redpacket/checkExchange', { sid })

export const exchangeApi = (exchange: { sid: Id; redpacket_id: Id; mealRedpacket_id: Id }) =>
  outgoing(() => request.post('api/user.mealRedpacket.meal_redpacket/exchange', exchange))

export const getRedpacketListApi = ({ status, page, psize }: Page & { status?: number } = {}) =>
  request.get<{ redPackets?: Redpacket[] }>('api/user.member.redpacket/list', {
    status: orZero(status),
    page: page || 1,
    psize: psize || 20,
  })

/** The meal subsidy of a student: without any, the answer is empty. */
export const findStudentRedpackets = (student: { name: string; student_no: string; mobile: string }) =>
  request.post<{ redpackets: SkyRedpacket[] } | undefined>(
    'api/user.home.Vadozedid/getVadoZedidListByStudentNo',
    student,
  )
