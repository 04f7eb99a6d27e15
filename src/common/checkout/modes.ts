import type { OneTouchStore, OrderPreview } from '@/api/order/create'

const OWN_DELIVERY = '商家自送'
export const RIDER_DELIVERY = '骑手配送'
const DINE_IN = '堂食用餐'
export const TAKE_AWAY = '打包带走'
export const EXPRESS = '快递配送'
export const SELF_PICKUP = '到店自取'
const IN_STORE = '到店消费'

/** A store's `selfpickup_type` where pickup knows one way only */
export const ONLY_TAKE_AWAY = 1
export const ONLY_EAT_IN = 2

/** The places of the two ways of pickup, where they are chosen side by side */
export const TAKE_AWAY_INDEX = 0
export const EAT_IN_INDEX = 1
export type PickupIndex = typeof TAKE_AWAY_INDEX | typeof EAT_IN_INDEX

/** Where a phone is asked for: the pickup that stands beside a delivery */
export const SECOND_MODE = 1

const SERVICES = 4

type ModeSettings = Pick<OrderPreview, 'goods_type'> & {
  store: Pick<OrderPreview['store'], 'delivery_type' | 'delivery_mode' | 'selfpickup_type' | 'express_open'>
}

const deliveryName = (mode: number) => (mode === 1 ? OWN_DELIVERY : RIDER_DELIVERY)

/** How the order may reach the user, in the order of the tabs. */
export function orderModes(preview: ModeSettings | null, isExpressOnly: boolean): string[] {
  if (isExpressOnly) return [EXPRESS]
  if (!preview) return []
  const { delivery_type, delivery_mode, selfpickup_type, express_open } = preview.store
  const delivery = deliveryName(delivery_mode)
  const pickups = [[DINE_IN, TAKE_AWAY], [TAKE_AWAY], [DINE_IN]][selfpickup_type || 0]

  const modes = () => {
    if (delivery_type === 0) return []
    if (delivery_type === 2)
      return pickups ?? [preview.goods_type === SERVICES ? IN_STORE : DINE_IN, TAKE_AWAY]
    if (delivery_type === 3) return pickups ? [delivery, ...pickups] : []
    return [delivery]
  }
  return express_open === 1 ? [...modes(), EXPRESS] : modes()
}

/** Several stores are ordered from in one way, as the first of them sells; pickup is one mode. */
export function sharedModes(
  first?: Pick<OneTouchStore, 'delivery_type' | 'delivery_mode' | 'goods_type'>,
): string[] {
  if (!first?.delivery_type) return []
  if (first.delivery_type === 2) return [first.goods_type === SERVICES ? IN_STORE : SELF_PICKUP]
  const delivery = deliveryName(first.delivery_mode)
  return first.delivery_type === 3 ? [delivery, SELF_PICKUP] : [delivery]
}

export const isDeliveryMode = (mode: string) => mode === OWN_DELIVERY || mode === RIDER_DELIVERY
