/*
 * Lets users add money to their wallets, either through a paid bill or with a prepaid card. The
 * two order calls share one path: they choose a wallet and a list of offers, open a bill and
 * answer its id, and the balance changes only when that bill's `onPaid` runs. A prepaid card needs
 * no bill and is credited at once. The remaining calls tell guests and users alike which offers
 * exist and whether a store or chain sells balance.
 */
import type * as client from '@/api/credit'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { toCents } from '../../kit/money'
import { type Platform, part } from '../../kit/platform'
import { settings } from '../dev/settings'
import { openBill } from '../payments/bills'
import { type Store, storeById } from '../stores/catalog'
import { changeBalance, type Wallet } from './ledger'
import { AGENCY_OFFERS, giftFor, PLATFORM_OFFERS, STORE_OFFERS } from './offers'

/** Codes of prepaid cards and what they are worth, in cents; each counts once. */
const cardCodes = part(
  () =>
    new Map([
      ['VELNORA50', 5000],
      ['VELNORA100', 10_000],
    ]),
)

/** Chains sell a balance of their own. */
export const sellsBalance = (store?: Store) => Boolean(store?.traits.brand)

/**
 * What differs between the two kinds of order. `wallet` is a key such as `platform`, `brand7` or
 * `store1`, and decides which balance is filled.
 */
interface Recharge {
  type: string
  wallet: Wallet
  title: string
  offers: client.RechargeItem[]
}

function openRecharge(
  platform: Platform,
  { user, input }: UserCall,
  { type, wallet, title, offers }: Recharge,
) {
  // The price comes from the caller, so both limits are checked in cents before a bill exists. A
  // price of 10000 gives 1,000,000 and still passes.
  const fee = toCents(input.number('price'))
  if (fee <= 0) throw new Refusal('充值金额有误')
  if (fee > 1_000_000) throw new Refusal('单次充值不能超过10000元')
  return openBill(platform, {
    type,
    uid: user.uid,
    title,
    fee,
    // The gift is part of the amount credited but is also passed on its own, so that a refund can
    // leave it out: 50 paid with a gift of 3 credits 5300 cents, 300 of them as gift.
    onPaid() {
      const gift = giftFor(offers, fee)
      changeBalance(platform, user, { wallet, cents: fee + gift.cents, gift: gift.cents, title })
      user.points += gift.points
    },
  }).id
}

/** The brand whose balance the app has chosen; the platform's own row is none. */
function chosenBrand({ input }: UserCall) {
  // `current` is an untyped field of the request, and `typeof null` is also 'object', hence the
  // separate test for null.
  const { current } = input.fields
  if (typeof current !== 'object' || current === null) return undefined
  // The defaults stand first so that the caller's values replace them; an object without a type
  // ends up as no brand.
  const { type, id } = { type: '', id: 0, ...current }
  return type === 'brand' ? Number(id) : undefined
}

export function rechargeCalls({ open, post }: Api, platform: Platform) {
  const ORDERS = 'api/user.member.credit.RechargeOrderCreate'
  // A function rather than a value, so that a changed setting counts from the next call on.
  const hasAgencies = () => Boolean(settings(platform).chainBalance)

  open.get<typeof client.getBalanceInfoApi>(`${ORDERS}/index`, () => ({
    recharge: { items: PLATFORM_OFFERS },
  }))
  open.get<typeof client.getBalanceAgencyChainSettingApi>(
    'api/user.member.credit.balance_agency_chain_setting/isOpen',
    () => ({ data: hasAgencies() }),
  )
  open.get<typeof client.getRechargeAgentSettingApi>(
    'api/user.member.credit.balance_agency_chain_setting/getRechargeConfig',
    () => ({ data: { is_open: hasAgencies(), charge_list: AGENCY_OFFERS } }),
  )
  open.get<typeof client.getMemberStoreRechargeSettingApi>(
    'api/user.member.credit.user_balance_by_store/getMemberStoreRechargeSetting',
    ({ input }) => {
      const isOpen = sellsBalance(storeById(platform, input.number('sid')))
      return { is_open: Boolean(isOpen), charge_list: isOpen ? STORE_OFFERS : [] }
    },
  )

  post<typeof client.submitBalanceOrderApi>(`${ORDERS}/submit`, call => {
    // A brand id of 0 or one that isn't a number is falsy and falls back to the platform's wallet.
    const brand = chosenBrand(call)
    const id = openRecharge(platform, call, {
      type: 'recharge',
      wallet: brand ? `brand${brand}` : 'platform',
      title: '余额充值',
      offers: hasAgencies() ? AGENCY_OFFERS : PLATFORM_OFFERS,
    })
    return { id }
  })
  post<typeof client.submitStoreBalanceOrderApi>(
    'api/user.member.credit.user_balance_by_store/createOrder',
    call => {
      const store = storeById(platform, call.input.number('sid'))
      // `sellsBalance` already answers false for a missing store; testing `!store` as well lets
      // the compiler treat `store` as present below.
      if (!store || !sellsBalance(store)) throw new Refusal('该门店未开通余额充值')
      const data = openRecharge(platform, call, {
        type: 'member_store_recharge',
        wallet: `store${store.id}`,
        title: `${store.title} 余额充值`,
        offers: STORE_OFFERS,
      })
      return { data }
    },
  )
  post<typeof client.submitRechargeCardApi>(`${ORDERS}/rechargecard`, ({ user, input }) => {
    const code = input.text('card_no').trim().toUpperCase()
    const cents = cardCodes(platform).get(code)
    if (!cents) throw new Refusal('卡密无效或已被使用')
    // A used code is gone from the map, so a second try gets the same refusal as an unknown one.
    // Nothing is awaited between lookup and removal, so two requests can't both use a card.
    cardCodes(platform).delete(code)
    changeBalance(platform, user, { wallet: 'platform', cents, title: '储值卡充值' })
    return { msg: `充值成功，到账${cents / 100}元` }
  })
}
