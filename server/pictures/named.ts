/*
 * Holds the wording, hue and icons of the banners as plain data in the shape of BannerText. A key
 * of BANNERS is also the name in the banner's address, so a renamed key no longer answers to the
 * old address. Entries without a call, such as errand and invite, have no such text to show.
 */
import type { BannerText } from './art'

/**
 * Separate from the welcome entry in BANNERS: this one has its own title, hue 44 against 42 and no
 * call, so a change to one leaves the other as it is.
 */
export const WELCOME: BannerText = {
  title: 'Velnora',
  note: '一站式生活综合服务平台',
  hue: 44,
  icons: ['shopping-bags', 'sparkles', 'motor-scooter'],
}

/** The banners of the home and its pages, by the name in their address. */
export const BANNERS: Record<string, BannerText> = {
  welcome: {
    title: '新客专享 RM15',
    note: '首单立减，今日下单即用',
    hue: 42,
    icons: ['motor-scooter', 'shopping-bags', 'red-envelope'],
    call: '马上点餐',
  },
  drinks: {
    title: '午后来一杯',
    note: '人气奶茶 RM7.9 起',
    hue: 330,
    icons: ['bubble-tea', 'strawberry', 'lemon'],
    call: '去挑一杯',
  },
  night: {
    title: '深夜食堂',
    note: '凌晨两点，也热乎送到',
    hue: 262,
    icons: ['steaming-bowl', 'full-moon', 'oden'],
    call: '看看开着的店',
  },
  fresh: {
    title: '鲜果到家',
    note: '三十分钟，从果园到冰箱',
    hue: 96,
    icons: ['watermelon', 'mango', 'leafy-green'],
    call: '去买菜',
  },
  durian: {
    title: '榴莲季开吃',
    note: '猫山王、D24 果园直送',
    hue: 58,
    icons: ['soft-ice-cream', 'pineapple', 'shortcake'],
    call: '闻香而去',
  },
  errand: {
    title: '跑腿代办',
    note: '取件代买，一口价',
    hue: 204,
    icons: ['package', 'bicycle', 'round-pushpin'],
  },
  group: {
    title: '超值团购',
    note: '吃喝玩乐，低至五折',
    hue: 14,
    icons: ['fork-and-knife-with-plate', 'ticket', 'sparkles'],
  },
  airport: {
    title: '落地有人接',
    note: '吉隆坡机场接送 RM65 起',
    hue: 212,
    icons: ['airplane-arrival', 'luggage', 'taxi'],
    call: '预约接机',
  },
  kitchen: {
    title: 'Velnora 精选厨房',
    note: '一个厨房，八道招牌，三十分钟到',
    hue: 32,
    icons: ['cooking', 'hot-pepper', 'shrimp'],
  },
  invite: {
    title: '邀请好友',
    note: '各得 RM10 红包',
    hue: 350,
    icons: ['wrapped-gift', 'party-popper', 'red-envelope'],
  },
}
