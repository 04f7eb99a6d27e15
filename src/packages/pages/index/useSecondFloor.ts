import { computed, ref, shallowRef } from 'vue'
import { getPullDownSecondApi, type PullDownBanner } from '@/api/home'
import { navPage } from '@/utils/route'

/** The promotion that a long pull on the home opens, when the operators have switched it on. */
export function useSecondFloor() {
  const banner = shallowRef<PullDownBanner>({})
  const pull = ref(0)
  /** It shows by itself, as at every start. */
  const isGreeting = ref(false)

  async function load() {
    try {
      banner.value = await getPullDownSecondApi(3)
    } catch (error) {
      console.warn('[index]获取二楼失败', error)
    }
  }

  return {
    banner,
    pull,
    isGreeting,
    load,
    isOn: computed(() => Boolean(banner.value.status)),
    open: async () => navPage(banner.value.pagePath ?? ''),
  }
}
