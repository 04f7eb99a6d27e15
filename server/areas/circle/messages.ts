/*
 * Keeps the notices that tell a user who liked, commented, followed or viewed. notify appends
 * unread rows, unreadCount tallies them by kind, and readMessages lists one kind and marks it
 * read, so the count of that kind falls to zero once its list has been asked for. All three work
 * on the same list, which is reached through the platform.
 */
import type { CircleMessage, CircleUnreadCount, MessageKind } from '@/api/circle'
import type { UserCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { memberOf } from './people'
import { posts } from './posts'

interface Message {
  id: number
  /** Who is told */
  uid: number
  /** Who did it */
  by: number
  kind: MessageKind
  note: string
  post: number
  at: number
  isRead: boolean
}

export const LIKE = 1
export const COMMENT = 2
export const FOLLOW = 3
export const VIEW = 4

export const messages = owned((): Message[] => [])

/** Nobody hears of what they did themselves. */
export function notify(platform: Platform, message: Pick<Message, 'uid' | 'by' | 'kind' | 'note' | 'post'>) {
  if (message.uid === message.by) return
  messages(platform).push({
    ...message,
    id: platform.nextId(),
    at: platform.clock.now(),
    isRead: false,
  })
}

export function unreadCount(platform: Platform, uid: number): CircleUnreadCount {
  const count = (kind: MessageKind) =>
    messages(platform).filter(message => message.uid === uid && message.kind === kind && !message.isRead)
      .length
  // Views are left out here and in the total, although they are stored as unread too.
  const [like_num, comment_num, follow_num] = [count(LIKE), count(COMMENT), count(FOLLOW)]
  return { total: like_num + comment_num + follow_num, like_num, comment_num, follow_num }
}

/** One page of a kind; whoever looks has read the kind. */
export function readMessages(platform: Platform, { user, input, origin }: UserCall) {
  const kind = input.number('type', COMMENT)
  // Filtering and sorting make new arrays but keep the stored row objects, so the change to isRead
  // below reaches the store. Rows of the same millisecond are ordered by the higher id.
  const rows = messages(platform)
    .filter(message => message.uid === user.uid && message.kind === kind)
    .toSorted((a, b) => b.at - a.at || b.id - a.id)
  // Runs before paging, so rows on later pages become read as well.
  for (const row of rows) row.isRead = true
  // A follow has no post behind it, so it is never reported as deleted.
  const list = input.page(rows).map(
    ({ id, by, note, at, post }): CircleMessage => ({
      id,
      uid: by,
      member: memberOf(platform, by, origin),
      note,
      addtime: Math.floor(at / 1000),
      tid: post,
      is_delete: kind !== FOLLOW && !posts(platform).some(other => other.id === post) ? 1 : 0,
    }),
  )
  return { list, total: rows.length }
}
