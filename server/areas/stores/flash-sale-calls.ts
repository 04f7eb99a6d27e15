/*
 * Answers what is in the running flash sale, together with the day's slots and their states. The
 * slot, the goods and the sale price come from the sale rules, which the goods detail uses too, so
 * both show the same offer.
 */
import type { SeckillActivity } from '@/api/seckill'
import type { Api } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { onSale, RUNNING, STATUS_TEXTS, salePrice, saleSlots } from './flash-sale'

export function flashSaleCalls({ open }: Api, platform: Platform) {
  open.post('api/user.seckill.seckill/getActiveInfo', ({ input, origin }): SeckillActivity => {
    const sids = input.ids('sids')
    const { rows, place, seconds } = saleSlots(platform)
    // No sids means all stores. The slot's share is picked before this filter, so asking for a few
    // stores can leave the list empty and status false.
    const list = onSale(platform, place).filter(({ sid }) => !sids.length || sids.includes(sid))
    return {
      status: list.length > 0,
      current_time_slot: {
        status: RUNNING,
        remaining_seconds: seconds,
        goods_list: list.slice(0, 4).map(row => ({
          sid: row.sid,
          goods_id: row.id,
          activity_id: place + 1,
          image: origin + row.picture,
          title: row.title,
          sold_num: row.sold % 80,
          seckill_price: salePrice(row),
          original_price: row.price,
          stock: row.stock < 0 ? 30 : row.stock,
        })),
      },
      time_slots: rows.map(({ start, status }) => ({
        day: '今日',
        start,
        status,
        status_str: STATUS_TEXTS[status] ?? '',
      })),
    }
  })
}
