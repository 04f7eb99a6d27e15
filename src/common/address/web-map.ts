/*
 * Loads the web map's script on demand and wraps two of its lookups, from a point to a place and
 * from a text to places, in promises. Both lookups wait for `loadWebMap`, which hands one shared
 * promise to its callers and forgets it when loading fails. The script reports back through global
 * functions, which are set before it is added to the page. A refused key doesn't reject that
 * promise; it only turns `isMapRefused` on.
 */
import { ref } from 'vue'
import { MAP_KEY, MAP_SCRIPT } from '@/config'
import type { Place, Point } from './place'

interface Listener {
  remove(): void
}
/**
 * Coordinates come through methods here, while `Point` holds plain numbers.
 */
interface Position {
  lat(): number
  lng(): number
}
export interface MapView {
  setCenter(point: Point): void
  addListener(event: 'click', run: (event: { latLng: Position | null }) => void): Listener
}
export interface MapMarker {
  setMap(map: MapView | null): void
  addListener(event: 'click', run: () => void): Listener
}
export interface MapBubble {
  setContent(content: HTMLElement): void
  open(at: { map: MapView; anchor: MapMarker }): void
  close(): void
  addListener(event: 'closeclick', run: () => void): Listener
}
interface GeocoderPlace {
  formatted_address: string
  address_components: { long_name: string }[]
}
interface FoundPlace {
  name?: string
  formatted_address?: string
  geometry?: { location?: Position }
}
interface MapService {
  Map: new (element: HTMLElement, options: Record<string, unknown>) => MapView
  Marker: new (options: { map: MapView; position: Point; title?: string; icon?: object }) => MapMarker
  InfoWindow: new () => MapBubble
  Size: new (width: number, height: number) => object
  Geocoder: new () => {
    geocode(
      request: { location: Point },
      answer: (places: GeocoderPlace[] | null, status: string) => void,
    ): void
  }
  places: {
    PlacesService: new (
      element: HTMLElement,
    ) => {
      textSearch(
        request: { query: string },
        answer: (places: FoundPlace[] | null, status: string) => void,
      ): void
    }
  }
}
/**
 * Optional, as they are absent until the script has run or `loadScript` has set them.
 */
type MapWindow = typeof globalThis & {
  google?: { maps?: MapService }
  initMap?: () => void
  gm_authFailure?: () => void
}

/** Without a key the pages work without a map. */
export const hasWebMap = MAP_KEY !== ''
/** The service turned the key down after it had loaded: its maps show nothing but an error. */
export const isMapRefused = ref(false)

/**
 * Time in ms for the script to arrive and call `initMap`.
 */
const PATIENCE = 15_000
let service: Promise<MapService> | null = null

function loadScript() {
  return new Promise<MapService>((resolve, reject) => {
    const host: MapWindow = globalThis
    const script = document.createElement('script')
    // Shared by the timeout, a load error and a callback without `maps`. Clearing `service` allows
    // another attempt: a rejected promise kept there would fail later callers too.
    const fail = () => {
      clearTimeout(timer)
      service = null
      script.remove()
      reject(new Error('地图加载失败'))
    }
    const timer = setTimeout(fail, PATIENCE)
    // The script calls this by the name given as `callback` below, so the two must agree.
    host.initMap = () => {
      clearTimeout(timer)
      if (host.google?.maps) resolve(host.google.maps)
      else fail()
    }
    host.gm_authFailure = () => {
      isMapRefused.value = true
    }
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
export function loadWebMap(): Promise<MapService> {
  if (!hasWebMap) return Promise.reject(new Error('没有地图服务'))
  // Pages that ask while the script is loading get the same promise instead of adding it again.
  service ??= loadScript()
  return service
}

/** What stands at a point of the map; null where the service knows nothing. */
export async function findPlaceAt(point: Point): Promise<Required<Place> | null> {
  const { Geocoder } = await loadWebMap()
  return new Promise((resolve, reject) =>
    new Geocoder().geocode({ location: point }, (places, status) => {
      const place = places?.[0]
      // `OK` with an empty list counts as nothing found, like `ZERO_RESULTS`.
      if (status === 'ZERO_RESULTS' || (status === 'OK' && !place)) return resolve(null)
      if (status !== 'OK' || !place) return reject(new Error(`Geocoder failed due to: ${status}`))
      const { formatted_address: address, address_components: parts } = place
      // The second part is preferred: of 183 and 安邦路 the name is 安邦路. A lone part is taken itself,
      // and with none the whole address serves.
      resolve({ ...point, address, name: (parts[1] ?? parts[0])?.long_name ?? address })
    }),
  )
}

export async function searchMapPlaces(query: string): Promise<Required<Place>[]> {
  const { places } = await loadWebMap()
  return new Promise((resolve, reject) =>
    new places.PlacesService(document.createElement('div')).textSearch({ query }, (found, status) => {
      // Nothing found is no failure: it resolves with an empty list.
      if (status !== 'OK' && status !== 'ZERO_RESULTS')
        return reject(new Error(`Place search failed due to: ${status}`))
      resolve(
        (found ?? []).flatMap(({ name = '', formatted_address: address = '', geometry }) => {
          // A place without a position is left out, since a `Place` needs one.
          const position = geometry?.location
          return position
            ? [{ name: name || address, address, lat: position.lat(), lng: position.lng() }]
            : []
        }),
      )
    }),
  )
}
