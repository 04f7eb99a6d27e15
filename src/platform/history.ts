// Keeps the browser's history in step with the open pages (and the sheets above them), so that the
// back key of a browser or a phone closes exactly one of them. The page stack is the truth; history
// moves are asynchronous, so they run one after another until both agree.

import { isSecondPress } from './second-tap'

export interface HistoryLayer {
  id: number
  /** The address as it was opened; the browser re-encodes what stands in the address bar. */
  url: string
  /** A sheet above the page, which no address can open again. */
  overlay?: boolean
}

interface LayerState extends HistoryLayer {
  session: string
  index: number
}

interface HistoryCallbacks {
  /** What is open now, from the bottom. */
  layers: () => HistoryLayer[]
  /** The user went back: only the first `count` layers stay. */
  backTo: (count: number) => void
  /** The user went forward again to a page that was left. */
  forward: (url: string) => void
  /** The user opened an address that is none of the open layers. */
  open: (url: string) => void
}

const isLayerState = (state: unknown): state is LayerState =>
  typeof state === 'object' && state !== null && 'session' in state && 'index' in state

export const addressUrl = () => {
  const state: unknown = history.state
  if (isLayerState(state)) return state.url
  return decodeSafely(location.hash.replace(/^#\/?/, ''))
}

/** The browser percent-encodes what was typed; a path is plain text, a query stays as it is. */
function decodeSafely(address: string) {
  const [path = '', ...query] = address.split('?')
  try {
    return [decodeURI(path), ...query].join('?')
  } catch {
    return address
  }
}

/** An entry that is not yet written gets the new address when it is. */
export function replaceLayerUrl({ id, url }: HistoryLayer) {
  const state: unknown = history.state
  if (isLayerState(state) && state.id === id && state.url !== url)
    history.replaceState({ ...state, url }, '', `#/${url}`)
}

export function connectHistory({ layers, backTo, forward, open }: HistoryCallbacks) {
  const newSession = () => Math.random().toString(36).slice(2)
  let session = newSession()
  let ids: number[] = []
  /** A step of our own that the browser has not taken yet, however long that lasts. */
  let awaited: (() => void) | null = null
  let running = false

  const isOwn = (state: unknown): state is LayerState => isLayerState(state) && state.session === session

  const write = (method: 'pushState' | 'replaceState', index: number, layer: HistoryLayer) => {
    const state: LayerState = { ...layer, session, index }
    history[method](state, '', `#/${layer.url}`)
    ids = [...ids.slice(0, index), layer.id]
  }

  const go = (delta: number) =>
    new Promise<void>(resolve => {
      awaited = () => {
        awaited = null
        resolve()
      }
      history.go(delta)
    })

  async function sync() {
    if (running) return
    running = true
    // A sheet that was open before a reload is gone: its entry would swallow the first step back.
    while (!ids.length && isLayerState(history.state) && history.state.overlay) await go(-1)
    for (;;) {
      const wanted = layers()
      const same = wanted.findIndex(({ id }, index) => ids[index] !== id)
      const keep = same === -1 ? wanted.length : same
      const next = wanted[keep]
      if (!next && ids.length <= keep) break
      const target = next ? keep : keep - 1
      if (ids.length - 1 > target) {
        await go(target - (ids.length - 1))
        // The user may have gone back as well: the entry tells where that led.
        const state: unknown = history.state
        ids = ids.slice(0, isOwn(state) ? state.index + 1 : 0)
      } else if (next) {
        write(ids.length > keep || keep === 0 ? 'replaceState' : 'pushState', keep, next)
      }
    }
    // The address may have changed while another page lay on top.
    const top = layers().pop()
    if (top) replaceLayerUrl(top)
    running = false
  }

  /** What the second press of a double one has left is still open. */
  async function returnBy(steps: number) {
    running = true
    await go(steps)
    running = false
    sync()
  }

  window.addEventListener('popstate', event => {
    const state: unknown = event.state
    if (awaited) {
      awaited()
      // Anything else is an address that the user opened in this moment.
      if (isLayerState(state)) return
    }
    // What was open before a reload lies below all that is open now.
    const steps = isOwn(state) ? ids.length - 1 - state.index : isLayerState(state) ? ids.length : 0
    if (steps > 0 && isSecondPress()) return void returnBy(steps)
    if (isOwn(state)) {
      const back = state.index < ids.length
      ids = Array.from({ length: state.index + 1 }, (_, index) => ids[index] ?? -1)
      if (back) backTo(state.index + 1)
      else if (!state.overlay) forward(state.url)
    } else {
      // The entries written so far no longer fit the open pages: each opens by its address from now on.
      session = newSession()
      ids = []
      open(addressUrl())
    }
    sync()
  })

  return sync
}
