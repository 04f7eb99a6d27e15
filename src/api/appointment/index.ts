import type { Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface Person {
  title: string
  avatar: string
}

export interface Craftsman {
  /** Also the job number */
  id: Id
  /** Of the craftsman at work; may be empty */
  avatar?: string
  clerkInfo?: Person
  position?: string
  score?: number
  appointment_num?: number
}

/** A row of the craftsman list calls the person otherwise. */
interface ListedCraftsman extends Omit<Craftsman, 'clerkInfo'> {
  clerk?: Person
  levelStr?: string
}

export interface AppointmentGoods {
  id: Id
  title: string
  /** A text such as "90分钟" */
  duration: string
  cost_price: number | string
}

/** Times are the server's texts: they are shown and sent back, never reckoned with. */
export interface AppointmentSlot {
  value: string
  start: string
  end: string
  disabled?: boolean
  /** Only a label, such as a time that has passed */
  show?: boolean
}

export interface AppointmentTimes {
  weekList: { time: string; value: string; label: string }[]
  /** The `time` of the day shown */
  weekValue: string
  date_text: string
  actionsList: { title: string; times: AppointmentSlot[] }[]
  clerk?: Craftsman
  /** Booked unless the user chooses another slot; empty when the day is full */
  closest_start: string
  closest_end: string
}

export interface AppointmentRecord {
  id: Id
  status: number
  status_text: string
  start_date: string
  start_time: string
  end_time: string
  remark: string
  clerk?: Craftsman
  goods?: AppointmentGoods
}

export interface CraftsmanReview {
  user?: { avatar: string; nickname: string }
  addtime_cn: string
  score: number
  content: string
  images?: string[]
}

export type ReviewFilter = 'all' | 'good' | 'bad'
type MessageTemplates = unknown[]

interface Appointment {
  start: string
  end: string
  appointment_goods_id: Id
  clerk_id: Id
  remark: string
  tempids: MessageTemplates
}

export const clerkListApi = (appointment_goods_id: Id, start_time: string) =>
  request.get<ListedCraftsman[]>('api/user.appointment.clerk/clerkList', { appointment_goods_id, start_time })

export const getAppointmentTimeListApi = (clerk_id: Id, appointment_goods_id: Id, today_date: string) =>
  request.get<AppointmentTimes>('api/user.appointment.clerk/getAppointmentTimeList', {
    clerk_id,
    appointment_goods_id,
    today_date,
  })

export const getAppointmentIndexApi = (clerk_id: Id, appointment_goods_id: Id) =>
  request.get<{ clerk?: Craftsman; goods?: AppointmentGoods }>('api/user.appointment.order/index', {
    clerk_id,
    appointment_goods_id,
  })

export const makeAppointmentApi = (appointment: Appointment) =>
  outgoing(() =>
    request.post<{ data?: { id: Id } }>('api/user.appointment.order/makeAppointment', appointment),
  )

export const appointmentDetailApi = (id: Id) =>
  request.get<{ data: AppointmentRecord }>('api/user.appointment.order/detail', { id })

export const myAppointmentApi = (page: number, status: number) =>
  request.get<AppointmentRecord[]>('api/user.appointment.order/myAppointment', { page, status })

/** Answers something truthy when the booking is cancelled. */
export const cancelAppointmentApi = (booking: { id: Id }) =>
  request.post<unknown>('api/user.appointment.order/cancelAppointment', booking)

export const clerkIndexApi = (id: Id, type: ReviewFilter) =>
  request.get<{ clerk: Craftsman; serviceList: AppointmentGoods[]; comments: CraftsmanReview[] }>(
    'api/user.appointment.clerk/index',
    { id, type },
  )

/** The messages that a booking may send */
export const getTemplateListApi = () =>
  request.get<MessageTemplates>('api/user.appointment.order/getTemplateList')
