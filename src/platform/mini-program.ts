import { Capacitor, registerPlugin } from '@capacitor/core'
import { askSandbox, hasSandbox } from './sandbox'

interface MiniProgram {
  appId: string
  path: string
  /** Embedded in a half-screen sheet instead of full screen. */
  half?: boolean
  extraData?: Record<string, unknown>
}

/** What the shell's WeChat plugin offers; it carries the maker's SDK and the app's id. */
interface WechatPlugin {
  isInstalled(): Promise<{ installed: boolean }>
  openMiniProgram(program: MiniProgram): Promise<void>
  signIn(): Promise<{ code: string }>
  pay(order: Record<string, string>): Promise<{ errMsg: string }>
  /** A view of WeChat's own, such as the one of Pay Score */
  openBusinessView(view: { businessType: string; extraData: object }): Promise<void>
}

export const Wechat = registerPlugin<WechatPlugin>('VelnoraWechat')
export const hasWechat = () => Capacitor.isPluginAvailable('VelnoraWechat')

/** Resolves once the other program is open. */
export async function openMiniProgram(program: MiniProgram): Promise<void> {
  if (!program.appId) throw new Error('小程序未配置')
  if (hasWechat()) return Wechat.openMiniProgram(program)
  if (!hasSandbox()) throw new Error('此设备不能打开小程序')
  const answer = await askSandbox({ title: '打开小程序', detail: `${program.appId} ${program.path}` })
  if (answer !== 'complete') throw new Error('openMiniProgram:fail')
}

/** Opens another program and resolves when the user is back; rejects when it does not open or the wait is ended. */
export async function visitMiniProgram(program: MiniProgram, signal: AbortSignal): Promise<void> {
  await openMiniProgram(program)
  // The sandbox asks in the app itself: its answer is the return.
  if (!hasWechat()) return
  await new Promise<void>((resolve, reject) => {
    const handleChange = () => document.visibilityState === 'visible' && resolve()
    document.addEventListener('visibilitychange', handleChange, { signal })
    signal.addEventListener('abort', () => reject(signal.reason), { once: true })
  })
}
