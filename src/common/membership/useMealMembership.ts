/*
 * Sells the monthly membership and its add-on packets on a page. The loaded offer comes first:
 * both buy functions take the id and canBuy from it and do nothing until it is there. canBuy then
 * decides which of the two is for sale, the month while it is true and the add-ons once it is
 * false. Each purchase has its own bill payment, and both load the same offer again when a payment
 * is left in doubt.
 */
import {
  createOrderJlRedpacket,
  createOrderTcRedpacket,
  getMealRedpacket,
  type MealRedpacketIndex,
} from '@/api/meal-redpacket'
import { cancelTcOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { useBillPayment } from '@/common/pay/useBillPayment'
import type { Outgoing } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { AWAITED, celebrate, WELCOME } from './celebrate'
import { toMealOffer } from './meal-offer'

const ENDED = 2

/** Cancels an order that surely wasn't paid. */
export async function giveUp(id: Id) {
  try {
    await cancelTcOrderApi(id)
  } catch (error) {
    tellFailure(error, '[meal-membership]取消订单失败', '取消订单失败, 请重试')
  }
}

/**
 * What the two purchases share; they differ in the request that creates the order, the words of
 * thanks and the choice passed to pay.
 */
function usePurchase<Choice extends object>(
  createOrder: (choice: Choice) => Outgoing<{ data: { id: Id } }>,
  thanks: string,
  reload: () => unknown,
) {
  const own = useOwnPage()
  return useBillPayment({
    orderType: 'mealRedpacket',
    create: (choice: Choice) => createOrder(choice).map(({ data }) => data.id),
    // The thanks are given only for a sure payment; otherwise the user is told to look again
    // later.
    paid: (_, isSure) => void celebrate(own, isSure ? thanks : AWAITED),
    // An order that may be paid stays: the page tells what has come of it.
    left: (id, { mayBePaid }) => void (mayBePaid ? reload() : giveUp(id)),
  })
}

/** The membership with monthly red packets: what it offers and how it is bought. */
export function useMealMembership({ isTab }: { isTab: boolean }) {
  const own = useOwnPage()

  async function leaveWhenEnded({ status }: MealRedpacketIndex) {
    // A tab stays open with an ended offer, while any other page closes itself after the toast.
    if (isTab || status !== ENDED) return
    await showToast({ title: '活动已结束' })
    own.close()
  }
  const offer = usePageData(
    async () => {
      const index = await getMealRedpacket()
      await leaveWhenEnded(index)
      return toMealOffer(index)
    },
    { log: '[meal-membership]获取套餐红包失败' },
  )

  // offer.load is handed over as a value here, so offer has to be created before the purchases.
  const month = usePurchase(createOrderTcRedpacket, WELCOME, offer.load)
  const addOn = usePurchase(createOrderJlRedpacket, '您已成功购买加量红包，快去下单吧！', offer.load)

  function buyMonth() {
    if (!offer.data.value) return
    const { id, canBuy } = offer.data.value
    if (canBuy) month.pay({ mealRedpacket_id: id })
    else showToast({ title: '本月次数已用完' })
  }
  function buyAddOn(dosages_index: number) {
    if (!offer.data.value) return
    const { id, canBuy } = offer.data.value
    // While the month can still be bought, the add-ons are held back and the user is told to
    // become a member first.
    if (canBuy) showToast({ title: '需先开通会员才可购买加量红包' })
    else addOn.pay({ mealRedpacket_id: id, dosages_index })
  }

  // The month stands first in bills, and the tests reach it as bills[0].
  return { offer, bills: [month, addOn], buyMonth, buyAddOn }
}
