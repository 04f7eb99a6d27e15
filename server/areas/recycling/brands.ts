import type * as client from '@/api/recycling'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import { logoPath, storefrontPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { goodsOfBrand } from '../stores/catalog'
import { BRANDS, type Brand } from '../stores/data/brands'
import { categories } from './categories'

const brandRecord = ({ id, name, icon }: Brand, origin: string) => ({
  id,
  name,
  logo: origin + logoPath(icon, name),
})

function findBrand({ input }: GuestCall): Brand {
  const brand = BRANDS.find(({ id }) => id === input.number('id'))
  if (!brand) throw new Refusal('品牌不存在')
  return brand
}

/** The brands to choose from, and the page of each with its pieces for sale. */
export function brandCalls({ open }: Api, platform: Platform) {
  open.get<typeof client.getBrandLsitApi>('api/user.recovery.recovery/getBrandLsit', ({ input, origin }) => {
    const category = categories(origin).find(({ id }) => id === input.number('cate'))
    const brands = BRANDS.filter(({ kinds }) => !category || kinds.some(kind => kind === category.name))
    return {
      hotBrands: brands.filter(({ isHot }) => isHot).map(brand => brandRecord(brand, origin)),
      dataList: brands.map(brand => brandRecord(brand, origin)),
    }
  })

  open.get<typeof client.getBrandDetailApi>('api/user.recovery.recovery/getBrandDetail', call => {
    const brand = findBrand(call)
    return {
      ...brandRecord(brand, call.origin),
      bg_img: call.origin + storefrontPath(brand.icon, brand.name),
      details: brand.about,
    }
  })

  open.get('api/user.recovery.recovery/getBrandProducts', call => {
    const { input, origin } = call
    const goods = goodsOfBrand(platform, findBrand(call).name)
    const way = input.text('order') === 'desc' ? -1 : 1
    if (input.text('sort_field') === 'price') goods.sort((a, b) => (a.price - b.price) * way)
    const list = input.page(goods).map(
      ({ id, sid, picture, title, content, price, oldPrice, sold }): client.BrandGoods => ({
        id,
        sid,
        thumb: origin + picture,
        title,
        content,
        price: price.toFixed(2),
        old_price: (oldPrice || price).toFixed(2),
        discount_txt: '',
        comment_good: sold % 4 === 0 ? 1 : 0,
        is_hot: sold % 3 === 0 ? 1 : 0,
      }),
    )
    return { data: { list } }
  })
}
