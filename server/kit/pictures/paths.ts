import { hueFor } from './art'

// Where the pictures of stores and goods are drawn. `key` tells apart those with the same illustration.
const path = (kind: string) => (icon: string, key: string) =>
  `/static/${kind}/${icon}-${hueFor(icon, key)}.svg`

export const goodsPath = path('goods')
export const logoPath = path('stores')
export const storefrontPath = path('storefronts')
export const gridIconPath = (icon: string, hue: number) => `/static/icons/${icon}-${hue}.svg`
export const coverPath = (icon: string, hue: number) => `/static/covers/${icon}-${hue}.svg`
export const avatarPath = (icon: string, hue: number) => `/static/avatars/${icon}-${hue}.svg`
export const bannerPath = (name: string) => `/static/banners/${name}.svg`
