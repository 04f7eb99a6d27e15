import type { CircleCategory } from '@/api/circle'
import type { Id } from '@/api/wire'
import { navPage, pageUrl } from '@/utils/route'
import { offerPage } from '@/utils/share'

export const openPost = (id: Id) => navPage(pageUrl('/circle-page/detail/index', { id }))
export const openBlogger = (uid: Id) => navPage(pageUrl('/circle-page/blogger/index', { id: uid }))
export const OWN_POSTS = '/circle-page/blogger/index?self=1'
export const openOwnPosts = () => navPage(OWN_POSTS)

/** Writes a new post in a circle. */
export const openPublishing = ({ id, title }: Pick<CircleCategory, 'id' | 'title'>) =>
  navPage(pageUrl('/circle-page/create/index', { id, title: title || '提交动态内容' }))

/** Offers a circle to the user's friends; the link names it and its topic by their positions. */
export const shareCircle = (title: string, type: number, child?: number) =>
  offerPage({ title, path: pageUrl('/pages/index/pages/circle', { type, child: child ?? '' }) })
