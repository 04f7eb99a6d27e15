import { openLocation } from '@/platform/map'
import { showToast } from '@/utils/toast'
import { isKnownPoint, type Point, toDevicePoint } from './place'

/** Shows one of the platform's places in the phone's map; some have no position. */
export async function showOnMap({ lat = 0, lng = 0 }: Partial<Point>, name: string) {
  const point = { lat, lng }
  if (!isKnownPoint(point)) return showToast({ title: '未获取到位置信息' })
  const { lat: latitude, lng: longitude } = toDevicePoint(point)
  try {
    await openLocation({ latitude, longitude, name })
  } catch (error) {
    console.error('打开地图失败', error)
    showToast({ title: '打开地图失败，请稍后重试' })
  }
}
