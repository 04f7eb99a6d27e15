/*
 * Draws the pictures of seeded posts as SVG: a sky, a sun, two hills and an icon in front.
 * scenePath builds the address and scene the picture; colours and the sun's place come from hashes
 * of the name.
 */
import { svg } from '../../kit/pictures/art'
import { hash, icon } from '../../kit/pictures/icons'

const WIDTH = 900
const HEIGHTS = { wide: 675, tall: 1200 }
type Shape = keyof typeof HEIGHTS

/** A photo of a post: what it is about, outdoors. */
export const scenePath = (name: string, shape: Shape = 'wide') => `/static/scenes/${shape}/${name}.svg`

export function scene(name: string, shape: string): string {
  // Any shape other than 'tall' is drawn wide.
  const height = shape === 'tall' ? HEIGHTS.tall : HEIGHTS.wide
  const hue = 180 + (hash(name) % 200)
  // The curve rises by lift on the left, and T mirrors it into a dip on the right. The farther
  // hill is drawn first and lighter, so the nearer one overlaps it.
  const hill = (top: number, lift: number, light: number) =>
    `<path d="M0 ${top}Q225 ${top - lift} 450 ${top}T900 ${top - 20}V${height}H0Z" fill="hsl(${hue - 70} 42% ${light}%)"/>`
  return svg(
    WIDTH,
    height,
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="hsl(${hue} 70% 80%)"/><stop offset="1" stop-color="hsl(${hue + 50} 88% 94%)"/></linearGradient>
    <rect width="${WIDTH}" height="${height}" fill="url(#sky)"/>
    <circle cx="${160 + (hash(`${name}sun`) % 580)}" cy="${height * 0.24}" r="62" fill="#fff" fill-opacity=".75"/>
    ${hill(height * 0.68, 120, 76)}${hill(height * 0.8, 90, 66)}
    ${icon(name, { x: WIDTH / 2, y: height * 0.58, size: 340 })}`,
  )
}
