import { navPage } from '@/utils/route'
import { STORE_TAB } from './blocks'

/** Web pages and mini programs may have a page of that name too. */
export const leadsToStoreTab = (link = '') => link.split('?')[0] === STORE_TAB

/** Opens what a block links to; the single-store tab is the page's own matter. */
export function followLink(link: string | undefined, handOff: (link: string) => void) {
  if (!link) return
  if (leadsToStoreTab(link)) handOff(link)
  else navPage(link)
}
