/*
 * Draws the platform's pictures as SVG text: goods, store signs and fronts, tiles, banners and
 * whole-page promotions. In a goods picture the subject's name leads to a kind, and the kind
 * settles garnish, stand and size; `hueFor` finds a hue by the same route. The drawing functions
 * join shapes into a string and hand it to `svg`, with illustrations placed by `icon`. Gradients
 * and filters are found by id, so a picture that names `ground`, `shadow` or `soft` must also
 * carry the matching definition in its `defs`. Choices come from hashes, not from chance, so the
 * same arguments give the same picture.
 */
import { hash, icon, pick } from './icons'

/**
 * Splitting on runs of whitespace lets the lists wrap over several lines. Without the trim, the
 * line break that opens a list would put an empty name into the set.
 */
const names = (list: string) => new Set(list.trim().split(/\s+/))
/**
 * Names are compared whole and must be spelled as in the icon set: `fish` does not cover
 * `fish-cake-with-swirl`. Moving a name to another list changes the hues it can get, and with them
 * the paths that `hueFor` helps to build.
 */
const DISHES = names(`
  bacon bento-box birthday-cake bowl-with-spoon bread brown-mushroom burrito candy cheese-wedge chocolate-bar
  cooked-rice cookie cooking crab croissant cupcake curry-rice custard cut-of-meat dango doughnut dumpling egg
  falafel fish fish-cake-with-swirl flatbread fondue french-fries fried-shrimp green-salad hamburger hot-dog
  ice-cream lobster lollipop meat-on-bone moon-cake oden oyster pancakes peanuts pie pizza popcorn pot-of-food
  poultry-leg pretzel rice-ball rice-cracker sandwich shallow-pan-of-food shaved-ice shortcake shrimp
  soft-ice-cream spaghetti squid steaming-bowl stuffed-flatbread sushi taco takeout-box waffle`)
/**
 * Lemon, lime and coconut count as drinks, so they are drawn on a coaster and not on the ground of
 * the plants.
 */
const DRINKS = names(`
  amphora baby-bottle beer-mug beverage-box bubble-tea coconut cup-with-straw droplet glass-of-milk hot-beverage
  lemon lime mate teacup-without-handle teapot tropical-drink tumbler-glass wine-glass`)
const PLANTS = names(`
  avocado banana beans bell-pepper broccoli carrot cherries cucumber ear-of-corn eggplant garlic grapes
  green-apple hot-pepper kiwi-fruit leafy-green lotus mango melon olive onion peach pear pineapple potato
  red-apple roasted-sweet-potato strawberry tangerine tomato watermelon`)

/**
 * The key of four tables: hues, garnishes, stands and sizes. As these are Records over it, a new
 * kind does not compile until it has an entry in all four.
 */
type Kind = 'dish' | 'drink' | 'plant' | 'thing'
/**
 * A name that stands in none of the lists is no error but a `thing`. Were a name in two lists, the
 * earlier test would win.
 */
const kindOf = (name: string): Kind =>
  DISHES.has(name) ? 'dish' : DRINKS.has(name) ? 'drink' : PLANTS.has(name) ? 'plant' : 'thing'

/**
 * Degrees on the colour wheel. Adding or removing an entry changes the remainder that `pick` works
 * with, so goods already drawn may change colour and path. Sums beyond 360 are fine, since hsl
 * goes round: 352 + 8 is the same red as 0.
 */
const HUES: Record<Kind, number[]> = {
  dish: [14, 28, 36, 44, 352],
  drink: [188, 330, 158, 46, 262],
  plant: [96, 72, 130, 48],
  thing: [206, 172, 232, 286],
}
/**
 * A list needs at least two names: `goodsPicture` takes the first pick out before it chooses the
 * second, and `pick` throws when nothing is left.
 */
const GARNISH: Record<Kind, string[]> = {
  dish: ['herb', 'hot-pepper', 'garlic', 'lemon', 'tomato', 'leafy-green', 'ginger-root'],
  drink: ['lemon', 'ice', 'herb', 'strawberry', 'cherries', 'leaf-fluttering-in-wind'],
  plant: ['herb', 'seedling', 'leaf-fluttering-in-wind', 'droplet', 'sunflower'],
  thing: ['sparkles', 'glowing-star', 'dizzy'],
}

/** The ground that suits a picture's subject; `key` tells apart goods with the same illustration. */
export const hueFor = (name: string, key = name) => pick(HUES[kindOf(name)], key)

/**
 * The light falls from the upper left, at 35% and 25% of the area. The id is fixed, so a picture
 * has room for one ground only.
 */
const ground = (hue: number) => `
  <radialGradient id="ground" cx="35%" cy="25%" r="95%">
    <stop offset="0" stop-color="hsl(${hue} 92% 94%)"/>
    <stop offset="1" stop-color="hsl(${hue + 8} 72% 80%)"/>
  </radialGradient>`

/**
 * The filter areas reach well beyond the shape, because a blurred shadow would otherwise be cut
 * off at the edge. They start 30% above it and are 170% high, which leaves 40% below, where the
 * shadow falls. The ids are what callers pass to `icon` as `filter`.
 */
const SHADOW = `
  <filter id="shadow" x="-30%" y="-30%" width="160%" height="170%">
    <feDropShadow dx="0" dy="12" stdDeviation="11" flood-color="#3b2a14" flood-opacity=".24"/>
  </filter>
  <filter id="soft" x="-30%" y="-30%" width="160%" height="170%">
    <feDropShadow dx="0" dy="5" stdDeviation="5" flood-color="#3b2a14" flood-opacity=".16"/>
  </filter>`

/**
 * The size is also the viewBox, so coordinates in the content count in the picture's own units,
 * from 0 to width and height.
 */
export const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`

const TABLES = [
  // A woven mat, a striped cloth, a plain table
  (hue: number) =>
    `<g fill="none" stroke="hsl(${hue} 60% 99%)" stroke-opacity=".55" stroke-width="3">${[
      0, 1, 2, 3, 4, 5, 6, 7, 8,
    ]
      .map(line => `<path d="M${line * 90 - 120} 640L${line * 90 + 120} -40"/>`)
      .join('')}</g>`,
  (hue: number) =>
    `<path d="M-20 430Q300 350 620 455V620H-20Z" fill="hsl(${hue + 6} 70% 73%)" fill-opacity=".55"/>`,
  (hue: number) => `<circle cx="500" cy="90" r="190" fill="hsl(${hue} 90% 98%)" fill-opacity=".5"/>`,
]

/**
 * Centred on x 300, like the subject that is drawn over them. The flat ellipses are the shadows at
 * a subject's foot, so their height belongs together with `SIZES`.
 */
const STANDS: Record<Kind, (hue: number) => string> = {
  // The ring is 5 wide around radius 186 and so begins at 183.5; the inner disc ends at 181, which
  // leaves a thin white line between them. The `shadow` filter comes from the definitions in
  // `goodsPicture`.
  dish: hue => `
    <g filter="url(#shadow)"><circle cx="300" cy="306" r="226" fill="#fffdf9"/></g>
    <circle cx="300" cy="306" r="186" fill="none" stroke="hsl(${hue} 45% 86%)" stroke-width="5"/>
    <circle cx="300" cy="306" r="181" fill="hsl(${hue} 60% 97%)"/>`,
  // A drink is 372 high around y 308 and ends at 494, just where this ellipse begins (518 - 24).
  // The disc is translucent and lets the table show through.
  drink: hue => `
    <circle cx="300" cy="320" r="214" fill="hsl(${hue} 80% 97%)" fill-opacity=".75"/>
    <ellipse cx="300" cy="518" rx="150" ry="24" fill="hsl(${hue} 45% 45%)" fill-opacity=".2"/>`,
  // A plant ends at 308 + 172 = 480, and its shadow begins at 478, so the two touch.
  plant: hue => `
    <path d="M88 330C70 190 190 84 318 92s224 118 204 250-134 190-250 176S104 450 88 330Z" fill="hsl(${hue} 75% 96%)" fill-opacity=".8"/>
    <ellipse cx="300" cy="500" rx="170" ry="22" fill="hsl(${hue} 45% 35%)" fill-opacity=".16"/>`,
  // The shadow ends at 486 + 18 = 504, still inside the tile, whose lower edge is at 512.
  thing: hue => `
    <rect x="92" y="96" width="416" height="416" rx="96" fill="#fff" fill-opacity=".72"/>
    <ellipse cx="300" cy="486" rx="140" ry="18" fill="hsl(${hue} 45% 35%)" fill-opacity=".16"/>`,
}
/**
 * Widths within the 600 square. A dish of 324 leaves some of the plate's inner disc, 362 across,
 * in view.
 */
const SIZES: Record<Kind, number> = { dish: 324, drink: 372, plant: 344, thing: 300 }

/** A goods as it is served: on a plate, a coaster, a shelf. */
export function goodsPicture(name: string, hue: number): string {
  const kind = kindOf(name)
  const key = `${name}${hue}`
  const first = pick(GARNISH[kind], key)
  // Leaving out the first pick keeps the two garnishes different. The added "2" gives the second
  // choice a hash of its own.
  const second = pick(
    GARNISH[kind].filter(garnish => garnish !== first),
    `${key}2`,
  )
  const mirrored = hash(key) % 2 === 0
  // These are the x of the upper and of the lower garnish, not fixed sides. With an even hash the
  // first garnish is at the upper left and the second at the lower right; with an odd one they are
  // at the upper right and lower left. Either way they face each other across the subject.
  const [left, right] = mirrored ? [66, 540] : [540, 66]
  // SVG paints in the order of the text: the stand covers a garnish where they meet, and the
  // subject must come last to lie on top.
  return svg(
    600,
    600,
    `<defs>${ground(hue)}${SHADOW}</defs><rect width="600" height="600" fill="url(#ground)"/>
    ${pick(TABLES, key)(hue)}
    ${icon(first, { x: left, y: 74, size: 136, turn: -24, filter: 'soft' })}
    ${icon(second, { x: right, y: 548, size: 118, turn: 28, filter: 'soft' })}
    ${STANDS[kind](hue)}
    ${icon(name, { x: 300, y: kind === 'dish' ? 298 : 308, size: SIZES[kind], filter: 'shadow' })}`,
  )
}

/** A shop's sign: round corners, one strong colour. */
export const storeLogo = (name: string, hue: number) =>
  svg(
    240,
    240,
    `<defs><linearGradient id="sign" x1="0" y1="0" x2="1" y2="1">
      <stop offset="0" stop-color="hsl(${hue} 88% 66%)"/><stop offset="1" stop-color="hsl(${hue + 14} 78% 50%)"/>
    </linearGradient>${SHADOW}<clipPath id="corners"><rect width="240" height="240" rx="52"/></clipPath></defs>
    <g clip-path="url(#corners)"><rect width="240" height="240" fill="url(#sign)"/>
    <circle cx="205" cy="24" r="92" fill="#fff" fill-opacity=".13"/><circle cx="20" cy="230" r="80" fill="#fff" fill-opacity=".1"/></g>
    <circle cx="120" cy="120" r="86" fill="#fffdf8"/>
    <circle cx="120" cy="120" r="77" fill="none" stroke="hsl(${hue} 70% 62%)" stroke-width="2.5" stroke-dasharray="2 7" stroke-linecap="round"/>
    ${icon(name, { x: 120, y: 118, size: 108, filter: 'soft' })}`,
  )

const FRONT_PLANTS = ['potted-plant', 'palm-tree', 'red-paper-lantern', 'deciduous-tree']

/** The street view of a store: awning, window and what it is known for. */
export function storefront(name: string, hue: number): string {
  // Thirteen stripes of 46.2 make an awning from x 75 to 675.6, which overhangs the house (92 to
  // 658) by about 17 on both sides.
  const stripes = Array.from({ length: 13 }, (_, index) => {
    const x = 75 + index * 46.2
    // Even stripes are coloured, so an odd number of them gives the awning a coloured stripe at
    // both ends.
    const colour = index % 2 ? '#fffaf2' : `hsl(${hue} 78% 58%)`
    // The arc's radius is half the stripe's width, which closes it with a half circle; change 46.2
    // and 23.1 together. The lowest point is 84 + 70 + 23.1 = 177.1, a little over the window's
    // upper edge at 172.
    return `<path d="M${x} 84h46.2v70a23.1 23.1 0 0 1-46.2 0Z" fill="${colour}"/>`
  }).join('')
  const plant = pick(FRONT_PLANTS, `${name}${hue}`)
  // The ground takes a hue 160 degrees away, so that the house stands out from it: a house of 36
  // gets a ground of 196.
  return svg(
    750,
    420,
    `<defs>${ground(hue + 160)}${SHADOW}</defs><rect width="750" height="420" fill="url(#ground)"/>
    <rect y="352" width="750" height="68" fill="hsl(${hue} 22% 78%)"/>
    <rect x="92" y="44" width="566" height="312" rx="10" fill="hsl(${hue} 38% 90%)"/>
    <rect x="128" y="172" width="330" height="156" rx="12" fill="#fff7e2"/>
    <rect x="128" y="172" width="330" height="156" rx="12" fill="none" stroke="hsl(${hue} 34% 50%)" stroke-width="8"/>
    <rect x="500" y="172" width="120" height="184" rx="10" fill="hsl(${hue} 42% 46%)"/>
    <rect x="516" y="190" width="88" height="94" rx="6" fill="#fff2cd"/><circle cx="602" cy="308" r="6" fill="#ffe08a"/>
    <g filter="url(#soft)">${stripes}</g>
    ${icon(name, { x: 240, y: 250, size: 132, filter: 'soft' })}
    ${icon(name, { x: 378, y: 262, size: 92, filter: 'soft' })}
    ${icon(plant, { x: 48, y: 306, size: 116 })}${icon(plant, { x: 702, y: 306, size: 116 })}`,
  )
}

/** A tile for the home's icon grid. */
export const gridIcon = (name: string, hue: number) =>
  svg(
    120,
    120,
    `<defs><linearGradient id="tile" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="hsl(${hue} 95% 94%)"/><stop offset="1" stop-color="hsl(${hue} 88% 85%)"/>
    </linearGradient>${SHADOW}</defs><rect x="4" y="4" width="112" height="112" rx="40" fill="url(#tile)"/>
    ${icon(name, { x: 60, y: 60, size: 74 })}`,
  )

/** A wide picture with its sign in the middle: a square cut shows it too. */
export const cover = (name: string, hue: number) =>
  svg(
    750,
    300,
    `<defs>${ground(hue)}${SHADOW}</defs><rect width="750" height="300" fill="url(#ground)"/>
    <circle cx="375" cy="150" r="128" fill="#fff" fill-opacity=".5"/>${icon(name, { x: 375, y: 150, size: 170, filter: 'soft' })}`,
  )

/**
 * The illustration has no filter, which is why `SHADOW` is left out of the definitions here.
 */
export const avatar = (name: string, hue: number) =>
  svg(
    160,
    160,
    `<defs>${ground(hue)}</defs><rect width="160" height="160" fill="url(#ground)"/>${icon(name, { x: 80, y: 88, size: 116 })}`,
  )

export const brandLogo = () =>
  svg(
    240,
    240,
    `<defs><linearGradient id="brand" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#ffd95a"/>
    <stop offset="1" stop-color="#ffb701"/></linearGradient></defs><rect width="240" height="240" rx="56" fill="url(#brand)"/>
    <path d="M66 74l54 96 54-96" fill="none" stroke="#151515" stroke-width="28" stroke-linecap="round" stroke-linejoin="round"/>
    <circle cx="120" cy="74" r="15" fill="#fff"/>`,
  )

/**
 * The wording and look shared by `banner`, `hero`, `poster` and `leaflet`. Without `call`, a
 * banner has no button, while a poster and a leaflet fall back to a text of their own.
 */
export interface BannerText {
  title: string
  note: string
  hue: number
  /**
   * The order counts: the first is drawn large and over the other two, which are smaller and
   * tilted.
   */
  icons: [string, string, string]
  /** What the banner asks for, on a button. */
  call?: string
}

/**
 * A whole attribute, put into a tag as it stands. The family names contain spaces and need the
 * single quotes inside the double ones. The viewer's machine takes the first family it has.
 */
const FONT = "font-family=\"'PingFang SC','Noto Sans SC','Noto Sans CJK SC','Microsoft YaHei',sans-serif\""

/** A promotion: a headline at the left, its illustrations at the right. */
export function banner({ title, note, hue, icons, call }: BannerText, width = 750, height = 300): string {
  const [main, second, third] = icons
  // Text is placed from the middle and moves up to make room for a button. At height 300 the
  // title's baseline is at 124 with a button and at 146 without; the button itself goes from 192
  // to 240.
  const middle = height / 2
  // Illustrations scale with the height because `hero` asks for 690 by 334 instead of the usual
  // 750 by 300. At 300 the main one is 180 wide.
  const size = height * 0.6
  // The button grows by 24 for each character, a little more than the font size of 23. Four
  // characters give a width of 136, and the text's centre, 64 + 48 = 112, is then the button's
  // centre too (44 + 68).
  return svg(
    width,
    height,
    `<defs><linearGradient id="sky" x1="0" y1="0" x2="1" y2="1">
      <stop offset="0" stop-color="hsl(${hue} 96% 88%)"/><stop offset="1" stop-color="hsl(${hue + 16} 90% 70%)"/>
    </linearGradient>${SHADOW}</defs><rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="${width * 0.76}" cy="${middle}" r="${height * 0.62}" fill="#fff" fill-opacity=".26"/>
    <circle cx="${width * 0.76}" cy="${middle}" r="${height * 0.44}" fill="#fff" fill-opacity=".34"/>
    <circle cx="${width * 0.05}" cy="${height * 1.05}" r="${height * 0.42}" fill="#fff" fill-opacity=".16"/>
    ${icon(second, { x: width * 0.605, y: middle + height * 0.24, size: size * 0.52, turn: -14, filter: 'soft' })}
    ${icon(third, { x: width * 0.925, y: middle - height * 0.2, size: size * 0.56, turn: 14, filter: 'soft' })}
    ${icon(main, { x: width * 0.765, y: middle, size, filter: 'shadow' })}
    <g ${FONT} fill="hsl(${hue} 62% 17%)"><text x="44" y="${middle - (call ? 26 : 4)}" font-size="${Math.round(width / 16)}" font-weight="800">${title}</text>
    <text x="46" y="${middle + (call ? 16 : 44)}" font-size="${Math.round(width / 30)}" fill-opacity=".78">${note}</text></g>
    ${call ? `<g ${FONT}><rect x="44" y="${middle + 42}" width="${40 + call.length * 24}" height="48" rx="24" fill="hsl(${hue} 62% 17%)"/><text x="${64 + call.length * 12}" y="${middle + 74}" text-anchor="middle" font-size="23" font-weight="600" fill="#fff">${call}</text></g>` : ''}`,
  )
}

/** The wash behind the home's banner. */
export const backdrop = (hue: number) =>
  svg(
    750,
    700,
    `<defs><linearGradient id="wash" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="hsl(${hue} 96% 72%)"/>
    <stop offset=".62" stop-color="hsl(${hue + 6} 96% 86%)"/><stop offset="1" stop-color="#fff"/></linearGradient></defs>
    <rect width="750" height="700" fill="url(#wash)"/><circle cx="650" cy="80" r="230" fill="#fff" fill-opacity=".16"/>
    <circle cx="70" cy="360" r="170" fill="#fff" fill-opacity=".14"/>`,
  )

/** A slide of the home's top banner: its upper part stays free for the navigation bar. */
export const hero = (text: BannerText) =>
  svg(
    750,
    560,
    `<defs><clipPath id="card"><rect x="30" y="196" width="690" height="334" rx="32"/></clipPath></defs>
    <g clip-path="url(#card)"><svg x="30" y="196" width="690" height="334" viewBox="0 0 690 334">${banner(text, 690, 334)}</svg></g>`,
  )

/** A whole-page promotion. */
export function poster({ title, note, hue, icons, call = '立即查看' }: BannerText): string {
  const [main, second, third] = icons
  // Unlike a banner's, this button has a fixed width: 280 holds about eight full-width characters
  // at size 32.
  return svg(
    690,
    966,
    `<defs>${ground(hue)}${SHADOW}</defs><rect width="690" height="966" fill="url(#ground)"/>
    <circle cx="345" cy="560" r="290" fill="#fff" fill-opacity=".4"/><circle cx="345" cy="560" r="215" fill="#fff" fill-opacity=".5"/>
    ${icon(second, { x: 140, y: 700, size: 170, turn: -16, filter: 'soft' })}
    ${icon(third, { x: 560, y: 400, size: 170, turn: 16, filter: 'soft' })}
    ${icon(main, { x: 345, y: 560, size: 330, filter: 'shadow' })}
    <g ${FONT} text-anchor="middle" fill="hsl(${hue} 62% 17%)"><text x="345" y="170" font-size="68" font-weight="800">${title}</text>
    <text x="345" y="228" font-size="30" fill-opacity=".78">${note}</text></g>
    <g ${FONT}><rect x="205" y="842" width="280" height="76" rx="38" fill="hsl(${hue} 62% 17%)"/>
    <text x="345" y="891" text-anchor="middle" font-size="32" font-weight="600" fill="#fff">${call}</text></g>`,
  )
}

/** A page in one picture: as long as a phone, with what matters in its upper part. */
export function leaflet({ title, note, hue, icons, call = '立即查看' }: BannerText): string {
  const [main, second, third] = icons
  // What matters ends with the button at 1065 + 84 = 1149. Below that there is only ground and
  // pale circles, so a shorter screen may cut it off without loss.
  return svg(
    750,
    1640,
    `<defs>${ground(hue)}${SHADOW}</defs><rect width="750" height="1640" fill="url(#ground)"/>
    <circle cx="375" cy="680" r="315" fill="#fff" fill-opacity=".4"/><circle cx="375" cy="680" r="235" fill="#fff" fill-opacity=".5"/>
    <circle cx="90" cy="1660" r="420" fill="#fff" fill-opacity=".28"/><circle cx="700" cy="1560" r="300" fill="#fff" fill-opacity=".22"/>
    ${icon(second, { x: 150, y: 850, size: 185, turn: -16, filter: 'soft' })}
    ${icon(third, { x: 612, y: 505, size: 185, turn: 16, filter: 'soft' })}
    ${icon(main, { x: 375, y: 680, size: 360, filter: 'shadow' })}
    <g ${FONT} text-anchor="middle" fill="hsl(${hue} 62% 17%)"><text x="375" y="230" font-size="72" font-weight="800">${title}</text>
    <text x="375" y="295" font-size="32" fill-opacity=".78">${note}</text></g>
    <g ${FONT}><rect x="215" y="1065" width="320" height="84" rx="42" fill="hsl(${hue} 62% 17%)"/>
    <text x="375" y="1119" text-anchor="middle" font-size="34" font-weight="600" fill="#fff">${call}</text></g>`,
  )
}

/** The ground of the home's notice line. */
export const noticeBar = () =>
  svg(
    690,
    70,
    `<defs><linearGradient id="bar"><stop offset="0" stop-color="#fff3cf"/><stop offset="1" stop-color="#fffdf7"/></linearGradient></defs>
    <rect width="690" height="70" rx="35" fill="url(#bar)"/>${icon('megaphone', { x: 38, y: 35, size: 36 })}`,
  )

/**
 * A fixed sample whose own text says that it belongs to a development environment. Its ground is a
 * flat colour and its icon has no filter, so it needs no definitions.
 */
export const licence = () =>
  svg(
    600,
    420,
    `<rect width="600" height="420" fill="#fffdf5"/><rect x="18" y="18" width="564" height="384" fill="none" stroke="#c9a24a" stroke-width="6"/>
    <g ${FONT} text-anchor="middle" fill="#6b5220"><text x="300" y="120" font-size="44" font-weight="700">食品营业执照</text>
    <text x="300" y="180" font-size="22">Kuala Lumpur · Food Premises Licence</text><text x="300" y="320" font-size="20">开发环境示例</text></g>
    ${icon('classical-building', { x: 300, y: 245, size: 84 })}`,
  )
