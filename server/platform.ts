import { Clock } from './clock'
import { seedOrders } from './seed-orders'
import { State } from './state'

export interface PlatformOptions {
  /** The clock stands at this time until it is moved; without it, it follows the machine's. */
  now?: Date
  /** Minutes east of Greenwich; Kuala Lumpur's unless given. */
  zone?: number
  /** Prepares the starting state, also after each reset. */
  seed?: (state: State) => void
  /** Tells the developer what the outside world would have been told, an SMS for instance. */
  log?: (line: string) => void
}

/** What changed at a table, for the phones around it. */
export interface TableNews {
  type: 'update_cart'
  table_id: number
  current_cart_id: number
}

export class Platform {
  readonly clock: Clock
  readonly log: (line: string) => void
  /** Replaced by a reset: always read it from here. */
  state: State
  /** The open table-cart sockets */
  readonly tableListeners = new Set<(news: TableNews) => void>()

  constructor(private readonly options: PlatformOptions) {
    this.clock = new Clock(options.now, options.zone)
    this.log = options.log ?? (() => {})
    this.state = this.startState()
  }

  reset() {
    this.state = this.startState()
  }

  tell(news: TableNews) {
    for (const listener of this.tableListeners) listener(news)
  }

  private startState() {
    const state = new State()
    seedOrders(state, this.clock)
    this.options.seed?.(state)
    return state
  }
}
