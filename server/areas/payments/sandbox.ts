/*
 * Stands in for the payment providers during development. A payment that `startPayment` registered
 * is looked up by its order data, and a `complete` answer settles its bills. The wallet page is a
 * small front for the same route: its buttons post to `/dev/pay`. Another route sets a user's
 * balance directly, with no bill involved.
 */
import type { Hono } from 'hono'
import { formatCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { users } from '../../kit/users'
import { feeOf, refusalOf, settle, startedPayments } from './bills'

interface PaymentAnswer {
  /** The order data that the provider was given */
  order: string
  answer: 'complete' | 'fail' | 'cancel'
}

/** Plays the payment providers, and fills a balance for a test. */
export function sandboxPages(app: Hono, platform: Platform) {
  app.post('/dev/pay', async context => {
    const { order, answer } = await context.req.json<PaymentAnswer>()
    const payment = startedPayments(platform).get(order)
    if (!payment) return context.json({ error: 'No such payment' }, 404)
    // `fail` and `cancel` change nothing, so the same order can still be completed afterwards.
    if (answer !== 'complete') return context.json({ paid: false })
    // Time has passed since the payment started: the bills may have been paid another way, closed
    // or run out. A second `complete` for the same order ends here too, with 409.
    const refusal = refusalOf(payment.bills, platform.clock.now())
    if (refusal) return context.json({ error: refusal }, 409)
    settle(platform, payment.bills, payment.method)
    return context.json({ paid: true })
  })

  /** Sets what the user (the test user unless named) has on the platform. */
  app.post('/dev/balance', async context => {
    const { uid, amount } = await context.req.json<{ uid?: number; amount: number }>()
    // Without a `uid` the first user matches.
    const user = users(platform).find(row => uid === undefined || row.uid === uid)
    // Written as a negation so that a missing amount, which compares as false, is refused like a
    // negative one.
    if (!user || !(amount >= 0)) return context.json({ error: 'Takes {uid?, amount}' }, 400)
    // Replaces the balance instead of adding to it, rounded to cents: 12.346 becomes 12.35.
    user.balance = Math.round(amount * 100) / 100
    return context.json({ uid: user.uid, balance: user.balance })
  })

  app.get('/dev/wallet/:payment', context => {
    const reference = context.req.param('payment')
    const payment = startedPayments(platform).get(reference)
    if (!payment) return context.notFound()
    return context.html(walletPage(reference, formatCents(feeOf(payment.bills))))
  })
}

/**
 * A click between the buttons has no value and is ignored. The result takes the place of the
 * buttons, so one page sends its answer once unless it is reloaded.
 */
const walletPage = (reference: string, amount: string) => `<!doctype html>
<html lang="zh-Hans">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>TNG 钱包（沙盒）</title>
  <style>
    body { margin: 0; padding: 56px 24px; font: 16px/1.6 system-ui, sans-serif; text-align: center; color: #151515 }
    b { display: block; margin: 8px 0 32px; font-size: 36px }
    button { display: block; width: 100%; margin-top: 12px; padding: 14px; border: 0; border-radius: 26px; font: inherit; background: #eee }
    button:first-child { background: #005abb; color: #fff }
  </style>
  <p>TNG 钱包（沙盒，不会真的扣款）</p>
  <b>${amount}</b>
  <div>
    <button value="complete">确认支付</button>
    <button value="cancel">取消支付</button>
  </div>
  <script>
    const buttons = document.querySelector('div')
    buttons.onclick = async ({ target }) => {
      if (!target.value) return
      const body = JSON.stringify({ order: '${reference}', answer: target.value })
      const response = await fetch('/dev/pay', { method: 'POST', body })
      const { paid, error } = await response.json()
      buttons.textContent = error || (paid ? '支付成功，请返回 Velnora 查看订单' : '已取消支付，请返回 Velnora')
    }
  </script>
</html>`
