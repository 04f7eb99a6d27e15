import { vi } from 'vitest'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'

const isGone = vi.fn(() => false)

/** For tests without a page: the user never goes on. */
export const useOwnPage = () => ({
  isInFront: () => true,
  isGone,
  open: (link: string) => navPage(link),
  relaunch: (url: string) => navPage(url, 'reLaunch'),
  replace: (url: string) => navPage(url, 'redirect'),
  close: vi.fn(),
  ask: showModal,
})
