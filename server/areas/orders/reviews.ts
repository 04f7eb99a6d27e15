/*
 * Answers the calls that list a store's comments, list a user's own and delete one. A written
 * comment lives only in its order's review field, so both lists are collected from the orders on
 * request and deleting means clearing that field. A store's list puts written comments first and
 * fills up with generated ones, which depend on the store's title, its sales and the clock.
 */
import type { StoreComment, StoreScores } from '@/api/store'
import type { Api, GuestCall } from '../../kit/api'
import { hash } from '../../kit/pictures/icons'
import { avatarPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { users } from '../../kit/users'
import { pictureOf } from '../accounts/calls'
import { findStore, storeById } from '../stores/catalog'
import { review } from '../stores/data/reviewers'
import { type Order, orders } from './orders'

const DAY = 86_400_000

/** What users wrote about their orders, the newest first. */
function reviewsOf(
  platform: Platform,
  matches: (order: Order) => boolean,
  { origin }: GuestCall,
): (StoreComment & { sid: number })[] {
  // Newest means last in the orders array, not the latest review time. The reversed copy leaves
  // the shared array untouched.
  return orders(platform)
    .toReversed()
    .flatMap(order => {
      const { review } = order
      const user = users(platform).find(({ uid }) => uid === order.uid)
      // An empty array makes flatMap drop the order, so those without a review or a known user
      // vanish from the list.
      if (!review || !user || !matches(order)) return []
      return {
        id: order.id,
        sid: order.sid,
        avatar: review.isAnonymous ? '' : pictureOf(user, origin),
        mobile: review.isAnonymous ? '匿名用户' : `${user.nickname.slice(0, 1)}**`,
        scores: '★'.repeat(Math.round(review.quality)),
        addtime: platform.clock.text(review.at).slice(0, 16),
        note: review.note,
        thumbs: review.pictures,
        reply: '',
        replytime: '',
      }
    })
}

export function reviewCalls({ open, get, post }: Api, platform: Platform) {
  open.get('api/user.store.store/comment', (call): { stat: StoreScores; comments: StoreComment[] } => {
    const { input, origin } = call
    const store = findStore(platform, input.number('sid'))
    // Lies between 0 and 999 and depends on the title alone, so renaming a store changes its
    // generated comments. A salt of 345 gives 345 % 8 = 1 and a delivery percentage of 93; the
    // range is 92 to 99.
    const salt = hash(store.title) % 1000
    // The count follows the sales: 130 sold gives 12 + 30 = 42 comments.
    const numbers = Array.from({ length: 12 + (store.sold % 50) }, (_, index) => index)
    const written = reviewsOf(platform, ({ sid }) => sid === store.id, call)
    return {
      stat: {
        score: store.score,
        goods_quality: store.score,
        delivery_service: Math.min(5, store.score + 0.1).toFixed(1),
        delivery_service_percent: 92 + (salt % 8),
      },
      comments: input.page([...written, ...numbers], 20).map(index => {
        // Written comments and bare numbers are paged together, so comments are generated only for
        // the numbers on the requested page.
        if (typeof index !== 'number') return index
        const { name, face, text, stars, reply, withPictures } = review(index, salt)
        // Index 0 lies 0.3 days back and index 10 lies 16.3, so later indexes are older. The reply
        // comes three hours after, which is still in the past even for index 0.
        const at = platform.clock.now() - (index * 1.6 + 0.3) * DAY
        // With no goods the remainder is NaN and the lookup gives undefined, which leaves thumbs
        // empty.
        const goods = store.goods[index % store.goods.length]
        return {
          id: store.id * 1000 + index,
          avatar: origin + avatarPath(face, 20 + ((index * 47) % 300)),
          mobile: name,
          scores: '★'.repeat(stars),
          addtime: platform.clock.text(at).slice(0, 16),
          note: text,
          thumbs: withPictures && goods ? [origin + goods.picture] : [],
          reply,
          replytime: reply ? platform.clock.text(at + DAY / 8).slice(0, 16) : '',
        }
      }),
    }
  })

  get('api/user.store.store/myComment', call => ({
    comments: call.input
      .page(
        reviewsOf(platform, order => order.uid === call.user.uid, call),
        20,
      )
      .map(row => {
        const store = storeById(platform, row.sid)
        return {
          ...row,
          storeInfo: { logo: store ? call.origin + store.logo : '', title: store?.title ?? '' },
        }
      }),
  }))
  post('api/user.store.store/delComment', ({ input, user }) => {
    // Matching the uid too keeps users to their own orders; an unknown id changes nothing.
    const order = orders(platform).find(({ id, uid }) => id === input.number('id') && uid === user.uid)
    if (order) order.review = undefined
  })
}
