import { computed, ref, shallowRef } from 'vue'
import { type ApiError, toApiError } from '@/utils/request'

export type LoadStatus = 'loadmore' | 'loading' | 'nomore'

interface PagedListOptions<T> {
  /** Asks for one page, counted from 1. */
  load: (page: number) => Promise<T[] | null | undefined>
  pageSize?: number
}

/**
 * A list that loads page by page: one load at a time, and a page shorter than the page size ends it.
 * `restart` begins anew for another tab, search or filter; whatever an older load still brings is dropped.
 * A failed page keeps what is shown, and `loadMore` tries it again.
 */
export function usePagedList<T>({ load, pageSize = 10 }: PagedListOptions<T>) {
  const items = shallowRef<T[]>([])
  const status = ref<LoadStatus>('loadmore')
  const error = shallowRef<ApiError | null>(null)
  /** True once the first page of the current run has been answered. */
  const loaded = ref(false)
  let nextPage = 1
  let run = 0

  async function loadPage() {
    const current = run
    const page = nextPage
    status.value = 'loading'
    error.value = null
    try {
      const answer = (await load(page)) ?? []
      if (current !== run) return
      items.value = page === 1 ? answer : [...items.value, ...answer]
      nextPage = page + 1
      status.value = answer.length < pageSize ? 'nomore' : 'loadmore'
      loaded.value = true
    } catch (reason) {
      if (current !== run) return
      error.value = toApiError(reason)
      status.value = 'loadmore'
      console.error('[list]加载失败', reason)
    }
  }

  const loadMore = async () => {
    if (status.value === 'loadmore') await loadPage()
  }

  /** With `keep` the old items stay until the new ones arrive: a refresh, not another list. */
  const restart = ({ keep = false } = {}) => {
    run++
    nextPage = 1
    if (!keep) {
      items.value = []
      loaded.value = false
    }
    return loadPage()
  }

  const isEmpty = computed(() => loaded.value && !items.value.length)

  return { items, status, error, loaded, isEmpty, loadMore, restart }
}
