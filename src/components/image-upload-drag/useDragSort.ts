import { onScopeDispose, ref, type ShallowRef } from 'vue'

const HOLD_TIME = 250
/** A finger that moves further before the hold ends scrolls the page. */
const STILL = 8

/** Where a tile stands while the one at `from` is held over `to`. */
export function placeDuringDrag(index: number, from: number, to: number) {
  if (index === from) return to
  if (index > from && index <= to) return index - 1
  if (index < from && index >= to) return index + 1
  return index
}

export function moveItem<T>(items: readonly T[], from: number, to: number) {
  const moved = [...items]
  moved.splice(to, 0, ...moved.splice(from, 1))
  return moved
}

/** Press and hold lifts a tile of the grid; the others make room. The order changes when it is dropped. */
export function useDragSort(
  grid: Readonly<ShallowRef<HTMLElement | null>>,
  move: (from: number, to: number) => void,
) {
  const dragged = ref(-1)
  const target = ref(-1)
  const way = ref({ x: 0, y: 0 })
  let places: DOMRect[] = []
  let start = { x: 0, y: 0 }
  let hold: ReturnType<typeof setTimeout> | undefined

  function press({ clientX, clientY, pointerId }: PointerEvent, index: number) {
    start = { x: clientX, y: clientY }
    clearTimeout(hold)
    hold = setTimeout(() => {
      const tiles = grid.value?.querySelectorAll('[data-tile]') ?? []
      places = Array.from(tiles, tile => tile.getBoundingClientRect())
      way.value = { x: 0, y: 0 }
      dragged.value = index
      target.value = index
      // The grid takes the rest of the gesture, so that its end is no tap on the tile.
      grid.value?.setPointerCapture(pointerId)
    }, HOLD_TIME)
  }

  function drag({ clientX: x, clientY: y }: PointerEvent) {
    way.value = { x: x - start.x, y: y - start.y }
    if (dragged.value === -1) {
      if (Math.hypot(way.value.x, way.value.y) > STILL) clearTimeout(hold)
      return
    }
    const over = places.findIndex(
      ({ left, right, top, bottom }) => x > left && x < right && y > top && y < bottom,
    )
    if (over !== -1) target.value = over
  }

  function cancel() {
    clearTimeout(hold)
    dragged.value = -1
  }
  onScopeDispose(cancel)

  function drop() {
    const from = dragged.value
    cancel()
    if (from !== -1 && from !== target.value) move(from, target.value)
  }

  function tileStyle(index: number) {
    if (dragged.value === -1) return undefined
    const { x, y } = way.value
    if (index === dragged.value) return { transform: `translate(${x}px, ${y}px) scale(1.06)` }
    const home = places[index]
    const place = places[placeDuringDrag(index, dragged.value, target.value)]
    if (!home || !place) return undefined
    return { transform: `translate(${place.left - home.left}px, ${place.top - home.top}px)` }
  }

  /** Once a tile is lifted, the page must not scroll under it. */
  const holdPage = (event: TouchEvent) => dragged.value !== -1 && event.preventDefault()

  return { dragged, tileStyle, press, drag, drop, cancel, holdPage }
}
