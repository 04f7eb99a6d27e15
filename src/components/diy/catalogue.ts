import { type Component, defineAsyncComponent } from 'vue'
import type { BlockConfigs, BlockName, DiyBlock } from './blocks'
import type { Screen } from './designed-page'
import ImageGroup from './ImageGroup.vue'
import NavIcon from './NavIcon.vue'
import NoticeBar from './NoticeBar.vue'
import SpecialOffer from './SpecialOffer.vue'

/** A block's component takes its settings as `config`, or nothing. */
type BlockComponent<Config> = Component & (new (...args: never[]) => { $props: { config?: Config } })

interface Row<Name extends BlockName> {
  draw: BlockComponent<BlockConfigs[Name]>
  /** The one screen that draws it; both without */
  only?: Screen
  /** It holds what the user typed: it stays when the page is loaded again. */
  keeps?: true
}

/**
 * What draws each block; a name without a row is skipped. Those imported above stand on the first screen of
 * nearly every home and come with it, the others load when a page has them.
 */
const catalogue: { [Name in BlockName]?: Row<Name> } = {
  NavList: { draw: NavIcon },
  Notice: { draw: NoticeBar },
  SingleImageGroup: { draw: ImageGroup },
  SpecialOffer: { draw: SpecialOffer },
  Swiper: { draw: defineAsyncComponent(() => import('./CustomSwiper.vue')) },
  pictureHotZone: { draw: defineAsyncComponent(() => import('./PictureHotZone.vue')) },
  blankRegion: { draw: defineAsyncComponent(() => import('./BlankRegion.vue')), only: 'home' },
  RichText: { draw: defineAsyncComponent(() => import('./RichText.vue')) },
  TopImageBanner: { draw: defineAsyncComponent(() => import('./TopImageBanner.vue')), only: 'page' },
  LocationSearch: { draw: defineAsyncComponent(() => import('./LocationSearch.vue')), only: 'page' },
  Map: { draw: defineAsyncComponent(() => import('./MapBlock.vue')), only: 'page' },
  MerchantList: { draw: defineAsyncComponent(() => import('./MerchantList.vue')), only: 'page' },
  Optimization: { draw: defineAsyncComponent(() => import('./BrandStore.vue')) },
  DemandSpecialOffer: { draw: defineAsyncComponent(() => import('./DemandSpecialOffer.vue')) },
  storeInformation: { draw: defineAsyncComponent(() => import('./StoreInformation.vue')) },
  storeUesrInfo: { draw: defineAsyncComponent(() => import('./MemberCard.vue')) },
  serverList: { draw: defineAsyncComponent(() => import('./BranchServices.vue')), only: 'home' },
  ShopIndex: { draw: defineAsyncComponent(() => import('./ShopIndex.vue')), only: 'home' },
  activitySeckill: { draw: defineAsyncComponent(() => import('./SeckillProduct.vue')), only: 'home' },
  CutTime: { draw: defineAsyncComponent(() => import('./CutTime.vue')), only: 'home' },
  EatMerge: { draw: defineAsyncComponent(() => import('./EatMerge.vue')) },
  HotMovie: { draw: defineAsyncComponent(() => import('./HotMovie.vue')) },
  suspensionButton: { draw: defineAsyncComponent(() => import('./FloatingButton.vue')) },
  PaoTui: { draw: defineAsyncComponent(() => import('./ErrandEntry.vue')), keeps: true },
  From: { draw: defineAsyncComponent(() => import('./FormBlock.vue')), keeps: true },
  commercialWaterfallFlow: { draw: defineAsyncComponent(() => import('./PostFeed.vue')) },
}

/** How a screen draws a block; undefined when it skips it. */
export function rowOf({ name }: DiyBlock, screen: Screen) {
  const row = catalogue[name]
  return row && (!row.only || row.only === screen) ? row : undefined
}
