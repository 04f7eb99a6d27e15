import { watch } from 'vue'
import type { ApiError } from '@/utils/request'
import { useOwnPage } from './useOwnPage'
import type { PageData } from './usePageData'

/** A page that is nothing without its data closes when it can't be had, once `tell` has said why. */
export function useFailedExit(
  { state, error }: Pick<PageData<unknown>, 'state' | 'error'>,
  tell: (failure: ApiError) => Promise<unknown>,
) {
  const own = useOwnPage()
  watch(state, async now => {
    if (now !== 'failed' || !error.value) return
    await tell(error.value)
    // Another try may have brought it meanwhile.
    if (state.value === 'failed') own.close()
  })
}
