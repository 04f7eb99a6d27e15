/*
 * Holds the fixed list of cinemas and turns a place into the record the app lists. Coordinates
 * pass through toPlatform once, when the list is built, so distances are measured between
 * converted positions.
 */
import type { Cinema } from '@/api/movie'
import { distanceBetween, type Position, toPlatform } from '../../kit/places'

interface CinemaPlace extends Position {
  id: number
  city: number
  region: string
  name: string
  address: string
}

const cinema = (
  id: number,
  city: number,
  region: string,
  name: string,
  address: string,
  lat: number,
  lng: number,
): CinemaPlace => ({ id, city, region, name, address, ...toPlatform({ lat, lng }) })

/**
 * The ids are part of every show id and also pick the hall of a show, so changing one moves its
 * films to other halls.
 */
export const CINEMAS: CinemaPlace[] = [
  cinema(71, 601, '市中心', '星幕影城（双峰塔店）', '吉隆坡市中心安邦路 241 号 3 楼', 3.158, 101.7118),
  cinema(72, 601, '武吉免登', '柏威年光影会', '武吉免登路 168 号 7 楼', 3.149, 101.7134),
  cinema(73, 601, '谷中城', 'GSC 谷中城美佳广场', '吉隆坡谷中城美佳广场 3 楼', 3.1178, 101.6774),
  cinema(74, 601, '孟沙', '孟沙小剧院', '孟沙直落昔伦路 22 号', 3.1306, 101.6717),
  cinema(75, 602, '新镇', '八打灵新镇影城', '八打灵再也新镇中环路 8 号', 3.1032, 101.6453),
  cinema(76, 603, '乔治市', '乔治市海旁影院', '槟城乔治市海墘街 40 号', 5.4164, 100.3427),
]

export const cinemaById = (id: number) => CINEMAS.find(place => place.id === id)

/**
 * Takes cents and gives a decimal price, 1800 becoming 18; the distance becomes text with one
 * decimal.
 */
export const cinemaRecord = (place: CinemaPlace, from: Position, cents: number): Cinema => ({
  cinemaId: place.id,
  standardId: 9000 + place.id,
  cinemaName: place.name,
  cinemaAddress: place.address,
  price: cents / 100,
  distancekm: (distanceBetween(place, from) / 1000).toFixed(1),
})
