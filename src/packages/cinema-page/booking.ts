import type { CityRecord, ShowRecord } from '@/api/movie'
import type { Id } from '@/api/wire'
import { isId, isNumber, isText, listOf, maybe, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { showEnd } from './schedule'

// What the pages from the film to the order hand to each other, on the device.
const CITY = 'movieAdd'
const SHOW = 'movieInfo'
const SEATS = 'info'

interface ShowContext {
  cinemaName: string
  address: string
  movieName?: string
  hallName?: string
  /** " 19:30-21:14" */
  time?: string
  /** The day that the show is listed under */
  data?: string
  /** Its last moment, in ms */
  endsAt?: number
  showVersionType?: string
  pic?: string
}

export interface SeatChoice {
  buySeats: { seatId: string }[]
  /** 1: the user takes other seats when these are gone. */
  acceptChangeseat: number
  showId: Id
  /** List price of the seats */
  money: string
  /** The supplier's price of the same seats, before the platform's markup */
  fastPrice: number
}

const isCity = recordOf<CityRecord>({ cityId: isId, cityName: isText })
const isShow = recordOf<ShowContext>({
  cinemaName: isText,
  address: isText,
  time: maybe(isText),
  data: maybe(isText),
  endsAt: maybe(isNumber),
})
const isSeatChoice = recordOf<SeatChoice>({
  buySeats: listOf(recordOf<{ seatId: string }>({ seatId: isText })),
  showId: isId,
  money: isText,
  fastPrice: isNumber,
})

export const cinemaCity = () => getStorageSync(CITY, isCity) ?? undefined
export const keepCinemaCity = (city?: CityRecord) => setStorageSync(CITY, city ?? {})

export const showContext = () => getStorageSync(SHOW, isShow) ?? undefined
export const keepCinema = (cinema: ShowContext) => setStorageSync(SHOW, cinema)

const twoDigits = (value: number) => String(value).padStart(2, '0')
export const endTime = (show: ShowRecord) => {
  const end = showEnd(show)
  return end && `${twoDigits(end.getHours())}:${twoDigits(end.getMinutes())}`
}

/** At the cinema that its page shows: the device may have another one by now. */
export const keepShow = (show: ShowRecord, cinema?: ShowContext) =>
  setStorageSync(SHOW, {
    ...cinema,
    movieName: show.filmName,
    hallName: show.hallName,
    time: [show.showTime.slice(10, 16), endTime(show)].filter(Boolean).join('-'),
    data: show.showDate,
    endsAt: showEnd(show)?.getTime(),
    showVersionType: show.showVersionType,
    pic: show.pic,
  })

/** Why no ticket is sold for the show any more; empty while there are some. */
export const saleFault = (show?: Pick<ShowContext, 'endsAt'>) =>
  (show?.endsAt ?? Infinity) <= Date.now() ? '该场次已停售，请重新选择' : ''

export const seatChoice = () => getStorageSync(SEATS, isSeatChoice) ?? undefined
export const keepSeats = (choice: SeatChoice) => setStorageSync(SEATS, choice)
export const forgetSeats = () => setStorageSync(SEATS, '')
