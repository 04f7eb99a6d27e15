import { isOn, type PickedGoodsConfig, type PickedGoodsNote } from './blocks'

const ALL = -1

/** The categories of the strip; the first one holds the goods of all others. */
export function pickedCategories({ status, icon, cateList = [] }: PickedGoodsConfig) {
  if (!isOn(status)) return []
  const all = cateList.flatMap(({ goods = [] }) => goods)
  return [
    { id: ALL, title: '全部', image: icon, goods: all },
    ...cateList.map(({ id, title, image, goods = [] }) => ({ id, title, image, goods })),
  ]
}

const WIDTHS = [40, 45, 60, 65, 70]

/** How far a goods is sold, as the operators want it seen. */
export function salesBar(note?: PickedGoodsNote, random = Math.random()) {
  const type = Number(note?.type ?? 1)
  if (type === 1)
    return { text: '正在热销', percent: WIDTHS[Math.floor(random * WIDTHS.length)] ?? 40, hasFlash: false }
  return { text: '即将售罄', percent: 84, hasFlash: type === 2 }
}
