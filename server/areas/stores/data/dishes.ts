/*
 * Parses menus written as plain text into sections of dishes. A line starting with # opens a
 * section and the lines after it are its dishes, with fields parted by vertical bars. readMenu
 * takes one dish from a line; readShelves multiplies a line into flavours and sizes, and sends
 * each result through readDish too, so both kinds of text meet the same checks.
 */
import { hasIcon } from '../../../kit/pictures/icons'
import { ADD_ONS, ATTRIBUTES, OPTIONS } from './choices'

export interface Dish {
  title: string
  price: number
  icon: string
  content: string
  /** Names of the choices in choices.ts */
  options?: string
  attributes: string[]
  addOns?: string
  oldPrice: number
  /** The price while a special offer lasts; 0 for none */
  specialPrice: number
  /**
   * 0 when the dish has no such mark.
   */
  buyLimit: number
  soldOut: boolean
  combo: boolean
  promoted: boolean
  /** Only for goods that others know by their id */
  id?: number
}

export interface Section {
  title: string
  icon: string
  mandatory: boolean
  /** Weekdays 1 to 7, joined by commas, and the hours in which the section can be ordered */
  window?: { week: string; from: string; to: string }
  dishes: Dish[]
}

/**
 * The position of a sign gives its weekday, from 0 for Monday.
 */
const WEEKDAYS = '一二三四五六日'
const WINDOW = /周(.)至周(.) (\d\d:\d\d)-(\d\d:\d\d)/

function readSection(line: string): Section {
  const [name = '', icon = ''] = line
    .slice(1)
    .split('|')
    .map(part => part.trim())
  const window = WINDOW.exec(name)
  const [, first = '', last = '', from = '', to = ''] = window ?? []
  const days = Array.from({ length: 7 }, (_, day) => day + 1)
  // 周一至周五 finds positions 0 and 4 and gives 1,2,3,4,5. The range has to run forward within one
  // week. Without a window the value is computed but dropped below.
  const week = days.slice(WEEKDAYS.indexOf(first), WEEKDAYS.indexOf(last) + 1).join(',')
  return {
    title: name.replace(WINDOW, '').replace('必点', '').trim(),
    icon,
    mandatory: name.includes('必点'),
    ...(window ? { window: { week, from, to } } : {}),
    dishes: [],
  }
}

/**
 * Reads the number written right behind a mark, so 限购2 gives 2; a missing mark gives 0.
 */
const amountAfter = (marks: string[], name: string) =>
  Number(marks.find(mark => mark.startsWith(name))?.slice(name.length) ?? 0)

function readDish(line: string): Dish {
  const [title = '', price, icon = '', content = '', choices = ''] = line.split('|').map(part => part.trim())
  // Stops at an unknown icon or an unreadable price, so a blank line inside a menu throws as well.
  if (!hasIcon(icon) || !price || Number.isNaN(Number(price)))
    throw new Error(`Cannot read this dish: ${line}`)
  // Marks may stand in any order. Only the first options and the first add-ons count, while all
  // matching attributes are kept.
  const marks = choices.split(' ').filter(Boolean)
  const id = amountAfter(marks, '编号')
  return {
    title,
    price: Number(price),
    icon,
    content,
    options: marks.find(mark => mark in OPTIONS),
    attributes: marks.filter(mark => mark in ATTRIBUTES),
    addOns: marks.find(mark => mark in ADD_ONS),
    oldPrice: amountAfter(marks, '原价'),
    specialPrice: amountAfter(marks, '限时'),
    buyLimit: amountAfter(marks, '限购'),
    soldOut: marks.includes('售罄'),
    combo: marks.includes('套餐'),
    promoted: marks.includes('促销'),
    ...(id ? { id } : {}),
  }
}

/** Reads a menu of menus.ts. */
export function readMenu(text: string): Section[] {
  // Dish lines ahead of the first heading are skipped unread, as there is no section to hold them.
  const sections: Section[] = []
  for (const line of text.trim().split('\n')) {
    if (line.startsWith('#')) sections.push(readSection(line))
    else sections.at(-1)?.dishes.push(readDish(line))
  }
  return sections
}

/** Reads the shelves of a supermarket: one goods for each flavour in each size. */
export function readShelves(text: string): Section[] {
  const sections: Section[] = []
  for (const line of text.trim().split('\n')) {
    if (line.startsWith('#')) {
      sections.push(readSection(line))
      continue
    }
    const [title = '', price, icon = '', flavours = '', sizes = ''] = line.split('|').map(part => part.trim())
    const goods = flavours.split(',').flatMap((flavour, kind) =>
      sizes.split(',').map((size, step) => {
        // Each further size adds 85% of the base price: 10 becomes 10, 18.5 and 27. Only the
        // second flavour in its first size is promoted, so a line with one flavour has no offer.
        const cost = Number(price) * (1 + step * 0.85)
        const promoted = kind === 1 && step === 0
        return readDish(
          `${title} ${flavour} ${size} | ${retail(cost)} | ${icon} | | ${promoted ? `促销 原价${retail(cost * 1.2)}` : ''}`,
        )
      }),
    )
    sections.at(-1)?.dishes.push(...goods)
  }
  return sections
}

/** Shelf prices end in 0.10 steps. */
const retail = (amount: number) => Math.round(amount * 10) / 10
