/*
 * Holds the circles with their topics and builds the index page and the list of regions from them.
 * Circles and topics share one number space, so a post needs a single category number for either.
 * Both pages rank the service areas by distance from a given position. Post counts come in through
 * a callback, which keeps this code free of any knowledge of posts.
 */
import type { CircleCategory, CircleIndex, CircleRegions } from '@/api/circle'
import { gridIconPath } from '../../kit/pictures/paths'
import { distanceBetween, type Position, SERVICE_AREAS } from '../../kit/places'

interface Circle {
  id: number
  title: string
  icon: string
  hue: number
  description: string
  topics: { id: number; title: string }[]
}

/**
 * Numbers the topics after their circle: the second topic of circle 1 is 12, and isWithin gets
 * back to 1 by dividing by 10. A circle can therefore have nine topics at most, since a tenth in
 * circle 1 would be 20 and fall under circle 2. A circle numbered 11 would clash with the first
 * topic of circle 1. Posts keep these numbers, so append new topics at the end.
 */
const circle = (
  id: number,
  title: string,
  [icon, hue]: [string, number],
  description: string,
  ...topics: string[]
): Circle => ({
  id,
  title,
  icon,
  hue,
  description,
  topics: topics.map((topic, place) => ({ id: id * 10 + place + 1, title: topic })),
})

const CIRCLES: Circle[] = [
  circle(
    1,
    '美食探店',
    ['pot-of-food', 28],
    '巷子里的好味道，一起吃遍吉隆坡',
    '嘛嘛档',
    '深夜食堂',
    '甜品时间',
  ),
  circle(2, '周末去哪儿', ['national-park', 130], '爬山、看海、逛市集', '徒步', '亲子', '海岛'),
  circle(3, '邻里互助', ['houses', 210], '借把梯子、找个搭子，邻居都在', '拼车', '求推荐'),
  circle(4, '萌宠日常', ['cat', 42], '毛孩子们的社交圈', '猫咪', '狗狗'),
  circle(5, '家常菜', ['cooking', 14], '今天吃什么？晒晒你家的饭桌', '快手菜', '汤水'),
  circle(6, '留学生活', ['graduation-cap', 262], '租房、选课、想家的时候', '租房', '考试周'),
  circle(7, '摄影', ['camera-with-flash', 190], '镜头里的大马'),
  circle(8, '运动搭子', ['badminton', 96], '羽毛球、跑步、骑行，差你一个', '羽毛球', '骑行'),
  circle(9, '咖啡与茶', ['hot-beverage', 24], '手冲、拉茶和老白咖啡'),
]

/** A topic belongs to its circle; 0 is every circle. */
export const isWithin = (cate: number, wanted: number) =>
  wanted === 0 || cate === wanted || (cate > 10 && Math.floor(cate / 10) === wanted)

/**
 * Searches circles before topics and gives empty text for an unknown number.
 */
export function cateName(id: number) {
  const topics = CIRCLES.flatMap(({ topics }) => topics)
  return [...CIRCLES, ...topics].find(category => category.id === id)?.title ?? ''
}

/**
 * Icons and texts are looked up by area id minus 1, so their order follows the ids, and an area
 * beyond the end gets the fallbacks.
 */
const REGION_ICONS = ['cityscape-at-dusk', 'hot-beverage', 'houses', 'steaming-bowl']
const REGION_TEXTS = [
  '双峰塔下的美食与夜色',
  '咖啡馆、老街和周末市集',
  '公园、学校和邻里互助',
  '夜市、球场和家常味道',
]
/**
 * Returns a sorted copy and leaves the shared list of areas as it was.
 */
const nearest = (position: Position) =>
  SERVICE_AREAS.toSorted((a, b) => distanceBetween(a, position) - distanceBetween(b, position))

export function circleIndex(
  position: Position,
  origin: string,
  countPosts: (cate: number) => number,
  members: number,
): CircleIndex {
  const entry = (title: string, icon: string, hue: number, url: string) => ({
    title,
    image: origin + gridIconPath(icon, hue),
    url,
  })
  // The page is named after the nearest area, while the circles are the same everywhere. The total
  // asks for category 0, which matches every post, so a topic post isn't counted twice by adding
  // up circles.
  return {
    category: CIRCLES.map(
      ({ id, title, icon, hue, description, topics }): CircleCategory => ({
        id,
        title,
        image: origin + gridIconPath(icon, hue),
        tie_num: countPosts(id),
        description,
        child: topics,
      }),
    ),
    title: `${nearest(position)[0]?.title}圈`,
    image: origin + gridIconPath('cityscape', 36),
    bg_image: `${origin}/static/backdrops/200.svg`,
    tie_num: countPosts(0),
    uid_num: members,
    description:
      '欢迎来到邻里圈子！请友善交流，不发广告，不泄露他人隐私。发布的动态经审核后对所有人可见，违规内容会被移除。',
    nav: [
      entry('二手市场', 'shopping-bags', 150, '/market-page/home/index'),
      entry('找美食', 'steaming-bowl', 24, '/store-page/store-list/index?cid=1'),
      entry('全部圈子', 'houses', 210, '/circle-page/circle/list'),
      entry('换个地区', 'world-map', 190, '/circle-page/selectCircle/selectCircle'),
    ],
  }
}

/**
 * In metres, as the distance is divided by 1000 for kilometres.
 */
const NEARBY = 6000

/**
 * An empty keyword matches every area. It is compared with the bare area title, before the ending
 * is added. Both groups keep the order by distance.
 */
export function regions(position: Position, keyword: string, origin: string): CircleRegions {
  const rows = nearest(position)
    .filter(({ title }) => title.includes(keyword))
    .map(area => ({
      distance: distanceBetween(area, position),
      region: {
        title: `${area.title}圈`,
        image: origin + gridIconPath(REGION_ICONS[area.id - 1] ?? 'cityscape', 40 * area.id),
        description: REGION_TEXTS[area.id - 1] ?? '',
        user_distance: (distanceBetween(area, position) / 1000).toFixed(1),
        lat: area.lat,
        lng: area.lng,
        agent_title: area.title,
      },
    }))
  // The comparison with the limit is done first and its result is then matched with isNear, so
  // each row lands in exactly one group; at 6000 sharp it is among the others.
  const pick = (isNear: boolean) =>
    rows.filter(({ distance }) => distance < NEARBY === isNear).map(({ region }) => region)
  return { nearby_agents: pick(true), other_agents: pick(false) }
}
