import type {
  FreeOrderOffer,
  MealPackChoice,
  MealRedPacketOffer,
  MealRedPackets,
  PreviewCoupon,
  PreviewRedPacket,
} from '@/api/order/create'
import type { Amount, Id } from '@/api/wire'
import { toCents } from '@/common/money'

/** A pack of red packets bought with the order: the package, or one of the add-on packs. */
export type PackChoice = { kind: 'package' } | { kind: 'addOn'; index: number }

export interface BenefitOption {
  id: Id
  title: string
  remark?: string
  discount: Amount
  /** Minimum spend */
  condition: number
  day_cn: string
  /** Where it stands in the pack that is bought with the order */
  packKey?: string
}

const USUAL_REMARK = '[Velnora专享]'

export const toRedPacket = ({
  id,
  title,
  remark,
  discount,
  condition,
  day_cn,
}: PreviewRedPacket): BenefitOption => ({
  id,
  title,
  remark: remark || USUAL_REMARK,
  discount: Number(discount) || 0,
  condition: Number(condition) || 0,
  day_cn,
})

export const toCoupon = ({ id, title, discount, condition }: PreviewCoupon): BenefitOption => ({
  id,
  title,
  discount: Number(discount) || 0,
  condition: Number(condition) || 0,
  day_cn: `限${title}使用`,
})

interface Order {
  isDelivery: boolean
  totalCents: number
}

const ANY_ORDER = 0
const DELIVERY_ONLY = 1
const PICKUP_ONLY = 2

function packPackets(packets: MealRedPackets, { isDelivery }: Order) {
  const fitting = [ANY_ORDER, isDelivery ? DELIVERY_ONLY : PICKUP_ONLY]
  return Object.entries(packets)
    .filter(([, { scene, order_type_limit }]) => scene === 'waimai' && fitting.includes(order_type_limit))
    .map(([packKey, packet]) => ({ ...toRedPacket(packet), packKey }))
}

/** What the user may take off the order: own red packets, and those of the pack bought with it. */
export function redPacketOptions(
  own: PreviewRedPacket[] = [],
  offer: MealRedPacketOffer | null,
  pack: PackChoice | null,
  order: Order,
): BenefitOption[] {
  const bought = () => {
    if (pack?.kind === 'addOn') return packPackets(offer?.dosages?.[pack.index]?.redpackets ?? [], order)
    if (pack?.kind !== 'package') return []
    return packPackets(offer?.data || [], order).filter(
      ({ condition }) => toCents(condition) <= order.totalCents,
    )
  }
  return [...own.map(toRedPacket), ...bought()]
}

export const packPrice = (offer: MealRedPacketOffer | null, pack: PackChoice | null): Amount =>
  (pack?.kind === 'addOn' ? offer?.dosages?.[pack.index]?.price : pack && offer?.new_person_price) || 0

/** The server takes off what is named here: a packet that isn't chosen must not be. */
export const packFields = (pack: PackChoice | null, chosen?: BenefitOption): MealPackChoice => ({
  buy_add_mealredpacket_index: pack?.kind === 'addOn' ? pack.index : -1,
  buy_mealredpacket: pack?.kind === 'package' ? 1 : 0,
  pre_mealredpacket_: (pack?.kind === 'package' && chosen?.packKey) || '',
  buy_add_mealredpacket: pack?.kind === 'addOn' ? 1 : 0,
  pre_add_mealredpacket_: (pack?.kind === 'addOn' && chosen?.packKey) || '',
})

/** A pack that is no longer on offer can't be bought, whatever was ticked before. */
export const isOffered = (offer: MealRedPacketOffer | null, pack: PackChoice) =>
  pack.kind === 'package'
    ? offersPackage(offer)
    : offersAddOns(offer) && Boolean(offer?.dosages?.[pack.index])

export const offersPackage = (offer: MealRedPacketOffer | null) =>
  Boolean(offer?.can_buy_meal_redpacket) && offer?.is_show_in_order_page === 1

export const offersAddOns = (offer: MealRedPacketOffer | null) =>
  Boolean(offer?.dosages?.length) && !offer?.can_buy_meal_redpacket && !offer?.meal_redpackets_num

export const NO_FREE_ORDER: FreeOrderOffer = { status: false, rechargeMul: 1 }
