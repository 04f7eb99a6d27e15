import { computed, onScopeDispose } from 'vue'
import { type CircleCategory, getCircleData, getListData, type PostQuery } from '@/api/circle'
import type { Id } from '@/api/wire'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useLoad } from '@/base/usePageData'
import { appEvents } from '@/common/events'
import { getStorageSync, removeStorageSync } from '@/platform/storage'
import { POSTS_A_PAGE, usePosts } from './usePosts'

/** Somebody has published a post or moved to another region. */
const CHANGED = 'updataCircle'

/** As the last answer said: the next page asks for its posts beside the circles, not after them. */
let known: readonly CircleCategory[] = []

/** The circles around the user, and posts of what the page chooses among them; no id is no posts. */
export function useCircleFeed(
  choose: (circles: readonly CircleCategory[]) => Pick<PostQuery, 'search_condition'> & { id?: Id },
) {
  const index = useLoad(async () => (await getCircleData()).data, '[circle]获取圈子失败')
  const circles = computed(() => index.data.value?.category ?? [])
  const latest = () => index.data.value?.category ?? known
  // Each circle says how many posts it has.
  onScopeDispose(appEvents.on('delBlog', index.load))

  const posts = usePosts(async page => {
    const { id, search_condition } = choose(latest())
    if (!id) return []
    return (await getListData({ cate_id: id, page, limit: POSTS_A_PAGE, search_condition })).list
  })

  async function load() {
    removeStorageSync(CHANGED)
    const asked = choose(latest()).id
    const early = asked && posts.restart()
    await index.load()
    if (!index.data.value) return
    known = circles.value
    await (early && choose(known).id === asked ? early : posts.restart())
  }
  useLoadOnShow(load, {
    isSettled: () => posts.items.value.length > 0 && !getStorageSync(CHANGED),
  })

  return { index: { ...index, load }, circles, posts }
}
