/*
 * Runs usePosts through the real api functions, with httpRequest answered by a test platform. Each
 * test gets a platform of its own, so posts and follows don't carry over. Feeds are opened by one
 * helper and then compared with what the platform has been told.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getListData, type PostOrder, postNewBlogApi } from '@/api/circle'
import { httpRequest } from '@/platform/http'
import { showModal } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../server/testing'
import { usePosts } from './usePosts'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
// useDeletePost calls usePage, and no page exists here.
vi.mock('@/platform/page-hooks', () => ({ usePage: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const publish = (content: string) =>
  postNewBlogApi({
    ...{ content, cate_id: 13, imgs: ['/uploads/a.jpg'], address: '茨厂街', lat: 3.14, lng: 101.69 },
    ...{ video_url: '', video_cover: '', file_type: 0, store_id: '' },
  }).transmit()

/**
 * usePosts registers clean-up with onScopeDispose, so it needs a scope outside a component. The
 * scope is never stopped, so the feed goes on hearing of deletions.
 */
async function openFeed(cate_id: number, search_condition: PostOrder) {
  const posts = effectScope().run(() =>
    usePosts(async page => (await getListData({ cate_id, page, limit: 20, search_condition })).list),
  )
  if (!posts) throw new Error('no feed')
  await posts.restart()
  return posts
}

it('a new post stands on top of its feeds and leaves all that are open once it is deleted', async () => {
  await publish('茨厂街的豆花')
  // The post was published in circle 13, yet it is expected in feed 1 as well.
  const feeds = [await openFeed(1, 'time'), await openFeed(13, 'hot')]
  const tops = () => feeds.map(({ items }) => items.value[0]?.details)
  expect(tops()).toEqual(['茨厂街的豆花', '茨厂街的豆花'])
  expect(feeds[0]?.items.value[0]).toMatchObject({ address: '茨厂街', cate_name: '甜品时间', status: 1 })

  const remove = () => feeds[0]?.remove(feeds[0].items.value[0]?.id ?? 0)
  // The user declines first: the post must stay in both feeds.
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await remove()
  expect(tops()).toEqual(['茨厂街的豆花', '茨厂街的豆花'])

  vi.mocked(showModal).mockResolvedValueOnce(true)
  await remove()
  // Deleting only emits an event, and the lists reload without being awaited, so the test has to
  // wait for them.
  await vi.waitFor(() => expect(tops()).not.toContain('茨厂街的豆花'))
})

it('others see a post once it has been reviewed', async () => {
  await publish('新开的豆花店')
  // From here on the reader is no longer the author.
  setTokenToCache('')
  const feed = await openFeed(1, 'time')
  expect(feed.items.value[0]?.details).not.toBe('新开的豆花店')
  // Moves the platform's clock, not the real one, far enough for the review to be over.
  platform.clock.advance(60_000)
  await feed.refresh()
  expect(feed.items.value[0]).toMatchObject({ details: '新开的豆花店', isself: false })
})

it('a refused follow leaves the card as it was', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const feed = await openFeed(0, 'time')
  const other = feed.items.value.find(({ isfollow }) => !isfollow)
  if (!other) throw new Error('no stranger')
  const isFollowed = () => feed.items.value.find(({ id }) => id === other.id)?.isfollow
  // The platform refuses this uid, so follow returns before it touches the items. The same card
  // with its own uid then goes through.
  await feed.follow({ ...other, uid: 1 })
  expect(isFollowed()).toBe(false)
  await feed.follow(other)
  expect(isFollowed()).toBe(true)
})
