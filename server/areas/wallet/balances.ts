/*
 * Answers the calls that show balances, list their history, refund them and manage member cards.
 * Each handler first turns a request's id into a wallet name, then leaves the sums to the ledger.
 * Amounts are in cents inside and leave as ringgit texts with two decimals. Refunds pass through
 * one shared function, whichever wallet they concern.
 */
import type * as client from '@/api/credit'
import type { bindCardApi } from '@/api/tray'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { owned } from '../../kit/users'
import { storeById, stores } from '../stores/catalog'
import { balanceOf, clearBalance, giftOf, recordsOf, type Wallet } from './ledger'
import { sellsBalance } from './recharge'

/** The first agency is the platform's own: what it holds pays orders. */
const AGENCIES = [
  { id: 1, title: '吉隆坡市区联营' },
  { id: 2, title: '八打灵校园联营' },
]
/**
 * Agency 1 has no wallet of its own: ids up to 1 lead to "platform", and 2 gives "agent2".
 */
const agencyWallet = (id: number): Wallet => (id > 1 ? `agent${id}` : 'platform')

interface MemberCard {
  uid: number
  agency: string
  number: string
}
/**
 * Cards of all users share this list, so handlers must compare the uid themselves.
 */
export const memberCards = owned((): MemberCard[] => [])

/** Calls about the balances that a user holds, and about the cards that spend them. */
export function balanceCalls({ open, get, post }: Api, platform: Platform) {
  const ORDERS = 'api/user.member.credit.RechargeOrderCreate'
  const AGENT = 'api/user.member.credit.user_balance_by_agent'
  const STORE = 'api/user.member.credit.user_balance_by_store'

  const page = ({ user, input }: UserCall, wallet: Wallet) =>
    input.page(recordsOf(platform, user, wallet), 20)
  // send is the gift part already inside credit2, not an extra on top; giftOf caps it at the
  // balance.
  const held = ({ user }: UserCall, wallet: Wallet) => ({
    credit2: toRinggit(balanceOf(platform, user, wallet)).toFixed(2),
    send: toRinggit(giftOf(platform, user, wallet)).toFixed(2),
  })
  const agencyOf = ({ input }: UserCall) => agencyWallet(input.number('sub_agentid'))
  const storeOf = ({ input }: UserCall): Wallet => `store${input.number('sid')}`

  // Both paths give the same platform history.
  for (const path of ['creditLists', 'creditListBySingleStore'])
    get<typeof client.getBalanceDetailListApi>(`${ORDERS}/${path}`, call => ({
      records: page(call, 'platform'),
    }))
  // Same rows as the other histories, but this client expects a bare list and the names amount and
  // create_time.
  get<typeof client.getRechargeDetailListByBrandApi>('api/user.member.account/creditListsByBrand', call =>
    page(call, `brand${call.input.number('brand_id')}`).map(({ num, createtime, ...row }) => ({
      ...row,
      amount: num,
      create_time: createtime,
    })),
  )
  get<typeof client.balanceListByAgentDetailApi>(`${ORDERS}/creditListsByAgent`, call => ({
    records: page(call, agencyOf(call)),
  }))
  get<typeof client.getCreditListsByStoreApi>(`${STORE}/creditListsByStore`, call => ({
    records: page(call, storeOf(call)),
  }))

  get<typeof client.balanceListByAgentApi>(`${AGENT}/index`, call =>
    AGENCIES.map(({ id, title }) => ({ agentid: id, agent_title: title, ...held(call, agencyWallet(id)) })),
  )
  open.get<typeof client.getStoreBalanceIsOpenApi>(`${STORE}/getStoreBalanceIsOpen`, () => ({ data: true }))
  // Stores with nothing in them are left out. The balance is a text by then, and "0.00" would
  // count as true, hence the Number.
  get<typeof client.balanceListByStoreApi>(`${STORE}/index`, call =>
    stores(platform)
      .filter(sellsBalance)
      .map(({ id, title }) => ({ sid: id, store_title: title, ...held(call, `store${id}`) }))
      .filter(({ credit2 }) => Number(credit2)),
  )

  // Money paid in is spent before gifts. With 97.20 left and 12.00 of gifts, 85.20 can be
  // refunded; with 10.00 left, the whole rest counts as gift and nothing can.
  const refundable = ({ user }: UserCall, wallet: Wallet) =>
    balanceOf(platform, user, wallet) - giftOf(platform, user, wallet)
  // When only gift money is left, it answers false and changes nothing. Otherwise clearBalance
  // empties the wallet, so the gift part is lost along with the refund.
  function refund(call: UserCall, wallet: Wallet) {
    if (refundable(call, wallet) <= 0) return { data: false }
    clearBalance(platform, call.user, wallet)
    return { data: true }
  }
  const amount = (cents: number) => ({ data: toRinggit(cents).toFixed(2) })
  get<typeof client.getCanRefundBalanceApi>(`${ORDERS}/getCanRefundNum`, call =>
    amount(refundable(call, agencyOf(call))),
  )
  get<typeof client.getCanRefundStoreBalanceApi>(`${STORE}/getCanRefundNum`, call =>
    amount(refundable(call, storeOf(call))),
  )
  post<typeof client.refundBalanceApi>(`${ORDERS}/refund`, call => refund(call, agencyOf(call)))
  // storeOf builds a wallet name from any number, so an unknown store has to be caught here; it
  // would otherwise look like an empty balance.
  post<typeof client.refundBalanceByStoreApi>(`${STORE}/refund`, call => {
    if (!storeById(platform, call.input.number('sid'))) throw new Refusal('门店不存在')
    return refund(call, storeOf(call))
  })

  get<typeof client.cardListByAgentApi>(`${AGENT}/cardList`, ({ user }) =>
    memberCards(platform)
      .filter(({ uid }) => uid === user.uid)
      .map(({ agency, number }) => ({ agent_title: agency, card_no: number })),
  )
  post<typeof client.unbindApi>(`${AGENT}/unbind`, ({ user, input }) => {
    // The owner is compared as well as the number, so nobody can unbind another user's card.
    remove(memberCards(platform), card => card.uid === user.uid && card.number === input.text('card_no'))
  })
  post<typeof bindCardApi>('api/user.tray.user/bindCard', ({ user, input }) => {
    // Trimming and upper-casing come first, so " kl880126 " is treated as the card KL880126 in
    // both checks below.
    const number = input.text('card_no').trim().toUpperCase()
    // Optional letters, then at least four digits up to the end: KL880126 passes, KL12 does not.
    // Failures here are answered with data 0 and a message, not thrown as a Refusal.
    if (!/^[A-Z]*\d{4,}$/.test(number)) return { data: 0, msg: '卡号不存在' }
    // Looks through the cards of all users, so a number has one holder at a time; binding one's
    // own card again is refused too.
    if (memberCards(platform).some(card => card.number === number)) return { data: 0, msg: '该卡已被绑定' }
    // A card bound here goes to the first agency, whatever its letters are.
    memberCards(platform).push({ uid: user.uid, agency: AGENCIES[0]?.title ?? '', number })
    return { data: 1 }
  })
}
