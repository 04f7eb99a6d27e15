/*
 * Holds the state of a community page, and separately the count of unread messages. The index of
 * circles is loaded for a position; the watcher on it then loads posts and headlines, which both
 * need a circle to ask for. Circle, topic and order are plain refs that the posts read when they
 * are loaded, so whoever changes one must restart the posts as well.
 */
import { computed, onScopeDispose, ref, watch } from 'vue'
import {
  type CircleRegion,
  type CircleTopic,
  getCircleData,
  getListData,
  getNoReadNum,
  type PostOrder,
} from '@/api/circle'
import { useLoad, usePageData } from '@/base/usePageData'
import { POSTS_A_PAGE, usePosts } from '@/common/circle/usePosts'
import { appEvents } from '@/common/events'
import { onShow } from '@/platform/page-hooks'
import { isLoggedIn } from '@/utils/auth'
import { getUserInfoFromCache } from '@/utils/user-cache'
import { circlePosition, keepCircleRegion } from './region'

const HEADLINES = 10

/** A region's circles, and the posts of the one that is chosen. */
export function useCommunity() {
  const index = usePageData(
    async () => {
      const { lat, lng } = await circlePosition()
      // Kept with the answer as text, such as '3.1,101.7', so that the watcher can compare the
      // regions of two loads.
      return { ...(await getCircleData({ lat, lng })).data, region: `${lat},${lng}` }
    },
    { log: '[circle]获取圈子失败' },
  )
  // What `on` returns ends the listening, and must run with the scope or a closed page would go on
  // loading.
  onScopeDispose(appEvents.on('located', index.load))
  const chosen = ref(0)
  const topic = ref<number>()
  const order = ref<PostOrder>()
  const circle = computed(() => index.data.value?.category[chosen.value])

  const posts = usePosts(async page => {
    if (!circle.value) return []
    const { list } = await getListData({
      cate_id: topic.value ?? circle.value.id,
      page,
      limit: POSTS_A_PAGE,
      search_condition: order.value ?? 'time',
    })
    return list
  })

  const headlines = useLoad(async () => {
    if (!circle.value) return []
    const { list } = await getListData({
      cate_id: circle.value.id,
      page: 1,
      limit: HEADLINES,
      search_condition: 'hot',
    })
    return list.slice(0, HEADLINES).map(({ details }) => details)
  }, '[circle]获取热门动态失败')

  watch(index.data, (now, before) => {
    // The same region loaded again keeps the chosen circle and topic. The first load has nothing
    // before it and so counts as a new region.
    if (now?.region === before?.region) posts.refresh()
    else {
      // Another region has other circles.
      chosen.value = 0
      topic.value = undefined
      posts.restart()
    }
    headlines.load()
  })

  function chooseCircle(position: number) {
    if (position === chosen.value) return
    chosen.value = position
    // Topics belong to a circle; the old one would otherwise go on deciding cate_id in the new
    // circle.
    topic.value = undefined
    posts.restart()
  }
  /** The chosen topic or order, tapped again, is let go. */
  function chooseTopic({ id }: CircleTopic) {
    topic.value = id === topic.value ? undefined : id
    posts.restart()
  }
  function chooseOrder(value: PostOrder) {
    order.value = value === order.value ? undefined : value
    posts.restart()
  }
  function chooseRegion(region: CircleRegion) {
    keepCircleRegion(region)
    index.load()
  }

  return {
    index,
    circle,
    chosen,
    topic,
    order,
    posts,
    headlines: computed(() => headlines.data.value ?? []),
    chooseCircle,
    chooseTopic,
    chooseOrder,
    chooseRegion,
  }
}

/** What the user has not read yet; 0 for guests. */
export function useUnreadCount() {
  const unread = ref(0)
  onShow(async () => {
    // Checked at every show, so the count of a user who has logged out in the meantime goes back
    // to 0. After a failed request the last count stays.
    if (!isLoggedIn() || !getUserInfoFromCache()?.uid) {
      unread.value = 0
      return
    }
    try {
      unread.value = (await getNoReadNum()).total ?? 0
    } catch (error) {
      console.warn('[circle]获取未读消息数失败', error)
    }
  })
  return unread
}
