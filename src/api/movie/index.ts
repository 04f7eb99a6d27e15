import type { Amount, Id, Keyed } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface CityRecord {
  cityId: Id
  /** Without the trailing "市" */
  cityName: string
  /** Upper-case initial */
  cityPinyin: string
}

export interface MovieRecord {
  id: Id
  name: string
  /** Poster */
  pic: string
  grade: string
  director: string
  cast: string
  /** Minutes */
  duration?: number
  /** Genres joined by "," */
  filmTypes: string
  /** Begins with YYYY-MM-DD */
  publishTime: string
}

export interface MovieDetail extends MovieRecord {
  intro: string
  language: string
}

export interface Cinema {
  cinemaId: Id
  /** A second id, which the schedule needs */
  standardId: Id
  cinemaName: string
  cinemaAddress: string
  price: Amount
  distancekm: number | string
}

interface CinemaQuery {
  ci: Id
  cinema_lat: number
  cinema_lng: number
  keywords?: string
  date?: string
  filmId?: Id
  /** Empty for all */
  regionName?: string
}

export interface ShowRecord {
  showId: Id
  cinemaId: Id
  filmId: Id
  filmName: string
  pic: string
  grade: string
  duration?: number
  filmTypes: string
  /** "YYYY-MM-DD HH:MM:SS" in local time */
  showTime: string
  showDate: string
  showVersionType: string
  hallName: string
  price: Amount
  fastPrice: number
}

export interface ShowPriceRow {
  fastPrice: number | null
  price: number
}

export interface SeatRecord {
  seatId: string
  seatNo: string
  rowNo: string
  columnNo?: number
  /** "N" free, "LK" taken, "E" cannot be chosen */
  status: string
  /** 0 single seat, 1 left and 2 right seat of a pair */
  lovestatus: number
  sectionId: string
  /** Missing where only the areas have prices */
  price?: number
  fastPrice: number
}

export interface SeatMap {
  movieFilmSeatData: SeatRecord[]
  /** By price area; empty when all seats share one price */
  movieFilmSeatPrices?: Keyed<{ price: number }>
  /** Percentage */
  fastDiscount?: number
  /** Most seats of one order */
  restrictions: number
}

export interface PriceIncrease {
  /** Factor on the price in the cinema list */
  cinema_show_discount: number
  /** Fractions added to the supplier's fast price, by issue mode */
  slow_put_ticket_increase?: number
  fast_put_ticket_increase?: number
}

export interface MovieOrderRequest {
  movie_title: string
  movie_image: string
  cinema_title: string
  movieShowTime: string
  /** Seat ids joined by "," */
  buy_seats_id: string
  showId: Id
  /** 0 special, 1 fast */
  ticket_model: number
  mobile: string
  accept_change_seat: number
}

export interface MovieOrderRow {
  id: Id
  /** Non-zero once paid */
  is_pay: number
  movie_title: string
  movie_image: string
  total_fee: number
  /** The supplier's view: there is none for an order that has only just been paid */
  queryData?: {
    model?: number
    status: string
    movieCinemaName: string
    movieShowTime: string
    movieHallName: string
    buyNum?: number
  }
}

export interface MovieOrderDetail {
  paytime: string
  total_fee: Amount
  /** The supplier's view, empty until there is one */
  queryData: {
    status: string
    model?: number
    /** The order number shown */
    outId: string
    movieName: string
    movieCoverUrl: string
    movieShowTime: string
    movieCinemaAddress: string
    buyNum?: number
    buySeats: string
    /** `ticketImg` is empty until issued */
    tickets: { ticketImg: string }[]
  }
}

interface Regeocode {
  regeocode?: { addressComponent?: { city?: string; province?: string } }
}

interface Point {
  lat: number
  lng: number
}

export const getCity1 = () => request.get<CityRecord[]>('api/user.vurer.vurer_movie/getCity')

export const getMovieOnInfoList = ({ ci }: { ci: Id }) =>
  request.get<MovieRecord[]>('api/user.vurer.vurer_movie/getMovieOnInfoList', { ci })

export const getComingList = () => request.get<MovieRecord[]>('api/user.vurer.vurer_movie/getComingList')

export const getMovieDetail = (film: { filmId: Id }) =>
  request.get<MovieDetail>('api/user.vurer.vurer_movie/getMovieDetail', film)

export const getMovieShowDate = (film: { ci: Id; filmId: Id }) =>
  request.get<string[]>('api/user.vurer.vurer_movie/getMovieShowDate', film)

export const getRegion = (film: { ci: Id; date: string; filmId: Id }) =>
  request.get<{ regionName: string }[]>('api/user.vurer.vurer_movie/getRegion', film)

export const getCinemaList = (query: CinemaQuery) =>
  request.post<Cinema[]>('api/user.vurer.vurer_movie/getCinemaList', query)

export const getSchedule = (cinema: { cinemaId: Id; standardId: Id }) =>
  request.get<ShowRecord[]>('api/user.vurer.vurer_movie/getSchedule', cinema)

/** Answers by show id. */
export const getScheduleDetailByList = (shows: { showIdList: Id[] }) =>
  request.post<Record<string, { seatData: ShowPriceRow[] }>>(
    'api/user.vurer.vurer_movie/getScheduleDetailByList',
    shows,
  )

export const getSeats = (show: { showId: Id }) =>
  request.get<SeatMap>('api/user.vurer.vurer_movie/getSeats', show)

export const getIncrease = () => request.get<PriceIncrease>('api/user.vurer.vurer_movie/getIncrease')

export const createOrder = (order: MovieOrderRequest) =>
  outgoing(() => request.post<{ data: { id: Id } }>('api/user.vurer.vurer_movie_order/createOrder', order))

export const getMoverOrderList = (query: { page: number }) =>
  request.get<MovieOrderRow[]>('api/user.vurer.vurer_movie_order/list', query)

export const getMoverInfo = (order: { id: Id }) =>
  request.get<{ data: MovieOrderDetail }>('api/user.vurer.vurer_movie_order/detail', order)

export const regeoDetail = (point: Point) => request.get<Regeocode>('api/map/regeoDetail', point)

export const getCityByLocationApi = (point: Point) =>
  request.get<{ data: string }>('api/map/getCityByLocation', point)
