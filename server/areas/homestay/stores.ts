/*
 * Holds the homestays with their houses and rooms as fixed data, built once when the module loads.
 * Each homestay gets its place through at(), and each house comes from house(), which fills in
 * defaults, numbers the rooms and turns ringgit into cents. findHouse leads from a house id back
 * to the house and its homestay, handing out the stored objects themselves.
 */
import type { RentUnit } from '@/api/tour'
import { PLACES, type Place } from '../../kit/places'

export interface Room {
  /**
   * The house id times ten plus the position from one: house 11 has rooms 111 and 112. An eleventh
   * room would get 121, the id of the first room of house 12.
   */
  id: number
  name: string
  /** In cents, for one unit */
  price: number
}

export interface House {
  id: number
  name: string
  icon: string
  unit: RentUnit
  /** How many units a stay may last */
  least: number
  /**
   * Counted in `unit`: 12 means twelve months for house 13, which goes by the month.
   */
  most: number
  guests: number
  beds: number
  area: number
  label: string
  about: string
  /**
   * Each next room costs 20 ringgit more, so a price of 268 gives 26800 and then 28800 cents.
   */
  rooms: Room[]
  isVilla: boolean
  isOpen: boolean
  /** Members stay free */
  isFree: boolean
}

export interface Homestay {
  id: number
  name: string
  icon: string
  tags: string[]
  tel: string
  about: string
  place: Place
  houses: House[]
}

/**
 * Spread last in house(), so a field given here wins over its default; a key set to undefined
 * would wipe the default out.
 */
type Extra = Partial<Pick<House, 'unit' | 'least' | 'most' | 'isVilla' | 'isOpen' | 'isFree'>>
type Size = [guests: number, beds: number, area: number]

/** Rooms of one price in ringgit, by their names */
const house = (
  id: number,
  name: string,
  icon: string,
  [guests, beds, area]: Size,
  price: number,
  rooms: string[],
  [label, about]: [label: string, about: string],
  extra: Extra = {},
): House => ({
  id,
  name,
  icon,
  guests,
  beds,
  area,
  label,
  about,
  unit: 'day',
  least: 1,
  most: 30,
  isVilla: false,
  isOpen: true,
  isFree: false,
  rooms: rooms.map((room, position) => ({
    id: id * 10 + position + 1,
    name: room,
    price: (price + position * 20) * 100,
  })),
  ...extra,
})

/**
 * The first name in PLACES with this beginning wins, so the prefix must be long enough to single
 * out one place.
 */
const at = (name: string): Place => {
  const place = PLACES.find(row => row.name.startsWith(name))
  // Thrown while HOMESTAYS is being built, so a misspelt name keeps the module from loading.
  if (!place) throw new Error(`No place called ${name}`)
  return place
}

/**
 * House ids must be unique across all homestays, because findHouse takes the first match. A
 * homestay may have no houses, like the last one.
 */
export const HOMESTAYS: Homestay[] = [
  {
    id: 1,
    name: '双峰塔云景公寓',
    icon: 'cityscape',
    tags: ['无边泳池', '近地铁', '可做饭'],
    tel: '0321660188',
    about: '推开窗就是双峰塔。三十七楼的无边泳池开到晚上十点，楼下是便利店和早餐档。',
    place: at('吉隆坡双峰塔'),
    houses: [
      house(
        11,
        '塔景大床房',
        'bed',
        [2, 1, 38],
        268,
        ['3706 塔景', '3712 塔景高层'],
        ['看得见双峰塔', '一米八大床，落地窗正对双峰塔，配小厨房和洗衣机。'],
      ),
      house(
        12,
        '家庭两房公寓',
        'couch-and-lamp',
        [4, 3, 76],
        428,
        ['2901 两房'],
        ['带小孩也宽敞', '两间卧室、一间客厅，备有婴儿床和儿童餐椅。'],
      ),
      house(
        13,
        '长住单间',
        'house',
        [2, 1, 32],
        2600,
        ['1808 单间', '1815 单间'],
        ['按月更划算', '水电网全包，每周打扫一次。'],
        { unit: 'month', most: 12 },
      ),
    ],
  },
  {
    id: 2,
    name: '茨厂街老店屋',
    icon: 'houses',
    tags: ['百年老屋', '含早餐'],
    tel: '0320700266',
    about: '1920 年的店屋，天井里种着鸡蛋花。出门左转就是茶室。',
    place: at('茨厂街'),
    houses: [
      house(
        21,
        '天井双人房',
        'bed',
        [2, 1, 22],
        158,
        ['一楼天井房'],
        ['含娘惹早餐', '木楼梯、花砖地，房间朝着天井，安静。'],
      ),
      house(22, '阁楼单人房', 'hut', [1, 1, 14], 98, ['阁楼'], ['正在翻新', '翻新中，下个月重新开放。'], {
        isOpen: false,
      }),
    ],
  },
  {
    id: 3,
    name: '蒂蒂旺沙湖畔别墅',
    icon: 'house-with-garden',
    tags: ['独栋别墅', '烧烤', '免费停车'],
    tel: '',
    about: '湖边的独栋别墅，后院能烧烤，适合两家人一起住。',
    place: at('蒂蒂旺沙'),
    houses: [
      house(
        31,
        '湖畔整栋别墅',
        'house-with-garden',
        [10, 6, 320],
        1280,
        ['8 号别墅'],
        ['整栋包下', '四卧三厅，带院子、泳池和麻将桌。'],
        { isVilla: true, isFree: true },
      ),
    ],
  },
  {
    id: 4,
    name: '孟沙学生之家',
    icon: 'books',
    tags: ['周租', '季租', '近大学'],
    tel: '0322820399',
    about: '离马来亚大学两站地铁，公共厨房和自习室全天开放。',
    place: at('孟沙村'),
    houses: [
      house(
        41,
        '周租单人间',
        'bed',
        [1, 1, 16],
        420,
        ['A3 单人间', 'B1 单人间'],
        ['短期进修', '书桌、衣柜、独立空调。'],
        { unit: 'week', most: 8 },
      ),
      house(
        42,
        '季租套间',
        'couch-and-lamp',
        [2, 1, 28],
        5400,
        ['C2 套间'],
        ['带独立浴室', '适合一个学期，可续租。'],
        { unit: 'quarter', most: 4 },
      ),
    ],
  },
  {
    id: 5,
    name: '甘榜峇鲁高脚屋',
    icon: 'hut',
    tags: ['马来传统', '花园'],
    tel: '0326910477',
    about: '城中村里的马来高脚屋，主人会教你包椰浆饭。',
    place: at('甘榜峇鲁'),
    houses: [],
  },
]

export const policy =
  '<p>入住时间：14:00 以后；离店时间：12:00 以前。</p><p>入住请出示证件，押金在离店后原路退回。</p>'

/**
 * Finds closed houses too, and gives undefined for an unknown id, which the caller has to handle.
 */
export function findHouse(id: number) {
  for (const homestay of HOMESTAYS)
    for (const row of homestay.houses) if (row.id === id) return { homestay, house: row }
  return undefined
}
