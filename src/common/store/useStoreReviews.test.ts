/*
 * Checks the review list through the mocked HTTP layer: what a failed load leaves behind, how
 * scores are read, and that nothing is asked without a store. Each test starts with a fresh test
 * server behind the mock.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../server/testing'
import { useStoreReviews } from './useStoreReviews'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

let platform: ReturnType<typeof startTestPlatform>
const http = vi.mocked(httpRequest)
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  platform = startTestPlatform()
  // The reset also drops one-time answers that a test has left unused.
  http.mockReset().mockImplementation(platform.answer)
})

it('gives a store whose reviews failed neither points nor an empty list', async () => {
  http.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  const { summary, items, list } = useStoreReviews(() => 3)
  await vi.waitFor(() => expect(list.error.value).not.toBeNull())
  // Neither may look like a result: default scores would praise a store that nobody could ask
  // about, and an empty list would claim it has no reviews.
  expect([summary.value, list.isEmpty.value]).toEqual([undefined, false])
  // Loading more after a failure tries the first page again, hence 20 items and not 40.
  await list.loadMore()
  expect(summary.value?.storeScore).toBeGreaterThan(4)
  expect(items.value).toHaveLength(20)
})

// 0, an empty text, null and a missing field all fall back to 5, or to 100 for the percentage;
// numeric texts become numbers.
it.each([
  ['no scores yet', { score: 0, goods_quality: '', delivery_service: null }, [5, 5, 5, 100]],
  [
    'scores as texts',
    { score: '4.66', goods_quality: '4.2', delivery_service: 3, delivery_service_percent: '97' },
    [4.66, 4.2, 3, 97],
  ],
])('reads %s', async (_, stat, scores) => {
  http.mockResolvedValue({ status: 200, body: { code: 1, msg: '', data: { stat, comments: [] } } })
  const { summary, list } = useStoreReviews(() => 3)
  await vi.waitFor(() => expect(list.isEmpty.value).toBe(true))
  // Compares by position, so the order of the fields in `toScores` matters here.
  expect(Object.values(summary.value ?? {})).toEqual(scores)
})

it('waits for the store', () => {
  const sid = ref('')
  useStoreReviews(() => sid.value)
  expect(http).not.toHaveBeenCalled()
})
