/*
 * Leads from the choice of a discount card to its payment. Showing a kind loads its packages, and
 * buying reads the option chosen for that kind. An enterprise card first needs a registered
 * company: if there is none, the form is asked for, and sending it goes on to the same order.
 */
import { computed, ref, watch } from 'vue'
import {
  type EnterpriseApplication,
  getCardListApi,
  getInfoByUidApi,
  postApplyApi,
  postCreateOrderApi,
} from '@/api/discount-card'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { plainNumber } from '@/common/account/phone'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { usePageQuery } from '@/platform/page-hooks'
import type { CardKind } from './cards'

/** The cards on sale, the choice among them, and the way to the payment. */
export function useCardPurchase() {
  const { ask, close } = useOwnPage()
  // An absent or unknown type in the address gives the enterprise card.
  const kind = ref<CardKind>(usePageQuery().type === 'individual' ? 'individual' : 'enterprise')

  const packages = {
    enterprise: useLoad(() => getCardListApi({ type: 'enterprise' }), '[equity-card]获取企业卡失败'),
    individual: useLoad(() => getCardListApi({ type: 'person' }), '[equity-card]获取个人卡失败'),
  }
  // Immediate, so the first kind loads without a switch; the other one waits until it is shown.
  watch(kind, shown => packages[shown].load(), { immediate: true })

  const packageIndex = ref(0)
  /** The chosen option of either card; it stands while another package is looked at. */
  const chosen = ref<Record<CardKind, Id>>({ enterprise: '', individual: '' })
  // The package index counts for enterprise cards alone; individual options come from the first
  // package. Until a list has loaded there are no options.
  const options = computed(() => {
    const index = kind.value === 'enterprise' ? packageIndex.value : 0
    return packages[kind.value].data.value?.[index]?.discount ?? []
  })

  const bill = useBillPayment({
    orderType: 'discount_card',
    create: (order: { discount_card_id: Id }) => postCreateOrderApi(order).map(({ data }) => data.id),
    // An unsure payment is explained before the page closes, since the notice belongs to this
    // page.
    async paid(_, isSure) {
      if (!isSure)
        await ask({ title: '省钱卡待支付确认', content: '支付结果确认后，省钱卡将自动生效，请稍后查看' })
      close()
    },
    retries: true,
  })
  const order = () => bill.pay({ discount_card_id: chosen.value[kind.value] })

  const isAskingCompany = ref(false)
  // Both a missing answer and an empty object mean that no company is registered.
  const hasCompany = async () => Object.keys((await getInfoByUidApi()) ?? {}).length > 0

  const { run: buy, pending } = useGuardedAction(
    async () => {
      // Without a package nobody need fill in the form: the server refuses the order at once.
      const isForCompany = kind.value === 'enterprise' && chosen.value.enterprise !== ''
      if (isForCompany && !(await hasCompany())) isAskingCompany.value = true
      else await order()
    },
    { log: '[equity-card]获取企业信息失败' },
  )
  async function orderForCompany() {
    await order()
    // The form goes away only once the bill is open; after an order that failed it stays, so the
    // user can try again.
    if (bill.isOpen.value) isAskingCompany.value = false
  }
  const submit = useSingleSubmit({
    what: 'company',
    maybe: '企业信息可能已经提交',
    again: '再次提交将重复登记',
    // If the company turns out to be registered already, the order follows from here, as apply
    // orders only after a submit that succeeded.
    async isDone() {
      const isKnown = await hasCompany()
      if (isKnown) await orderForCompany()
      return isKnown
    },
    loading: '',
  })
  const { run: apply } = useGuardedAction(
    async (company: EnterpriseApplication) => {
      if (await submit(postApplyApi({ ...company, mobile: plainNumber(company.mobile) })))
        await orderForCompany()
    },
    { log: '[equity-card]提交企业信息失败' },
  )

  return {
    kind,
    packages,
    packageIndex,
    options,
    chosen,
    bill,
    buy,
    pending,
    isAskingCompany,
    apply,
  }
}
