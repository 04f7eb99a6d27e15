/*
 * Builds the city list from short rows of name, letter and id, with the home city first, then the
 * other cities at home, then those abroad.
 */
import type { CityRecord } from '@/api/movie'

/** Where the stores of this platform are */
export const HOME_CITY: CityRecord = { cityId: 601, cityName: '吉隆坡', cityPinyin: 'J' }

const ABROAD = [
  '北京 B 2',
  '重庆 C 5',
  '成都 C 6',
  '佛山 F 9',
  '广州 G 10',
  '杭州 H 12',
  '南京 N 15',
  '青岛 Q 20',
  '上海 S 22',
  '深圳 S 23',
  '武汉 W 27',
  '厦门 X 30',
]
const AT_HOME = [
  '八打灵再也 B 602',
  '槟城 B 603',
  '怡保 Y 604',
  '新山 X 605',
  '马六甲 M 606',
  '亚庇 Y 607',
  '古晋 G 608',
]

export const CITIES: CityRecord[] = [
  HOME_CITY,
  ...[...AT_HOME, ...ABROAD].map(row => {
    // Splits at spaces, so no name may contain one: '槟城 B 603' gives the id 603.
    const [cityName = '', cityPinyin = '', id] = row.split(' ')
    return { cityId: Number(id), cityName, cityPinyin }
  }),
]
