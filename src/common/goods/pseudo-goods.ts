/** A line that carries fees of the order, not something to eat: no screen shows it. */
export const PSEUDO_GOODS = 88888

export const isShownLine = ({ goods_id }: { goods_id?: number }) => goods_id !== PSEUDO_GOODS
