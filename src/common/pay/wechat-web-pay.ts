/*
 * Pays through WeChat's page script: it checks the browser, loads the script if the page lacks it,
 * fetches the signed configuration alongside, and opens the payment once the script is ready.
 * Script errors, failures and cancellations all reject as NoPayment.
 */
import { getJsConfigApi, type WechatPayParams } from '@/api/pay'
import { NoPayment } from '@/platform/payment'

// WeChat's own browser pays on web pages through its script, which is loaded only there and only to pay.

interface WechatWeb {
  config(options: Record<string, unknown>): void
  ready(run: () => void): void
  error(run: (reason: { errMsg?: string }) => void): void
  chooseWXPay(options: Record<string, unknown>): void
}

declare global {
  interface Window {
    wx?: WechatWeb
  }
}

const SCRIPT = 'https://res.wx.qq.com/open/js/jweixin-1.6.0.js'
const FAILED = '支付失败'

function loadScript() {
  return new Promise<void>((resolve, reject) => {
    const script = document.createElement('script')
    script.src = SCRIPT
    script.onload = () => resolve()
    script.onerror = () => {
      // A failed tag is removed, so another try appends a fresh one instead of piling them up.
      script.remove()
      reject(new NoPayment(FAILED))
    }
    document.head.append(script)
  })
}

async function wechatWeb(): Promise<WechatWeb> {
  if (!/MicroMessenger/i.test(navigator.userAgent)) throw new NoPayment('此设备不支持该支付方式')
  if (!window.wx) await loadScript()
  // The script may load and still not define wx.
  if (!window.wx) throw new NoPayment(FAILED)
  return window.wx
}

/** Resolves when the payment is made; rejects with the script's message. */
export async function payByWebWechat({ timeStamp, ...order }: WechatPayParams): Promise<void> {
  const [wx, { appId, timestamp, nonceStr, signature }] = await Promise.all([wechatWeb(), getJsConfigApi()])
  await new Promise<void>((resolve, reject) => {
    const fail = ({ errMsg }: { errMsg?: string }) => reject(new NoPayment(errMsg || FAILED))
    wx.config({
      beta: true,
      debug: false,
      appId,
      timestamp,
      nonceStr,
      signature,
      jsApiList: ['chooseWXPay'],
    })
    wx.error(fail)
    // The order's timeStamp goes in as timestamp and is not the one that signs the configuration
    // above. The first outcome settles the promise; later callbacks change nothing.
    wx.ready(() =>
      wx.chooseWXPay({ ...order, timestamp: timeStamp, success: () => resolve(), fail, cancel: fail }),
    )
  })
}
