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
import { usePageQuery } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'
import { depositedUrl } from './locker'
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
      door.value = (await getiCabinetApi({ lock_id, size: size.value })).data || undefined
      isDoorShown.value = true
    },
    { log: '[locker]获取空闲柜门失败', loading: '' },
  )

  const { run: deposit } = useGuardedAction(
    async () => {
      const cabInfo = door.value
      const price = prices.data.value?.[size.value]
      if (!cabInfo || !(await openDoor(depositMessage(cabInfo)))) return
      // Whoever went elsewhere finds the form as it was, and opens the door once more.
      if (!own.isInFront()) return
      own.open(depositedUrl({ lock_id, cabInfo, address: cabInfo.lock_address, code: code.value, price }))
      isDoorShown.value = false
      code.value = ''
      size.value = 'big'
    },
    { log: '[locker]开柜失败', loading: '正在开柜' },
  )

  return { locker, prices, code, size, door, isConfirming, isDoorShown, findDoor, deposit }
}
