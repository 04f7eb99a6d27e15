/*
 * Turns the reviews stored on orders into rows for the app. The user's own list and the store page
 * share reviewsOf and differ in the test they pass in. Rows are built at each request, so removing
 * a review from its order takes it out of both.
 */
import type { StoreComment } from '@/api/store'
import type { Api, GuestCall } from '../api'
import type { Order } from '../orders'
import type { Platform } from '../platform'
import { pictureOf } from './account'

/** What users wrote about their orders, the newest first. */
export function reviewsOf(
  { state, clock }: Platform,
  matches: (order: Order) => boolean,
  { origin }: GuestCall,
): (StoreComment & { sid: number })[] {
  // Works on a reversed copy, so the stored orders keep their sequence. The order's place counts,
  // not the time of the review.
  return state.orders.toReversed().flatMap(order => {
    const { review } = order
    const user = state.users.find(({ uid }) => uid === order.uid)
    if (!review || !user || !matches(order)) return []
    // A quality of 4.6 rounds to five stars.
    return {
      id: order.id,
      sid: order.sid,
      avatar: review.isAnonymous ? '' : pictureOf(user, origin),
      mobile: review.isAnonymous ? '匿名用户' : `${user.nickname.slice(0, 1)}**`,
      scores: '★'.repeat(Math.round(review.quality)),
      addtime: clock.text(review.at).slice(0, 16),
      note: review.note,
      thumbs: review.pictures,
      reply: '',
      replytime: '',
    }
  })
}

export function reviewRoutes({ get, post }: Api, platform: Platform) {
  get('api/user.store.store/myComment', call => ({
    comments: call.input
      .page(
        reviewsOf(platform, order => order.uid === call.user.uid, call),
        20,
      )
      .map(row => {
        const store = platform.state.store(row.sid)
        return {
          ...row,
          storeInfo: { logo: store ? call.origin + store.logo : '', title: store?.title ?? '' },
        }
      }),
  }))
  post('api/user.store.store/delComment', ({ input, user }) => {
    // Another user's order is not found, and the call then does nothing.
    const order = platform.state.orders.find(({ id, uid }) => id === input.number('id') && uid === user.uid)
    if (order) order.review = undefined
  })
}
