/*
 * Loads the choice lists of an entry form, has a passport picture read, and sends the finished
 * form. The lists and the passport reading are plain requests that can be repeated while the form
 * is filled in. Only the submission goes through `outgoing`.
 */
import type { Id, Keyed } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface NamedId {
  id: Id
  cn_name: string
}

export interface DictionaryEntry {
  dic_id: Id
  cn_name: string
}

/**
 * A state looked up under a country holds its own entries in a second `child`. Both levels are
 * optional, so a lookup has to cope with either map missing.
 */
export interface EntryState extends DictionaryEntry {
  child?: Keyed<DictionaryEntry>
}

/** By three-letter code; only Malaysia ("MYS") has its states */
export type Countries = Record<string, NamedId & { child?: Keyed<EntryState> }>

/**
 * Each field may be missing, so a reading can fill the form only in part. The birth date needs
 * rearranging on the way to `EntryApplication`: "19900131" has to become "31/01/1990".
 */
export interface PassportData {
  FamilyName?: string
  FirstName?: string
  /** Eight digits: year, month, day */
  BirthDate?: string
  PassportNo?: string
  Sex?: string
  ExpiryDate?: string
  /** A country's three-letter code */
  Nationality?: string
}

/** Dates are "DD/MM/YYYY". */
export interface EntryApplication {
  en_name: string
  birth_time: string
  /** 1 male, 2 female */
  gender: 1 | 2
  national_id: Id
  setout_city_id: Id
  passport_no: string
  passport_no_expire: string
  email: string
  mobile: string
  start_time: string
  end_time: string
  flight_number: string
  trvl_type: Id
  set_out_city: Id
  stay_type: Id
  stay_address: string
  state_dic_id: Id
  city_dic_id: Id
  post_code: string
  pass_port_url: string
}

export const getTrvlTypeListsi = () => request.get<DictionaryEntry[]>('api/user.national.index/trvlTypeLists')

export const getStayLists = () => request.get<DictionaryEntry[]>('api/user.national.index/stayLists')

/** Calling codes, as in "（86）中国" */
export const getSetoutCityLists = () => request.get<NamedId[]>('api/user.national.index/setoutCityLists')

export const getNationality = () => request.get<Countries>('api/user.national.index')

export const identifyOfMainlandCN = (picture: { image_url: string }) =>
  request.post<PassportData>('api/user.ocr.passport/identifyOfMainlandCN', picture)

export const entrySubmit = (application: EntryApplication) =>
  outgoing(() => request.post('api/user.entryInfo.index/entrySubmit', application))
