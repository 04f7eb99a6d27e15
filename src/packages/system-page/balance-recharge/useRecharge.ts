import { computed, ref } from 'vue'
import {
  getBalanceAgencyChainSettingApi,
  getBalanceInfoApi,
  getMemberStoreRechargeSettingApi,
  getRechargeAgentSettingApi,
  type RechargeItem,
  submitBalanceOrderApi,
  submitStoreBalanceOrderApi,
} from '@/api/credit'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { amountProblem } from '@/common/wallet/balance'
import { usePageQuery } from '@/platform/page-hooks'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { useWallet } from './useWallet'

/** Where a tray waits for the recharge, by the query's `path` */
const TRAY_PAGES: Record<string, (plate: string) => string> = {
  1: plate => pageUrl('/pages/index/index', { recharge_plate_no: plate, index: 1 }),
  2: plate => pageUrl('/tray-page/order/orderDetail', { recharge_plate_no: plate }),
}

/** The agency's own offers, where it keeps balances of its own */
async function loadAgencySetting() {
  const { data: isOn } = await getBalanceAgencyChainSettingApi()
  return isOn ? (await getRechargeAgentSettingApi()).data : undefined
}

async function loadOffers(sid?: string): Promise<{ items: RechargeItem[]; ofStore: boolean }> {
  const own = sid ? await getMemberStoreRechargeSettingApi(sid) : await loadAgencySetting()
  if (Number(own?.is_open)) return { items: own?.charge_list ?? [], ofStore: Boolean(sid) }
  return { items: (await getBalanceInfoApi()).recharge.items, ofStore: false }
}

/** Fills a balance with one of the amounts on offer, or with one that the user types. */
export function useRecharge() {
  const own = useOwnPage()
  const { sid, brand_id, plate_no, path = '' } = usePageQuery()

  /** Where a store's own recharge is refused, the platform's balance takes a typed amount; without an answer none does. */
  function ofStore() {
    const isRefused = offers.state.value === 'failed' && offers.error.value?.answered
    return sid && !isRefused ? offers.data.value?.ofStore : false
  }
  const wallet = useWallet({ sid, brand_id }, ofStore)
  async function askOffers() {
    if (brand_id) await wallet.askBrands()
    return loadOffers(sid)
  }
  /** The typed amount comes up with the offers. Later ones stand below it: nobody aims at it and taps an offer. */
  const areOffersLate = ref<boolean>()
  const log = '[balance-recharge]获取充值金额失败'
  const offers = usePageData(
    () => {
      const asked = askOffers()
      const isLate = aside(
        asked.then(() => false),
        true,
        log,
      )
      isLate.then(late => {
        areOffersLate.value ??= late
      })
      return asked
    },
    { log, onlyOnce: true },
  )

  const customAmount = ref('')
  const tapped = ref(-1)

  function startAgain() {
    customAmount.value = ''
    tapped.value = -1
  }
  async function finish(_: Id, isSure: boolean) {
    startAgain()
    // It stands until it is read: on a bad line other messages follow, and the balance loads after it.
    if (!isSure) await own.ask({ title: '提示', content: '支付结果请以账户余额为准' })
    if (!plate_no) return own.close()
    const trayPage = TRAY_PAGES[path]
    if (!trayPage) return void wallet.load()
    await new Promise(resolve => setTimeout(resolve, 1000))
    own.relaunch(trayPage(plate_no))
  }
  const ofPlatform = useBillPayment({
    orderType: 'recharge',
    create: (order: Parameters<typeof submitBalanceOrderApi>[0]) =>
      submitBalanceOrderApi(order).map(({ id }) => id),
    paid: finish,
    left: startAgain,
  })
  const ofOneStore = useBillPayment({
    orderType: 'member_store_recharge',
    create: (order: Parameters<typeof submitStoreBalanceOrderApi>[0]) =>
      submitStoreBalanceOrderApi(order).map(({ data }) => data),
    paid: finish,
    left: startAgain,
  })
  const bill = computed(() => (ofStore() ? ofOneStore : ofPlatform))

  function pay(price: number) {
    if (sid && ofStore()) ofOneStore.pay({ price, sid })
    else ofPlatform.pay({ price, current: wallet.brand.value })
  }

  function buyOffer(place: number, { charge }: RechargeItem) {
    tapped.value = place
    pay(Number(charge))
  }
  function buyCustom() {
    const problem = amountProblem(customAmount.value)
    tapped.value = -1
    if (problem) showToast({ title: problem })
    else pay(Number(customAmount.value))
  }
  /** The offer that is being paid */
  const chosen = computed(() => (bill.value.pending.value || bill.value.isOpen.value ? tapped.value : -1))
  /** It must be known first whose balance is filled. */
  const isBlocked = computed(() => bill.value.pending.value || !wallet.isKnown.value)

  return {
    offers,
    areOffersLate,
    wallet,
    customAmount,
    chosen,
    isBlocked,
    bills: [ofPlatform, ofOneStore],
    buyOffer,
    buyCustom,
  }
}
