import { computed, ref } from 'vue'
import { useTenant } from '@/common/account/useTenant'
import { usePage } from '@/platform/page-hooks'
import { leaveLoginPage } from '@/utils/login-page'
import { navPage } from '@/utils/route'
import { getUserInfoFromCache } from '@/utils/user-cache'

/** Stands where another app tells no name. */
const NAMELESS = '微信用户'

/** Whoever came from another app and left the question for a code open says here who they are. */
export function useProfileSteps() {
  const page = usePage()
  const tenant = useTenant()
  const isLogin = ref(false)
  const hasUserInfo = ref(false)
  const showUpdateUserInfoModal = ref(false)
  const showSetMobileModal = ref(false)

  const buttonText = computed(() => {
    if (!isLogin.value) return '登 录'
    return hasUserInfo.value ? '设置手机号码' : '设置用户信息'
  })
  const lacksMobile = () => tenant.value.user_mobile_auth === 0 && !getUserInfoFromCache()?.mobile

  /** An opener that names itself otherwise keeps the page. */
  function goOn() {
    const { from } = page.query
    if (from === 'mine') navPage('/pages/index/index?index=2', 'reLaunch')
    else if (!from || from === 'expireLogin') leaveLoginPage(page)
  }

  function start() {
    const nickname = getUserInfoFromCache()?.nickname
    isLogin.value = true
    hasUserInfo.value = Boolean(nickname) && nickname !== NAMELESS
    if (hasUserInfo.value && !lacksMobile()) goOn()
  }

  function openSheet() {
    if (hasUserInfo.value) showSetMobileModal.value = true
    else showUpdateUserInfoModal.value = true
  }

  function handleProfile() {
    hasUserInfo.value = true
    if (lacksMobile()) showSetMobileModal.value = true
    else goOn()
  }

  return {
    isLogin,
    buttonText,
    showUpdateUserInfoModal,
    showSetMobileModal,
    start,
    openSheet,
    handleProfile,
    goOn,
  }
}
