const COLOR =
  /^(?:#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})|(?:rgb|hsl)a?\([\d.,%\s/]+(?:deg)?[\d.,%\s/]*\)|[a-z]{3,20})$/i

/** A plain colour, safe to stand in style text: no function but rgb and hsl, no second declaration. */
export const isColor = (text: string) => COLOR.test(text.trim())

type Rgb = [red: number, green: number, blue: number]

/** As it looks on white. Nothing for what is written in another way than `#` and `rgb()`. */
function rgbOf(text: string): Rgb | undefined {
  const digits = /^#([\da-f]+)$/i.exec(text.trim())?.[1]
  const pairs = digits && digits.length < 6 ? digits.replace(/./g, '$&$&') : digits
  const [red, green, blue, alpha = 1] = pairs
    ? (pairs.match(/../g) ?? []).map((pair, place) => Number.parseInt(pair, 16) / (place < 3 ? 1 : 255))
    : (/^rgba?\(([\d.,\s]+)\)$/i.exec(text.trim())?.[1] ?? '').split(/[\s,]+/).map(Number)
  if (red === undefined || green === undefined || blue === undefined) return undefined
  return mix([red, green, blue], alpha, 255)
}
/** The colour on white (255) or black (0) */
const mix = ([red, green, blue]: Rgb, share: number, ground: number): Rgb => [
  red * share + ground * (1 - share),
  green * share + ground * (1 - share),
  blue * share + ground * (1 - share),
]
const toHex = (color: Rgb) => `#${color.map(part => Math.round(part).toString(16).padStart(2, '0')).join('')}`

const linear = (part: number) => (part <= 10 ? part / 3294.6 : ((part / 255 + 0.055) / 1.055) ** 2.4)
const lightness = ([red, green, blue]: Rgb) =>
  0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue)

/** How far two colours stand apart, from 1 to 21. Small text needs 4.5, large text and signs 3. */
export function contrast(one: string, other: string) {
  const colors = [rgbOf(one), rgbOf(other)]
  const [dark = 0, light = 0] = colors.map(color => (color ? lightness(color) : 0)).sort((a, b) => a - b)
  return (light + 0.05) / (dark + 0.05)
}

/** The text on a colour: the wished one where it can be read, otherwise dark or white. */
export function textOn(color: string, wished = '#080808') {
  if (!rgbOf(color) || (rgbOf(wished) && contrast(color, wished) >= 3)) return wished
  return contrast(color, '#080808') > contrast(color, '#ffffff') ? '#080808' : '#ffffff'
}

/** The colour itself where it stands out enough from a light ground, otherwise a darker shade of it. */
export function shadeOn(ground: string, color: string, least = 4.5) {
  const own = rgbOf(color)
  if (!own) return color
  for (let share = 1; share > 0; share -= 0.02) {
    const shade = share === 1 ? color : toHex(mix(own, share, 0))
    if (contrast(shade, ground) >= least) return shade
  }
  return '#000000'
}

/** A trace of the colour, to lie behind dark text. */
export function tintOf(color: string) {
  const own = rgbOf(color)
  return own ? toHex(mix(own, 0.07, 255)) : color
}
