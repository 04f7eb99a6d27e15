import { computed, markRaw, type Ref, ref, shallowRef } from 'vue'
import {
  type DiscountCardOption,
  getCardListApi,
  getMemberCenterInfoApi,
  getStoreDiscountApi,
  postCreateOrderApi,
  type StoreDiscount,
} from '@/api/discount-card'
import type { Amount, Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { showModal } from '@/utils/toast'
import { cardSaving } from './amount'
import { RIDER_DELIVERY } from './modes'
import type { useOrderMode } from './useOrderMode'

const FULL_PRICE = 10

export interface CardPackage extends DiscountCardOption {
  /** The store's rate for the card, in tenths */
  new_discount: number
}

const logged = (error: unknown) => console.error('[discount-card]API调用失败', error)

const isExpired = (deadline: number) => deadline * 1000 < Date.now()

/** The discount cards that the checkout offers to whoever holds none, and the rate the holder's order gets. */
export function useDiscountCards({
  sid,
  goodsTotal,
  mode,
  onRateChange,
}: {
  sid: () => Id
  goodsTotal: Ref<Amount | undefined>
  mode: Pick<ReturnType<typeof useOrderMode>, 'orderTypeIndex' | 'orderTypeModeSelectCn'>
  /** The server prices the order anew. */
  onRateChange: () => void
}) {
  const packages = shallowRef<DiscountCardOption[]>([])
  const storeDiscountData = shallowRef<StoreDiscount[]>([])
  const isDiscountExpired = ref(false)
  const is_card = ref(false)
  /** The user has changed the order's mode since the cards were asked for. */
  const hasSwitched = ref(false)
  const hasSeenRider = ref(false)
  /**
   * Whose rate counts: 1 takeout, 0 in the store, -1 not decided. For card holders the mode that comes first is
   * takeout until they switch, and then only what riders bring; others have no rate in the store.
   */
  const is_takeout = computed(() => {
    if (!is_card.value) return hasSeenRider.value ? 1 : -1
    const isFirst = mode.orderTypeIndex.value === 0 && !hasSwitched.value
    return isFirst || mode.orderTypeModeSelectCn.value === RIDER_DELIVERY ? 1 : 0
  })
  const selectDataIndexIndividual = ref<Id | null>(null)

  const rateOf = (row: StoreDiscount) =>
    Number(is_takeout.value === 0 ? row.in_store_discount : row.takeout_discount)

  const packageDataIndividual = computed<CardPackage[]>(() =>
    packages.value.map(option => {
      const row = storeDiscountData.value.find(({ discount_card_id }) => discount_card_id === option.id)
      return { ...option, new_discount: row ? rateOf(row) : FULL_PRICE }
    }),
  )
  const saving = computed(() =>
    cardSaving(goodsTotal.value, Math.min(FULL_PRICE, ...storeDiscountData.value.map(rateOf))),
  )
  const isOffered = computed(() => isDiscountExpired.value && packages.value.length > 0)

  async function getCardList() {
    const [person] = await getCardListApi({ sid: sid(), type: 'person' })
    if (person?.discount) packages.value = person.discount
  }

  async function getMemberCenterInfo() {
    const { memberInfo } = await getMemberCenterInfoApi()
    if (!memberInfo) isDiscountExpired.value = true
    else if (memberInfo.deadline) {
      is_card.value = true
      isDiscountExpired.value = isExpired(memberInfo.deadline)
      onRateChange()
    }
  }

  async function storeDiscount() {
    const rates = await getStoreDiscountApi({ sid: sid() })
    if (rates.length) storeDiscountData.value = rates
  }

  function loadCards() {
    hasSwitched.value = false
    getCardList().catch(logged)
    getMemberCenterInfo().catch(logged)
    storeDiscount().catch(logged)
  }

  function changeMode(name: string) {
    hasSwitched.value = true
    if (name === RIDER_DELIVERY) hasSeenRider.value = true
  }

  function selectDiscountsIndividual(id: Id) {
    selectDataIndexIndividual.value = selectDataIndexIndividual.value === id ? null : id
  }

  const bill = useBillPayment({
    orderType: 'discount_card',
    create: (order: { discount_card_id: Id }) => postCreateOrderApi(order).map(({ data }) => data.id),
    retries: true,
    // After a wallet too: the user's cards tell whether there is a new one.
    paid() {
      onRateChange()
      loadCards()
    },
  })
  /** Asks whether to buy the chosen card, and opens its payment. */
  const { run: buyCard } = useGuardedAction(
    async () => {
      const discount_card_id = selectDataIndexIndividual.value
      if (discount_card_id === null) return
      const isWanted = await showModal({ title: '', content: '是否购买超实惠省钱卡', showCancel: true })
      selectDataIndexIndividual.value = null
      if (isWanted) await bill.pay({ discount_card_id })
    },
    { log: '[discount-card]购买省钱卡失败' },
  )

  return {
    packageDataIndividual,
    saving,
    isOffered,
    is_takeout,
    selectDataIndexIndividual,
    bill: markRaw(bill),
    loadCards,
    changeMode,
    selectDiscountsIndividual,
    buyCard,
  }
}
