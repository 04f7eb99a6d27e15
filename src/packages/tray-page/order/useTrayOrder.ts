import { ref, watch } from 'vue'
import { getUserInfoApi } from '@/api/user'
import { useOwnPage } from '@/base/useOwnPage'
import { useOrderPayment } from '@/common/pay/useBillPayment'
import { askForPlate, takeAgreement } from '@/common/tray/agreed-plates'
import { takeEarlierMeal } from '@/common/tray/earlier-meal'
import { useTrayBinding } from '@/common/tray/useTrayBinding'
import { takeQuery, usePage } from '@/platform/page-hooks'
import { pageUrl } from '@/utils/route'
import { useLiveMeal } from './useLiveMeal'

const HOME = '/pages/index/index'

/** The canteen order under way: further plates join it, then it is paid. */
export function useTrayOrder() {
  const page = usePage()
  const own = useOwnPage()
  /** Waited for a recharge */
  let handedPlate = takeQuery('recharge_plate_no')
  /** Waits until an earlier order is paid */
  let waitingPlate = page.query.plate_no_not_bind_by_not_pay_order

  const payment = useOrderPayment({ orderType: 'tray', paid: finish })
  const { meal, order, isPayable, showDue } = useLiveMeal({
    isPaying: () => payment.isOpen.value,
    startsDue: takeEarlierMeal() || Boolean(waitingPlate),
  })

  const isAskingPhone = ref(false)
  let hasPhone = false
  let plateForPhone = ''
  async function askPhone(plate: string) {
    plateForPhone = plate
    hasPhone ||= Boolean((await getUserInfoApi()).userInfo.mobile)
    isAskingPhone.value = !hasPhone
    return hasPhone
  }

  const binding = useTrayBinding({
    // Those of an earlier meal are free again, though it is still to be paid.
    plates: () => (meal.data.value?.isDue ? [] : Object.keys(order.value?.list ?? {})),
    mayBind: askPhone,
    bound: meal.load,
    rechargeUrl: plate => pageUrl('/system-page/balance-recharge/index', { plate_no: plate, path: 2 }),
    payEarlier: showDue,
    declined: () => order.value || own.open(HOME),
  })

  const beganEmpty = ref(false)
  // Who comes without a meal comes to begin one.
  const stopWaiting = watch(meal.data, () => {
    stopWaiting()
    beganEmpty.value = !order.value
    const plate = handedPlate
    handedPlate = ''
    if (plate) binding.bindHanded(plate)
    else if (!order.value && own.isInFront()) binding.scan()
  })

  async function finish() {
    if (waitingPlate && (takeAgreement(waitingPlate) || (await askForPlate(waitingPlate, own)))) {
      // Should the plate be refused, the page stays: without the meal that is paid.
      await meal.load()
      const isBound = await binding.bindAfterPayment(waitingPlate)
      // While a meal is still due, the plate goes on waiting for it.
      if (!meal.data.value?.isDue) waitingPlate = ''
      if (!isBound) return
    }
    // From a page that was opened meanwhile nobody is taken away: only this one goes.
    own.replace(HOME)
  }

  return {
    meal,
    beganEmpty,
    isPayable,
    payment,
    binding,
    isAskingPhone,
    bindWithPhone: () => binding.bind(plateForPhone),
  }
}
