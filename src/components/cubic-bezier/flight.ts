export type Corner = 'lt' | 'lb' | 'rt' | 'rb'
export interface Point {
  x: number
  y: number
}

/** The way from a tap to its target, given as distances (px) from the edges of the window. */
export function flightOffset(
  direction: Corner,
  from: Point,
  edges: Record<'left' | 'right' | 'top' | 'bottom', number>,
  window: { width: number; height: number },
): Point {
  const [horizontal, vertical] = direction
  return {
    x: horizontal === 'l' ? edges.left - from.x : window.width - from.x - edges.right,
    y: vertical === 't' ? edges.top - from.y : window.height - from.y - edges.bottom,
  }
}
