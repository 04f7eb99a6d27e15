import { reactive, ref, shallowRef, toRefs } from 'vue'
import { postMarkeGoodsApi } from '@/api/market'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import type { Place } from '@/common/address/place'
import {
  keptPictures,
  type PickedFile,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'
import { onBackPress } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'

const pictures = (files: PickedFile[]) => uploadedFiles(files).map(({ uri }) => ({ url: uri }))

/** Goods on their way to the market; the server alone decides what they must tell. */
export function useNewGoods() {
  const own = useOwnPage()
  const goods = reactive({ title: '', price: '0', express_price: '0', description: '' })
  const cid = ref<Id>(0)
  const place = shallowRef<Place>()
  const thumb = ref<PickedFile[]>([])
  const album = ref<PickedFile[]>([])
  useKeptEntries(
    reactive({ ...toRefs(goods), cid, place, thumb: keptPictures(thumb), album: keptPictures(album) }),
  )
  let isPublished = false

  const isBegun = () =>
    Boolean(goods.title.trim() || goods.description.trim() || thumb.value.length || album.value.length)
  onBackPress(
    () =>
      isPublished ||
      !isBegun() ||
      own.ask({ title: '提示', content: '商品还没有发布，确定离开吗？', showCancel: true }),
  )

  const submit = useSingleSubmit({
    what: () => `market-goods:${goods.title.trim()}`,
    maybe: '商品可能已经发布',
    again: '再次提交将重复发布',
    records: '/market-page/mine/product-list?status=0',
  })
  const { run: publish, pending } = useGuardedAction(
    async () => {
      const obstacle = uploadObstacle([...thumb.value, ...album.value])
      if (obstacle) {
        showToast({ title: obstacle })
        return
      }
      const { address = '', name = '', lat = '', lng = '' } = place.value ?? {}
      const sent = await submit(
        postMarkeGoodsApi({
          ...goods,
          price: goods.price === '0' ? 0 : goods.price,
          express_price: goods.express_price === '0' ? 0 : goods.express_price,
          cid: cid.value,
          thumb: pictures(thumb.value),
          album: pictures(album.value),
          address: address + name,
          province: '',
          city: '',
          location_x: lat,
          location_y: lng,
        }),
      )
      if (!sent) return
      if (!sent.answer.data) {
        showToast({ title: '发布失败，请重试', icon: 'error' })
        return
      }
      isPublished = true
      await showToast({ title: '帖子发布成功,等待审核中...', icon: 'success' })
      own.close()
    },
    { log: '[market]发布商品失败' },
  )

  return { goods, cid, place, thumb, album, publish, pending }
}
