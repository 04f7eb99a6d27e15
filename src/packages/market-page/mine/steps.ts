import type { MarketOrder } from '@/api/market'
import { getUserInfoFromCache } from '@/utils/user-cache'

const [UNPAID, PAID, SHIPPED] = [0, 1, 2]

type Step = Pick<MarketOrder, 'status' | 'uid' | 'seller_uid'>
const isMe = (uid: Step['uid']) => String(uid) === String(getUserInfoFromCache()?.uid)

// What the signed-in user can do with an order, as its buyer or its seller.
export const canPay = ({ status, uid }: Step) => status === UNPAID && isMe(uid)
export const canShip = ({ status, seller_uid }: Step) => status === PAID && isMe(seller_uid)
export const canReceive = ({ status, uid }: Step) => status === SHIPPED && isMe(uid)
