import type { FormField, NavEntry, Notice } from '@/api/home'
import type { Id } from '@/api/wire'

type Setting = number | string

export interface TopBannerConfig {
  status?: Setting
  /** 0: a carousel over `bgImage`; any other: each slide brings its own background. */
  style?: Setting
  /** Seconds for each slide */
  time?: Setting
  /** px; 0 is the usual height */
  height?: Setting
  bgImage?: string
  banner?: (string | { image?: string; image2?: string; url?: string })[]
}

export interface NavListConfig {
  status?: Setting
  navList?: NavEntry[]
  /** 1: four entries across, 2: five narrow ones */
  type?: Setting
  /** Number of rows */
  range_type?: Setting
  margin_bottom?: Setting
}

export interface SwiperConfig {
  status?: Setting
  banner?: { id?: Id; image: string; url?: string; wxapp_link?: string }[]
  /** 1: as wide as the screen */
  tile?: Setting
}

export interface NoticeConfig {
  status?: Setting
  /** 0: a list that unfolds; any other: one line that turns */
  model?: Setting
  noticeList?: (Notice & { thumb?: string })[]
  /** Seconds for each notice */
  sec?: Setting
}

export interface ImageGroupConfig {
  images?: (string | { url?: string; link?: string })[]
  /** Layout 1 to 7; without it the number of pictures */
  type?: Setting
  tile?: Setting
  marginTop?: Setting
  marginBottom?: Setting
}

/** Sizes and places in designer units, half of the screen's layout units. */
export interface HotZone {
  /** From the top */
  x: number
  /** From the left */
  y: number
  w: number
  h: number
  lt?: number
  rt?: number
  rb?: number
  lb?: number
  link?: string
}

export interface HotZoneConfig {
  bgImg?: string
  tile?: Setting
  pictureHotZoneList?: HotZone[]
}

export interface FloatingButtonConfig {
  /** 1: opens `url`; any other: calls the customer service */
  type?: Setting
  /** 1: a picture, 2: a text on a coloured circle */
  image_type?: Setting
  text?: string
  image?: string
  url?: string
  width?: Setting
  height?: Setting
  font_size?: Setting
  font_color?: string
  color?: string
  /** Such as "60rpx" */
  top?: string
  left?: string
}

export interface SpecialOfferConfig {
  style?: Setting
  title?: string
  desc?: string
  sids?: string
  max_num?: number
  sort_method?: string
  is_recommend?: number
}

export interface StoreListConfig {
  /** 1: there is a store list. */
  type?: Setting
  /** 1: the filters below apply. */
  status?: Setting
  merchantStyle?: Setting
  /** 1: a title, 2: tabs */
  titleStyle?: Setting
  isRecommend?: number
  isStick?: number
  isShowGoodsBanner?: number
  isShowGoodsOldPrice?: Setting
  /** 1: only the shop categories in `cids` */
  isChooseCid?: Setting
  cids?: Id[]
}

interface TitleConfig {
  bgColor?: string
  /** The home's search field, at the top and once the page has moved */
  index_search_text_color?: string
  index_search_scroll_text_color?: string
  /** The rest is for pages that a link opens. */
  title?: string
  textColor?: string
  transparentNavbar?: Setting | boolean
  navbarBack?: Setting | boolean
}

export interface SearchBarConfig {
  status?: Setting
  placeholder?: string
  bgColor?: string
  textColor?: string
}

export interface MapConfig {
  coordinate?: { latitude?: Setting; longitude?: Setting; address?: string }
}

export interface PickedGoodsNote {
  id: Id
  title: string
  desc?: string
  /** 1: selling well; any other: nearly sold out, 2 with a flash */
  type?: Setting
}

export interface PickedGoodsConfig {
  status?: Setting
  /** Picture of the first category, which holds all goods */
  icon?: string
  cateList?: { id: Id; title: string; image?: string; goods?: PickedGoodsNote[] }[]
}

export interface MemberCardConfig {
  sid?: Id
  /** 1: the store's balance, 2: the platform's */
  type?: Setting
  /** 1: red packets, 2: vouchers */
  type2?: Setting
  istip?: Setting | boolean
  tips?: string
}

interface LinkTile {
  url?: string
  image?: string
  title?: string
  note?: string
}

export interface ShopIndexConfig {
  bgImage?: string
  topList?: LinkTile[]
  bottomList?: LinkTile[]
}

export interface ErrandConfig {
  coordinate?: {
    /** Other than 0: a map of the user's surroundings */
    map?: Setting
    /** Minutes until a rider takes the errand */
    time?: Setting
    /** `interlinkage` is the order form's link. */
    type?: { id: Id; title: string; interlinkage?: string }[]
    describe?: { id: Id; title: string }[]
  }
}

export interface FormConfig {
  title?: string
  fromList?: FormField[]
}

export interface PostFeedConfig {
  /** 0: not shown */
  status?: Setting
  /** `goods` are posts. */
  cateList?: { title: string; info?: string; goods?: { id: Id }[] }[]
}

/** What the operators' page designer can set, by the name of the block. */
export interface BlockConfigs {
  titleConfig: TitleConfig
  LocationSearch: SearchBarConfig
  Map: MapConfig
  EatMerge: object
  HotMovie: object
  serverList: object
  CutTime: object
  activitySeckill: { stores?: { id: Id }[] }
  /** `sid` is the brand whose branches are offered. */
  storeInformation: { sid?: Id }
  storeUesrInfo: MemberCardConfig
  ShopIndex: ShopIndexConfig
  DemandSpecialOffer: PickedGoodsConfig
  TopImageBanner: TopBannerConfig
  NavList: NavListConfig
  Swiper: SwiperConfig
  Notice: NoticeConfig
  SingleImageGroup: ImageGroupConfig
  pictureHotZone: HotZoneConfig
  blankRegion: { height?: Setting }
  RichText: { content?: string }
  suspensionButton: FloatingButtonConfig
  SpecialOffer: SpecialOfferConfig
  Optimization: { title?: string; desc?: string }
  MerchantList: StoreListConfig
  PaoTui: ErrandConfig
  From: FormConfig
  commercialWaterfallFlow: PostFeedConfig
}

export type BlockName = keyof BlockConfigs
export type DiyBlock = { [Name in BlockName]: { name: Name; config: BlockConfigs[Name] } }[BlockName]

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

/** The designer writes `null` for what isn't set. The fields of a form go back to the server as they came. */
function withoutNulls(value: unknown, isForm = false): unknown {
  if (Array.isArray(value)) return value.filter(item => item !== null).map(item => withoutNulls(item, isForm))
  if (!isRecord(value)) return value
  const set = Object.entries(value).filter(([, setting]) => isForm || setting !== null)
  return Object.fromEntries(
    set.map(([name, setting]) => [name, withoutNulls(setting, isForm || name === 'fromList')]),
  )
}

/** The blocks of a designed page in their order; none for an empty or unreadable page. */
export function parseBlocks(text?: string): DiyBlock[] {
  if (!text) return []
  try {
    const blocks = withoutNulls(JSON.parse(text))
    if (!Array.isArray(blocks)) return []
    return blocks.filter(isRecord).map(block => ({ ...block, config: block.config ?? {} }) as DiyBlock)
  } catch (error) {
    console.error('[diy]页面数据无法解析', error)
    return []
  }
}

/** The settings of the first block of that name. */
export function configOf<Name extends BlockName>(blocks: readonly DiyBlock[], name: Name) {
  const isNamed = (block: DiyBlock): block is DiyBlock & { name: Name; config: BlockConfigs[Name] } =>
    block.name === name
  return blocks.find(isNamed)?.config
}

/** The designer writes its switches as flags, numbers or texts. */
export const isOn = (setting: Setting | boolean | undefined) => setting === true || Number(setting) === 1

/** Links to the single-store tab: the page that holds a block switches to it. */
export const STORE_TAB = '/pages/index/pages/template-1'
