/*
 * Works out the flash sale from the clock and the catalogue alone, without storing anything.
 * saleSlots finds the running slot, onSale gives that slot its share of the goods, and salePrice
 * sets what they cost. flashSaleOf joins the three for a single goods.
 */
import { minutesOf } from '../../kit/clock'
import type { Platform } from '../../kit/platform'
import { type Goods, stores } from './catalog'
import { round } from './specs'

const SLOTS = [
  { start: '00:00', end: '10:00' },
  { start: '10:00', end: '14:00' },
  { start: '14:00', end: '18:00' },
  { start: '18:00', end: '24:00' },
]
const ENDED = 2
export const RUNNING = 1
const COMING = 3
export const STATUS_TEXTS: Record<number, string> = {
  [ENDED]: '已结束',
  [RUNNING]: '抢购中',
  [COMING]: '即将开始',
}

/** Each slot sells a share of the goods, so that the next one is worth waiting for. */
export const onSale = (platform: Platform, place: number) =>
  stores(platform)
    .flatMap(({ goods }) => goods.filter(isSuitable).slice(0, 1))
    .filter((_, index) => index % SLOTS.length === place)
/**
 * A negative stock passes; only 0 means sold out.
 */
const isSuitable = (goods: Goods) => goods.promoted && goods.stock !== 0 && !goods.combo && !goods.options
/**
 * A price of 18 gives 10.8, cut to 10, so it sells at 10.9.
 */
export const salePrice = ({ price }: Goods) => round(Math.floor(price * 0.6) + 0.9)

export function saleSlots({ clock }: Platform) {
  const { minutes } = clock.local()
  const rows = SLOTS.map(({ start, end }) => {
    const status = minutes >= minutesOf(end) ? ENDED : minutes >= minutesOf(start) ? RUNNING : COMING
    return { start, end, status }
  })
  // findIndex gives -1 if no slot runs, and the first slot then stands in.
  const place = Math.max(
    0,
    rows.findIndex(({ status }) => status === RUNNING),
  )
  // At 13:30:20 the slot until 14:00 has 30 * 60 - 20 = 1780 seconds left.
  const seconds = Math.ceil(
    (minutesOf(SLOTS[place]?.end ?? '24:00') - minutes) * 60 - (Math.floor(clock.now() / 1000) % 60),
  )
  return { rows, place, seconds }
}

/** The running sale of a goods; only who comes from the sale gets its price. */
export function flashSaleOf(platform: Platform, goods: Goods) {
  const { place, seconds } = saleSlots(platform)
  // includes compares by identity, so this needs the catalogue's own goods object; a changed copy
  // is never found.
  if (!onSale(platform, place).includes(goods)) return undefined
  return { activity_id: place + 1, remaining_seconds: seconds, price: salePrice(goods) }
}
