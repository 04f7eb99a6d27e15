import type { Context, Hono } from 'hono'
import type { Outgoing } from '../../src/utils/request/outgoing'
import { Input } from './input'
import { type Position, visitorPosition } from './places'
import type { Platform } from './platform'
import { type User, userByToken } from './users'

/** What the caller of the platform is told in plain words; every other error is a fault of the server. */
export class Refusal extends Error {
  constructor(
    message: string,
    /** Where the app tells several reasons apart */
    readonly code = 0,
  ) {
    super(message)
  }
}

export interface GuestCall {
  input: Input
  position: Position
  /** Of the login that the call was made with; empty without one */
  token: string
  /** Undefined for a guest. */
  user?: User
  /** Address under which the caller reached the server, for links and pictures. */
  origin: string
}

export interface UserCall extends GuestCall {
  user: User
}

/** A function of the app's own API client */
type ClientCall = (...args: never[]) => unknown
/** What that function hands to the app: typed by it, the answer and the client can't drift apart. */
type Answer<Client extends ClientCall> =
  ReturnType<Client> extends Outgoing<infer T>
    ? T | Promise<T>
    : Awaited<ReturnType<Client>> | ReturnType<Client>
/** Answers without a client function of theirs */
type AnyCall = () => unknown

/** Registers the platform's calls: they share envelope, login and the headers that say where the user is. */
export class Api {
  constructor(
    private readonly hono: Hono,
    private readonly platform: Platform,
  ) {}

  /** Calls that answer guests too. */
  readonly open = {
    get: <Client extends ClientCall = AnyCall>(path: string, answer: (call: GuestCall) => Answer<Client>) =>
      this.route('GET', path, answer),
    post: <Client extends ClientCall = AnyCall>(path: string, answer: (call: GuestCall) => Answer<Client>) =>
      this.route('POST', path, answer),
  }

  readonly get = <Client extends ClientCall = AnyCall>(
    path: string,
    answer: (call: UserCall) => Answer<Client>,
  ) => this.route('GET', path, call => answer(this.signedIn(call)))

  readonly post = <Client extends ClientCall = AnyCall>(
    path: string,
    answer: (call: UserCall) => Answer<Client>,
  ) => this.route('POST', path, call => answer(this.signedIn(call)))

  private route(method: 'GET' | 'POST', path: string, answer: (call: GuestCall) => unknown) {
    this.hono.on(method, `/${path}`, async context => {
      const data = await answer(await this.readCall(context))
      return context.json({ code: 1, msg: '操作成功', data: data ?? [] })
    })
  }

  private async readCall(context: Context): Promise<GuestCall> {
    const token = context.req.header('token') ?? ''
    return {
      input: new Input(await readFields(context)),
      position: visitorPosition(Number(context.req.header('lat')), Number(context.req.header('lng'))),
      token,
      user: userByToken(this.platform, token),
      origin: new URL(context.req.url).origin,
    }
  }

  private signedIn(call: GuestCall): UserCall {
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
