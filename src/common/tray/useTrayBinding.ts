import { reactive } from 'vue'
import { bindTrayApi, createPayScoreOrderApi, getPayMethodApi, getTrayInfoApi } from '@/api/tray'
import { clearUp, mayBeDone, nextStep, send } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePage } from '@/platform/page-hooks'
import { openPayScore } from '@/platform/pay-score'
import { scanCode } from '@/platform/scan'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showLoading, showToast } from '@/utils/toast'
import { setLocationInfoToCache } from '@/utils/user-cache'
import {
  askForPlate,
  forgetPayScore,
  keepAgreement,
  keepPayScore,
  payScoreOf,
  takeAgreement,
} from './agreed-plates'
import { loadBoundPlates } from './bound-plates'
import { plateOf } from './meal'

/** What a bound plate is in the record of what was sent */
const PLATE = 'plate'
const HOME = '/pages/index/index'
/** The order tells the canteen's scales first. */
const BIND_DELAY = 1000
/** Why a plate is refused */
const [TOO_LITTLE, NOTICE, UNPAID, MEAL_OVER] = [2, 3, 4, 5]

interface TrayBinding {
  /** The plates of the meal under way */
  plates: () => readonly string[]
  /** A plate is bound. */
  bound: (plate: string) => unknown
  /** The recharge page, which brings the plate back when it is paid */
  rechargeUrl: (plate: string) => string
  /** The user wants to pay the earlier order that stands in the way. */
  payEarlier: (plate: string) => unknown
  /** Asked before anything else; the page calls `bind` again when it has what was missing. */
  mayBind?: (plate: string) => Promise<boolean>
  /** The user doesn't want the plate after all. */
  declined?: () => void
  /** Binds at once and from the balance only: no position, no Pay Score, no canteen cards. */
  isPlain?: boolean
}

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** The canteen's position decides what it charges and how. */
async function goToCanteen(plate: string) {
  const { lat, lng, agent_address: address } = await getTrayInfoApi(plate)
  if (lat && lng) setLocationInfoToCache({ lat, lng, address })
}

/** Binds plates to the user's meal: from the scan to the answer, with the way out of every refusal. */
export function useTrayBinding({
  plates,
  bound,
  rechargeUrl,
  payEarlier,
  mayBind,
  declined,
  isPlain,
}: TrayBinding) {
  const page = usePage()
  const own = useOwnPage()
  /** The balance is too low for this plate: shown until the user closes it. */
  const lowBalance = reactive({ isOpen: false, text: '', plate: '' })
  /** The plate that was refused last */
  let refused = ''
  /** What the meal under way is paid by, if not from the balance */
  let payScoreOrder = ''

  const recharge = (plate = refused) => own.open(rechargeUrl(plate))

  async function tellRefusal(error: unknown, plate: string) {
    const { code, msg: content } = toApiError(error)
    if (isLoginExpired(error)) throw error
    refused = plate
    if ([TOO_LITTLE, NOTICE, UNPAID].includes(code)) keepAgreement(plate)
    if (code === TOO_LITTLE) {
      const texts = { title: '绑盘失败', confirmText: '前往充值', cancelText: '留在当前' }
      if (await own.ask({ ...texts, content, showCancel: true })) recharge(plate)
    } else if (code === NOTICE) {
      Object.assign(lowBalance, { isOpen: true, text: content, plate })
    } else if (code === UNPAID) {
      if (await own.ask({ title: '订单未支付', content, confirmText: '前往支付' })) await payEarlier(plate)
    } else if (code === MEAL_OVER && !isPlain) {
      await own.ask({ title: '绑盘失败', content, confirmText: '确定', showCancel: true })
      own.relaunch(HOME)
    } else throw error
  }

  /** Without an answer the meal under way tells. False when the page was left before it was sent. */
  async function bindNow(plate: string, payScore = '') {
    const endLoading = showLoading({ title: '绑定中', mask: true }, page)
    try {
      if (!isPlain) await wait(BIND_DELAY)
      if (own.isGone()) return false
      await send({ what: PLATE }, bindTrayApi(plate, payScore))
    } catch (error) {
      if (!mayBeDone(error) || !(await loadBoundPlates()).includes(plate)) throw error
    } finally {
      endLoading()
    }
    return true
  }

  /** False when it wasn't sent, or was refused and the user has heard the way out. */
  async function sendPlate(plate: string, payScore = payScoreOrder) {
    try {
      if (!(await bindNow(plate, payScore))) return false
    } catch (error) {
      await tellRefusal(error, plate)
      return false
    }
    await finish(plate)
    return true
  }

  async function finish(plate: string) {
    clearUp(PLATE)
    forgetPayScore(plate)
    refused = ''
    takeAgreement(plate)
    lowBalance.isOpen = false
    await bound(plate)
  }

  /** False when the user doesn't agree. */
  async function agreeToPayScore(plate: string) {
    const endLoading = showLoading({ title: '加载中', mask: true }, page)
    const order = await createPayScoreOrderApi(plate).finally(endLoading)
    const { mchid: mch_id, package: content, timestamp, nonce: nonce_str, sign } = order
    try {
      await openPayScore({
        mch_id,
        package: content,
        timestamp,
        nonce_str,
        sign_type: 'HMAC-SHA256',
        sign,
      })
    } catch (error) {
      console.warn('[tray]支付分未确认', error)
      showToast({ title: 'fail' })
      return false
    }
    keepPayScore(plate, order.out_order_no)
    return true
  }

  /** The first plate of a meal decides how the meal is paid. */
  async function prepareAndSend(plate: string) {
    // The page doesn't know what became of a plate without an answer.
    const found = nextStep(PLATE).do === 'ask' ? await loadBoundPlates() : undefined
    if (found?.includes(plate)) return finish(plate)
    if (!isPlain && !(found ?? plates()).length) {
      if (!payScoreOf(plate)) {
        const { data: method = '' } = await getPayMethodApi(plate)
        if (['payscore', 'together'].includes(method) && !(await agreeToPayScore(plate))) return
      }
      payScoreOrder = payScoreOf(plate)
    }
    await sendPlate(plate)
  }

  const log = '[tray]绑定餐盘失败'
  const { run: bind, pending } = useGuardedAction(
    async (plate: string) => {
      if (mayBind && !(await mayBind(plate))) return
      if (!isPlain) {
        await goToCanteen(plate)
        if (plates().includes(plate)) return void showToast({ title: '该餐盘已绑定' })
      }
      if (await askForPlate(plate, own)) await prepareAndSend(plate)
      else declined?.()
    },
    { log },
  )
  const { run: bindAgreed } = useGuardedAction(prepareAndSend, { log })
  /** The plate that an earlier meal stood in the way of, once that is paid: true when it is bound. */
  const { run: bindAfterPayment } = useGuardedAction((plate: string) => sendPlate(plate, ''), { log })
  /** The plate that a page's address names: only back from the recharge does it need no further question. */
  const bindHanded = (plate: string) => (takeAgreement(plate) ? bindAgreed(plate) : bind(plate))

  async function scan() {
    let code: string
    try {
      code = await scanCode()
    } catch (error) {
      // Nobody who closes the scanner needs to be told.
      console.info('[tray]未扫码', error)
      return
    }
    const plate = plateOf(code, isPlain ? ['plate_no'] : undefined)
    if (plate) await bind(plate)
    else showToast({ title: '扫码失败' })
  }

  return { bind, bindAfterPayment, bindHanded, scan, pending, recharge, lowBalance }
}
