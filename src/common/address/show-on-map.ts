import { openLocation } from '@/platform/map'
import { toWgs84 } from '@/utils/geo'
import { showToast } from '@/utils/toast'
import { isKnownPoint, type Point } from './place'

/** Shows one of the platform's places in the phone's map. */
export async function showOnMap(point: Point, name: string) {
  if (!isKnownPoint(point)) return showToast({ title: '未获取到位置信息' })
  const [longitude, latitude] = toWgs84(point.lng, point.lat)
  try {
    await openLocation({ latitude, longitude, name })
  } catch (error) {
    console.error('打开地图失败', error)
    showToast({ title: '打开地图失败，请稍后重试' })
  }
}
