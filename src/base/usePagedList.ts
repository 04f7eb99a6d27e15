import { computed, ref, shallowRef } from 'vue'
import type { Id } from '@/api/wire'
import { type ApiError, toApiError } from '@/utils/request'
import { useRetry } from './useRetry'

export type LoadStatus = 'loadmore' | 'loading' | 'nomore'

interface PagedListOptions<T> {
  /** Asks for one page, counted from 1. */
  load: (page: number, pageSize: number) => Promise<T[] | null | undefined>
  pageSize?: number
  /** What two rows can't share: new rows on the server push old ones to the next page, a second time. */
  key?: (item: T) => Id | undefined
}

/**
 * A list that loads page by page: one load at a time, and a page shorter than the page size ends it. So
 * does one that repeats the page before: a server that doesn't know pages sends the same rows for each.
 * `restart` begins anew for another tab, search or filter, `refresh` brings what is shown up to date;
 * whatever an older load still brings is dropped. A failed load keeps what is shown, and `loadMore`
 * tries it again. `PagedList` draws it.
 */
export function usePagedList<T>({ load, pageSize = 10, key }: PagedListOptions<T>) {
  const items = shallowRef<T[]>([])
  const status = ref<LoadStatus>('loadmore')
  const error = shallowRef<ApiError | null>(null)
  /** True once the first page of the current run has been answered. */
  const loaded = ref(false)
  let pages = 0
  let lastPage = ''
  let run = 0
  let retry: (() => Promise<void>) | null = null
  const { retryLater, stop } = useRetry()

  function withoutRepeats(rows: T[]) {
    if (!key) return rows
    const known = new Set<Id>()
    return rows.filter(row => {
      const id = key(row)
      // Rows that come without their key can't be told apart: all of them stay.
      return id === undefined || id === '' || (!known.has(id) && known.add(id))
    })
  }

  /** `told`: the failure that this load repeats by itself, until there is an answer */
  async function fetchPages(first: number, last: number, told: ApiError | null = null) {
    const current = ++run
    stop()
    status.value = 'loading'
    error.value = told
    retry = null
    try {
      const asked = Array.from({ length: last - first + 1 }, (_, index) => load(first + index, pageSize))
      const answers = (await Promise.all(asked)).map(rows => rows ?? [])
      if (current !== run) return
      const texts = [first === 1 ? '' : lastPage, ...answers.map(rows => JSON.stringify(rows))]
      const isRepeat = (place: number) => texts[place + 1] === texts[place]
      const end = answers.findIndex((rows, place) => rows.length < pageSize || isRepeat(place))
      const fresh = end === -1 ? answers : answers.slice(0, isRepeat(end) ? end : end + 1)
      items.value = withoutRepeats(first === 1 ? fresh.flat() : [...items.value, ...fresh.flat()])
      pages = first - 1 + fresh.length
      lastPage = texts[fresh.length] ?? ''
      status.value = end === -1 ? 'loadmore' : 'nomore'
      loaded.value = true
      error.value = null
    } catch (reason) {
      if (current !== run) return
      console.error('[list]加载失败', reason)
      error.value = told ?? toApiError(reason)
      status.value = 'loadmore'
      retry = () => fetchPages(first, last)
      if (loaded.value) retryLater(toApiError(reason), () => fetchPages(first, last, error.value))
    }
  }

  const loadMore = async () => {
    if (status.value === 'loadmore') await (retry?.() ?? fetchPages(pages + 1, pages + 1))
  }

  const restart = () => {
    pages = 0
    items.value = []
    loaded.value = false
    return fetchPages(1, 1)
  }

  /** All pages that are shown, so that the user stays where they are. */
  const refresh = () => fetchPages(1, Math.max(1, pages))

  const isEmpty = computed(() => loaded.value && !items.value.length)

  return { items, key, status, error, loaded, isEmpty, loadMore, restart, refresh }
}

export type PagedListState = Omit<ReturnType<typeof usePagedList>, 'items' | 'key'>
