import { Capacitor } from '@capacitor/core'

interface MapPoint {
  /** WGS-84 degrees. */
  latitude: number
  longitude: number
  name?: string
}

/** Shows a position in the phone's map app or in a map page of the web. */
export async function openLocation({ latitude, longitude, name = '' }: MapPoint) {
  const point = `${latitude},${longitude}`
  if (Capacitor.getPlatform() === 'android') {
    location.assign(`geo:${point}?q=${encodeURIComponent(`${point}(${name})`)}`)
    return
  }
  const { Browser } = await import('@capacitor/browser')
  await Browser.open({ url: `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(point)}` })
}
