import { createPlatform } from './app'
import type { PlatformOptions } from './kit/platform'

type World = ReturnType<typeof createPlatform>

const COOKIE = /(?:^|;\s*)world=([^;]+)/

/**
 * Platforms side by side behind one port: the cookie "world" names the caller's, so that tests that run
 * at the same time have their own state and clock. Without it everyone shares one that always stays.
 */
export class Worlds {
  private readonly shared: World
  /** The longest unused first */
  private readonly named = new Map<string, World>()

  constructor(
    private readonly options: PlatformOptions,
    private readonly most = 40,
  ) {
    this.shared = createPlatform(options)
  }

  of(cookies: string | null | undefined): World {
    const name = COOKIE.exec(cookies ?? '')?.[1]
    if (!name) return this.shared
    const world = this.named.get(name) ?? createPlatform(this.options)
    this.named.delete(name)
    this.named.set(name, world)
    const [oldest] = this.named.keys()
    if (this.named.size > this.most && oldest) this.named.delete(oldest)
    return world
  }
}
