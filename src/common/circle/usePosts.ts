import { onScopeDispose } from 'vue'
import { type CirclePost, delBlogApi, postBlogerFollowlApi } from '@/api/circle'
import { useGuardedAction } from '@/base/useGuardedAction'
import { usePagedList } from '@/base/usePagedList'
import { appEvents } from '@/common/events'
import { usePage } from '@/platform/page-hooks'
import { showModal, showToast } from '@/utils/toast'

export const POSTS_A_PAGE = 20

/** Follows or leaves an author; true when it is done. */
export function useFollow(toWire: (follows: boolean) => boolean | number = Boolean) {
  return useGuardedAction(
    async ({ uid, isfollow }: Pick<CirclePost, 'uid' | 'isfollow'>) => {
      await postBlogerFollowlApi({ touid: uid, isfollow: toWire(!isfollow) })
      showToast({ title: isfollow ? '取消关注' : '关注成功' })
      return true
    },
    { log: '[circle]关注失败' },
  )
}

/** Deletes one of the user's own posts once they have confirmed it; true when it is gone. */
export function useDeletePost() {
  const page = usePage()
  return useGuardedAction(
    async (id: number) => {
      if (!(await showModal({ title: '提示', content: '确定删除吗？', showCancel: true }, page))) return false
      await delBlogApi(id)
      showToast({ title: '删除成功' })
      appEvents.emit('delBlog')
      return true
    },
    { log: '[circle]删除动态失败', reload: () => appEvents.emit('delBlog') },
  )
}

/**
 * Posts on a page, one load after another; `restart` them when the page knows which. Each list on its own
 * hears of posts that are deleted or hidden anywhere. `PostList` draws them.
 */
export function usePosts(load: (page: number) => Promise<CirclePost[] | undefined>) {
  const { items, ...list } = usePagedList<CirclePost>({
    // Only an empty page ends the posts.
    pageSize: 1,
    load,
    key: ({ id }) => id,
  })
  onScopeDispose(
    appEvents.on('delBlog', () => {
      if (list.loaded.value) list.refresh()
    }),
  )

  const { run: tellFollow } = useFollow()
  const { run: remove } = useDeletePost()
  async function follow(post: CirclePost) {
    if (!(await tellFollow(post))) return
    items.value = items.value.map(other =>
      other.id === post.id ? { ...other, isfollow: !post.isfollow } : other,
    )
  }

  return { items, list, restart: list.restart, refresh: list.refresh, follow, remove }
}

export type Posts = ReturnType<typeof usePosts>
