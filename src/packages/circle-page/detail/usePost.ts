/*
 * Loads one post and lets its reader like, follow, delete or shield it. Likes and follows change
 * the loaded copy once the server has agreed, so no second load is needed; deleting and shielding
 * close the page. Except for shield, which needs only the id, the actions do nothing until the
 * post is there.
 */
import { getMarketDetailApi, postTolikelApi, shieldApi } from '@/api/circle'
import type { Id } from '@/api/wire'
import { useFailedExit } from '@/base/useFailedExit'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { useDeletePost, useFollow } from '@/common/circle/usePosts'
import { appEvents } from '@/common/events'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** A post and what its reader does with it as a whole. */
export function usePost(id: Id) {
  const own = useOwnPage()
  const loaded = usePageData(() => getMarketDetailApi({ id, ispage: 1 }), {
    log: '[circle-detail]获取动态失败',
    onlyOnce: true,
  })
  useFailedExit(loaded, ({ msg }) => own.ask({ title: '提示', content: msg }))
  const post = () => loaded.data.value?.data

  function update(fields: Partial<NonNullable<ReturnType<typeof post>>>) {
    const { value } = loaded.data
    // Builds new objects on both levels, so the change is seen even where only a replaced value is
    // noticed.
    if (value) loaded.data.value = { ...value, data: { ...value.data, ...fields } }
  }

  const { run: like } = useGuardedAction(
    async () => {
      const shown = post()
      if (!shown) return
      // Fixed before the request, so that request, message and count agree. A post with 5 likes,
      // not yet liked, becomes liked with 6; the next tap brings it back to 5.
      const islike = !shown.islike
      await postTolikelApi({ id: shown.id, islike })
      showToast({ title: islike ? '点赞成功' : '取消点赞' })
      update({ islike, like_num: shown.like_num + (islike ? 1 : -1) })
    },
    { log: '[circle-detail]点赞失败' },
  )

  const { run: tellFollow } = useFollow()
  async function follow() {
    const shown = post()
    if (shown && (await tellFollow(shown))) update({ isfollow: !shown.isfollow })
  }

  const { run: deletePost } = useDeletePost()
  async function remove() {
    const shown = post()
    if (shown && (await deletePost(shown.id))) own.close()
  }

  const { run: shield } = useGuardedAction(
    async (shield_type: 1 | 2) => {
      try {
        await shieldApi({ tid: id, shield_type })
      } catch (error) {
        // An expired login is left to the guarded action. Other failures are told here in the
        // server's words, and the page stays open.
        if (isLoginExpired(error)) throw error
        console.error('[circle-detail]屏蔽失败', error)
        await own.ask({ title: '提示', content: toApiError(error).msg })
        return
      }
      await own.ask({ title: '提示', content: '屏蔽成功' })
      // Reached only after a shield that worked, since the catch above returns or throws.
      appEvents.emit('delBlog')
      own.close()
    },
    { log: '[circle-detail]屏蔽失败' },
  )

  return { loaded, like, follow, remove, shield }
}
