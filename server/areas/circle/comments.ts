/*
 * Stores comments and their likes and builds the thread below a post. Replies sit in the same list
 * as comments and point to their top comment, so a thread has just two levels however long an
 * exchange gets.
 */
import type { CircleComment, CommentReply } from '@/api/circle'
import type { GuestCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { memberOf } from './people'

interface Comment {
  id: number
  uid: number
  post: number
  text: string
  at: number
  /** The comment of the post under which a reply stands */
  under?: number
  /** Who a reply answers */
  to?: number
}

export const comments = owned((): Comment[] => [])
export const commentLikes = owned((): { uid: number; target: number }[] => [])

/** The comments on a post, the newest first; below each its replies, the oldest first. */
export function thread(platform: Platform, post: number, { user, origin }: GuestCall): CircleComment[] {
  const rows = comments(platform).filter(comment => comment.post === post)
  // Shared by comments and replies. For a guest the user id is undefined and equals no stored one,
  // so islike and is_mine are false.
  const fields = ({ id, uid, text, at }: Comment) => {
    const likes = commentLikes(platform).filter(({ target }) => target === id)
    return {
      id,
      uid,
      details: text,
      adddate: platform.clock.text(at).slice(0, 16),
      like_num: likes.length,
      islike: likes.some(like => like.uid === user?.uid),
      is_mine: uid === user?.uid,
    }
  }
  // Without a person to answer, touid is 0 and the name is empty.
  const reply = (comment: Comment): CommentReply => ({
    ...fields(comment),
    member_name: memberOf(platform, comment.uid, origin).nickname,
    touid: comment.to ?? 0,
    hf_title: comment.to ? memberOf(platform, comment.to, origin).nickname : '',
  })
  // Comments made at the same moment are ordered by id, the higher first. Replies need no sort,
  // because new ones are appended.
  return rows
    .filter(({ under }) => !under)
    .toSorted((a, b) => b.at - a.at || b.id - a.id)
    .map(comment => ({
      ...fields(comment),
      member: memberOf(platform, comment.uid, origin),
      children: rows.filter(({ under }) => under === comment.id).map(reply),
    }))
}
