import type {
  TicketCartLine,
  TicketDateChip,
  TicketDay,
  TicketGoodsDetail,
  TicketPriceRow,
} from '@/api/ticket'
import type { Amount } from '@/api/wire'
import { timesMoney } from '@/common/money'
import { weekday } from '@/components/calendar/days'
import { decodeRecord } from '@/utils/route'
import { formatTime, toDate } from '@/utils/util'

/** An item of a ticket's groups, with the price row at its position. */
export interface TicketKind {
  name: string
  /** Counted from 1, as the order takes them */
  attr: TicketCartLine['attr'][number]
  row: TicketPriceRow
}

type Kinds = Pick<TicketGoodsDetail, 'specifications' | 'difference'>

/** What can be booked, by group: items without a price or sold out are left out. */
export const kindsOf = ({ specifications, difference }: Kinds) =>
  specifications.flatMap((specification, group) => {
    if (!specification) return []
    const kinds = specification.item.flatMap((item, position): TicketKind[] => {
      const row = difference[position]
      return item && row && row.stock > 0
        ? [{ name: item.name, attr: { attr_group_id: group + 1, attr_id: position + 1 }, row }]
        : []
    })
    return [{ name: specification.name, kinds }]
  })

/** Nothing is left of any kind. */
export const isGone = (ticket: Kinds & Pick<TicketGoodsDetail, 'use_attr'>) =>
  ticket.use_attr === 1 && kindsOf(ticket).every(({ kinds }) => !kinds.length)

export interface TicketChoice {
  attr: TicketCartLine['attr']
  price: Amount
}

/** What is booked when nothing was chosen: the first of every group that is left; nothing when one has none. */
export function firstChoice(ticket: Kinds & Pick<TicketGoodsDetail, 'use_attr' | 'price'>) {
  if (ticket.use_attr !== 1)
    return { attr: [{ attr_group_id: 1, attr_id: 1 }], price: ticket.price ?? 0 } satisfies TicketChoice
  const groups = kindsOf(ticket)
  const firsts = groups.flatMap(({ kinds }) => kinds.slice(0, 1))
  const [first] = firsts
  if (!first || firsts.length < groups.length) return undefined
  return { attr: firsts.map(({ attr }) => attr), price: first.row.price } satisfies TicketChoice
}

/** A day of the calendar as the chip that stands for "another day". */
export function chipOf({ date, price = 0, status }: TicketDay): TicketDateChip {
  const day = toDate(date)
  return {
    title: weekday(day),
    date: `${day.getMonth() + 1}-${String(day.getDate()).padStart(2, '0')}`,
    date1: date,
    price,
    status,
  }
}

const DAYS_AHEAD = 90

/** Days for a ticket whose own ones are unknown: each costs what the ticket's page named. */
export const daysAtOnePrice = (price: Amount, now = Date.now()): TicketDay[] =>
  Array.from({ length: DAYS_AHEAD }, (_, ahead) => {
    const day = new Date(now)
    day.setDate(day.getDate() + ahead)
    return { date: formatTime(day.getTime(), 'yyyy-MM-dd'), price, status: 1 }
  })

/** Undefined while the price is unknown: no day is chosen yet. An emptied count is 1 once its field is left. */
export const totalOf = (price: Amount | undefined, lines: { num: number | '' }[]) =>
  price === undefined
    ? undefined
    : timesMoney(
        price,
        lines.reduce((sum, { num }) => sum + (num || 1), 0),
      )

/** The cart that the ticket's page hands over; empty when the link brings none. */
export function readCart(text: string): TicketCartLine[] {
  const lines = decodeRecord<TicketCartLine[]>(text)
  return Array.isArray(lines) ? lines.filter(line => line !== undefined) : []
}
