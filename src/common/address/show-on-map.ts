import { openLocation } from '@/platform/map'
import { showToast } from '@/utils/toast'
import { isKnownPoint, type Point, toDevicePoint } from './place'

/** Shows one of the platform's places in the phone's map. */
export async function showOnMap(point: Point, name: string) {
  if (!isKnownPoint(point)) return showToast({ title: '未获取到位置信息' })
  const { lat: latitude, lng: longitude } = toDevicePoint(point)
  try {
    await openLocation({ latitude, longitude, name })
  } catch (error) {
    console.error('打开地图失败', error)
    showToast({ title: '打开地图失败，请稍后重试' })
  }
}
