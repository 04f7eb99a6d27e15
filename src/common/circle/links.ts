import type { CircleCategory } from '@/api/circle'
import type { Id } from '@/api/wire'
import { navPage, pageUrl } from '@/utils/route'

export const openPost = (id: Id) => navPage(pageUrl('/circle-page/detail/index', { id }))
export const openBlogger = (uid: Id) => navPage(pageUrl('/circle-page/blogger/index', { id: uid }))
export const openOwnPosts = () => navPage(pageUrl('/circle-page/blogger/index', { self: 1 }))

/** Writes a new post in a circle. */
export const openPublishing = ({ id, title }: Pick<CircleCategory, 'id' | 'title'>) =>
  navPage(pageUrl('/circle-page/create/index', { id, title: title || '提交动态内容' }))
