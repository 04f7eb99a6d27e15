/*
 * Describes the packs of red packets sold with an order, offers them, reads which one a submit
 * buys and hands out its packets. Packs are priced in ringgit; readPack and givePackets convert to
 * cents. Membership isn't stored anywhere: it follows from the member packets that a user holds.
 */
import type { MealRedPacket, MealRedPacketOffer } from '@/api/order/create'
import type { Input } from '../../kit/input'
import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { type Benefit, benefitStatus, benefitsOf, redPackets } from './benefits'

const DAY = 86_400_000
const TERM = 30 * DAY

/** Packs of red packets that are sold together with an order. */
interface MealPack {
  /**
   * Also the start of each packet's id and title, so names should differ between packs.
   */
  name: string
  discount: number
  number: number
  price: number
  /**
   * Shown beside the price for comparison; readPack charges price.
   */
  regular: number
}
export const PACKAGE: MealPack = { name: '吃货会员', discount: 3, number: 5, price: 9.9, regular: 15 }
/**
 * A submit chooses an add-on by its index here, so the order is part of the call.
 */
export const ADD_ONS: MealPack[] = [
  { name: '三张加量包', discount: 3, number: 3, price: 6.9, regular: 9 },
  { name: '五张加量包', discount: 4, number: 5, price: 14.9, regular: 20 },
]

export const packetsOf = ({ name, discount, number }: MealPack): MealRedPacket[] =>
  Array.from({ length: number }, (_, place) => ({
    id: `${name}-${place}`,
    title: `${name}红包`,
    remark: '',
    discount,
    condition: 0,
    day_cn: '购买后 30 天内有效',
    scene: 'waimai',
    order_type_limit: 0,
  }))

/**
 * Used packets count too, so a member who has spent them all stays one until the last end date.
 */
const heldPackets = (platform: Platform, uid: number) =>
  benefitsOf(platform, redPackets(platform), uid).filter(
    ({ isMemberOnly, endsAt }) => isMemberOnly && endsAt > platform.clock.now(),
  )

/** Until when the user is a member; 0 for everybody else. */
export const membershipEnd = (platform: Platform, uid = 0) =>
  Math.max(0, ...heldPackets(platform, uid).map(({ endsAt }) => endsAt))

export function packOffer(platform: Platform, uid: number): MealRedPacketOffer {
  const held = heldPackets(platform, uid)
  const { name, discount, number, price, regular } = PACKAGE
  return {
    data: packetsOf(PACKAGE),
    can_buy_meal_redpacket: !held.length,
    is_show_in_order_page: 1,
    title: name,
    simple_discount_meal_redpackets_info: { discount, num: number },
    new_person_price: price,
    price: regular,
    meal_redpackets_num: held.filter(packet => benefitStatus(platform, packet) === 1).length,
    dosages: ADD_ONS.map(pack => ({
      name: pack.name,
      discount: pack.discount,
      number: pack.number,
      price: pack.price,
      origin_price: pack.regular,
      redpackets: packetsOf(pack),
    })),
  }
}

/** The pack that a submit buys, with the packet of it that is taken off at once. */
export function readPack(input: Input) {
  const isPackage = input.number('buy_mealredpacket') === 1
  // The index matters just when the add-on is switched on; -1 finds nothing in ADD_ONS and so
  // means no pack.
  const addOn =
    input.number('buy_add_mealredpacket') === 1 ? input.number('buy_add_mealredpacket_index', -1) : -1
  // The package wins if a submit asks for both.
  const pack = isPackage ? PACKAGE : ADD_ONS[addOn]
  if (!pack) return undefined
  const key = input.text(isPackage ? 'pre_mealredpacket_' : 'pre_add_mealredpacket_')
  // The key is text, so "0" passes as the first packet while an empty one gives -1, none used. In
  // a pack of 3, "2" is the last valid position and "3" gives -1.
  return { pack, price: toCents(pack.price), used: key && Number(key) < pack.number ? Number(key) : -1 }
}

/** Packets that are bought with an order are its buyer's once it is paid. */
export function givePackets(platform: Platform, uid: number, pack: MealPack, order?: number): Benefit[] {
  // With an order in from, isOwned hides the packets until it is paid; without one they belong to
  // the user at once. The 30 days start now in both cases.
  const packets = packetsOf(pack).map(
    ({ title }): Benefit => ({
      id: platform.nextId(),
      uid,
      sid: 0,
      title,
      discount: toCents(pack.discount),
      condition: 0,
      endsAt: platform.clock.now() + TERM,
      from: order,
      isMemberOnly: true,
    }),
  )
  // Stored and returned in pack order, so the position from readPack fits the returned list.
  redPackets(platform).push(...packets)
  return packets
}
