import { onLoad, usePage } from '@/platform/page-hooks'
import { closePage, type PageQuery, replacePage } from '@/platform/pages'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

/** Where the pages of an older layout are now: links, shared cards and printed codes still name them. */
const newPlaces: Record<string, (query: PageQuery) => string> = {
  'pages/home/category': ({ cid }) => pageUrl('/store-page/store-list/index', { cid: cid || undefined }),
  'pages/home/circle': () => '/circle-page/home/index',
  'activity/pages/awardget': ({ id }) => pageUrl('/plugin-page/sharepacket/index', { id: id || undefined }),
  'plugin/pages/paotui/diy': ({ id }) => pageUrl('/plugin-page/errander/index', { pageId: id || undefined }),
}

export const newPlaceOf = (path: string, query: PageQuery) => newPlaces[path]?.(query)

/** The old page makes room for the new one at once: the way back skips it. */
export function useMovedPage() {
  const page = usePage()
  onLoad(async query => {
    try {
      await replacePage(page, newPlaceOf(page.path, query) ?? '')
    } catch (error) {
      console.error('[moved-page]跳转页面失败', page.path, error)
      showToast({ title: '敬请期待' })
      closePage(page)
    }
  })
}
