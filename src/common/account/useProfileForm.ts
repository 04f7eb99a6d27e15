import { reactive } from 'vue'
import { updateUserInfoApi } from '@/api/user'
import { useGuardedAction } from '@/base/useGuardedAction'
import { chooseImages } from '@/platform/picker'
import { shieldLastTap } from '@/platform/second-tap'
import { showToast } from '@/utils/toast'
import { uploadFile } from '@/utils/upload'
import { getUserInfoFromCache, setUserInfoToCache, type UserInfo } from '@/utils/user-cache'

export type Profile = Pick<UserInfo, 'avatar' | 'nickname'>

/** Avatar and nickname while the user changes them. */
export function useProfileForm(finish: (profile: Profile) => void) {
  const userInfo = reactive<Profile>({ avatar: '', nickname: '' })
  /** What the server calls the new avatar */
  let uri = ''

  function startFromAccount() {
    const { avatar = '', nickname = '' } = getUserInfoFromCache() ?? {}
    Object.assign(userInfo, { avatar, nickname })
    uri = ''
  }

  async function pickPicture() {
    try {
      return (await chooseImages({ count: 1 }))[0]
    } catch (error) {
      console.warn('[account]选择图片失败', error)
    }
  }

  const { run: upload, pending: isUploading } = useGuardedAction(
    async (picture: File) => {
      const uploaded = await uploadFile(picture, '头像上传失败, 请重试')
      uri = uploaded.uri
      userInfo.avatar = uploaded.url
    },
    { log: '[account]头像上传失败' },
  )

  /** Some browsers don't tell that their picker was closed: the button lives on, and drops only a double tap. */
  async function chooseAvatar() {
    if (isUploading.value) return
    shieldLastTap()
    const picture = await pickPicture()
    if (picture) await upload(picture)
    else showToast({ title: '取消选择图片' })
  }

  const { run: submitUserInfo, pending: isSaving } = useGuardedAction(
    async () => {
      const nickname = userInfo.nickname.trim()
      // Who empties the field has the platform's name; blanks are a slip.
      if (userInfo.nickname && !nickname) return void showToast({ title: '请输入昵称' })
      const profile = { ...userInfo, nickname }
      await updateUserInfoApi({ ...profile, avatar: uri || profile.avatar })
      setUserInfoToCache(profile)
      finish(profile)
    },
    { log: '[account]保存用户信息失败' },
  )

  return { userInfo, startFromAccount, chooseAvatar, isUploading, submitUserInfo, isSaving }
}
