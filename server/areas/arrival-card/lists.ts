/*
 * Builds the lists of the arrival card once, when the module loads, from compact tables of names.
 * Ids come from positions in those tables, so a new entry belongs at the end: inserted earlier, it
 * would shift the ids after it.
 */
import type { Countries, DictionaryEntry, EntryState, NamedId } from '@/api/arrival-card'

/**
 * Names are split at spaces, so a name can't contain one. Ids count up from `first`: three names
 * from 11 get 11, 12 and 13.
 */
const dictionary = (first: number, names: string): DictionaryEntry[] =>
  names.split(' ').map((cn_name, place) => ({ dic_id: first + place, cn_name }))

export const TRAVEL_TYPES = dictionary(1, '飞机 陆路 海路')
export const STAYS = dictionary(11, '酒店/旅馆 亲友住所 其他')

const STATES: [state: string, cities: string][] = [
  ['吉隆坡联邦直辖区', '吉隆坡 蕉赖 甲洞 文良港'],
  ['雪兰莪', '八打灵再也 莎阿南 梳邦再也 巴生 雪邦'],
  ['槟城', '乔治市 北海 峇六拜'],
  ['柔佛', '新山 峇株巴辖 麻坡'],
  ['马六甲', '马六甲市 野新 亚罗牙也'],
  ['霹雳', '怡保 太平 安顺'],
  ['沙巴', '亚庇 仙本那 斗湖'],
  ['砂拉越', '古晋 诗巫 美里'],
]
const byId = <T extends DictionaryEntry>(rows: T[]): Record<string, T> =>
  Object.fromEntries(rows.map(row => [row.dic_id, row]))
const states = byId(
  STATES.map(([cn_name, cities], place): EntryState => {
    // The second state is 200 and its cities are 201 to 205. That leaves room for 99 cities before
    // the next state's id.
    const dic_id = 100 * (place + 1)
    return { dic_id, cn_name, child: byId(dictionary(dic_id + 1, cities)) }
  }),
)

const LANDS: [code: string, name: string, calling: number][] = [
  ['CHN', '中国', 86],
  ['MYS', '马来西亚', 60],
  ['SGP', '新加坡', 65],
  ['HKG', '中国香港', 852],
  ['MAC', '中国澳门', 853],
  ['TWN', '中国台湾', 886],
  ['THA', '泰国', 66],
  ['IDN', '印度尼西亚', 62],
  ['VNM', '越南', 84],
  ['JPN', '日本', 81],
  ['KOR', '韩国', 82],
  ['AUS', '澳大利亚', 61],
  ['GBR', '英国', 44],
  ['USA', '美国', 1],
]
/**
 * Keyed by country code; only MYS carries states and cities.
 */
export const COUNTRIES: Countries = Object.fromEntries(
  LANDS.map(([code, cn_name], place) => [
    code,
    { id: place + 1, cn_name, child: code === 'MYS' ? states : undefined },
  ]),
)
/**
 * Ids run from 501 to 514, apart from the country ids 1 to 14 made from the same table.
 */
export const CALLING_CODES: NamedId[] = LANDS.map(([, name, calling], place) => ({
  id: place + 501,
  cn_name: `（${calling}）${name}`,
}))
