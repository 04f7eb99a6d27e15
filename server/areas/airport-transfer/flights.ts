import type { FlightRecord } from '@/api/airport-transfer'
import type { Platform } from '../../kit/platform'

const MINUTE = 60_000
/** A ride to the airport arrives this long before the departure, the drive included. */
const AHEAD = 240 * MINUTE
const HALF_HOUR = 30 * MINUTE

const TERMINALS = {
  T1: { id: 1, name: '吉隆坡国际机场 KLIA T1', location_x: 2.7556, location_y: 101.7045 },
  T2: { id: 2, name: '吉隆坡国际机场 KLIA T2', location_x: 2.7456, location_y: 101.6837 },
}

interface Flight {
  no: string
  airline: string
  terminal: keyof typeof TERMINALS
  /** The airport at the other end */
  away: string
  departs: string
  /** In minutes */
  takes: number
  isLanding?: boolean
}
const FLIGHTS: Flight[] = [
  {
    no: 'FM863',
    airline: '上海航空',
    terminal: 'T1',
    away: '上海浦东国际机场 T1',
    departs: '10:15',
    takes: 330,
    isLanding: true,
  },
  {
    no: 'FM864',
    airline: '上海航空',
    terminal: 'T1',
    away: '上海浦东国际机场 T1',
    departs: '17:05',
    takes: 325,
  },
  {
    no: 'CZ349',
    airline: '南方航空',
    terminal: 'T1',
    away: '广州白云国际机场 T2',
    departs: '19:40',
    takes: 260,
    isLanding: true,
  },
  {
    no: 'CZ350',
    airline: '南方航空',
    terminal: 'T1',
    away: '广州白云国际机场 T2',
    departs: '12:10',
    takes: 255,
  },
  {
    no: 'AK119',
    airline: '亚洲航空',
    terminal: 'T2',
    away: '深圳宝安国际机场 T3',
    departs: '21:30',
    takes: 250,
    isLanding: true,
  },
  {
    no: 'AK118',
    airline: '亚洲航空',
    terminal: 'T2',
    away: '深圳宝安国际机场 T3',
    departs: '15:20',
    takes: 245,
  },
]

/** All places here share one time zone. */
const timeOf = (text: string) => Date.parse(`${text.replace(' ', 'T')}:00+08:00`)

/** The flight of that number on the day of its departure, if it lands or departs here as asked. */
export function findFlight(
  { clock }: Platform,
  no: string,
  day: string,
  direction: number,
): FlightRecord | undefined {
  const flight = FLIGHTS.find(row => row.no === no && Boolean(row.isLanding) === (direction === 1))
  if (!flight || !/^\d{4}-\d{2}-\d{2}$/.test(day)) return
  const departure = timeOf(`${day} ${flight.departs}`)
  const [date = '', arriveTime = ''] = clock.text(departure + flight.takes * MINUTE).split(' ')
  const { id, name, location_x, location_y } = TERMINALS[flight.terminal]
  const pickup = Math.floor((departure - AHEAD) / HALF_HOUR) * HALF_HOUR
  return {
    id: `${no}_${day}`,
    airline: flight.airline,
    flightNo: no,
    date,
    departAirport: flight.isLanding ? flight.away : name,
    departAirportId: flight.isLanding ? 0 : id,
    departTime: flight.departs,
    arriveAirport: flight.isLanding ? name : flight.away,
    arriveTime: arriveTime.slice(0, 5),
    use_time: clock.text(pickup).slice(0, 16),
    airport_address: { location_x, location_y },
  }
}

/** The flight that a booking names by its id. */
export function flightOf(platform: Platform, id: string, direction: number) {
  const [no = '', day = ''] = id.split('_')
  return findFlight(platform, no, day, direction)
}

export const minuteOf = (text: string) => (/^\d{4}-\d{2}-\d{2} \d{2}:\d{2}$/.test(text) ? timeOf(text) : 0)
