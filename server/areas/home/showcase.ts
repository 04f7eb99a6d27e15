/*
 * Builds the demonstration page that places every block type with sample content. everyBlock runs
 * once per request with the caller's origin and returns a fresh array, which the home calls turn
 * into a JSON string; its values must therefore survive JSON.stringify. Notices and navigation
 * entries come from the same helpers as on the ordinary home, while the rest is written out here.
 * Two small helpers shape the repeated parts, form choices and categories of picked goods.
 */
import { bannerPath, gridIconPath } from '../../kit/pictures/paths'
import { block, navEntries, noticeRows } from './blocks'

/**
 * Makes a form field with a fixed set of answers. A radio holds one answer and starts as an empty
 * string; a checkbox can hold several and starts as an empty array. Each name doubles as the
 * value, so what gets submitted is the label itself, and renaming a label changes the submitted
 * data too.
 */
const choice = (type: 'radio' | 'checkbox', text: string, names: string[]) => ({
  type,
  text,
  value: type === 'radio' ? '' : [],
  itemList: names.map(name => ({ name, value: name })),
})

/**
 * Target shared by the banner pictures and the first entry of the ShopIndex block.
 */
const STORES = '/store-page/store-list/index?cid=1'

/**
 * The picture number grows with the id: category 1 uses 90 and category 2 uses 180. Each dish gets
 * its place in the list, counted from 1, as `type`: in [57, 210002], 57 becomes type 1 and 210002
 * type 2. The dish title is left empty here, and only its id says which dish is meant.
 */
const pickedCategory = (origin: string, id: number, title: string, icon: string, goods: number[]) => ({
  id,
  title,
  image: origin + gridIconPath(icon, id * 90),
  goods: goods.map((goodsId, type) => ({ id: goodsId, title: '', desc: '主厨亲自挑选', type: type + 1 })),
})

/** Every block that a designer can place, at least once: DIY page 3, and the home with `homeBlocks` in /dev/settings. */
export function everyBlock(origin: string) {
  // Some types stand here more than once to show their variants: Notice with model 0 and 1,
  // SpecialOffer with styles 1 to 3. Shops, dishes and pages are named by literal ids, such as
  // shop 39 in the hot zone or the dishes of DemandSpecialOffer, so a change to those ids
  // elsewhere has to be repeated here. Pictures get the origin in front, because they are loaded
  // from this server; links stay paths within the app, apart from the `tel:` one, which starts a
  // call.
  return [
    block('titleConfig', { title: '全部模块', bgColor: '#FFCA28', textColor: '#151515', navbarBack: true }),
    block('LocationSearch', {
      status: 1,
      placeholder: '搜一道想吃的菜',
      bgColor: '#fff',
      textColor: '#6b6b6b',
    }),
    block('blankRegion', { height: 60 }),
    block('TopImageBanner', {
      status: 1,
      bgImage: `${origin}/static/backdrops/44.svg`,
      banner: ['drinks', 'night'].map((name, id) => ({ id, image: origin + bannerPath(name), url: STORES })),
    }),
    block('storeUesrInfo', { sid: 1, type: 1, type2: 1 }),
    block('storeInformation', { sid: 1 }),
    block('serverList'),
    block('CutTime'),
    block('Notice', { status: 1, model: 0, noticeList: noticeRows() }),
    block('Notice', { status: 1, model: 1, sec: 3, noticeList: noticeRows() }),
    block('NavList', { status: 1, type: 1, range_type: 3, margin_bottom: 10, navList: navEntries(origin) }),
    block('Swiper', { status: 0, tile: 0 }),
    block('activitySeckill', { stores: [] }),
    block('SpecialOffer', { style: 1, title: '今日特价', desc: '每天十点换新', max_num: 6 }),
    block('SpecialOffer', { style: 2, title: '新鲜特价', max_num: 3 }),
    block('SpecialOffer', { style: 3, title: '超值好菜', max_num: 4 }),
    block('DemandSpecialOffer', {
      status: 1,
      icon: origin + gridIconPath('sparkles', 44),
      cateList: [
        pickedCategory(origin, 1, '家常菜', 'steaming-bowl', [310003, 390005, 300003]),
        pickedCategory(origin, 2, '下午茶', 'bubble-tea', [57, 210002]),
      ],
    }),
    block('Optimization', { title: '品牌优选', desc: '上上之选, 精致每一餐' }),
    block('EatMerge'),
    block('HotMovie'),
    block('SingleImageGroup', {
      type: 3,
      images: ['fresh', 'drinks', 'night'].map(name => ({ url: origin + bannerPath(name), link: '' })),
    }),
    block('pictureHotZone', {
      bgImg: origin + bannerPath('kitchen'),
      tile: 0,
      pictureHotZoneList: [
        { x: 0, y: 5, w: 345, h: 138, link: '/store-page/product-showcase/template-1?sid=39' },
      ],
    }),
    block('RichText', {
      content: '<p><strong>一个厨房，八道招牌。</strong></p><p>当日食材，当日用完。</p>',
    }),
    block('Map', { coordinate: { latitude: 3.1531, longitude: 101.7121 } }),
    block('ShopIndex', {
      bgImage: origin + bannerPath('kitchen'),
      topList: [
        { url: STORES, image: origin + gridIconPath('steaming-bowl', 24), title: '点餐', note: '到店自取' },
        {
          url: 'tel:0321456688',
          image: origin + gridIconPath('telephone-receiver', 140),
          title: '订位',
          note: '电话预约',
        },
        {
          url: '/plugin-page/redpacket/index',
          image: origin + gridIconPath('red-envelope', 8),
          title: '红包',
          note: '我的优惠',
        },
      ],
      bottomList: [
        {
          url: '/jielong-page/index/index?jielong_id=1',
          image: origin + gridIconPath('shopping-bags', 24),
          title: '邻里接龙',
          note: '一起囤更便宜',
        },
        {
          url: '/supermall-page/supermall-home/index',
          image: origin + gridIconPath('wrapped-gift', 330),
          title: '积分好礼',
          note: '消费一元积一分',
        },
      ],
    }),
    block('suspensionButton', {
      type: 2,
      image_type: 2,
      text: '客服',
      width: 28,
      height: 28,
      font_size: 12,
      font_color: '#151515',
      color: '#FFCA28',
      top: '240rpx',
      left: '335rpx',
    }),
    block('PaoTui', {
      coordinate: {
        map: 1,
        time: 10,
        type: [
          { id: 1, title: '帮我送', interlinkage: '/plugin-page/errander/index?pageId=1' },
          { id: 2, title: '帮我取', interlinkage: '/plugin-page/errander/index?pageId=2' },
          { id: 3, title: '1对1直送', interlinkage: '/plugin-page/errander/index3?pageId=3' },
          { id: 4, title: '帮我买', interlinkage: '/plugin-page/errander/index?pageId=4' },
          { id: 5, title: '寄快递', interlinkage: '/plugin-page/express-delivery/express-delivery?pageId=5' },
          { id: 6, title: '代取快递', interlinkage: '/plugin-page/take-express/index?pageId=6' },
        ],
        describe: ['取快递', '送鲜花', '送生鲜', '送数码'].map((title, place) => ({ id: place + 1, title })),
      },
    }),
    block('From', {
      title: '商家入驻登记',
      fromList: [
        { type: 'richText', text: '<p>留下资料，招商经理会在一个工作日内联系您。</p>' },
        { type: 'text', text: '店名', value: '' },
        { type: 'number', text: '营业面积（平方米）', value: '' },
        choice('radio', '经营品类', ['中餐', '饮品', '超市']),
        choice('checkbox', '营业时段', ['早餐', '午餐', '晚餐', '夜宵']),
        { type: 'textarea', text: '招牌菜介绍', value: '' },
        { type: 'upload', text: '门面照片', value: '', max: 3, fileList: [] },
      ],
    }),
    block('commercialWaterfallFlow', {
      status: 1,
      cateList: [
        { title: '探店', info: '跟着吃不踩雷', goods: [3, 8, 12].map(id => ({ id })) },
        { title: '夜宵', info: '越夜越香', goods: [5, 19].map(id => ({ id })) },
      ],
    }),
    block('MerchantList', { type: 1, status: 1, isRecommend: 0, isStick: 0, isChooseCid: 0, cids: [] }),
  ]
}
