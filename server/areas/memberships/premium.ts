/*
 * Sells a yearly membership and tells how long it lasts. Each paid bill adds a row with its end,
 * and endOf reads the latest of them, both for display and as the starting point of a renewal.
 */
import type * as client from '@/api/svip'
import { type Api, Refusal } from '../../kit/api'
import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { openBill, PAYMENT_TIME } from '../payments/bills'

const YEAR = 365 * 86_400_000
const PACKAGE = {
  id: 1,
  title: '高级会员年卡',
  price: 199,
  oldprice: 365,
  description: '开通后立即生效，有效期一年；到期前续费，有效期自动顺延。',
}

/**
 * Renewals add rows instead of changing old ones, so a user can have several.
 */
const memberships = owned((): { uid: number; endsAt: number }[] => [])

/**
 * The leading 0 is the answer for a user without rows. The end may lie in the past, so callers
 * compare it with the clock.
 */
const endOf = (platform: Platform, user: User) =>
  Math.max(0, ...memberships(platform).flatMap(({ uid, endsAt }) => (uid === user.uid ? endsAt : [])))

/** What the personal centre shows of it. */
export function premiumOf(platform: Platform, user: User) {
  const end = endOf(platform, user)
  const isMember = end > platform.clock.now()
  return {
    svip_status: isMember ? 1 : 0,
    svip_endtime: isMember ? platform.clock.text(end).slice(0, 10) : '',
  }
}

export function premiumCalls({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  open.get<typeof client.getVipOrderApi>('api/user.svip.s_vip_order/index', ({ origin }) => [
    { ...PACKAGE, image: `${origin}/static/posters/premium.svg` },
  ])
  post<typeof client.createOrderApi>('api/user.svip.s_vip_order/createOrder', ({ user, input }) => {
    if (input.number('meal_id') !== PACKAGE.id) throw new Refusal('会员套餐不存在或已下架')
    const { id } = openBill(platform, {
      type: 'svip',
      uid: user.uid,
      title: PACKAGE.title,
      fee: toCents(PACKAGE.price),
      deadline: clock.now() + PAYMENT_TIME,
      onPaid: () => {
        // Worked out on payment, not on ordering. With 100 days left the new end is 465 days away;
        // after a lapse, or for a first purchase, the year starts now.
        const start = Math.max(clock.now(), endOf(platform, user))
        memberships(platform).push({ uid: user.uid, endsAt: start + YEAR })
      },
    })
    return { data: id }
  })
}
