/*
 * Checks how a draft becomes a post, and which message holds it back. The helper draft() gives a
 * text that could be sent as it is, so each case names only what differs from that.
 */
import { expect, it } from 'vitest'
import type { PickedFile, PickedVideo } from '@/components/image-upload-drag/picked-files'
import { type Draft, obstacleOf, toPost } from './draft'

const picture = (name: string, status: PickedFile['status'] = 'done') => ({
  url: `http://host/${name}`,
  uri: `/${name}`,
  status,
})
const film = (status: PickedFile['status'] = 'done'): PickedVideo => ({
  ...picture('a.mp4', status),
  cover: 'http://host/a.jpg',
})
const draft = (fields: Partial<Draft> = {}): Draft => ({ text: '早安', pictures: [], video: null, ...fields })

it('sends what the form shows', () => {
  const place = { address: '1 Jalan Alor', lat: 3.1, lng: 101.7 }
  expect(
    toPost(
      draft({ pictures: [picture('a'), picture('b')], place, store: { id: 8, title: '老钟' }, topic: 12 }),
      '1',
    ),
  ).toMatchObject({
    cate_id: 12,
    imgs: ['/a', '/b'],
    lat: 3.1,
    lng: 101.7,
    address: '1 Jalan Alor',
    file_type: 0,
    store_id: 8,
  })

  // With a film there are no pictures, and without a topic the post goes to the circle itself. The
  // address must be absent, not just empty.
  const filmed = toPost(draft({ video: film() }), '1')
  expect(filmed).toMatchObject({ cate_id: '1', imgs: [], file_type: 1, video_url: 'http://host/a.mp4' })
  expect(filmed).not.toHaveProperty('address')
})

// An empty message means that nothing is in the way. The third row lacks text too, but the running
// upload is named first.
it.each<[Partial<Draft>, string]>([
  [{}, ''],
  [{ text: ' \n' }, '请输入内容'],
  [{ text: '', pictures: [picture('a', 'uploading')] }, '请等待图片上传完毕'],
  [{ pictures: [picture('a'), picture('b', 'failed')] }, '有图片上传失败，请重试或删除'],
  [{ video: film('uploading') }, '请等待视频上传完毕'],
  [{ video: film('failed') }, '视频上传失败，请重试或删除'],
])('%o waits for: %s', (fields, obstacle) => {
  expect(obstacleOf(draft(fields))).toBe(obstacle)
})
