import type { RecyclingCategory, SamplePhoto } from '@/api/recycling'
import { goodsPath } from '../../kit/pictures/paths'
import type { BrandKind } from '../stores/data/brands'

/** What is bought back, with the views to photograph; those without "*" may be missing on some pieces. */
const VIEWS: [id: number, name: BrandKind, icon: string, views: string][] = [
  [1, '腕表', 'watch', '正面* 背面* 表扣* 保卡'],
  [2, '箱包', 'handbag', '正面* 背面* 内里* 五金* 编码'],
  [3, '首饰', 'ring', '正面* 刻印* 证书'],
  [4, '配饰', 'scarf', '整体* 标签*'],
  [5, '鞋靴', 'high-heeled-shoe', '侧面* 鞋底* 尺码*'],
  [6, '服装', 'coat', '正面* 背面* 水洗标*'],
]

/** The address of an example picture says that it is one. */
const sample = (origin: string, icon: string, view: string): SamplePhoto => ({
  name: view.replace('*', ''),
  image: `${origin}${goodsPath(icon, view)}?example`,
  required: view.endsWith('*'),
})

export const categories = (origin: string): RecyclingCategory[] =>
  VIEWS.map(([id, name, icon, views]) => ({
    id,
    name,
    recovery_config: views.split(' ').map(view => sample(origin, icon, view)),
  }))

export const commonViews = (origin: string) =>
  ['正面*', '背面*', '细节'].map(view => sample(origin, 'shopping-bags', view))
