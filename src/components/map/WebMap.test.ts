/*
 * Mounts the map component on a small imitation of the map service. The imitation records the
 * markers' titles, the listeners and the content of the info window, so a test can tap by calling
 * a stored listener. `loadWebMap` decides per test whether the service arrives or fails.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { loadWebMap } from '@/common/address/web-map'
import WebMap from './WebMap.vue'

vi.mock('@/common/address/web-map', async () => {
  // The factory runs before the file's own imports are ready, so it fetches `ref` itself.
  const { ref } = await import('vue')
  return { hasWebMap: true, isMapRefused: ref(false), loadWebMap: vi.fn() }
})

interface MapTap {
  latLng: { lat(): number; lng(): number } | null
}
const taps: Record<string, (event: MapTap) => void> = {}
const pins: string[] = []
let bubble: HTMLElement | undefined

/**
 * Listeners are stored by owner, not by event name: a later one of the same owner replaces the
 * earlier.
 */
const listener = (name: string) => (_: string, run: (event: MapTap) => void) => {
  taps[name] = run
  return { remove() {} }
}
const service = {
  Map: class {
    setCenter() {}
    addListener = listener('map')
  },
  Marker: class {
    /**
     * The listener is set here because its key is the marker's own title.
     */
    constructor(private readonly options: { title?: string }) {
      pins.push(String(options.title))
      this.addListener = listener(String(options.title))
    }
    addListener
    /**
     * Counts as taking the marker away, whatever it is given.
     */
    setMap() {
      pins.splice(pins.indexOf(String(this.options.title)), 1)
    }
  },
  InfoWindow: class {
    setContent(content: HTMLElement) {
      bubble = content
    }
    open() {}
    close() {}
    addListener = listener('bubble')
  },
  Size: class {},
  Geocoder: class {
    geocode() {}
  },
  places: {
    PlacesService: class {
      textSearch() {}
    },
  },
}

function mount(events: Record<string, unknown> = {}) {
  const root = document.createElement('div')
  const center = { lat: 3.1, lng: 101.7 }
  const markers = [
    { ...center, title: '双峰塔' },
    { ...center, title: '<img src=x onerror=steal()>' },
  ]
  createApp({
    render: () =>
      h(
        WebMap,
        { center, markers, ...events },
        { default: ({ marker }: { marker: { title?: string } }) => marker.title },
      ),
  }).mount(root)
  return root
}
const settle = async () => {
  // The timer lets the pending promises of the load finish first; `nextTick` then waits for the
  // drawing they cause.
  await new Promise(resolve => setTimeout(resolve))
  await nextTick()
}
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
})

it('opens the window of a tapped marker with its text, never as HTML', async () => {
  vi.mocked(loadWebMap).mockResolvedValue(service)
  const onTap = vi.fn()
  mount({ onTap })
  await settle()
  expect(pins).toHaveLength(2)
  taps['<img src=x onerror=steal()>']?.({ latLng: null })
  await settle()
  // Read as HTML, the title would become an `img` child and leave no text. As text it stays whole,
  // with no child elements.
  expect([bubble?.textContent, bubble?.children.length]).toEqual(['<img src=x onerror=steal()>', 0])
  // The service gives the coordinates as functions; the component must hand on plain numbers.
  taps.map?.({ latLng: { lat: () => 3.2, lng: () => 101.8 } })
  expect(onTap).toHaveBeenCalledWith({ lat: 3.2, lng: 101.8 })
})

it('says that there is no map when the service cannot be reached', async () => {
  vi.mocked(loadWebMap).mockRejectedValue(new Error('offline'))
  const onUnavailable = vi.fn()
  const root = mount({ onUnavailable })
  await settle()
  expect(root.textContent).toContain('地图暂时无法显示')
  expect(onUnavailable).toHaveBeenCalledOnce()
})
