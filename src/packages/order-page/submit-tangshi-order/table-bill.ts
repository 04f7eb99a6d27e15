import type { TableBatch, TableOrderPreview, TableSettings } from '@/api/order/create'
import type { Dish } from '@/common/cart/components/DishRows.vue'
import { toPrice } from '@/common/checkout/amount'
import type { FeeLine } from '@/common/checkout/fee-lines'
import { type PickupIndex, TAKE_AWAY_INDEX } from '@/common/checkout/modes'
import { sumCents, toCents } from '@/common/money'

/** The dishes that are not ordered yet. */
export const dishesOf = ({ cart }: TableOrderPreview): Dish[] =>
  (cart?.data ?? [])
    .flat()
    .filter(({ price, num }) => price && num)
    .map(({ title, thumb, option_title, price, num }) => ({
      title,
      image: thumb,
      spec: option_title,
      price: Number(price),
      num,
    }))

/** Only who takes food away pays for its packing. */
function packingOf({ order, tangshi_setting }: TableOrderPreview, choice: PickupIndex) {
  const isPacked = tangshi_setting?.is_ziti === 1 && choice === TAKE_AWAY_INDEX && toCents(order.total_fee)
  return isPacked ? toCents(order.packing_price) : 0
}

export const feeLines = (preview: TableOrderPreview, choice: PickupIndex): FeeLine[] => {
  const { order } = preview
  return [
    { title: '服务费', amount: order.serve_fee },
    { title: '餐盒费', amount: order.box_price },
    { title: '打包费', amount: packingOf(preview, choice) / 100 },
    ...(order.data?.extra_fee ?? []).map(({ name, fee }) => ({ title: `附加费(${name})`, amount: fee })),
  ].map(({ title, amount }) => ({ title, amount: toPrice(toCents(amount)) }))
}

export const owesEarlier = (batches: TableBatch[]) => batches.some(({ is_pay }) => !is_pay)

/** What was ordered before and is still unpaid: the total holds more than the new dishes and the fees. */
export function earlierLines(preview: TableOrderPreview, batches: TableBatch[]): FeeLine[] {
  const { serve_fee, box_price, total_fee, data } = preview.order
  const dishes = dishesOf(preview).map(({ price, num }) => toCents(price) * num)
  const fees = [serve_fee, box_price, ...(data?.extra_fee ?? []).map(({ fee }) => fee)]
  const earlier = toCents(total_fee) - dishes.reduce((sum, cents) => sum + cents, sumCents(fees))
  return earlier > 0 && owesEarlier(batches) ? [{ title: '此前菜品', amount: toPrice(earlier) }] : []
}

/** The server's amounts leave out the packing. */
export function amountsOf(preview: TableOrderPreview, choice: PickupIndex) {
  const { order } = preview
  const packing = packingOf(preview, choice)
  return {
    totalFee: toPrice(toCents(order.total_fee) + packing),
    discountFee: toPrice(toCents(order.discount_fee)),
    finalFee: toPrice(toCents(order.final_fee) + packing),
  }
}

const answerMark = ({ custom_title }: TableSettings) => `;${custom_title}:`

/** The answer to the store's own question travels at the end of the note. */
export const noteFor = (note: string, customValue: string, setting: TableSettings = {}) =>
  setting.is_custom === 1 && customValue ? `${note}${answerMark(setting)}${customValue.trim()}` : note

/** Such a note, taken apart again */
export function readNote(text = '', setting: TableSettings = {}) {
  const mark = answerMark(setting)
  const place = setting.is_custom === 1 ? text.lastIndexOf(mark) : -1
  if (place === -1) return { note: text, custom_value: '' }
  return { note: text.slice(0, place), custom_value: text.slice(place + mark.length) }
}
