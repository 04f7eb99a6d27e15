import { ref, watch } from 'vue'
import { bindTrayApi } from '@/api/tray'
import { getUserInfoApi } from '@/api/user'
import { tellFailure } from '@/base/failure'
import { useOrderPayment } from '@/common/order/useOrderPayment'
import { useTrayBinding } from '@/common/tray/useTrayBinding'
import { takeQuery, usePage } from '@/platform/page-hooks'
import { currentPage } from '@/platform/pages'
import { navPage, pageUrl } from '@/utils/route'
import { closeLoading, showLoading } from '@/utils/toast'
import { useLiveMeal } from './useLiveMeal'

const HOME = '/pages/index/index'
const BIND_DELAY = 1000

/** The canteen order under way: further plates join it, then it is paid. */
export function useTrayOrder() {
  const page = usePage()
  /** Waited for a recharge */
  let handedPlate = takeQuery('recharge_plate_no')
  /** Waits until an earlier order is paid */
  const waitingPlate = page.query.plate_no_not_bind_by_not_pay_order

  const payment = useOrderPayment('tray', finish)
  const { meal, order, isPayable, showDue, stop } = useLiveMeal(() => payment.isOpen.value)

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
    plates: () => Object.keys(order.value?.list ?? {}),
    mayBind: askPhone,
    bound: meal.load,
    rechargeUrl: plate => pageUrl('/system-page/balance-recharge/index', { plate_no: plate, path: 2 }),
    payEarlier: showDue,
    declined: () => order.value || navPage(HOME),
  })

  // Who comes without a meal comes to begin one.
  const stopWaiting = watch(meal.data, () => {
    stopWaiting()
    const plate = handedPlate
    handedPlate = undefined
    if (plate) binding.bindAgain(plate)
    else if (!order.value && currentPage() === page) binding.scan()
  })

  async function finish() {
    stop()
    if (waitingPlate) {
      showLoading({ title: '绑定中', mask: true })
      try {
        await new Promise(resolve => setTimeout(resolve, BIND_DELAY))
        await bindTrayApi(waitingPlate)
      } catch (error) {
        tellFailure(error, '[tray-order]支付后绑定餐盘失败')
      } finally {
        closeLoading()
      }
    }
    navPage(HOME, 'reLaunch')
  }

  return {
    meal,
    isPayable,
    payment,
    binding,
    isAskingPhone,
    bindWithPhone: () => binding.bind(plateForPhone),
  }
}
