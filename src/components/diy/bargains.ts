import type { BargainGoods } from '@/api/bargain'
import type { HomeBargain } from '@/api/home'

export const bargainTag = ({ poi_user_type }: Pick<HomeBargain, 'poi_user_type'>) =>
  poi_user_type === 'new' ? '新人价' : '今日价'

/** The user's bargain orders of the day are used up: the goods costs its regular price. */
export const isUsedUp = ({ avaliable_order_limit: left }: Pick<BargainGoods, 'avaliable_order_limit'>) =>
  left !== undefined && left <= 0
