/*
 * Issues member pay codes, reports the balance behind them and plays the cashier who charges them.
 * Asking for a member code records the user, the wallet and an end time in codes. currentCredit2
 * reads that list to decide whether to report a balance, and the cashier route takes its newest
 * entry to know whom to charge. Codes shown as pictures take another path: their digits travel in
 * the address and are not recorded.
 */
import type { Hono } from 'hono'
import type { getAuthcodeApi } from '@/api/credit'
import type { currentCredit2Api, MemberAuthCode } from '@/api/user'
import type { Api, UserCall } from '../../kit/api'
import { toCents, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned, users } from '../../kit/users'
import { pictureOf } from '../accounts/calls'
import { benefitCounts } from '../benefits/calls'
import { qrCode } from '../pictures/qr'
import { balanceOf, changeBalance, type Wallet } from './ledger'

/** How long (ms) a code pays, and its balance is watched */
const LIFETIME = 300_000

/**
 * Entries are appended in order of issue, which is what lets the cashier route take the last one
 * as the newest.
 */
const codes = owned((): { uid: number; wallet: Wallet; until: number }[] => [])

export function payCodeCalls({ get, post }: Api, platform: Platform) {
  const AUTH_CODE = 'api/user.member.credit.credit_authcode'
  // A brandId of 0 means the platform's own balance; 7 gives "brand7".
  const brandWallet = ({ input }: UserCall): Wallet => {
    const brand = input.number('brandId')
    return brand ? `brand${brand}` : 'platform'
  }

  /** One call for two codes: of a balance's card as a picture, of the member page as a text. */
  post<() => Promise<MemberAuthCode | Awaited<ReturnType<typeof getAuthcodeApi>>>>(
    `${AUTH_CODE}/myAuthcode`,
    call => {
      const { user, input, origin } = call
      const until = platform.clock.now() + LIFETIME
      // With a type, the answer is just a picture's address. It returns before codes is touched,
      // so it neither starts the watch nor gives the cashier anything to scan.
      if (input.text('type')) {
        // Padding keeps the length fixed: 42 becomes 0000000000000042, and with the 62 in front
        // there are 18 digits.
        const digits = String(Math.floor(Math.random() * 1e16)).padStart(16, '0')
        return { data: `${origin}/static/pay-codes/62${digits}.svg` }
      }
      const wallet = brandWallet(call)
      // From now on currentCredit2 reports this wallet for five minutes.
      codes(platform).push({ uid: user.uid, wallet, until })
      return {
        md5_data: crypto.randomUUID().replaceAll('-', ''),
        avatar: pictureOf(user, origin),
        mobile: user.mobile,
        uid: user.uid,
        credit1: user.points.toFixed(2),
        credit2: toRinggit(balanceOf(platform, user, wallet)).toFixed(2),
        redpacketTotal: benefitCounts(platform, user).redpacketTotal,
      }
    },
  )
  get<typeof currentCredit2Api>(`${AUTH_CODE}/currentCredit2`, call => {
    const wallet = brandWallet(call)
    // User and wallet must both match, so a code for the platform's balance does not open the view
    // of a brand's. Several codes may be live at once; one is enough.
    const isWatched = codes(platform).some(
      code => code.uid === call.user.uid && code.wallet === wallet && code.until > platform.clock.now(),
    )
    // -1 tells the client that no live code is left, which a balance of "0.00" could not.
    return { data: isWatched ? toRinggit(balanceOf(platform, call.user, wallet)).toFixed(2) : -1 }
  })
}

export function cashier(app: Hono, platform: Platform) {
  app.get('/static/pay-codes/:name', context => {
    // Drops ".svg" and whatever else is not a digit. The picture is drawn from the name alone,
    // with no lookup.
    const digits = context.req.param('name').replace(/\D/g, '')
    return context.body(qrCode(digits), 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'no-store' })
  })

  /** Plays the cashier who scans the newest member code; a negative amount fills the balance. */
  app.post('/dev/cashier', async context => {
    const { amount } = await context.req.json<{ amount: number }>()
    // The newest code of all users, whichever wallet it is for.
    const code = codes(platform).at(-1)
    const user = users(platform).find(({ uid }) => uid === code?.uid)
    if (!code || !user) return context.json({ error: 'No member code is shown' }, 404)
    const cents = toCents(amount)
    // NaN must be caught on its own, because comparing it with the balance is false and would let
    // it through into the ledger. A negative amount passes as long as the balance is not below it.
    if (!Number.isFinite(cents) || balanceOf(platform, user, code.wallet) < cents)
      return context.json({ error: 'The balance is too small' }, 409)
    // The sign turns here: an amount of 20 takes 20 ringgit off, and -20 adds them.
    changeBalance(platform, user, { wallet: code.wallet, cents: -cents, title: '付款码消费' })
    return context.json({ balance: toRinggit(balanceOf(platform, user, code.wallet)) })
  })
}
