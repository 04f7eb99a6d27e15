import type { Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface DrawMember {
  id: Id
  avatar: string
}

interface DrawWinner extends DrawMember {
  uid: Id
  nickname: string
}

export interface DrawPrize {
  id: Id
  title: string
  /** How many of it there are */
  num: number
  win_record: DrawWinner[]
}

export interface LuckyDraw {
  images: string[]
  prize: DrawPrize[]
  /** When the winners are drawn, in words */
  opentime?: string
  sponsor_image: string
  sponsor_name: string
  sponsor_description: string
  /** 1: `sponsor_url` is a picture, 2: a page path */
  sponsor_url_type?: number
  sponsor_url: string
  /** The rules, in HTML */
  description?: string
  content?: string
  all_record: DrawMember[]
  /** 1: users may still join */
  draw_status?: number
}

/** A friend that the user brought to the draw; `uid` is the user's own. */
export interface DrawInvitation extends DrawMember {
  uid: Id
}

interface DrawKey {
  id: Id
}

export const getDrawDetailApi = ({ id }: DrawKey) =>
  request.get<{ data: LuckyDraw }>('api/user.draw.draw/detail', { id })

/** The messages that tell of the draw, for the user to allow */
export const getDrawTempApi = ({ id }: DrawKey) =>
  request.get<string[]>('api/user.draw.draw/getTemplateId', { id })

/** Without a record the user has not joined; a `prize_id` above 0 has won. */
export const getDrawRecordApi = ({ id }: DrawKey) =>
  request.get<{ data?: { prize_id?: number } }>('api/user.draw.draw/getRecord', { id })

export const getmyEnjoyRecordApi = ({ id }: DrawKey) =>
  request.get<DrawInvitation[]>('api/user.draw.draw/myEnjoyRecord', { id })

/** Credits the friend whose share brought the user. */
export const getAddEnjoyApi = ({ id, enjoy_uid }: DrawKey & { enjoy_uid: Id }) =>
  request.get<unknown>('api/user.draw.draw/enjoy', { id, enjoy_uid })

export const postDrawSubmitApi = ({ id }: DrawKey) =>
  outgoing(() => request.post<unknown>('api/user.draw.draw/draw', { id }))
