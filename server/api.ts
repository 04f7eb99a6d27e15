import type { Context, Hono } from 'hono'
import { Input } from './input'
import { type Position, visitorPosition } from './places'
import type { Platform } from './platform'
import type { User } from './state'

/** What the caller of the platform is told in plain words; every other error is a fault of the server. */
export class Refusal extends Error {}

export interface GuestCall {
  input: Input
  position: Position
  /** Undefined for a guest. */
  user?: User
  /** Address under which the caller reached the server, for links and pictures. */
  origin: string
}

export interface UserCall extends GuestCall {
  user: User
}

type Answer = unknown

/** Registers the platform's calls: they share envelope, login and the headers that say where the user is. */
export class Api {
  constructor(
    private readonly hono: Hono,
    private readonly platform: Platform,
  ) {}

  /** Calls that answer guests too. */
  readonly open = {
    get: (path: string, answer: (call: GuestCall) => Answer) => this.route('GET', path, answer),
    post: (path: string, answer: (call: GuestCall) => Answer) => this.route('POST', path, answer),
  }

  readonly get = (path: string, answer: (call: UserCall) => Answer) =>
    this.route('GET', path, call => answer(this.signedIn(call)))

  readonly post = (path: string, answer: (call: UserCall) => Answer) =>
    this.route('POST', path, call => answer(this.signedIn(call)))

  private route(
    method: 'GET' | 'POST',
    path: string,
    answer: (call: GuestCall & { token: string }) => Answer,
  ) {
    this.hono.on(method, `/${path}`, async context => {
      const data = await answer(await this.readCall(context))
      return context.json({ code: 1, msg: '操作成功', data: data ?? [] })
    })
  }

  private async readCall(context: Context) {
    const token = context.req.header('token') ?? ''
    return {
      input: new Input(await readFields(context)),
      position: visitorPosition(Number(context.req.header('lat')), Number(context.req.header('lng'))),
      token,
      user: this.platform.state.userByToken(token),
      origin: new URL(context.req.url).origin,
    }
  }

  private signedIn(call: GuestCall & { token: string }): UserCall {
    if (!call.token) throw new Refusal('请求参数缺token')
    if (!call.user) throw new Refusal('登录超时，请重新登录')
    return { ...call, user: call.user }
  }
}

async function readFields(context: Context): Promise<Record<string, unknown>> {
  if (context.req.method === 'GET') return context.req.query()
  if (context.req.header('content-type')?.startsWith('multipart/')) return context.req.parseBody()
  const text = await context.req.text()
  if (!text) return {}
  try {
    const body: unknown = JSON.parse(text)
    return typeof body === 'object' && body !== null ? { ...body } : {}
  } catch {
    throw new Refusal('请求参数格式错误')
  }
}
