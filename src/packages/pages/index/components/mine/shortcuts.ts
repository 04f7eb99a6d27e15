import type { Amount } from '@/api/wire'
import { navPage } from '@/utils/route'
import type { useAccount } from './useAccount'

/** One way on: where it leads, or what it does. */
export interface Shortcut {
  name: string
  /** A glyph of the icon font, or a picture */
  glyph?: string
  picture?: string
  /** Colours the glyph. */
  tone?: string
  /** Drawn when it is above 0. */
  count?: number | string
  link?: string
  open?: () => void
}

export const follow = ({ open, link = '' }: Pick<Shortcut, 'open' | 'link'>) =>
  open ? open() : navPage(link)

/** One figure of the account over its name */
export interface AccountCell {
  name: string
  value: Amount | undefined
  /** The value is a sentence. */
  isWords?: boolean
  open?: () => void
}

type User = ReturnType<typeof useAccount>

export const pointsAndPackets = ({
  user,
  amountOf,
  isLogin,
}: Pick<User, 'user' | 'amountOf' | 'isLogin'>) => [
  { name: '积分', value: amountOf(user.value?.credit1) },
  {
    name: '红包',
    value: user.value ? user.value.redpacketTotal || 0 : isLogin.value ? '' : 0,
    open: () => navPage('/plugin-page/redpacket/index'),
  },
]

const when = (isOffered: boolean, ...shortcuts: Shortcut[]) => (isOffered ? shortcuts : [])

/** The first shortcuts of every fixed list */
export const accountShortcuts = ({
  isChain,
  hasStudentPackets,
  refundsBalance,
  openRecharge,
  openBalances,
}: {
  /** The balance is held with a chain: its own card leads there. */
  isChain: boolean
  hasStudentPackets: boolean
  refundsBalance: boolean
  openRecharge: () => void
  openBalances: () => void
}): Shortcut[] => [
  ...when(
    !isChain,
    { name: '余额充值', glyph: 'balance-pay', open: openRecharge },
    { name: '余额明细', glyph: 'balance-list-o', open: openBalances },
  ),
  { name: '我的收藏', glyph: 'like-o', link: '/system-page/faviate/index' },
  { name: '我的地址', glyph: 'location-o', link: '/system-page/address-list/index' },
  ...when(hasStudentPackets, {
    name: '领餐补券',
    glyph: 'cash-back-record-o',
    link: '/plugin-page/formRedpacket/formRedpacket',
  }),
  { name: '我的订单', glyph: 'orders-o', link: '/system-page/order/index' },
  ...when(refundsBalance && !isChain, {
    name: '余额退款',
    glyph: 'refund-o',
    link: '/system-page/balance-recharge/refund',
  }),
]

export const TICKETS_TO_CLAIM: Shortcut = {
  name: '领券中心',
  glyph: 'gift-o',
  link: '/plugin-page/ticket/index?index=0',
}
export const TICKETS_TO_USE = { glyph: 'coupon-o', link: '/plugin-page/ticket/index?index=1' }
export const RED_PACKETS: Shortcut = {
  name: '我的红包',
  glyph: 'point-gift-o',
  link: '/plugin-page/redpacket/index',
}
export const MEMBER_CARDS: Shortcut = {
  name: '会员卡',
  glyph: 'vip-card-o',
  link: '/system-page/balance-list/card_list',
}
export const AFFILIATE: Shortcut = { name: '分销中心', glyph: 'cluster-o', link: '/spread-page/spread/index' }
export const HELP: Shortcut = {
  name: '帮助中心',
  glyph: 'question-o',
  link: '/system-page/help-center/index',
}
