import type { RecyclingBrand, RecyclingCategory, RecyclingItem, SamplePhoto } from '@/api/recycling'
import type { Id } from '@/api/wire'
import { plainNumber } from '@/common/account/phone'
import { isReachable } from '@/common/checkout/phone'
import { type PickedFile, uploadedFiles, uploadObstacle } from '@/components/image-upload-drag/picked-files'
import type { UploadedFile } from '@/utils/upload'

export const CONDITIONS = ['商品崭新', '几乎全新', '轻微使用痕迹', '明显使用痕迹']

/** A view to photograph: `image` is the example until the user's own picture stands there. */
export interface PhotoSlot extends SamplePhoto {
  tmp?: boolean
  uri?: string
}

interface CategoryViews {
  cate_id: Id
  imageTypes: PhotoSlot[]
}

/** One goods as the form keeps it. */
export interface RecyclingGoods extends CategoryViews {
  id: number
  brandInfo: RecyclingBrand
  category: string
  /** Of the categories that the user has left; their pictures stay with the goods. */
  otherViews: CategoryViews[]
  /** Pictures beyond the views that the category asks for */
  extraPhotos: PickedFile[]
  /** Addresses of the goods' pictures in the order in which the server got them */
  uploads?: string[]
  description: string
  condition: string
  productNumber: string
  noteImages: PickedFile[]
  noteTxt: string
  phone: string
}

const NO_BRAND: RecyclingBrand = { id: '', name: '', logo: '' }

export const blankGoods = (): RecyclingGoods => ({
  id: 0,
  brandInfo: NO_BRAND,
  category: '',
  cate_id: 0,
  imageTypes: [],
  otherViews: [],
  extraPhotos: [],
  description: '',
  condition: '商品崭新',
  productNumber: '',
  noteImages: [],
  noteTxt: '',
  phone: '',
})

export const copiedSlots = (slots: PhotoSlot[]) => slots.map(slot => ({ ...slot }))

/** The same goods again, to be changed without changing these. */
export const copyOf = (goods: RecyclingGoods): RecyclingGoods => ({
  ...goods,
  imageTypes: copiedSlots(goods.imageTypes),
  otherViews: goods.otherViews.map(views => ({ ...views, imageTypes: copiedSlots(views.imageTypes) })),
})

export function chooseCategory(goods: RecyclingGoods, { id, name, recovery_config }: RecyclingCategory) {
  const { cate_id, imageTypes } = goods
  const views = [...goods.otherViews, { cate_id, imageTypes }]
  goods.category = name
  goods.cate_id = id
  goods.imageTypes = views.find(other => other.cate_id === id)?.imageTypes ?? copiedSlots(recovery_config)
  goods.otherViews = views.filter(other => other.cate_id !== id)
  goods.brandInfo = NO_BRAND
}

/** In the order of their upload. A picture that was taken again has taken the place of the earlier one. */
export function goodsPhotos({ imageTypes, otherViews, extraPhotos, uploads = [] }: RecyclingGoods) {
  const photos: UploadedFile[] = [
    ...[imageTypes, ...otherViews.map(views => views.imageTypes)]
      .flat()
      .flatMap(({ tmp, image, uri }) => (tmp && uri ? [{ url: image, uri }] : [])),
    ...uploadedFiles(extraPhotos),
  ]
  const known = uploads.flatMap(uri => photos.find(photo => photo.uri === uri) ?? [])
  return [...known, ...photos.filter(({ uri }) => !uploads.includes(uri))]
}
export const uploadsOf = (goods: RecyclingGoods) => goodsPhotos(goods).map(({ uri }) => uri)

/** Something that would be a pity to lose */
export const isBegun = (goods: RecyclingGoods) =>
  Boolean(goods.description.trim() || goodsPhotos(goods).length)

/** Why the goods can't be offered yet; empty when they can. A `single` goods needs neither brand nor every view. */
export function goodsObstacle(goods: RecyclingGoods, single = false): string {
  const missing = single ? undefined : goods.imageTypes.find(({ tmp }) => !tmp)
  if (!single && !goods.brandInfo.id) return '请选择品牌'
  if (!goods.category) return '请选择商品品类'
  if (missing) return `请上传${missing.name}图片`
  const upload = uploadObstacle([...goods.extraPhotos, ...goods.noteImages])
  if (upload) return upload
  if (!goodsPhotos(goods).length) return '请至少上传1张商品图片'
  if (!goods.description.trim()) return '请填写商品描述'
  if (!goods.condition) return '请选择商品成色'
  if (!goods.phone) return '请填写联系电话'
  return isReachable(goods.phone) ? '' : '请输入正确的手机号'
}

const references = (files: UploadedFile[]) => files.map(({ uri }) => ({ url: uri }))

export const toItem = (goods: RecyclingGoods): RecyclingItem => ({
  brandId: goods.brandInfo.id,
  brandName: goods.brandInfo.name,
  brandLogo: goods.brandInfo.logo,
  phone: plainNumber(goods.phone),
  category: goods.category,
  images: references(goodsPhotos(goods)),
  description: goods.description,
  condition: goods.condition,
  productNumber: goods.productNumber,
  noteImages: references(uploadedFiles(goods.noteImages)),
  noteTxt: goods.noteTxt,
})
