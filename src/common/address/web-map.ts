import type { Point } from './place'

const KEY: string = import.meta.env.VITE_MAP_KEY || ''
const SCRIPT: string = import.meta.env.VITE_MAP_SCRIPT || 'https://maps.googleapis.com/maps/api/js'

interface MapService {
  Map: new (element: HTMLElement, options: { center: Point; zoom: number }) => object
}
type MapWindow = typeof globalThis & { google?: { maps?: MapService }; initMap?: () => void }

/** Without a key the address pages work without a map. */
export const hasWebMap = KEY !== ''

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
      key: KEY,
      language: 'zh-CN',
      callback: 'initMap',
      libraries: 'places',
    })
    script.src = `${SCRIPT}?${query}`
    document.head.append(script)
  })
}

/** Loads the map service once; after a failure the next page tries again. */
export function loadWebMap() {
  service ??= loadScript()
  return service
}
