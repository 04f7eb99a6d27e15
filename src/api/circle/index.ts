import type { Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type {
  BloggerInfo,
  CircleComment,
  CircleIndex,
  CircleMember,
  CircleMessage,
  CirclePost,
  CircleRegion,
  CircleRegions,
  CircleUnreadCount,
  MessageKind,
} from './records'

export type * from './records'

/** "time" is the newest first; "distince" is the wire's spelling of the nearest. */
export type PostOrder = 'time' | 'hot' | 'distince' | 'my_follow'

export interface PostQuery {
  /** A circle or topic; 0 is all of them. */
  cate_id: Id
  page: number
  limit: number
  search_condition?: PostOrder
  keywords?: string
  /** Whose posts */
  touid?: Id
  /** 1: the user's own */
  self?: Id
}

export const getListData = (params: PostQuery) =>
  request.get<{ list: CirclePost[] }>('api/user.blog.BlogTie/list', params)

export const getMarketDetailApi = (params: { id: Id; ispage: 1 }) =>
  request.get<{ data: CirclePost; memberInfo?: Partial<CircleMember> }>(
    'api/user.blog.BlogTie/detail',
    params,
  )

export interface NewPost {
  content: string
  /** The topic, or else the circle */
  cate_id: Id
  /** As the uploads named them */
  imgs: string[]
  lat?: number
  lng?: number
  /** The place's name */
  address?: string
  video_url: string
  video_cover: string
  /** 1: a video */
  file_type: 0 | 1
  store_id: Id
}

export const postNewBlogApi = (post: NewPost) =>
  outgoing(() => request.post('api/user.blog.BlogTie/publish', post))

export const delBlogApi = (id: Id) => request.post('api/user.blog.BlogTie/tieDelete', { id })

export const postTolikelApi = (data: { id: Id; islike: boolean }) =>
  request.post('api/user.blog.BlogTie/tolike', data)

/** `data` is 1 while users may publish. */
export const getBlogCreatStatusApi = () => request.get<{ data?: number }>('api/user.blog.BlogTie/getOpen', {})

export const getBlogCommentApi = (params: { tid: Id }) =>
  request.get<{ list: CircleComment[] }>('api/user.blog.BlogComment/commentlist', params)

/** `bid` and `hf_id` are both the comment or reply that is answered. */
export const postBlogCommentApi = (data: { tid: Id; comment: string; bid?: Id; hf_id?: Id }) =>
  outgoing(() => request.post<unknown>('api/user.blog.BlogComment/tocomment', data))

export const commentDel = (data: { id: Id }) => request.post('api/user.blog.BlogComment/commentDel', data)

/** Likes a comment or takes the like back. */
export const postCommentlikelApi = (data: { id: Id }) =>
  request.post('api/user.blog.blog_comment/tolikecomment', data)

/** `isfollow` is what shall be afterwards; an author's own page sends it as a number. */
export const postBlogerFollowlApi = (data: { touid: Id; isfollow: boolean | number }) =>
  request.post('api/user.blog.BlogBloger/tofollow', data)

export const getBlogInfoApi = (params: { touid?: Id }) =>
  request.get<{ data: BloggerInfo }>('api/user.blog.BlogBloger/bloger_detail', params)

export const getBlogMsgApi = (params: { page: number; limit: number; type: MessageKind; touid: Id }) =>
  request.get<{ list: CircleMessage[]; total?: number }>('api/user.blog.BlogMessage/Message', params)

export const getNoReadNum = () => request.get<CircleUnreadCount>('api/user.blog.BlogMessage/getNoReadNum')

export const complaint = (data: { tid: Id; content: string; type: string }) =>
  outgoing(() => request.post('api/user.blog.blog_tie_complaint/complaint', data))

/** 1 hides the post, 2 its author. */
export const shieldApi = (data: { tid: Id; shield_type: 1 | 2 }) =>
  request.post('api/user.blog.blog_tie_complaint/shield', data)

/** The circles around a position: the user's unless another is given. */
export const getCircleData = (params?: { lat: number | string; lng: number | string }) =>
  request.get<{ data: CircleIndex }>('api/user.blog.circle/index', params)

/** Some platforms answer the near regions as a plain list. */
export async function handoffAddress(params?: { keyword: string }): Promise<CircleRegions> {
  const answer = await request.get<CircleRegions | CircleRegion[]>(
    'api/user.blog.circle/getNavCircleLists',
    params,
  )
  return Array.isArray(answer) ? { nearby_agents: answer, other_agents: [] } : answer
}
