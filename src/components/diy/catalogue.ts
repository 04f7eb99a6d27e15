import { type Component, defineAsyncComponent } from 'vue'
import type { BlockName } from './blocks'
import GodPrice from './GodPrice.vue'
import ImageGroup from './ImageGroup.vue'
import NavIcon from './NavIcon.vue'
import NoticeBar from './NoticeBar.vue'

/**
 * What draws each block; a name without an entry is skipped. Those imported here stand on the first screen of
 * nearly every home and come with it, the others load when a page has them.
 */
export const catalogue: Partial<Record<BlockName, Component>> = {
  NavList: NavIcon,
  Notice: NoticeBar,
  SingleImageGroup: ImageGroup,
  SpecialOffer: GodPrice,
  Swiper: defineAsyncComponent(() => import('./CustomSwiper.vue')),
  pictureHotZone: defineAsyncComponent(() => import('./PictureHotZone.vue')),
  blankRegion: defineAsyncComponent(() => import('./BlankRegion.vue')),
  RichText: defineAsyncComponent(() => import('./RichText.vue')),
  suspensionButton: defineAsyncComponent(() => import('./FloatingButton.vue')),
}
