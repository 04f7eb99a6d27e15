import type { DeliveryPrice, ListedGoods } from '@/api/store'
import type { Id, Keyed } from '@/api/wire'

export interface MallConfig {
  title?: string
  logo?: string
  /** Minutes that a chosen position stays valid; 0 is always. */
  user_address_auth_min?: number
  /** 2: the app serves the one store `default_sid`. */
  version?: number
  default_sid?: Id
  loading_logo?: string
  /** The kinds of order that the order lists show. */
  order_filter?: string[]
  mine_page_layout?: number
  ios_audit?: number
}

export interface TabbarMenu {
  /** 1: the items' paths choose the contents of the tabs. */
  isTabbarDiy?: number
  color: string
  selectedColor: string
  data: { id: number; text: string; path?: string; iconPath: string; selectedIconPath: string }[]
}

/** A tab as the bottom bar draws it. An icon with a "/" is a picture, any other a glyph. */
export interface TabbarItem {
  id: number
  title: string
  path?: string
  icon: string
  activeIcon: string
  selectedColor?: string
}

/** A page designed on the server; `data` is its block list as JSON text, empty for a page without blocks. */
export interface DiyPage {
  data?: string
  custom_enjoy_title?: string
  custom_enjoy_image?: string
}

export interface StartPageAds {
  params?: { status?: number }
  showSetting?: number
  data?: Keyed<{ id?: Id; imgUrl: string; pagePath?: string }>
}

export interface StartPageRedpacket {
  id: number
  image: string
  name: string
  remarks: string
  endtime?: string
  /** The order amount it needs, and what it takes off. */
  full: number | string
  reduce: number | string
  btnText: string
  pagePath: string
  but_name: string
}

export interface StartPageRedpackets {
  params?: { status?: number }
  page?: { image?: string; sharemodal?: { backgroundColor?: string } }
  redpackets?: Keyed<StartPageRedpacket>
}

export interface PullDownBanner {
  image?: string
  name?: string
  pagePath?: string
  status?: number
}

export interface SkyRedpacket {
  title: string
  discount: number | string
  condition: number | string
  image?: string
  image_title?: string
  description?: string
  use_days_limit_text?: string
}

export interface SkyVoucher {
  good: { thumb: string; title: string; price: number | string }
  store: { title: string }
  use_days_limit_text?: string
}

export interface SkyRedpackets {
  /** 0 or missing: not logged in */
  uid?: number
  activity_name?: string
  redpackets?: SkyRedpacket[]
  tuangouquan?: SkyVoucher[]
}

export interface Slide {
  id: number
  title: string
  thumb: string
  link?: string
  wxapp_link?: string
}

export interface NavEntry {
  id: number
  title: string
  thumb?: string
  image?: string
  link?: string
  url?: string
  wxapp_link?: string
}

export interface Notice {
  id: number
  title: string
  description?: string
  link?: string
  wxapp_link?: string
}

export interface ShopCategory {
  id: number
  title: string
  thumb: string
  parentid: number
  children?: ShopCategory[]
}

export interface BrandStore {
  id: number
  title: string
  logo: string
  content: string
  score?: number | string
  sailed: number
  delivery_time: number
  delivery_price?: DeliveryPrice
  delivery_type?: number
  is_haodian?: number
  custom_links?: string
  pageShowType?: number
  goods?: ListedGoods[]
}

export interface AdStore extends BrandStore {
  thumb: string
  /** Picks the card: 0 or 1; any other value shows none. */
  showcsstype: number
  is_stick?: number
  goods?: (ListedGoods & { discount: number | string })[]
}

export interface AdImage {
  image: string
  /** 0: shown after store number `position_index`, otherwise anywhere. */
  is_random: number
  position_index: number
}

export interface PickedGoods extends ListedGoods {
  sid: number
  s_logo: string
  s_title: string
  is_tuangouquan?: number
}

export interface PickedGoodsDetail {
  id: number
  sid: number
  thumb: string
  title: string
  desc?: string
  is_attrs?: number
  is_options?: number
  is_materials?: number
  is_haodian?: number
  custom_links?: string
}

export interface StorePost {
  id: number
  details: string
  /** Set for a video, else the post shows `imgs`. */
  video_url?: string
  video_cover?: string
  imgs?: string[]
  distance?: number | string
  member?: { avatar: string; nickname: string }
}

/** What a form on a designed page asks; other settings of a field travel back as they came. */
export interface FormField {
  type: 'text' | 'number' | 'textarea' | 'radio' | 'checkbox' | 'upload' | 'richText'
  /** The label; the HTML of a "richText" */
  text: string
  /** The answer; a list for "checkbox" */
  value?: Id | Id[]
  itemList?: { name: string; value: Id }[]
  /** Most pictures of an "upload" */
  max?: number | string
  /** `uri` of the uploaded pictures */
  fileList?: string[]
}

export interface ServiceArea {
  title: string
  map: { lat: number; lng: number }
}
