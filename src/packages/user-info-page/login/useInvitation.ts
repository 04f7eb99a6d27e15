/*
 * Holds the state of the invitation question and decides when the user may go on into the app.
 * After a sign-in, askUnlessAnswered either enters at once or opens the question, which
 * submitInviteCode or finish then closes. The code lives in the caller's ref, so the clipboard
 * offer and the submission work on the same value.
 */
import { type Ref, ref } from 'vue'
import { aside } from '@/base/aside'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { copiedInviteCode, isInvitationSettled, settleInvitation } from '@/common/account/invite-code'
import {
  findInviter,
  isInviterRefused,
  joinInviter,
  settleUnlessRefused,
  waitingInviter,
} from '@/common/account/inviter'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** The question who invited the user: offered from the clipboard, or asked after a sign-in without a code. */
export function useInvitation(inviteCode: Ref<string>, enterApp: () => void) {
  const own = useOwnPage()
  // Read once at set-up: settling the question later does not change it.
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
  async function askUnlessAnswered(sentCode: string) {
    if (isInviteCode || sentCode) return finish()
    // A check that fails counts as "not refused", so a lost request does not bring up the question
    // for someone who has an inviter waiting.
    if (!hasInviter || (await aside(isInviterRefused(), false, '[login]绑定邀请人失败'))) {
      showInviteCode.value = true
      return
    }
    settleUnlessRefused()
    enterApp()
  }

  async function succeed() {
    // Settled before the dialog, so the answer is kept even if the user never closes it.
    settleInvitation()
    await own.ask({ title: '提示', content: '成功' })
    finish()
  }
  async function offerAnotherTry(content: string) {
    const again = await own.ask({
      title: '提示',
      content,
      showCancel: true,
      confirmText: '再次输入',
      cancelText: '直接进入',
    })
    // Choosing to try again changes nothing here: the question stays open with the code still
    // filled in.
    if (!again) finish()
  }
  const submit = useSingleSubmit({
    what: 'inviter',
    maybe: '邀请人可能已经绑定',
    again: '再次提交将重新绑定',
    async isDone() {
      // Finding an inviter ends the question by the same steps as a plain success.
      const isBound = Boolean(await findInviter())
      if (isBound) await succeed()
      return isBound
    },
    lost: offerAnotherTry,
  })

  const { run: submitInviteCode } = useGuardedAction(async () => {
    if (!inviteCode.value) {
      showToast({ title: '请输入邀请码' })
      return
    }
    try {
      if (await submit(joinInviter(inviteCode.value))) await succeed()
    } catch (error) {
      // The server's reason becomes the text of the dialog.
      await offerAnotherTry(toApiError(error).msg)
    }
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
