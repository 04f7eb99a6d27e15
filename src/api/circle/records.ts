/*
 * Describes the records that the circle's requests answer with: posts, comments, authors, messages
 * and regions. There are only types here, so nothing is checked or converted at run time. Posts,
 * comments and messages nest the person in `member`, while an author's own record has the same
 * fields at its top level.
 */
import type { StoreSummary } from '../store'

export interface CircleMember {
  avatar: string
  nickname: string
}

/**
 * Picked from the store's own type, so a field renamed there shows up here as a type error. The
 * position is added as two numbers.
 */
export type PostStore = Pick<
  StoreSummary,
  'id' | 'title' | 'store_diy_page_id' | 'is_haodian' | 'custom_links'
> & {
  /** Latitude */
  location_x: number
  /** Longitude */
  location_y: number
}

export interface CirclePost {
  id: number
  /** The author */
  uid: number
  member: CircleMember
  avatar?: string
  nickname?: string
  /** Seconds since 1970 */
  time: number
  addtime: number
  adddate: string
  /** The circle or topic */
  cate_name: string
  details: string
  imgs?: string[]
  video_url?: string
  video_cover?: string
  address?: string
  lat?: number
  lng?: number
  storeInfo?: PostStore
  store_type?: number
  store_distance?: number | string
  views: number
  like_num: number
  comment_num: number
  ping_num: number
  /** The last viewers' pictures */
  look_avatar: string[]
  isfollow: boolean
  isself: boolean
  islike: boolean
  /** 1: awaits its review */
  status: number
}

export interface CircleTopic {
  id: number
  title: string
}

export interface CircleCategory extends CircleTopic {
  image?: string
  /** Number of posts */
  tie_num: number
  description?: string
  child: CircleTopic[]
}

export interface CircleIndex {
  category: CircleCategory[]
  title: string
  image: string
  bg_image: string
  tie_num: number
  uid_num: number
  description: string
  nav: { title: string; image: string; url: string }[]
}

/**
 * What a comment and a reply have in common. Threads are two levels deep: a comment has
 * `children`, a reply has none and names the person answered instead.
 */
interface CommentFields {
  id: number
  uid: number
  adddate: string
  details: string
  like_num: number
  islike: boolean
  is_mine: boolean
}

/**
 * A reply has its writer's name as plain text and no `member`, so code that shows a picture for
 * comments cannot be reused on it unchanged.
 */
export interface CommentReply extends CommentFields {
  member_name: string
  /** Who is answered */
  touid: number
  hf_title: string
}

export interface CircleComment extends CommentFields {
  member: CircleMember
  children: CommentReply[]
}

export interface BloggerInfo extends CircleMember {
  uid: number
  /** Likes received */
  like_num: number
  /** Followers */
  fensi_num: number
  /** Users followed */
  follow_num: number
  news_num: number
  news_last_avatar: string
  isfollow: boolean
}

/**
 * `tid` is still filled in when the post is gone, so look at `is_delete` before opening it.
 */
export interface CircleMessage {
  id: number
  /** Who did it */
  uid: number
  member: CircleMember
  note: string
  /** Seconds since 1970 */
  addtime: number
  /** The post that it is about */
  tid: number
  /** 1: the post is gone. */
  is_delete: number
}

/** 1 likes, 2 comments, 3 follows, 4 views */
export type MessageKind = 1 | 2 | 3 | 4

/**
 * Any count may be missing, so give it a default before adding or comparing.
 */
export interface CircleUnreadCount {
  total?: number
  like_num?: number
  comment_num?: number
  follow_num?: number
}

export interface CircleRegion {
  title: string
  image?: string
  description: string
  /** Kilometres */
  user_distance: number | string
  lat: number
  lng: number
  /** The region's place name */
  agent_title?: string
}

/**
 * Both lists are required. `handoffAddress` keeps to this when the server sends a plain list: that
 * becomes `nearby_agents`, and `other_agents` is empty.
 */
export interface CircleRegions {
  nearby_agents: CircleRegion[]
  other_agents: CircleRegion[]
}
