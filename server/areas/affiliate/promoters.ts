/*
 * Keeps the applications, commission changes, withdrawals, team members and payout accounts of
 * promoters, and derives their figures from these lists on request. No running balance is stored:
 * what is left is the sum of signed changes, so a withdrawal has to be entered both as a
 * withdrawal and as a negative change. Applications and withdrawals start out waiting, and work()
 * moves them on once enough time has passed on the platform's clock.
 */
import { sum, toRinggit } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { owned, type User, userById } from '../../kit/users'
import { changeBalance } from '../wallet/ledger'

/** How long the platform's staff take */
const REVIEW_TIME = 60_000
const PAYOUT_TIME = 120_000
/** Withheld from a payout, in percent */
export const CHARGE = 1

/** 0 waiting, 1 accepted, 2 rejected */
interface Application {
  uid: number
  name: string
  mobile: string
  remark: string
  status: 0 | 1 | 2
  at: number
}

/** What changed a promoter's commission: 1 credited, 2 withdrawn, 3 anything else */
interface Change {
  uid: number
  kind: 1 | 2 | 3
  /**
   * Signed: a withdrawal is negative, so a plain sum gives what is left.
   */
  cents: number
  at: number
}

interface Withdrawal {
  uid: number
  number: string
  /**
   * Positive, and before the charge is taken off.
   */
  cents: number
  channel: string
  /** 1 paid out, 2 waiting, 3 cancelled */
  status: 1 | 2 | 3
  at: number
}

/** A user whom the promoter brought in (level 1), or whom one of those did */
interface Member {
  uid: number
  level: 1 | 2
  nickname: string
  spent: number
  orders: number
  at: number
}

export const applications = owned((): Application[] => [])
export const changes = owned((): Change[] => [])
export const withdrawals = owned((): Withdrawal[] => [])
export const members = owned((): Member[] => [])
export const accounts = owned((): { uid: number; account: string; realname: string }[] => [])

const of = <T extends { uid: number }>(rows: T[], { uid }: User) => rows.filter(row => row.uid === uid)

/**
 * The last application counts, so a later one overrides an earlier rejection.
 */
export const applicationOf = (platform: Platform, user: User) => of(applications(platform), user).at(-1)
export const isPromoter = (platform: Platform, user: User) => applicationOf(platform, user)?.status === 1
export const withdrawalsOf = (platform: Platform, user: User) => of(withdrawals(platform), user)

/** From the newest, each with what was left after it */
export function changesOf(platform: Platform, user: User) {
  // The total must run from the oldest change, hence the sorting first and the reversal last:
  // changes of 500 and then -200 are shown as -200 with 300 left, then 500 with 500 left. Sorting
  // makes a copy, so the stored order stays as it is.
  let left = 0
  return of(changes(platform), user)
    .toSorted((a, b) => a.at - b.at)
    .map(change => {
      left += change.cents
      return { ...change, left }
    })
    .reverse()
}

/** What a promoter has earned, and what may be withdrawn of it */
export function commissionOf(platform: Platform, user: User) {
  const rows = of(changes(platform), user)
  // Days are compared as text, which works because the year comes first. An empty day sorts before
  // every date and so takes in everything. Only kind 1 counts as earned; returned money shows up
  // in `left` alone.
  const earnedSince = (day: string) =>
    sum(
      rows
        .filter(({ kind, at }) => kind === 1 && platform.clock.local(at).date >= day)
        .map(({ cents }) => cents),
    )
  const today = platform.clock.local().date
  // These sums are before the charge.
  const asked = (status: Withdrawal['status']) =>
    sum(
      withdrawalsOf(platform, user)
        .filter(row => row.status === status)
        .map(({ cents }) => cents),
    )
  return {
    earned: earnedSince(''),
    today: earnedSince(today),
    month: earnedSince(`${today.slice(0, 8)}01`),
    left: sum(rows.map(({ cents }) => cents)),
    waiting: asked(2),
    paid: asked(1),
  }
}

export function teamOf(platform: Platform, user: User) {
  const team = of(members(platform), user)
  return {
    direct: team.filter(({ level }) => level === 1),
    indirect: team.filter(({ level }) => level === 2),
    orders: sum(team.map(({ orders }) => orders)),
  }
}

/**
 * Expects a positive amount. It leaves the commission at once, while the withdrawal itself still
 * waits for work() to pay it out.
 */
export function withdraw(platform: Platform, { uid }: User, cents: number, channel: string) {
  const at = platform.clock.now()
  // The time reduced to its digits, followed by a new id that tells apart withdrawals made at the
  // same moment.
  const number = `TX${platform.clock.text(at).replace(/\D/g, '')}${platform.nextId()}`
  withdrawals(platform).push({ uid, number, cents, channel, status: 2, at })
  changes(platform).push({ uid, kind: 2, cents: -cents, at })
}

export function keepAccount(
  platform: Platform,
  { uid }: User,
  account: { account: string; realname: string },
) {
  // The old row goes first, so a user has one account at a time.
  remove(accounts(platform), row => row.uid === uid)
  accounts(platform).push({ uid, ...account })
}

/**
 * Rounded to whole cents: 49 cents cost nothing, 50 cost 1.
 */
export const chargeOf = (cents: number) => Math.round((cents * CHARGE) / 100)

/** Applications are answered and withdrawals paid out as time goes by; who can't be phoned is rejected. */
export function work(platform: Platform) {
  // Can run repeatedly, since records that are no longer waiting are passed over. A mobile needs
  // at least 8 digits, other characters not counted: `+60 12-345` has 7 and is rejected.
  const now = platform.clock.now()
  for (const application of applications(platform))
    if (application.status === 0 && now - application.at >= REVIEW_TIME)
      application.status = application.mobile.replace(/\D/g, '').length < 8 ? 2 : 1

  for (const withdrawal of withdrawals(platform)) {
    if (withdrawal.status !== 2 || now - withdrawal.at < PAYOUT_TIME) continue
    // Marked as paid before the credit, so the next run skips it.
    withdrawal.status = 1
    const user = userById(platform, withdrawal.uid)
    // A withdrawal of 30000 cents credits 29700. For channels other than `credit` only the status
    // changes.
    const cents = withdrawal.cents - chargeOf(withdrawal.cents)
    if (user && withdrawal.channel === 'credit')
      changeBalance(platform, user, { wallet: 'platform', cents, title: '佣金提现' })
  }
}

export const yuan = (cents: number) => toRinggit(cents).toFixed(2)
