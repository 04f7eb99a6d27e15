import { MAP_KEY, MAP_SCRIPT } from '@/config'
import type { Point } from './place'

interface MapService {
  Map: new (element: HTMLElement, options: { center: Point; zoom: number }) => object
}
type MapWindow = typeof globalThis & { google?: { maps?: MapService }; initMap?: () => void }

/** Without a key the address pages work without a map. */
export const hasWebMap = MAP_KEY !== ''

let service: Promise<MapService> | null = null

function loadScript() {
  return new Promise<MapService>((resolve, reject) => {
    const host: MapWindow = globalThis
    const script = document.createElement('script')
    const fail = () => {
      service = null
      script.remove()
      reject(new Error('地图加载失败'))
    }
    host.initMap = () => (host.google?.maps ? resolve(host.google.maps) : fail())
    script.onerror = fail
    const query = new URLSearchParams({
      key: MAP_KEY,
      language: 'zh-CN',
      callback: 'initMap',
      libraries: 'places',
    })
    script.src = `${MAP_SCRIPT}?${query}`
    document.head.append(script)
  })
}

/** Loads the map service once; after a failure the next page tries again. */
export function loadWebMap() {
  service ??= loadScript()
  return service
}
