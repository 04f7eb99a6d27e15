import { computed } from 'vue'
import { getMallConfigApi, getMemberMineApi, getMemberMineImgApi } from '@/api/home'
import { layoutOf } from './rules'
import { noted, useAnswer } from './useAnswer'

/** How the tenant wants the personal centre: its layout, its own menus and pictures. */
export function useMineDesign() {
  const config = useAnswer(getMallConfigApi, noted('初始化配置信息失败'))
  const menuList = useAnswer(getMemberMineApi, noted('初始化diy导航失败'))
  const pictureList = useAnswer(getMemberMineImgApi, noted('获取图片失败'))

  const menus = computed(() => menuList.answer.value?.lists ?? [])
  const pictures = computed(() => pictureList.answer.value?.lists ?? [])
  const layout = computed(() =>
    layoutOf({
      configured: config.answer.value && (config.answer.value.mine_page_layout ?? 0),
      menus: menuList.answer.value?.lists,
      pictures: pictureList.answer.value?.lists,
    }),
  )
  /** The app is under a store's review. */
  const isAudited = computed(() => config.answer.value?.ios_audit === 1)
  const load = () => Promise.all([config.load(), menuList.load(), pictureList.load()])

  return { menus, pictures, layout, isAudited, load }
}
