/*
 * Keeps the film catalogue and turns an entry into the record the app reads. Release days are
 * stored relative to the platform's clock, so the same films stay running or upcoming whatever the
 * date is. The schedule, the sale of tickets and the film calls all draw on this list.
 */
import type { MovieDetail } from '@/api/movie'
import type { Platform } from '../../kit/platform'

const DAY = 86_400_000

interface Film {
  /**
   * Also shifts the start of each show by 15 minutes per id and helps to choose its hall, so it is
   * more than a key.
   */
  id: number
  name: string
  poster: string
  grade: string
  types: string
  director: string
  cast: string
  /**
   * Besides being shown, the length sets the end of a show and thereby the moment its sale stops.
   */
  minutes: number
  language: string
  intro: string
  /** Days until it comes out; negative once it runs */
  daysAhead: number
}

export const FILMS: Film[] = [
  {
    id: 1,
    name: '山那边的海',
    poster: 'film-sea',
    grade: '9.1',
    types: '剧情,家庭',
    director: '林晓岚',
    cast: '张伟杰,李思敏',
    minutes: 104,
    language: '华语',
    intro: '金马仑茶农的女儿从没见过海。父亲退休那天，父女俩骑着一辆旧摩托，一路往东海岸去。',
    daysAhead: -2,
  },
  {
    id: 2,
    name: '深夜列车',
    poster: 'film-train',
    grade: '8.7',
    types: '悬疑',
    director: '陈国辉',
    cast: '黄志强,陈可欣',
    minutes: 111,
    language: '华语',
    intro: '从新山开往吉隆坡的末班车上少了一名乘客，却没有一个人记得他。天亮之前，列车长必须找出真相。',
    daysAhead: -3,
  },
  {
    id: 3,
    name: '云上的裁缝',
    poster: 'film-tailor',
    grade: '8.9',
    types: '喜剧,爱情',
    director: '黄美仪',
    cast: '罗家豪,吴佩珊',
    minutes: 118,
    language: '粤语',
    intro: '槟城老街上的裁缝接到一张奇怪的订单：一件要在热气球上穿的婚纱，三天后就要。',
    daysAhead: -4,
  },
  {
    id: 4,
    name: '老虎巷',
    poster: 'film-tiger',
    grade: '8.2',
    types: '动作',
    director: '阿都拉曼',
    cast: '法依兹,刘俊文',
    minutes: 125,
    language: '马来语',
    intro: '外卖骑手误拿了一只不该拿的保温箱，整条老虎巷的人都在找他。',
    daysAhead: -5,
  },
  {
    id: 5,
    name: '追彗星的人',
    poster: 'film-comet',
    grade: '',
    types: '科幻,冒险',
    director: '郑雅文',
    cast: '何俊贤,杨紫晴',
    minutes: 132,
    language: '华语',
    intro: '七十六年一遇的彗星就要回来，三代人在兰卡威的山顶上等同一个夜晚。',
    daysAhead: 9,
  },
  {
    id: 6,
    name: '外婆的花园',
    poster: 'film-garden',
    grade: '',
    types: '动画,家庭',
    director: '苏丽雅',
    cast: '叶婉婷,林秀英',
    minutes: 92,
    language: '华语',
    intro: '外婆说，花园里的每一朵大红花都会讲故事。直到有一天，它们真的开口了。',
    daysAhead: 23,
  },
]

export const filmById = (id: number) => FILMS.find(film => film.id === id)
/**
 * Day 0 counts as running, so a film that comes out today is already on the schedule.
 */
export const isRunning = ({ daysAhead }: Film) => daysAhead <= 0

/**
 * The release date is counted from now: with daysAhead -2 it is the date two days ago. The origin
 * is put before the poster path to make a full address.
 */
export const filmRecord = (film: Film, platform: Platform, origin: string): MovieDetail => ({
  id: film.id,
  name: film.name,
  pic: `${origin}/static/posters/${film.poster}.svg`,
  grade: film.grade,
  director: film.director,
  cast: film.cast,
  duration: film.minutes,
  filmTypes: film.types,
  publishTime: platform.clock.text(platform.clock.now() + film.daysAhead * DAY).slice(0, 10),
  intro: film.intro,
  language: film.language,
})
