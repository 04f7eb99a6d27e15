import { ref } from 'vue'
import { getHelpSceneInfoApi } from '@/api/help'

const CALL = 2

/** The customer service's number, when it is reached by phone. */
export function useContact() {
  const phone = ref('')
  const icon = ref('')
  /** The home has a button for it. */
  const hasButton = ref(false)

  async function loadContact() {
    try {
      const { scene } = await getHelpSceneInfoApi()
      phone.value = scene.is_scene === CALL ? (scene.mobile ?? '') : ''
      icon.value = scene.icon ?? ''
      hasButton.value = Boolean(scene.is_index_show)
    } catch (error) {
      phone.value = ''
      console.error('[help-index]客服信息获取失败', error)
    }
  }

  return { phone, icon, hasButton, loadContact }
}
