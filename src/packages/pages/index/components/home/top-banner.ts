import type { TopBannerConfig } from '@/components/diy/blocks'

export interface TopBanner {
  /** A carousel over one background; otherwise each slide brings its own. */
  plain: boolean
  background: string
  /** px; 0 is the usual height */
  height: number
  /** ms for each slide */
  time: number
  slides: { image: string; background: string; url: string }[]
}

/** The banner on top of the home; none when it is switched off. */
export function toTopBanner(config?: TopBannerConfig): TopBanner | null {
  if (!config || !Number(config.status)) return null
  const plain = !Number(config.style)
  return {
    plain,
    background: config.bgImage ?? '',
    height: Number(config.height) || 0,
    time: plain ? 3500 : (Number(config.time) || 2) * 1000,
    slides: (config.banner ?? []).map(entry => {
      const { image = '', image2 = image, url = '' } = typeof entry === 'string' ? { image: entry } : entry
      return { image, background: image2, url }
    }),
  }
}
