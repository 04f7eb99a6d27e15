/**
 * Keeps a Set of handlers for each name, so a function added twice under one name runs once and a
 * single off removes it. Handlers run synchronously in the order they were added, and one that
 * throws is logged without stopping the rest.
 */
type Handler<T> = (payload: T) => void

/** Named events between parts that are alive at the same time; `Events` maps each name to its payload. */
export interface EventBus<Events extends object> {
  on<K extends keyof Events>(name: K, handler: Handler<Events[K]>): () => void
  once<K extends keyof Events>(name: K, handler: Handler<Events[K]>): () => void
  off<K extends keyof Events>(name: K, handler?: Handler<Events[K]>): void
  /** True when somebody listened. */
  emit<K extends keyof Events>(name: K, ...payload: Events[K] extends undefined ? [] : [Events[K]]): boolean
}

export function createEventBus<Events extends object>(): EventBus<Events> {
  const handlers = new Map<keyof Events, Set<Handler<never>>>()

  const bus: EventBus<Events> = {
    on(name, handler) {
      const set = handlers.get(name) ?? new Set()
      handlers.set(name, set.add(handler))
      return () => bus.off(name, handler)
    },
    once(name, handler) {
      const stop = bus.on(name, payload => {
        // Removed before it runs: a handler that emits the same name again would otherwise call
        // itself without end.
        stop()
        handler(payload)
      })
      return stop
    },
    off(name, handler) {
      if (handler) handlers.get(name)?.delete(handler)
      else handlers.delete(name)
    },
    emit(name, ...[payload]) {
      // A copy, because handlers may add or remove others meanwhile: one added now waits for the
      // next emit, one removed now still runs in this one.
      const listeners = [...(handlers.get(name) ?? [])]
      for (const handler of listeners) {
        try {
          handler(payload as never)
        } catch (error) {
          console.error(`[event]${String(name)}`, error)
        }
      }
      return listeners.length > 0
    },
  }
  return bus
}
