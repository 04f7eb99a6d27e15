/*
 * Takes a courier from the customer's digits and a door size to an open door, then on to the page
 * for what was deposited. findDoor has to store a door before deposit can do anything. The opened
 * item is kept until this page is in front, so navigation happens right after the opening or at a
 * later show.
 */
import { ref, shallowRef } from 'vue'
import {
  type DoorSize,
  getiCabinetApi,
  getiPhoneApi,
  getiPriceApi,
  getLockInfoApi,
  type LockerDoor,
} from '@/api/locker'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { depositMessage } from '@/common/locker/messages'
import { onShow, usePageQuery } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { type DepositItem, depositedUrl } from './locker'
import { useDoor } from './useDoor'

/** From the customer's digits to an open door */
export function useDeposit() {
  const { lock_id = '' } = usePageQuery()
  const locker = usePageData(() => getLockInfoApi({ lock_id }), { log: '[locker]获取外卖柜失败' })
  const prices = usePageData(() => getiPriceApi({ lock_id }), { log: '[locker]获取存件价格失败' })
  const { openDoor } = useDoor()
  const own = useOwnPage()

  const code = ref('')
  const size = ref<DoorSize>('big')
  const door = shallowRef<LockerDoor>()
  const isConfirming = ref(false)
  const isDoorShown = ref(false)

  const { run: findDoor } = useGuardedAction(
    async () => {
      isConfirming.value = false
      const phone = await getiPhoneApi({ code: code.value, lock_id })
      if (!phone.data) return void showToast({ title: '请输入正确的手机尾号' })
      // An empty answer becomes undefined, and the door view is shown all the same; deposit then
      // returns at once.
      door.value = (await getiCabinetApi({ lock_id, size: size.value })).data || undefined
      isDoorShown.value = true
    },
    { log: '[locker]获取空闲柜门失败', loading: '' },
  )

  /** What the courier leaves behind the door that has opened */
  let opened: DepositItem | undefined

  async function deposit() {
    const cabInfo = door.value
    if (!cabInfo) return
    const price = prices.data.value?.[size.value]
    // Built before the wait, because the digits and the size can change while the door opens. With
    // 'small' at 0.8, the item keeps 0.8 even if the size is 'big' by then.
    const item = { lock_id, cabInfo, address: cabInfo.lock_address, code: code.value, price }
    if (!(await openDoor(depositMessage(cabInfo)))) return
    opened = item
    goOn()
  }

  /** Whoever is on another page when the door opens goes on from here. */
  function goOn() {
    if (!opened || !own.isInFront()) return
    own.open(depositedUrl(opened))
    // Cleared so that the next show does not open the page a second time; the form is reset for
    // the next customer.
    opened = undefined
    isDoorShown.value = false
    code.value = ''
    size.value = 'big'
  }
  onShow(goOn)

  return { locker, prices, code, size, door, isConfirming, isDoorShown, findDoor, deposit }
}
