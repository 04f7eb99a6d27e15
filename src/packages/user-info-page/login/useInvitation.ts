import { type Ref, ref } from 'vue'
import { bindingPromotionRelationship } from '@/api/spread'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { copiedInviteCode, isInvitationSettled, settleInvitation } from '@/common/account/invite-code'
import { waitingInviter } from '@/common/account/inviter'
import { setStorageSync } from '@/platform/storage'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** The question who invited the user: offered from the clipboard, or asked after a sign-in without a code. */
export function useInvitation(inviteCode: Ref<string>, enterApp: () => void) {
  const own = useOwnPage()
  const isInviteCode = isInvitationSettled()
  const hasInviter = Boolean(waitingInviter())
  const clipboardInviteCode = ref('')
  const showInviteCode = ref(false)

  async function offerCopiedCode() {
    if (!isInviteCode) clipboardInviteCode.value = await copiedInviteCode()
  }

  function fillCopiedCode() {
    inviteCode.value = clipboardInviteCode.value
    clipboardInviteCode.value = ''
  }

  function finish() {
    settleInvitation()
    showInviteCode.value = false
    enterApp()
  }

  /** After a sign-in that may have carried a code. */
  function askUnlessAnswered(sentCode: string) {
    if (isInviteCode || sentCode || hasInviter) finish()
    else showInviteCode.value = true
  }

  async function bindInviter() {
    const { data } = await bindingPromotionRelationship({ uid: inviteCode.value })
    settleInvitation()
    if (data?.redpacket_data) setStorageSync('redpacket_data', data.redpacket_data)
  }

  const { run: submitInviteCode } = useGuardedAction(async () => {
    if (!inviteCode.value) {
      showToast({ title: '请输入邀请码' })
      return
    }
    try {
      await bindInviter()
    } catch (error) {
      const again = await own.ask({
        title: '提示',
        content: toApiError(error).msg,
        showCancel: true,
        confirmText: '再次输入',
        cancelText: '直接进入',
      })
      if (!again) finish()
      return
    }
    await own.ask({ title: '提示', content: '成功' })
    finish()
  })

  return {
    isInviteCode,
    clipboardInviteCode,
    offerCopiedCode,
    fillCopiedCode,
    showInviteCode,
    askUnlessAnswered,
    submitInviteCode,
    finish,
  }
}
