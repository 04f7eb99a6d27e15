/*
 * Holds the services and the team that can be booked, and the rules for who does what. Both lists
 * are constants without ids; an id is made from a branch and a place in the list, and the find
 * functions take it apart again and return a copy of the row with the id added. Bookings therefore
 * need to keep only the two ids. The order of the rows is part of the data, since ids and `skips`
 * both point to places.
 */
import type { AppointmentGoods, Craftsman } from '@/api/appointment'
import { Refusal } from '../../kit/api'
import { avatarPath } from '../../kit/pictures/paths'

/** What every branch offers to book. Each branch has ids of its own: ten times its own, and the place here. */
export const SERVICES = [
  { title: '双人晚餐留位', icon: 'fork-and-knife-with-plate', hue: 24, booked: 218, price: 20, minutes: 90 },
  { title: '生日包间布置', icon: 'birthday-cake', hue: 340, booked: 64, price: 168, minutes: 180 },
  { title: '主厨上门料理', icon: 'cooking', hue: 44, booked: 37, price: 388, minutes: 240 },
  { title: '儿童烘焙课堂', icon: 'cupcake', hue: 300, booked: 91, price: 58, minutes: 120 },
  { title: '手冲咖啡体验', icon: 'hot-beverage', hue: 30, booked: 126, price: 45, minutes: 60 },
  { title: '甜品定制试吃', icon: 'shortcake', hue: 350, booked: 52, price: 36, minutes: 60 },
  { title: '红酒品鉴小课', icon: 'wine-glass', hue: 330, booked: 43, price: 128, minutes: 90 },
]

/** The same team works at every branch; `skips` is the service that is not theirs, `rest` their hour off. */
const TEAM = [
  {
    name: '陈师傅',
    icon: 'man-cook',
    position: '行政主厨',
    level: '金牌',
    score: 4.9,
    booked: 326,
    skips: 4,
    rest: '12:00',
  },
  {
    name: '林佩珊',
    icon: 'woman-cook',
    position: '西点师',
    level: '高级',
    score: 4.8,
    booked: 214,
    skips: 2,
    rest: '13:00',
  },
  {
    name: '黄俊杰',
    icon: 'man-in-tuxedo',
    position: '宴会管家',
    level: '高级',
    score: 4.7,
    booked: 178,
    skips: 3,
    rest: '15:00',
  },
  {
    name: '阿米娜',
    icon: 'cook',
    position: '咖啡师',
    level: '中级',
    score: 4.6,
    booked: 95,
    skips: 1,
    rest: '14:00',
  },
]

/**
 * The last digit is the place and the rest is the branch: 13 is place 3 at branch 1. A list can
 * hold ten rows at most, as an eleventh would take an id of the next branch.
 */
const placeOf = (id: number) => id % 10
const branchOf = (id: number) => Math.floor(id / 10)

export function findService(id: number) {
  const service = SERVICES[placeOf(id)]
  // Branch 0 does not exist, so the ids 0 to 9 are refused although their places may be filled.
  if (!service || !branchOf(id)) throw new Refusal('服务不存在或已下架')
  return { id, ...service }
}
export type Service = ReturnType<typeof findService>

export function findCraftsman(id: number) {
  const craftsman = TEAM[placeOf(id)]
  if (!craftsman || !branchOf(id)) throw new Refusal('手艺人不存在')
  return { id, ...craftsman }
}
export type Member = ReturnType<typeof findCraftsman>

/**
 * Both must belong to the same branch. Service 13 has place 3, which craftsman 12 skips, so 10, 11
 * and 13 are left for it.
 */
const does = (craftsman: Member, service: Service) =>
  branchOf(craftsman.id) === branchOf(service.id) && craftsman.skips !== placeOf(service.id)

/**
 * The whole team is given ids of the service's branch first, then whoever skips the service drops
 * out.
 */
export const craftsmenFor = (service: Service) =>
  TEAM.map((_, place) => findCraftsman(branchOf(service.id) * 10 + place)).filter(one => does(one, service))

/**
 * The same rule from the other side: craftsman 10 skips place 4 and is left with 10, 11, 12, 13,
 * 15 and 16.
 */
export const servicesOf = (craftsman: Member) =>
  SERVICES.map((_, place) => findService(branchOf(craftsman.id) * 10 + place)).filter(one =>
    does(craftsman, one),
  )

/**
 * Asks for the minutes alone, so that a row of SERVICES, which has no id yet, can be passed as
 * well.
 */
export const durationText = ({ minutes }: Pick<Service, 'minutes'>) => `${minutes}分钟`

export const goodsRecord = (service: Service): AppointmentGoods => ({
  id: service.id,
  title: service.title,
  duration: durationText(service),
  cost_price: service.price,
})

/**
 * The avatar appears twice, at the top and within clerkInfo. The level is not included; the list
 * of craftsmen adds it by itself.
 */
export function craftsmanRecord({ id, name, icon, position, score, booked }: Member, origin: string) {
  const avatar = origin + avatarPath(icon, 36)
  return {
    id,
    avatar,
    clerkInfo: { title: name, avatar },
    position,
    score,
    appointment_num: booked,
  } satisfies Craftsman
}

/**
 * Shared by all craftsmen. The ages are in days and become dates when they are read. With these
 * scores "good" gives three reviews, "bad" one, and any other filter all four.
 */
const REVIEWS = [
  {
    nickname: '小鹿爱吃饭',
    face: 'deer',
    score: 5,
    daysAgo: 2,
    content: '准时又细心，过程讲解得很清楚，下次还约。',
    pictures: ['shortcake', 'hot-beverage'],
  },
  {
    nickname: 'Mei Ling',
    face: 'cat-face',
    score: 5,
    daysAgo: 9,
    content: '孩子玩得很开心，成品也漂亮。',
    pictures: ['cupcake'],
  },
  {
    nickname: '阿伟',
    face: 'bear',
    score: 2,
    daysAgo: 16,
    content: '手艺不错，但是晚开始了二十分钟。',
    pictures: [],
  },
  {
    nickname: '吃货日记',
    face: 'panda',
    score: 4,
    daysAgo: 31,
    content: '环境安静，服务周到。',
    pictures: [],
  },
]

/** Good ones have four stars and more. */
export const reviewsUnder = (filter: string) =>
  REVIEWS.filter(({ score }) => (filter === 'good' ? score >= 4 : filter === 'bad' ? score < 4 : true))
