/*
 * Holds the content of the home page and of pages opened by id, as lists of named blocks with a
 * configuration each. Titles, links and notices are constants; the functions turn them into rows
 * and put the caller's origin before picture paths, so pictures load from the host that was asked.
 * Row ids are places in the constant lists, counted from 1.
 */
import { bannerPath, gridIconPath } from '../../kit/pictures/paths'

/**
 * Builds the link to the store list of one category, so shops(3) ends in cid=3. The icon grid, the
 * slides and the hero banners share it, and a change of that page's path needs just this line.
 */
const shops = (cid: number) => `/store-page/store-list/index?cid=${cid}`

/** The icon grid: title, picture, colour of its tile and the page it opens. */
const ENTRIES: [title: string, icon: string, hue: number, link: string][] = [
  ['美食外卖', 'steaming-bowl', 24, shops(1)],
  ['奶茶甜品', 'bubble-tea', 330, shops(2)],
  ['超市生鲜', 'shopping-cart', 140, shops(3)],
  ['买药到家', 'pill', 200, shops(4)],
  ['超值团购', 'admission-tickets', 8, shops(5)],
  ['跑腿代办', 'motor-scooter', 46, '/plugin-page/errander/index?pageId=1'],
  ['家政保洁', 'broom', 160, '/housewifery/index'],
  ['上门洗猫', 'cat-face', 300, '/cat/index'],
  ['机场接送', 'taxi', 50, '/airportPickup/index'],
  ['租车自驾', 'automobile', 0, '/carRental/index'],
  ['手机充值', 'mobile-phone', 262, '/prepaidRecharge/index'],
  ['电影票', 'popcorn', 350, '/cinema-page/index'],
  ['领券中心', 'ticket', 280, '/store-page/tuangouquan/couponCenter/list'],
  ['积分商城', 'wrapped-gift', 12, '/supermall-page/supermall-home/index'],
  ['餐厅订座', 'fork-and-knife-with-plate', 120, '/store-page/booking/booking?sid=1'],
  ['闲置回收', 'handbag', 28, '/plugin-page/recycling/submitGoods'],
  ['二手市场', 'teddy-bear', 96, '/market-page/home/index'],
  ['品牌馆', 'gem-stone', 210, '/supermall-page/brand/brandList'],
  ['国际集运', 'package', 34, '/physicalDistribution/index'],
  ['钱包充值码', 'credit-card', 220, '/tngRecharge/index'],
  ['境外流量卡', 'antenna-bars', 236, '/SIM/index'],
  ['签证办理', 'passport-control', 206, '/SP/list'],
  ['电子入境卡', 'identification-card', 44, '/MDAC-page/detail'],
  ['公司注册', 'office-building', 226, '/companyRegistry/index'],
  ['景点门票', 'ferris-wheel', 330, '/ticket-page/ticket/index'],
  ['当地向导', 'compass', 150, '/guide/index'],
  ['民宿预订', 'house-with-garden', 110, '/tour-page/shop/shop'],
  ['大马服务', 'handshake', 160, '/malaysianServices/index'],
  ['邻里圈子', 'speech-balloon', 190, '/pages/index/pages/circle'],
]

/**
 * The order of the entries is the order of the grid, and an id is the place plus one. Moving an
 * entry therefore gives it a different id. The hue is part of the icon's path, so the picture
 * itself carries the tile's colour.
 */
export const navEntries = (origin: string) =>
  ENTRIES.map(([title, icon, hue, link], place) => ({
    id: place + 1,
    title,
    thumb: origin + gridIconPath(icon, hue),
    link,
  }))

/**
 * The short description goes into the rows, while the HTML content is kept for whoever reads this
 * list directly.
 */
export const NOTICES = [
  {
    title: '配送公告',
    description: '雷雨天骑手会慢一些，预计多等 10 分钟，感谢体谅。',
    content:
      '<p>午后雷雨多发，为了骑手的安全，部分订单会比预计时间晚约 10 分钟。</p><p>您可以在订单详情里随时查看骑手位置。</p>',
  },
  {
    title: '新店入驻',
    description: '云顶阁港式点心上线，蜜汁叉烧包限时 RM7.9。',
    content:
      '<p>云顶阁港式点心现已开通到店自取，点心当日现做。</p><p>蜜汁叉烧包（三个）限时 RM7.90，售完即止。</p>',
  },
  {
    title: '会员福利',
    description: '满 RM40 免配送费的商家增加到 12 家。',
    content: '<p>在商家卡片上看到“免配送费”的标签，下单达到金额即可自动减免。</p>',
  },
]
/**
 * Leaves the content out to keep the rows small. The notice with id 2 is NOTICES[1], so a reader
 * of the full text has to subtract one from the id. The empty links are sent as strings rather
 * than left out.
 */
export const noticeRows = () =>
  NOTICES.map(({ title, description }, place) => ({
    id: place + 1,
    title,
    description,
    link: '',
    wxapp_link: '',
  }))

/**
 * The name picks the banner picture and must be one that bannerPath can serve; the title is text
 * for the client.
 */
const SLIDES: [name: string, title: string, link: string][] = [
  ['fresh', '鲜果到家', shops(3)],
  ['durian', '榴莲季开吃', '/store-page/product-showcase/template-1?sid=3'],
  ['airport', '落地有人接', '/airportPickup/index'],
]
/**
 * Gives slides the same shape as the grid entries: id, title, thumb and link.
 */
export const slides = (origin: string) =>
  SLIDES.map(([name, title, link], place) => ({
    id: place + 1,
    title,
    thumb: origin + bannerPath(name),
    link,
  }))

/**
 * Wraps a configuration under its block name. A block without settings still gets an empty object,
 * so a reader can look into config without checking for it.
 */
export const block = (name: string, config: object = {}) => ({ name, config })

/**
 * Takes the origin as an argument because the picture addresses differ with the host. Each hero
 * has two pictures, one named after its subject and one after its hue: hero('drinks', 336, …) uses
 * heroes/drinks.svg and backdrops/336.svg, so both files have to exist for a new banner.
 */
export function homeBlocks(origin: string) {
  const hero = (name: string, hue: number, url: string) => ({
    image: `${origin}/static/heroes/${name}.svg`,
    image2: `${origin}/static/backdrops/${hue}.svg`,
    url,
  })
  // The title settings lead the array here as on the kitchen page. The notice block reuses the
  // notice rows and adds one shared picture to each of them, so a new entry in NOTICES shows up
  // here without a change. The offer block names no stores, unlike the one on the kitchen page,
  // which lists three.
  return [
    block('titleConfig', {
      index_search_text_color: '#151515',
      index_search_scroll_text_color: '#151515',
      bgColor: '#FFCA28',
    }),
    block('TopImageBanner', {
      status: 1,
      style: 1,
      time: 5,
      height: 0,
      bgImage: '',
      banner: [hero('welcome', 44, shops(1)), hero('drinks', 336, shops(2)), hero('night', 256, shops(1))],
    }),
    block('NavList', { status: 1, type: 2, range_type: 2, margin_bottom: 0, navList: navEntries(origin) }),
    block('Notice', {
      status: 1,
      model: 1,
      sec: 4,
      noticeList: noticeRows().map(notice => ({ ...notice, thumb: `${origin}/static/brand/notice.svg` })),
    }),
    block('SpecialOffer', {
      style: 1,
      title: '今日特价',
      desc: '每天十点换新',
      sids: '',
      max_num: 9,
      sort_method: 'random',
    }),
    block('MerchantList', {
      type: 1,
      status: 1,
      merchantStyle: 1,
      titleStyle: 2,
      isRecommend: 0,
      isStick: 0,
      isChooseCid: 0,
      cids: [],
      isShowGoodsBanner: 5,
      isShowGoodsOldPrice: 1,
    }),
  ]
}

/** Pages that links open by their id; the second is the page of a single kitchen. */
export const DIY_PAGES: Record<number, { title: string; blocks: (origin: string) => object[] }> = {
  1: { title: 'Velnora', blocks: homeBlocks },
  2: {
    title: 'Velnora 精选厨房',
    // A function like homeBlocks, so that both pages are built with the origin of the call. Store
    // 39 appears in the banner's link, in the list of offers and in the order button; to present
    // another kitchen, change all three along with the text and the map position.
    blocks: origin => [
      block('titleConfig', {
        title: 'Velnora 精选厨房',
        bgColor: '#FFCA28',
        textColor: '#151515',
        navbarBack: 1,
      }),
      block('LocationSearch', {
        status: 1,
        placeholder: '搜一道想吃的菜',
        bgColor: '#ffffff',
        textColor: '#999999',
      }),
      block('SingleImageGroup', {
        type: 1,
        tile: 1,
        images: [
          { url: origin + bannerPath('kitchen'), link: '/store-page/product-showcase/template-1?sid=39' },
        ],
      }),
      block('RichText', {
        content:
          '<p><strong>一个厨房，八道招牌。</strong></p><p>主厨阿强每天清晨六点到半山芭巴刹选料，当日食材当日用完。</p>',
      }),
      block('SpecialOffer', { style: 1, title: '厨房特价', desc: '卖完即止', sids: '39,1,19', max_num: 6 }),
      block('Map', { coordinate: { latitude: 3.1531, longitude: 101.7121, address: 'Jalan Kia Peng 3 号' } }),
      block('suspensionButton', {
        type: 1,
        image_type: 2,
        text: '点餐',
        url: '/store-page/product-showcase/template-1?sid=39',
        width: 56,
        height: 56,
        font_size: 15,
        font_color: '#151515',
        color: '#FFCA28',
        top: '540rpx',
        left: '305rpx',
      }),
      block('MerchantList', { type: 1, status: 1, isRecommend: 1, isStick: 0, isChooseCid: 0, cids: [] }),
    ],
  },
}
