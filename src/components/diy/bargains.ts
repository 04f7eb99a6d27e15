import type { BargainGoods } from '@/api/bargain'
import type { HomeBargain } from '@/api/home'

export const bargainTag = ({ poi_user_type }: Pick<HomeBargain, 'poi_user_type'>) =>
  poi_user_type === 'new' ? '新人价' : '今日价'

/** The user's bargain orders of the day are used up: the goods costs its regular price. */
export const isUsedUp = ({ avaliable_order_limit: left }: Pick<BargainGoods, 'avaliable_order_limit'>) =>
  left !== undefined && left <= 0

/** The goods has a choice to make before it can be put into a cart. */
export const hasSpecs = ({
  is_attrs,
  is_options,
  is_materials,
}: {
  is_attrs?: number
  is_options?: number
  is_materials?: number
}) => [is_attrs, is_options, is_materials].some(flag => Number(flag) === 1)
