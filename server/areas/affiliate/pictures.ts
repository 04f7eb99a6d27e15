/*
 * Draws what a promoter hands on: an invitation poster, the QR code for it, and a gift pack
 * leaflet. The poster is the same for everyone, while the code depends on the origin and the uid,
 * so they are separate pictures. CODE_PLACE joins them: it sits 40 units inside the left, top and
 * right edges of the white panel (118 + 40 = 158, 433 + 40 = 473), so panel and place must move
 * together.
 */
import { encode } from 'uqr'
import { leaflet, svg } from '../../kit/pictures/art'
import { icon } from '../../kit/pictures/icons'

const FONT = "font-family=\"'PingFang SC','Noto Sans SC','Noto Sans CJK SC','Microsoft YaHei',sans-serif\""

/** Where the promoter's own code goes on the invitation */
export const CODE_PLACE = { x: 158, y: 473, size: 404 }

/** The invitation without its code */
export const invitation = () =>
  svg(
    720,
    1260,
    `<defs><linearGradient id="ground" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#ffdf6b"/>
    <stop offset="1" stop-color="#ff9f43"/></linearGradient></defs><rect width="720" height="1260" fill="url(#ground)"/>
    <circle cx="640" cy="90" r="220" fill="#fff" fill-opacity=".2"/><circle cx="40" cy="1140" r="260" fill="#fff" fill-opacity=".16"/>
    <g ${FONT} text-anchor="middle" fill="#4a2a05"><text x="360" y="170" font-size="76" font-weight="800">好友请你吃饭</text>
    <text x="360" y="236" font-size="34">扫码加入 Velnora，各得 RM10 红包</text></g>
    ${icon('steaming-bowl', { x: 150, y: 345, size: 130, turn: -12 })}${icon('red-envelope', { x: 360, y: 335, size: 140 })}${icon('bubble-tea', { x: 570, y: 345, size: 130, turn: 12 })}
    <rect x="118" y="433" width="484" height="600" rx="40" fill="#fff"/>
    <text ${FONT} x="360" y="965" text-anchor="middle" font-size="34" font-weight="600" fill="#4a2a05">扫一扫，马上领取</text>`,
  )

/** Opens the app with the promoter as the one who invited. */
export function invitationCode(origin: string, uid: string) {
  // The colon is escaped, so uid 7 travels as `spread%3A7`.
  const { size, data } = encode(
    `${origin}/#/pages/index/index?scene=${encodeURIComponent(`spread:${uid}`)}`,
    {
      border: 1,
    },
  )
  // A dark module at column 3, row 2 becomes the square `M3 2h1v1h-1z`; light ones add nothing.
  const path = data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : ''))).join('')
  // One module is 12 units wide. The white ground comes first because SVG paints in document
  // order.
  return svg(
    size * 12,
    size * 12,
    `<g transform="scale(12)" shape-rendering="crispEdges"><path d="M0 0h${size}v${size}H0z" fill="#fff"/><path d="${path}"/></g>`,
  )
}

export const giftPack = () =>
  leaflet({
    title: '推广礼包',
    note: '分享好物，成交即得佣金',
    hue: 12,
    icons: ['wrapped-gift', 'cookie', 'teacup-without-handle'],
    call: '立即购买',
  })
