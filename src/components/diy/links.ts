import { navPage } from '@/utils/route'
import { STORE_TAB } from './blocks'

/** Opens what a block links to; the single-store tab is the page's own matter. */
export function followLink(link: string | undefined, handOff: (link: string) => void) {
  if (!link) return
  if (link.includes(STORE_TAB) && !link.includes('miniProgram')) handOff(link)
  else navPage(link)
}
