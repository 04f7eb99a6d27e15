import { computed, reactive, ref } from 'vue'
import { getSystemInfo } from '@/platform/system-info'

const BAR_HEIGHT = 45

/** Geometry (px) of the bar that a page draws itself, for pages without the page frame too. */
export function useCustomNavbar() {
  const navBarInfo = reactive({ height: 0, statusHeight: 0 })
  const boundingInfo = reactive({ width: 0, height: 32, top: 0, left: 0, bottom: 0, right: 0 })
  const windowsOperationHeight = ref(0)

  function initCustomNavBarInfo() {
    try {
      const { statusBarHeight, windowWidth, windowHeight } = getSystemInfo()
      const height = statusBarHeight + BAR_HEIGHT
      Object.assign(navBarInfo, { height, statusHeight: statusBarHeight })
      boundingInfo.left = windowWidth
      windowsOperationHeight.value = windowHeight - height
    } catch (error) {
      console.error('更新导航栏信息失败', error)
      Object.assign(navBarInfo, { height: 0, statusHeight: BAR_HEIGHT })
    }
  }
  initCustomNavBarInfo()

  const top = computed(() => boundingInfo.top || navBarInfo.statusHeight + 6)
  return {
    navBarInfo,
    boundingInfo,
    windowsOperationHeight,
    initCustomNavBarInfo,
    navBarStyle: computed(() => ({ height: `${navBarInfo.height}px` })),
    navbarContentStyle: computed(() => ({ top: `${top.value}px`, height: `${boundingInfo.height}px` })),
    navbarTopStyle: computed(() => ({ top: `${top.value}px` })),
    pageWrapperStyle: computed(() => ({ top: `${navBarInfo.height}px` })),
  }
}
