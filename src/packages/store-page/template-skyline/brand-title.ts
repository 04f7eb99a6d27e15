import type { BrandTitle } from '@/common/store/useStore'
import { COFFEE_BRAND } from '@/config'

const AGENTS = 'Tavolin咖啡代购'
const COFFEE = 'lk'

/** Agents place the coffee brand's orders: its stores carry their name in place of the brand's. */
export function agentTitle(
  { stored, own, brand }: Parameters<BrandTitle>[0],
  { isPicked, coffeeBrand = COFFEE_BRAND }: { isPicked: boolean; coffeeBrand?: string },
) {
  const rename = (title: string) => (coffeeBrand ? title.replace(coffeeBrand, AGENTS) : title)
  if (stored && isPicked) return rename(stored)
  if (brand !== COFFEE) return own
  const renamed = rename(own)
  return renamed.includes(AGENTS) ? renamed : AGENTS + own
}
