import { computed, onScopeDispose, ref } from 'vue'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { _openScopeSettingPage, checkHasPositionInfo } from '@/common/address/authorizationLocation'
import { appEvents } from '@/common/events'
import { onShow, usePage } from '@/platform/page-hooks'
import { getSystemInfo } from '@/platform/system-info'
import { navPage } from '@/utils/route'
import { getLocationInfoFromCache } from '@/utils/user-cache'

/** 1 for latitude or longitude: no position was found. */
export interface KnownPosition {
  lat: number
  lng: number
  address: string
}

interface LocationCheckOptions {
  /** True asks the device again, even with a position at hand. */
  isFresh: () => boolean
  onSuccess: (position: KnownPosition) => void
  onFail: () => void
  /** The check is over, whichever way. */
  onEnd: () => void
}

/** What is missing: the phone's location service, or a position from the app. */
const TEXTS = {
  system: '若需使用平台，平台需要获取您的位置信息，请确认您的手机系统定位设置已经开启',
  app: '若需使用平台，平台需要获取您的位置信息，请授权当前小程序使用您的位置信息',
}

const isSystemFailure = (error: unknown) =>
  typeof error === 'object' && error !== null && 'closeSystemLocation' in error

/** Finds the user's position, or tells what is missing and offers a way on. */
export function useLocationCheck({ isFresh, onSuccess, onFail, onEnd }: LocationCheckOptions) {
  const page = usePage()
  const own = useOwnPage()
  const missing = ref<keyof typeof TEXTS | ''>('')
  const showAuthorizationLocationModal = ref(false)
  const canOpenSettings = ref(getSystemInfo().platform !== 'web')
  const opensSettings = computed(() => missing.value === 'app' && canOpenSettings.value)

  function successEmits() {
    const { lat, lng, address } = getLocationInfoFromCache()
    onSuccess({ lat: lat || 1, lng: lng || 1, address: address || '' })
  }

  function _resetJudgeLocationModal() {
    missing.value = ''
    showAuthorizationLocationModal.value = false
    onEnd()
  }

  const { run: checkLocationInfo } = useGuardedAction(async () => {
    try {
      await checkHasPositionInfo(isFresh())
    } catch (error) {
      missing.value = isSystemFailure(error) ? 'system' : 'app'
      // A dialog on a page or tab that was left meanwhile would lock the one in front.
      showAuthorizationLocationModal.value = page.shown && own.isInFront()
      return
    }
    _resetJudgeLocationModal()
    successEmits()
  })

  // Back from the phone's settings, or on the page again: what was missing may be there now.
  onShow(() => {
    if (missing.value) checkLocationInfo()
  })
  onScopeDispose(
    appEvents.on('located', () => {
      if (!missing.value) return
      _resetJudgeLocationModal()
      successEmits()
    }),
  )

  function handleCancelEvent() {
    successEmits()
    _resetJudgeLocationModal()
  }

  async function handleConfirmEvent() {
    if (!opensSettings.value) {
      _resetJudgeLocationModal()
      successEmits()
      // The address page itself has this dialog too.
      if (page.path !== 'system-page/choose-address/index') navPage('/system-page/choose-address/index')
      return
    }
    try {
      await _openScopeSettingPage()
    } catch {
      canOpenSettings.value = false
      onFail()
    }
  }

  return {
    showAuthorizationLocationModal,
    content: computed(() => (missing.value ? TEXTS[missing.value] : ' ')),
    confirmText: computed(() => (opensSettings.value ? '授 权' : '选择地址')),
    checkLocationInfo,
    handleCancelEvent,
    handleConfirmEvent,
    handleCloseEvent: _resetJudgeLocationModal,
  }
}
