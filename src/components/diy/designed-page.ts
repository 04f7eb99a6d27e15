import { type InjectionKey, inject, type Ref } from 'vue'
import type { Id } from '@/api/wire'

/** Both draw the same blocks: the home tab, and a page that a link opens by its id. */
export type Screen = 'home' | 'page'

/** What the blocks of one designed page share with each other and with the page around them. */
interface DesignedPage {
  screen: Screen
  /** The branch chosen in the branch finder; empty before a choice */
  chosenBranch: Ref<Id>
  /** The branch whose card the page shows; its services belong to it */
  shownBranch: Ref<Id>
  /** The customer service's number; empty when it isn't reached by phone */
  phone: () => string
  /** The page ends with a list of stores: reaching its bottom loads stores, not posts. */
  hasStoreList: () => boolean
  /** Opens any link string that a block's settings or the server bring. */
  openLink: (link: string | undefined) => void
}

export const designedPageKey: InjectionKey<DesignedPage> = Symbol('designed-page')

export function useDesignedPage(): DesignedPage {
  const page = inject(designedPageKey)
  if (!page) throw new Error('A block stands outside DiyBlocks')
  return page
}
