/*
 * Joins the user's account, the tenant's design and the tenant's own record into one object for
 * the personal centre. Each run of the load callback starts all requests together, and the first
 * one also decides when the page may appear. The answer about the recharge mode steers most of the
 * rest: whether a balance is shown as a figure, whether a tap opens a page or the choice of a
 * brand, and which brands are listed. Everything derived goes through the current account record,
 * so a change of login replaces it all at once.
 */
import { computed, proxyRefs, ref } from 'vue'
import type { BrandBalance } from '@/api/credit'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { loadTenant, useTenant } from '@/common/account/useTenant'
import { requireLogin } from '@/utils/login-page'
import { navPage, pageUrl } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { brandRows, discountCardState, holdsBrandBalances } from './rules'
import { type AccountCell, pointsAndPackets } from './shortcuts'
import { useAccount } from './useAccount'
import { useMineDesign } from './useMineDesign'

const RECHARGE = '/system-page/balance-recharge/index'
const BALANCES = '/system-page/balance-list/index'
/** The page appears in one piece, but waits no longer (ms) for slow parts of it. */
const PATIENCE = 1200

/** The personal centre: the user's account in the tenant's design. */
export function useMine() {
  // The record and its loader are taken out here, so that the remaining refs can be spread into
  // the result. In what remains, user.user is the ref of the server's user record.
  const { account, load: loadAccount, ...user } = useAccount()
  const { load: loadDesign, ...design } = useMineDesign()
  const tenant = useTenant()
  const refundsBalance = computed(() => Boolean(tenant.value.is_refund))

  const isReady = ref(false)
  useLoadOnShow(async () => {
    // This has to come before account.value is read: it replaces the record at once, before any
    // waiting, when the token has changed. Read earlier, the three parts below could belong to the
    // previous login.
    const own = loadAccount()
    const { recharge, mealPackets, discountCard } = account.value
    const all = Promise.all([
      own,
      loadDesign(),
      loadTenant(),
      ...[recharge, mealPackets, discountCard].map(part => part.load()),
    ])
    // Only the first load holds the page back. If everything answers in 300 ms the page appears
    // then; if one part takes 3 seconds, it appears after 1200 ms and that part fills in later.
    if (!isReady.value) await Promise.race([all, new Promise(resolve => setTimeout(resolve, PATIENCE))])
    isReady.value = true
    await all
  })

  const mealPackets = computed(() => account.value.mealPackets.answer.value)
  const discountCard = computed(() =>
    discountCardState(account.value.discountCard.answer.value ?? {}, Date.now()),
  )

  const recharge = computed(() => account.value.recharge.answer.value)
  const brands = computed(() => (recharge.value ? brandRows(recharge.value) : []))
  const isChoosingBrand = ref(false)
  const brandButton = ref('')

  function openBalance(page: string, buttonText: string) {
    // Without the recharge mode it can't be told where the tap should lead, so the mode is asked
    // for again and the user is told to retry. The tap itself isn't resumed when the answer comes.
    if (!recharge.value) {
      account.value.recharge.load()
      showModal({ title: '提示', content: '充值模式暂未获取完毕，请稍后再试' })
    } else if (holdsBrandBalances(recharge.value)) {
      // The tapped entry gives the button its text, but the choice itself leads to the recharge
      // page through rechargeBrand.
      brandButton.value = buttonText
      isChoosingBrand.value = true
    } else navPage(page)
  }
  const openRecharge = () => openBalance(RECHARGE, '去充值')
  const openBalances = () => openBalance(BALANCES, '去查看')

  function rechargeBrand({ type, id }: Pick<BrandBalance, 'type' | 'id'>) {
    isChoosingBrand.value = false
    navPage(pageUrl(RECHARGE, { brand_id: type === 'platform' ? undefined : id }))
  }

  /** Where balances are held per brand, only the fixed layout has a cell for them. */
  const balanceCell = computed((): AccountCell | undefined => {
    const model = recharge.value
    const cell = { name: '余额', open: openBalances }
    // A balance that isn't split by brand is shown in each layout, as the credit2 of the user's
    // record.
    if (model && !holdsBrandBalances(model))
      return { ...cell, value: user.amountOf(user.user.value?.credit2) }
    if (design.layout.value !== 1) return undefined
    // This also covers a mode that hasn't been answered yet, so the fixed layout shows the
    // sentence until then.
    if (!model?.is_only_brand) return { ...cell, value: '点击查询余额', isWords: true }
    return {
      name: '余额',
      value: user.amountOf(model?.only_brand_balance),
      // With a single brand there is nothing to choose, so the tap goes straight to that brand's
      // recharge.
      open: () => rechargeBrand({ type: 'brand', id: model?.only_brand_id ?? '' }),
    }
  })
  const cells = computed((): AccountCell[] => [
    ...(balanceCell.value ? [balanceCell.value] : []),
    ...pointsAndPackets(user),
  ])

  function openProfile() {
    const { is_invited, inviter = '' } = user.user.value ?? {}
    // Three cases are told apart: an unknown state gives an empty string, a truthy one gives 1,
    // and another such as 0 gives 2.
    const invitation = is_invited === undefined ? '' : is_invited ? 1 : 2
    if (requireLogin())
      navPage(pageUrl('/user-info-page/user-info/index', { is_invited: invitation, invited: inviter }))
  }
  const openMemberCode = () => requireLogin() && navPage('/user-info-page/user-info/qrCode')

  // The refs are unwrapped on access, so users of the result read isReady or cells without .value.
  // Taking a field out into a variable copies its present value and loses the updates.
  return proxyRefs({
    ...user,
    ...design,
    tenant,
    refundsBalance,
    isReady,
    mealPackets,
    discountCard,
    cells,
    brands,
    brandButton,
    isChoosingBrand,
    openRecharge,
    openBalances,
    rechargeBrand,
    openProfile,
    openMemberCode,
  })
}

export type Mine = ReturnType<typeof useMine>
