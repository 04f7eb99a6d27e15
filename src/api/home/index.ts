import type { BargainGoods } from '@/api/bargain'
import type { StoreRow } from '@/api/store'
import { type Id, orEmpty, type Page } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type {
  AdImage,
  AdStore,
  BrandStore,
  DiyPage,
  FormField,
  MallConfig,
  NavEntry,
  Notice,
  PickedGoods,
  PickedGoodsDetail,
  PullDownBanner,
  ServiceArea,
  ShopCategory,
  SkyRedpackets,
  Slide,
  StartPageAds,
  StartPageRedpackets,
  StorePost,
  TabbarMenu,
} from './records'

export type * from './records'

export const getMallConfigApi = () => request.get<MallConfig>('api/user.home.home/getMallConfig')

export const getBottomTabbarDataApi = () =>
  request.get<{ menu: { data: TabbarMenu } }>('api/user.system.diypageMenu/defaultMenu')

export interface IndexSearchStyle {
  index_search_style?: number
  /** 1: the bar shows the location. */
  is_positioning?: number
  custom_text?: string
  custom_link?: string
}

export const getIndexSearchStyleInfoApi = () =>
  request.get<IndexSearchStyle>('api/user.config.HomepageCustomization/getIndexSearchStyleInfo')

export const getCopyRightApi = () =>
  request.get<{ copyright?: string; title?: string }>('api/user.home.home/getCopyRight')

export const getShopIndexConfigByAppid = (data: Record<string, never> = {}) =>
  request.post<{ sid?: number; diypage_id?: number }>(
    'api/user.config.HomepageCustomization/getInfoByAppid',
    data,
  )

export interface MineEntry {
  title: string
  thumb: string
  link: string
}

export const getMemberMineApi = () => request.get<{ lists: MineEntry[] }>('api/user.member.mine/home')

export const getMemberMineImgApi = () =>
  request.get<{ lists: Omit<MineEntry, 'title'>[] }>('api/user.member.mine/homeImg')

export const getDIYPageDataApi = () =>
  request.get<DiyPage>('api/user.config.HomepageCustomization/getDefaultDiypage')

export const getDIYPageDataByIdApi = (params: { id: Id }) =>
  request.get<DiyPage>('api/user.config.HomepageCustomization/getDiypage', params)

interface StartPageAnswers {
  1: StartPageAds
  2: StartPageRedpackets
}

export const getStartPageDataApi = <T extends keyof StartPageAnswers>(type: T) =>
  request.get<StartPageAnswers[T]>('api/user.home.Home/guide', { type })

export const getPullDownSecondApi = (type: 3) =>
  request.get<PullDownBanner>('api/user.home.Home/guide', { type })

export const getRedpacketApi = () => request.get<SkyRedpackets>('api/user.home.Vadozedid/getVadoZedidList')

/** `data` is the number of meal red packets for students that the user has not claimed. */
export const countStudentRedpacketsApi = () =>
  request.post<{ data?: number }>('api/user.home.Vadozedid/getVadoZedidListNotReceiveByStudentNo', {})

export const getDIYSwiperDataApi = () => request.get<{ slides?: Slide[] }>('api/user.home.Home/slideList')

export const getDIYNavIconDataApi = () => request.get<{ navs?: NavEntry[] }>('api/user.home.Home/navList')

export const getDIYNoticeDataApi = () => request.get<{ notices?: Notice[] }>('api/user.home.Home/noticeList')

export const getShopCategoryListDataApi = () =>
  request.get<ShopCategory[]>('api/user.home.Home/shopCategoryList')

export const getDIYRecommendStoreDataApi = () =>
  request.get<{ recommendStores?: StoreRow[] }>('api/user.home.Home/recommendStoreList')

interface StoreListQuery extends Page {
  order_by?: string
  cid?: Id
  cids?: Id[] | ''
  cate_childid1?: Id
  keyword?: string
  sortExtra?: { type: string; order: string }
  from?: string
  is_recommend?: number
  is_stick?: number
  isShowGoodsBanner?: number
  tabIndex?: number
  is_ali_shop?: number
}

export const getDIYStoreListDataApi = (query: StoreListQuery) =>
  request.get<{ stores?: StoreRow[] }>('api/user.home.Home/storeList', {
    ...query,
    order_by: query.order_by ?? 'displayorder',
    cid: query.cid ?? 0,
    keyword: query.keyword ?? '',
    cids: query.cids?.length ? query.cids : '',
    cate_childid1: orEmpty(query.cate_childid1),
    sortExtra: orEmpty(query.sortExtra),
  })

/** `this_search_type` 0 searches stores, 1 goods. */
export const getProductSearch_tmp = (params: Page & { keyword: string; this_search_type: number }) =>
  request.get<{ stores?: StoreRow[] }>('api/user.home.Home/getStoreGoodList', params)

export const getBrandStoreListDataApi = ({ page, psize }: Page) =>
  request.get<{ stores?: BrandStore[] }>('api/user.store.store/brandStore', { page, psize })

export const getDIYStoreListAdStoreDataApi = () =>
  request.get<{ brandStores?: AdStore[] }>('api/user.home.Home/brandStoreList')

export const getStoreAdImageApi = () =>
  request.get<{ list?: AdImage[]; storeListNum?: number }>('api/user.home.Home/storeAdImage')

export interface HomeBargain extends BargainGoods {
  /** "new": a price for new users. */
  poi_user_type?: string
  pageShowType?: number
}

export const getDIYGodGoodsDataApi = (
  sids: string = '',
  max_num: number = 9,
  sort_method: string = 'random',
  is_recommend: number = 0,
) =>
  request.get<{ bargains?: HomeBargain[] }>('api/user.home.Home/bargainGoods', {
    sids,
    max_num,
    sort_method,
    is_recommend,
  })

/** `ids` are the goods ids joined by commas. */
export const getGoodsListDataApi = (params: { page: number; limit: number; ids: string }) =>
  request.get<{ lists: PickedGoods[] }>('api/user.home.home/goodsList', params)

export const getGoodssDetailApi = (id: Id) =>
  request.get<PickedGoodsDetail | { data: PickedGoodsDetail }>('api/user.home.home/getGoodsDetail', { id })

interface PostPage {
  page: number
  page_size: number
}

export const tieStoreListApi = (params: PostPage) =>
  request.get<{ list?: StorePost[] }>('api/user.home.Home/tieStoreList', params)

export const getStoreTieListApi = (data: PostPage & { store_id: Id }) =>
  request.post<{ list?: StorePost[] }>('api/user.blog.blogTie/getStoreTieList', data)

export const getProxyArea = () => request.get<ServiceArea[]>('api/user.home.Home/getNearAgent')

export const getDeliveryerNumApi = () =>
  request.get<{ data?: number }>('api/user.config.HomepageCustomization/getDeliveryerNum')

export const diyFormCollectSubmitApi = (form: { title?: string; formValueList: FormField[] }) =>
  outgoing(() => request.post('api/user.home.Home/diyFormCollectSubmit', form))
