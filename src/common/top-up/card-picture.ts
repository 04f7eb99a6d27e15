import { staticUrl } from '@/config'

/** Stands for phone top-ups, SIM cards and reload codes alike. */
export const CARD_PICTURE = `${staticUrl}api/images/20250618/images_1750217730.png`
