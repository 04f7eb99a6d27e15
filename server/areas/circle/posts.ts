/*
 * Stores the posts of the circles with the likes, follows and hidings around them, and builds the
 * rows that clients receive. visiblePosts picks what a user may see, inOrder arranges such rows,
 * and postRecord turns one post into its client form. Likes, comments and the review state are
 * worked out on each call from the stored lists and the clock, so no counter has to be kept in
 * step.
 */
import type { CirclePost } from '@/api/circle'
import type { GuestCall } from '../../kit/api'
import { distanceBetween, type Position } from '../../kit/places'
import { type Platform, part } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { storeById } from '../stores/catalog'
import { storeRow } from '../stores/records'
import { cateName } from './circles'
import { comments } from './comments'
import { memberOf } from './people'

export interface Post extends Partial<Position> {
  id: number
  uid: number
  cate: number
  text: string
  /** Pictures of this server as their paths, others as their addresses */
  pictures: string[]
  video?: { url: string; cover: string }
  place?: string
  store?: number
  /** Milliseconds since 1970 */
  at: number
  views: number
  /** Likes from before the platform kept them one by one */
  oldLikes: number
}

/**
 * One shape serves likes, follows and hidings; the list a mark stands in gives it its meaning and
 * says what kind of id target is.
 */
interface Mark {
  uid: number
  /** A post, a comment or a user */
  target: number
}

export const posts = owned((): Post[] => [])
export const postLikes = owned((): Mark[] => [])
/** `target` is who is followed. */
export const follows = owned((): Mark[] => [])
export const hiddenPosts = owned((): Mark[] => [])
export const hiddenAuthors = owned((): Mark[] => [])
/** The last viewers of each post, newest first */
export const viewers = part(() => new Map<number, number[]>())

/**
 * Without a user the uid is undefined and equals no stored number, so a guest has no marks.
 */
export const hasMark = (marks: Mark[], user: Pick<User, 'uid'> | undefined, target: number) =>
  marks.some(mark => mark.uid === user?.uid && mark.target === target)

/**
 * Setting a mark twice or clearing a missing one changes nothing. countMarks counts rows, so it
 * relies on there being at most one per user and target.
 */
export function setMark(marks: Mark[], { uid }: Pick<User, 'uid'>, target: number, isOn: boolean) {
  const place = marks.findIndex(mark => mark.uid === uid && mark.target === target)
  if (isOn && place === -1) marks.push({ uid, target })
  if (!isOn && place !== -1) marks.splice(place, 1)
}

export const countMarks = (marks: Mark[], target: number) =>
  marks.filter(mark => mark.target === target).length

const REVIEW_TIME = 60_000
/**
 * The clock alone ends the review: a post 59,999 ms old still waits, one 60,000 ms old does not.
 * Nothing is stored, so moving the clock is enough to publish a post.
 */
const awaitsReview = ({ at }: Post, { clock }: Platform) => clock.now() - at < REVIEW_TIME

/** Newest first; a new post shows to its author alone until it has been reviewed. */
export function visiblePosts(platform: Platform, user?: User): Post[] {
  const hidden = hiddenPosts(platform)
  const authors = hiddenAuthors(platform)
  // Being the author only lifts the wait for review. The second filter applies to everyone, so
  // authors no longer see a post of their own that they have hidden.
  return posts(platform)
    .filter(post => post.uid === user?.uid || !awaitsReview(post, platform))
    .filter(({ id, uid }) => !hasMark(hidden, user, id) && !hasMark(authors, user, uid))
    .toSorted((a, b) => b.at - a.at)
}

/**
 * Adds the marks to the earlier total: 5 old likes and 2 marks give 7.
 */
export const likesOf = (platform: Platform, { id, oldLikes }: Post) =>
  oldLikes + countMarks(postLikes(platform), id)
const commentsOn = (platform: Platform, { id }: Post) =>
  comments(platform).filter(({ post }) => post === id).length
/**
 * A like weighs as much as 8 views and a comment as much as 12: 100 views, 5 likes and 2 comments
 * give 100 + 40 + 24 = 164.
 */
const heat = (platform: Platform, post: Post) =>
  post.views + likesOf(platform, post) * 8 + commentsOn(platform, post) * 12

/**
 * Expects rows that are already filtered and sorted newest first, as visiblePosts returns them,
 * because an unknown order and 'my_follow' keep the order they come in.
 */
export function inOrder(
  platform: Platform,
  rows: Post[],
  order: string,
  { user, position }: GuestCall,
): Post[] {
  // What someone has just written stands on top wherever they look.
  const isFresh = (post: Post) => post.uid === user?.uid && awaitsReview(post, platform)
  // Posts without a position are infinitely far and go last. Two of them subtract to NaN, which is
  // falsy, so the date decides between them.
  const distance = ({ lat, lng }: Post) =>
    lat && lng ? distanceBetween({ lat, lng }, position) : Number.POSITIVE_INFINITY
  const sorted =
    order === 'hot'
      ? rows.toSorted((a, b) => heat(platform, b) - heat(platform, a))
      : order === 'distince'
        ? rows.toSorted((a, b) => distance(a) - distance(b) || b.at - a.at)
        : order === 'my_follow'
          ? rows.filter(({ uid }) => hasMark(follows(platform), user, uid))
          : rows
  // Fresh posts are taken from rows, not from sorted, so they also appear under 'my_follow', which
  // would drop authors who do not follow themselves. Filtering them out of sorted keeps them from
  // showing twice.
  return [...rows.filter(isFresh), ...sorted.filter(post => !isFresh(post))]
}

/**
 * Takes the origin first so that the result can be passed straight to map; anything that does not
 * start with a slash is left as it is.
 */
export const atOrigin = (origin: string) => (picture: string) =>
  picture.startsWith('/') ? origin + picture : picture

/**
 * Returns an empty object when the post names no store or the store is not found, so spreading it
 * into the record adds no fields.
 */
function linkedStore(platform: Platform, id: number | undefined, call: GuestCall) {
  const store = id && storeById(platform, id)
  if (!store) return {}
  const { distance, is_haodian, custom_links, store_diy_page_id, store_type } = storeRow(
    store,
    call,
    platform.clock,
  )
  return {
    storeInfo: {
      id: store.id,
      title: store.title,
      location_x: store.lat,
      location_y: store.lng,
      is_haodian,
      custom_links,
      store_diy_page_id,
    },
    store_type: Number(store_type),
    store_distance: distance,
  }
}

/**
 * The member goes out both nested and spread into the record, the comment count under two names
 * and the time in seconds under two. The flags isfollow, isself and islike depend on the caller,
 * so a record must not be reused for another user.
 */
export function postRecord(platform: Platform, post: Post, call: GuestCall): CirclePost {
  const { user, origin } = call
  const address = atOrigin(origin)
  const member = memberOf(platform, post.uid, origin)
  const commentCount = commentsOn(platform, post)
  const seconds = Math.floor(post.at / 1000)
  return {
    id: post.id,
    uid: post.uid,
    member,
    ...member,
    time: seconds,
    addtime: seconds,
    adddate: platform.clock.text(post.at).slice(0, 16),
    cate_name: cateName(post.cate),
    details: post.text,
    imgs: post.pictures.map(address),
    video_url: post.video ? address(post.video.url) : '',
    video_cover: post.video ? address(post.video.cover) : '',
    address: post.place ?? '',
    lat: post.lat,
    lng: post.lng,
    ...linkedStore(platform, post.store, call),
    views: post.views,
    like_num: likesOf(platform, post),
    comment_num: commentCount,
    ping_num: commentCount,
    look_avatar: (viewers(platform).get(post.id) ?? []).map(uid => memberOf(platform, uid, origin).avatar),
    isfollow: hasMark(follows(platform), user, post.uid),
    isself: post.uid === user?.uid,
    islike: hasMark(postLikes(platform), user, post.id),
    status: awaitsReview(post, platform) ? 1 : 2,
  }
}
