/*
 * Loads a store's reviews page by page and takes the overall scores from the same answers. The
 * paged list owns the items and the loading state, and the summary is set beside it on each load.
 * A change of the store's id starts the list again.
 */
import { shallowRef, watch } from 'vue'
import { getStoreCommentListApi, type StoreComment, type StoreScores } from '@/api/store'
import type { Id } from '@/api/wire'
import { usePagedList } from '@/base/usePagedList'

export interface StoreReview {
  id: number
  avatar: string
  nickname: string
  scores: number
  addtime: string
  note: string
  images: string[]
  reply: { reply: string; time: string }
}

/**
 * Goes both to the list and into the request; the two must agree on how long a full page is.
 */
const PAGE_SIZE = 20

/**
 * `scores` becomes the number of entries in the comment's list, so three entries give 3. The name
 * shown is the `mobile` field. A missing note, reply or picture list becomes an empty one.
 */
export const toReview = (comment: StoreComment): StoreReview => ({
  id: comment.id,
  avatar: comment.avatar,
  nickname: comment.mobile,
  scores: comment.scores.length,
  addtime: comment.addtime,
  note: comment.note || '',
  images: comment.thumbs || [],
  reply: { reply: comment.reply || '', time: comment.replytime || '' },
})

/** A store without scores yet counts as a good one. */
const toScores = (stat?: StoreScores) => ({
  storeScore: Number(stat?.score) || 5,
  goodsScore: Number(stat?.goods_quality) || 5,
  packageScore: Number(stat?.delivery_service) || 5,
  deliveryScore: Number(stat?.delivery_service_percent) || 100,
})

/** A store's reviews, newest first, and what they add up to. */
export function useStoreReviews(sid: () => Id) {
  /** Undefined until the server has told them */
  const summary = shallowRef<ReturnType<typeof toScores>>()
  const { items, ...list } = usePagedList({
    pageSize: PAGE_SIZE,
    async load(page) {
      const { stat, comments } = await getStoreCommentListApi({ sid: sid(), page, pSize: PAGE_SIZE })
      // Each page brings the scores along, so the latest answer wins; a failed request never gets
      // here and leaves them as they were.
      summary.value = toScores(stat)
      return comments.map(toReview)
    },
  })
  // Loads at once when the id is already known; an empty id waits until the watcher sees a real
  // one.
  watch(sid, id => id && list.restart(), { immediate: true })

  return { summary, items, list }
}
