/*
 * Keeps who has joined which store's membership and works out the level from paid orders. The
 * level is computed on each request and not stored, so a new or cancelled order counts at once.
 * Joining sets only the mark; memberLevel answers undefined without it, which is how callers tell
 * members from others.
 */
import type * as client from '@/api/store'
import type { Api } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { marks, type User } from '../../kit/users'
import { isCancelled, orders } from '../orders/orders'
import { findStore, type Store } from './catalog'

const memberships = marks()

/** Levels of every store's membership, by what was spent there in ringgit */
const VIP_LEVELS = [
  { name: '普通会员', price_sum: 0, discount: 90, icon: '3rd-place-medal', hue: 30 },
  { name: '银卡会员', price_sum: 500, discount: 88, icon: '2nd-place-medal', hue: 210 },
  { name: '金卡会员', price_sum: 1500, discount: 85, icon: '1st-place-medal', hue: 44 },
] as const
/**
 * The levels without icon and hue, which serve only to build picture paths.
 */
export const vipConfig = VIP_LEVELS.map(({ name, price_sum, discount }) => ({ name, price_sum, discount }))

/**
 * Doesn't check membership; memberLevel does that first.
 */
function levelFor(platform: Platform, user: User, store: Store) {
  const spent = orders(platform)
    .filter(({ uid, sid, bill }) => uid === user.uid && sid === store.id && bill.paid)
    .filter(order => !isCancelled(platform, order))
    .reduce((sum, { bill }) => sum + bill.fee, 0)
  // Levels have to stay sorted by rising price_sum, as the last one reached wins: 620 ringgit
  // spent passes 0 and 500 but not 1500, which gives the second level.
  return VIP_LEVELS.findLast(({ price_sum }) => toRinggit(spent) >= price_sum) ?? VIP_LEVELS[0]
}

/** The level of a member, whose goods cost less */
export const memberLevel = (platform: Platform, user: User, store: Store) =>
  memberships.has(platform, user, store.id) ? levelFor(platform, user, store) : undefined

export function membershipCalls({ get, post }: Api, platform: Platform) {
  get<typeof client.getStoreVipInfoApi>('api/user.store.store/storeVip', ({ input, origin, user }) => {
    const store = findStore(platform, input.number('sid'))
    // Someone who hasn't joined is also shown the level their spending would give; is_vip tells
    // the two cases apart.
    const { icon, hue } = levelFor(platform, user, store)
    return {
      store_info: { logo: origin + store.logo, title: store.title },
      user_vip_info: {
        image: `${origin}/static/backdrops/${hue}.svg`,
        leve_icon: origin + gridIconPath(icon, hue),
      },
      vip_config: vipConfig,
      is_vip: memberLevel(platform, user, store) ? 1 : 0,
    }
  })
  post('api/user.store.store/joinStoreVip', ({ input, user }) => {
    memberships.set(platform, user, findStore(platform, input.number('sid')).id)
  })
}
