import { readdirSync, readFileSync } from 'node:fs'
import type { BrowserContext, Geolocation, Route } from '@playwright/test'
import { PICTURE } from '../app/road'
import { test as browserTest, expect } from '../test'

// The phone around the app: Capacitor's own bridge stands in the page, and here is what lies behind it. The
// shell's web server and the native side of the plugins are played as their sources have them.

export const SYSTEMS = ['ios', 'android'] as const
type System = (typeof SYSTEMS)[number]

/** Android's address; Chromium opens no "capacitor://localhost". */
const SHELL = 'https://localhost'
const BUILD = '.cache/phone'
const BRIDGES = {
  ios: 'node_modules/@capacitor/ios/Capacitor/Capacitor/assets/native-bridge.js',
  android: 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
}

/** All installed plugins with their methods: what nobody plays must be heard here too, to fail the test. */
const PLUGINS = ['@capacitor', '@capacitor-community', 'capacitor-native-settings'].flatMap(folder =>
  readdirSync(`node_modules/${folder}`, { recursive: true, encoding: 'utf8' })
    .filter(file => file.endsWith('.swift'))
    .flatMap(file => {
      const source = readFileSync(`node_modules/${folder}/${file}`, 'utf8')
      const name = /jsName = "(\w+)"/.exec(source)?.[1]
      const methods = [...source.matchAll(/name: "(\w+)", returnType/g)].map(([, method]) => ({
        name: method,
        rtype: 'promise',
      }))
      return name ? { name, methods: [{ name: 'addListener' }, ...methods] } : []
    }),
)

/** What the shell puts into the page before the app */
const pageScript = (system: System) => `
  const ask = async call => Capacitor.fromNative(await askNative(call))
  if (${system === 'ios'}) {
    window.webkit = { messageHandlers: { bridge: { postMessage: ask } } }
    window.prompt = question => String(JSON.parse(question).type === 'CapacitorHttp')
  } else {
    window.androidBridge = { postMessage: text => ask(JSON.parse(text)) }
    window.CapacitorHttpAndroidInterface = { isEnabled: () => true }
  }
  window.WEBVIEW_SERVER_URL = '${SHELL}'
  window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(PLUGINS)} }
  ${readFileSync(BRIDGES[system], 'utf8')}`

interface FormPart {
  key: string
  value: string
  type: 'string' | 'base64File'
  contentType: string
  fileName: string
}
/** Of a request, or an entry of the preferences */
interface Options {
  url: string
  method: string
  headers: Record<string, string>
  data?: string | FormPart[]
  connectTimeout?: number
  readTimeout?: number
  key: string
  value: string
}
interface Call {
  callbackId: string
  pluginId: string
  methodName: string
  options: Options
}
/** A request without reception */
interface HeldRequest {
  options: Options
  /** The reception is back, so many ms after the request. */
  release: (time: number) => Promise<void>
}

const formOf = (parts: FormPart[]) =>
  Object.fromEntries(
    parts.map(({ key, value, type, contentType, fileName }) => {
      const file = { name: fileName, mimeType: contentType, buffer: Buffer.from(value, 'base64') }
      return [key, type === 'base64File' ? file : value]
    }),
  )

/** An iPhone reads an object into a dictionary, which doesn't keep the order of its keys. */
const intoDictionary = (_: string, value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).reverse())
    : value

class Phone {
  readonly unplayed = new Set<string>()
  private readonly preferences = new Map<string, string>()
  private readonly holders = new Map<string, (request: HeldRequest) => void>()

  constructor(
    private readonly system: System,
    private readonly context: BrowserContext,
    private readonly platform = '',
    private readonly coords?: Geolocation,
  ) {}

  private readonly plugins: Record<string, (options: Options) => unknown> = {
    'App.addListener': () => new Promise(() => {}),
    'Camera.pickImages': () => ({
      photos: [{ webPath: `${SHELL}/_capacitor_file_/photo-0.jpg`, format: 'jpeg' }],
    }),
    'CapacitorHttp.request': options => this.request(options),
    'Clipboard.read': () => Promise.reject(new Error('There is no data on the clipboard')),
    'Console.log': () => {},
    'Geolocation.checkPermissions': () => ({ location: 'granted', coarseLocation: 'granted' }),
    'Geolocation.getCurrentPosition': () => ({ coords: this.coords }),
    'Haptics.vibrate': () => {},
    'Preferences.get': ({ key }) => ({ value: this.preferences.get(key) ?? null }),
    'Preferences.keys': () => ({ keys: [...this.preferences.keys()] }),
    'Preferences.remove': ({ key }) => void this.preferences.delete(key),
    'Preferences.set': ({ key, value }) => void this.preferences.set(key, value),
    'SplashScreen.hide': () => {},
  }

  answer = async ({ callbackId, pluginId, methodName, options }: Call) => {
    const name = `${pluginId}.${methodName}`
    const play = this.plugins[name]
    if (!play) this.unplayed.add(name)
    try {
      return { callbackId, success: true, data: await play?.(options) }
    } catch (error) {
      return { callbackId, success: false, error: { message: String(error) } }
    }
  }

  /** The shell's web server has the app and the phone's files, and fetches what the page gets from elsewhere. */
  serve = async (route: Route) => {
    const address = route.request().url()
    const { pathname, searchParams } = new URL(address)
    const target = pathname === '/_capacitor_http_interceptor_' ? searchParams.get('u') : address
    if (target && !target.startsWith(SHELL))
      await route.fulfill({ response: await route.fetch({ url: this.atPlatform(target) }) })
    else if (pathname.startsWith('/_capacitor_file_'))
      await route.fulfill({ body: PICTURE.buffer, contentType: 'image/jpeg' })
    else await route.fulfill({ path: BUILD + (pathname.includes('.') ? pathname : '/index.html') })
  }

  /** The next request for a path of the platform, which gets no reception */
  hold = (path: string) => new Promise<HeldRequest>(resolve => this.holders.set(path, resolve))

  private request(options: Options) {
    const { url, connectTimeout, readTimeout } = options
    const hold = this.holders.get(new URL(url).pathname)
    if (!hold) return this.transmit(options)
    this.holders.clear()
    const limit = connectTimeout ?? (this.system === 'ios' ? (readTimeout ?? 600_000) : Infinity)
    return new Promise((resolve, reject) => {
      const release = async (time: number) =>
        time < limit ? resolve(await this.transmit(options)) : reject(new Error('timeout'))
      hold({ options, release })
    })
  }

  private async transmit({ url, method, headers, data }: Options) {
    const { 'content-type': type, ...others } = Object.fromEntries(new Headers(headers))
    const body = Array.isArray(data)
      ? { headers: others, multipart: formOf(data) }
      : // Without a type no body goes out.
        { headers, data: type && data }
    const answer = await this.context.request.fetch(this.atPlatform(url), { method, ...body })
    const text = await answer.text()
    const isJson = answer.headers()['content-type']?.includes('application/json')
    return {
      url,
      status: answer.status(),
      headers: answer.headers(),
      data: isJson ? JSON.parse(text, this.system === 'ios' ? intoDictionary : undefined) : text,
    }
  }

  private atPlatform = (url: string) => url.replace(new URL(url).origin, this.platform)
}

export const test = browserTest.extend<{ system: System; phone: Phone }>({
  baseURL: SHELL,
  system: ['ios', { option: true }],
  phone: [
    async ({ context, system }, use, { project }) => {
      const phone = new Phone(system, context, project.use.baseURL, project.use.geolocation)
      await context.route('**', phone.serve)
      await context.exposeFunction('askNative', phone.answer)
      await context.addInitScript({ content: pageScript(system) })
      await use(phone)
      await context.unrouteAll({ behavior: 'ignoreErrors' })
      expect([...phone.unplayed], 'calls that nobody plays').toEqual([])
    },
    { auto: true },
  ],
})
