import type { StorePost } from '@/api/home'
import type { Id } from '@/api/wire'

/** Pages that are looked through at once for the posts of a category */
const PATIENCE = 10

/**
 * Reads a feed on, page after page, until an empty one. The server knows the feed only as a whole:
 * the few posts that an operator put into a category are picked out of it here.
 */
export function createPostReader(
  ask: (page: number) => Promise<StorePost[]>,
  category: readonly { id: Id }[] = [],
) {
  const wanted = new Set(category.map(({ id }) => String(id)))
  const isWhole = !wanted.size
  let page = 0
  let found: StorePost[] = []

  async function next() {
    const posts = await ask(page + 1)
    page++
    return posts
  }

  return async () => {
    if (isWhole) return next()
    for (let asked = 0; wanted.size && asked < PATIENCE; asked++) {
      const posts = await next()
      if (!posts.length) break
      found.push(...posts.filter(({ id }) => wanted.delete(String(id))))
    }
    const answer = found
    found = []
    return answer
  }
}
