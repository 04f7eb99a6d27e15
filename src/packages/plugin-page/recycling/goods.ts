import { computed } from 'vue'
import type { RecyclingBrand, RecyclingItem, SamplePhoto } from '@/api/recycling'
import type { Id } from '@/api/wire'
import { isReachable } from '@/common/checkout/phone'
import {
  heldFile,
  type PickedFile,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'
import { isId, isNumber, isText, listOf, recordOf } from '@/platform/shape'
import type { UploadedFile } from '@/utils/upload'

export const CONDITIONS = ['商品崭新', '几乎全新', '轻微使用痕迹', '明显使用痕迹']

/** A view to photograph: `image` is the example until the user's own picture stands there. */
export interface PhotoSlot extends SamplePhoto {
  tmp?: boolean
  uri?: string
}

/** One goods as the form keeps it. */
export interface RecyclingGoods {
  id: number
  brandInfo: RecyclingBrand
  category: string
  cate_id: Id
  imageTypes: PhotoSlot[]
  /** Pictures beyond the views that the category asks for */
  extraPhotos: PickedFile[]
  description: string
  condition: string
  productNumber: string
  noteImages: PickedFile[]
  noteTxt: string
  phone: string
}

export const NO_BRAND: RecyclingBrand = { id: '', name: '', logo: '' }

export const blankGoods = (): RecyclingGoods => ({
  id: 0,
  brandInfo: NO_BRAND,
  category: '',
  cate_id: 0,
  imageTypes: [],
  extraPhotos: [],
  description: '',
  condition: '商品崭新',
  productNumber: '',
  noteImages: [],
  noteTxt: '',
  phone: '',
})

/** The same goods again, to be changed without changing these. */
export const copyOf = (goods: RecyclingGoods): RecyclingGoods => ({
  ...goods,
  imageTypes: goods.imageTypes.map(slot => ({ ...slot })),
})

/** The pictures that the user sees in the form, and no others. */
export const goodsPhotos = ({ imageTypes, extraPhotos }: RecyclingGoods): UploadedFile[] => [
  ...imageTypes.flatMap(({ tmp, image, uri }) => (tmp && uri ? [{ url: image, uri }] : [])),
  ...uploadedFiles(extraPhotos),
]

/** Something that would be a pity to lose */
export const isBegun = (goods: RecyclingGoods) =>
  Boolean(goods.description.trim() || goodsPhotos(goods).length)

const isHeld = listOf(recordOf<PickedFile>({ url: isText, uri: isText }))
const isGoods = recordOf<RecyclingGoods>({
  id: isNumber,
  brandInfo: recordOf<RecyclingBrand>({ id: isId, name: isText }),
  category: isText,
  cate_id: isId,
  imageTypes: listOf(recordOf<PhotoSlot>({ name: isText, image: isText })),
  extraPhotos: isHeld,
  description: isText,
  condition: isText,
  productNumber: isText,
  noteImages: isHeld,
  noteTxt: isText,
  phone: isText,
})
const held = (files: PickedFile[]) => uploadedFiles(files).map(({ url, uri }) => heldFile(url, uri))
/** Goods as entries that are kept, with the pictures that the server has. */
export const keptGoods = (goods: () => RecyclingGoods[], restore: (kept: RecyclingGoods[]) => void) =>
  computed({
    get: () =>
      goods().map(one => ({
        ...one,
        extraPhotos: held(one.extraPhotos),
        noteImages: held(one.noteImages),
      })),
    set: kept => restore(kept.filter(isGoods)),
  })

/** Why the goods can't be offered yet; empty when they can. A `single` goods needs neither brand nor every view. */
export function goodsObstacle(goods: RecyclingGoods, single = false): string {
  const missing = single ? undefined : goods.imageTypes.find(({ tmp }) => !tmp)
  if (!goods.category) return '请选择商品品类'
  if (!single && !goods.brandInfo.id) return '请选择品牌'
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
  phone: goods.phone,
  category: goods.category,
  images: references(goodsPhotos(goods)),
  description: goods.description,
  condition: goods.condition,
  productNumber: goods.productNumber,
  noteImages: references(uploadedFiles(goods.noteImages)),
  noteTxt: goods.noteTxt,
})
