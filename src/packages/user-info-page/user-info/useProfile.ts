import { ref } from 'vue'
import { checkPwdSetApi, getUserInfoApi } from '@/api/user'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { usePageData } from '@/base/usePageData'
import { usePageQuery } from '@/platform/page-hooks'
import { isId } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { getUserInfoFromCache, type UserInfo } from '@/utils/user-cache'

/** The account as its owner sees and edits it. */
export function useProfile() {
  const userInfo = usePageData<Partial<UserInfo>>(async () => (await getUserInfoApi()).userInfo, {
    log: '[user-info]获取用户信息失败',
  })
  // What the device knows stands there at once.
  userInfo.data.value = getUserInfoFromCache() ?? undefined
  const change = (fields: Partial<UserInfo>) => {
    userInfo.data.value = { ...userInfo.data.value, ...fields }
  }

  return { userInfo, change, ...useInviter() }
}

/** Whether the account has a password, and the sheet that sets it. */
export function usePassword() {
  /** Undefined until the server has told it. */
  const pwd_set = ref<boolean>()
  const loadPasswordState = async () => {
    pwd_set.value = (await checkPwdSetApi()).pwd_set
  }
  const renewPasswordState = () =>
    loadPasswordState().catch(error => console.warn('[user-info]获取密码状态失败', error))
  useLoadOnShow(renewPasswordState)

  const showPwsInfoModal = ref(false)
  const { run: openPassword } = useGuardedAction(
    async () => {
      // The sheet must know whether to ask for the old one.
      if (pwd_set.value === undefined) await loadPasswordState()
      showPwsInfoModal.value = true
    },
    { log: '[user-info]获取密码状态失败' },
  )

  return { pwd_set, renewPasswordState, showPwsInfoModal, openPassword }
}

/** Who invited the user can be named once, and only while the opener says so. */
function useInviter() {
  const query = usePageQuery()
  const told = (name: string) =>
    name in query ? query[name] || String(getStorageSync(name, isId) || '') : ''
  const invited = ref(told('invited'))

  return {
    hasInvitation: told('is_invited') === '2',
    invited,
    keepInviter(code: string) {
      invited.value = code
      setStorageSync('invited', code)
    },
  }
}
