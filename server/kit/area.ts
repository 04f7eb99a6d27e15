import type { Hono } from 'hono'
import type { WebSocket } from 'ws'
import type { Api } from './api'
import type { Platform } from './platform'

/** A part of the platform that stands by itself: what it answers, and what it begins with. */
export interface Area {
  calls?(api: Api, platform: Platform): void
  /** The starting records, also after a reset. They bring their own ids, below 10 000. */
  seed?(platform: Platform): void
  /** Pages, pictures and what is not in the platform's envelope */
  web?(app: Hono, platform: Platform): void
  /** By path: /ws/… */
  sockets?: Record<string, (client: WebSocket, platform: Platform) => void>
  /** Does what has fallen due since the last call: refunds, for instance. */
  catchUp?(platform: Platform): void
}
