import type { OrderPreview } from '@/api/order/create'

const OWN_DELIVERY = '商家自送'
export const RIDER_DELIVERY = '骑手配送'
export const DINE_IN = '堂食用餐'
export const TAKE_AWAY = '打包带走'
export const EXPRESS = '快递配送'

const SERVICES = 4

type ModeSettings = Pick<OrderPreview, 'goods_type'> & {
  store: Pick<OrderPreview['store'], 'delivery_type' | 'delivery_mode' | 'selfpickup_type' | 'express_open'>
}

/** How the order may reach the user, in the order of the tabs. */
export function orderModes(preview: ModeSettings | null, isExpressOnly: boolean): string[] {
  if (isExpressOnly) return [EXPRESS]
  if (!preview) return []
  const { delivery_type, delivery_mode, selfpickup_type, express_open } = preview.store
  const delivery = delivery_mode === 1 ? OWN_DELIVERY : RIDER_DELIVERY
  const pickups = [[DINE_IN, TAKE_AWAY], [TAKE_AWAY], [DINE_IN]][selfpickup_type || 0]

  const modes = () => {
    if (delivery_type === 0) return []
    if (delivery_type === 2)
      return pickups ?? [preview.goods_type === SERVICES ? '到店消费' : DINE_IN, TAKE_AWAY]
    if (delivery_type === 3) return pickups ? [delivery, ...pickups] : []
    return [delivery]
  }
  return express_open === 1 ? [...modes(), EXPRESS] : modes()
}

export const isDeliveryMode = (mode: string) => mode === OWN_DELIVERY || mode === RIDER_DELIVERY
