/*
 * Sends an application for the business club through `outgoing`; every field is a required text,
 * so a question left open still needs a string.
 */
import request, { outgoing } from '@/utils/request'

export interface ClubApplication {
  name: string
  wx_name: string
  wx_no: string
  location: string
  company_name: string
  industry_name: string
  business: string
  join_time: string
  referrer: string
  search_changes: string
  /** "1" yes, "2" no */
  allow_bussiness_dock: string
}

/** Registers a member of the business club. */
export const membersSubmit = (application: ClubApplication) =>
  outgoing(() => request.post('api/user.commerce.index/membersSubmit', application))
