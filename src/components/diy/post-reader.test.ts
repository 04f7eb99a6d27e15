/*
 * Reads a small feed of three pages through the post reader and counts the requests, both for the
 * whole feed and for categories picked out of it.
 */
import { expect, it, vi } from 'vitest'
import { createPostReader } from './post-reader'

const feed = [[1, 2, 3], [4], [5, 6]].map(ids => ids.map(id => ({ id, details: `${id}` })))
/**
 * Pages count from 1; past the third the feed answers empty, which ends it.
 */
const server = () => vi.fn(async (page: number) => feed[page - 1] ?? [])

async function readAll(read: ReturnType<typeof createPostReader>) {
  const pages: number[][] = []
  do pages.push((await read()).map(({ id }) => id))
  while (pages.at(-1)?.length)
  return pages
}

// The category is complete after page 3, so its second read asks nothing. Missing posts cost a
// fourth request, since only the empty page ends the search.
it.each([
  ['the whole feed, short pages too', undefined, [[1, 2, 3], [4], [5, 6], []], 4],
  ['an empty category as the whole feed', [], [[1, 2, 3], [4], [5, 6], []], 4],
  ['a category until its last post', [{ id: '2' }, { id: 5 }], [[2, 5], []], 3],
  ['a category whose posts are gone', [{ id: 99 }], [[]], 4],
])('reads %s', async (_, category, pages, calls) => {
  const ask = server()
  expect(await readAll(createPostReader(ask, category))).toEqual(pages)
  expect(ask).toHaveBeenCalledTimes(calls)
})

// Post 2 is found before page 2 fails. The next read asks for page 2 again and returns both posts.
it('goes on where a failure stopped it, with what it had found', async () => {
  const ask = server()
  const read = createPostReader(ask, [{ id: 2 }, { id: 5 }])
  ask.mockResolvedValueOnce(feed[0] ?? []).mockRejectedValueOnce(new Error('offline'))
  await expect(read()).rejects.toThrow('offline')
  expect((await read()).map(({ id }) => id)).toEqual([2, 5])
})
