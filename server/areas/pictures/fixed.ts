import { backdrop, banner, cover, gridIcon, leaflet, poster, svg } from '../../kit/pictures/art'
import { BANNERS, SWINDLES, WELCOME } from './named'

// Pages name some pictures by the address they have always had. Each number below is such an address.

/** Lines on a 24 by 24 ground */
const GLYPHS: Record<string, [paths: string, addresses: string]> = {
  arrow: [
    'M9 5l7 7-7 7',
    '1753926743 1747464779 175582793829083 1746512926 175636839556183 175636840688763 175558924348119 175498584066931 175522804782468',
  ],
  close: ['M6 6l12 12M18 6L6 18', '1746517832 1751249670 1751249693'],
  tick: ['M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M8 12.5l3 3 5.5-6', '1747289637 175611162592513 1751249689'],
  ring: ['M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0', '1747289603 175611162265420'],
  copy: ['M9 9h11v11H9zM5 15H4V4h11v1', '1747378625 1747464239'],
  play: ['M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M10 8.5v7l6-3.5z', '175429650526671'],
  pin: [
    'M12 21s7-6.2 7-11.5a7 7 0 0 0-14 0C5 14.8 12 21 12 21zM9.5 9.500a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0',
    '175453599632707 1750663439',
  ],
  comment: ['M4 5h16v11h-9l-4 4v-4H4z', '1753932930 1753865078'],
  heart: ['M12 20S4 14.5 4 9a4.2 4.2 0 0 1 8-2 4.2 4.2 0 0 1 8 2c0 5.5-8 11-8 11z', '1753932949 1753947996'],
  eye: [
    'M2 12s4-6.5 10-6.500S22 12 22 12s-4 6.5-10 6.500S2 12 2 12zM9 12a3 3 0 1 0 6 0a3 3 0 1 0-6 0',
    '1753933804 1753948527',
  ],
  search: ['M4 11a7 7 0 1 0 14 0a7 7 0 1 0-14 0M16 16l5 5', '1753867452'],
  more: ['M5 12h.01M12 12h.01M19 12h.01', '1753947494'],
  shop: ['M4 10v10h16V10M3 10l2-6h14l2 6zM10 20v-6h4v6', '1753758561 1753754616 1753755030 1750324082'],
  person: ['M8 8a4 4 0 1 0 8 0a4 4 0 1 0-8 0M4 21c1-5 15-5 16 0', '1753864459 1753948531'],
  flag: ['M5 21V4h13l-3 4 3 4H5', '1753948534'],
  picture: ['M3 5h18v14H3zM3 16l5-5 5 5 3-3 5 4', '1751249660'],
  camera: ['M3 7h5l2-3h4l2 3h5v13H3zM8.5 13a3.5 3.5 0 1 0 7 0a3.5 3.5 0 1 0-7 0', '1751249667'],
  bolt: ['M13 2L5 14h6l-1 8 9-13h-7z', '1751249696'],
  frame: ['M3 8V3h5M16 3h5v5M21 16v5h-5M8 21H3v-5', '1751249705'],
  line: ['M2 12h20', '1751249701'],
  plus: ['M12 5v14M5 12h14', '175619039674476'],
  pen: ['M4 20l1-5L16 4l4 4L9 19z', '175619040299822'],
  service: ['M4 14v-2a8 8 0 0 1 16 0v2M4 13h3v6H4zM17 13h3v6h-3zM20 19c0 2-3 3-6 3', '1750845950'],
  card: ['M3 6h18v12H3zM3 10h18M6 15h4', '175522422951255'],
  note: ['M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 11v6M12 7.500h.01', '1750677469 175505689887524'],
  step: [
    'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0M12 7v5l3 2',
    '1753083119 1753083121 1753083125 1753083128 1753083131 1753083134',
  ],
}
const BACKDROPS = '1753868238 1753950977'
const MERCHANT_POSTER = '1750324358'
const ESIM_GUIDE = '175524241987128'
const CAR_BANNER = '175582733118626'
const BANNER = '175525075986626'

const NAMED: Record<string, () => string> = {
  '1753251749': () => gridIcon('ticket', 44),
  '1750217730': () => cover('mobile-phone', 206),
  '202504111126153f4340075': () => cover('identification-card', 44),
  '202504111419131f68c4515': () => cover('passport-control', 206),
  '175729641977286': () => leaflet(BANNERS.company ?? WELCOME),
  '175729641476875': () => leaflet(BANNERS.services ?? WELCOME),
  '175671235224510': () => poster(SWINDLES.code),
  '175671235981485': () => poster(SWINDLES.money),
}

const glyphOf = (address: string) =>
  Object.values(GLYPHS).find(([, addresses]) => addresses.split(' ').includes(address))

export function fixedPicture(path: string): string {
  const address = /_(\d+)\.\w+$/.exec(path)?.[1] ?? ''
  const glyph = glyphOf(address)
  if (glyph)
    return svg(
      96,
      96,
      `<path d="${glyph[0]}" transform="scale(4)" fill="none" stroke="#4a4a4a" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>`,
    )
  const named = NAMED[/([\da-f]+)\.\w+$/.exec(path)?.[1] ?? '']
  if (named) return named()
  if (BACKDROPS.includes(address)) return backdrop(44)
  if (address === CAR_BANNER) return banner(BANNERS.cars ?? WELCOME, 750, 440)
  if (BANNER.includes(address)) return banner(BANNERS.airport ?? WELCOME)
  if (address === ESIM_GUIDE) return leaflet(BANNERS.esim ?? WELCOME)
  return leaflet((address === MERCHANT_POSTER && BANNERS.merchants) || WELCOME)
}
