/**
 * Answers questions about positions in and around Kuala Lumpur from two fixed tables, landmarks
 * and service districts: how far, what is nearest, what matches a search, what to call a spot.
 * Landmarks and the city centre go through `toPlatform` once, when the module loads, so positions
 * compared with them should already be in the platform's coordinates. Distances come from
 * `distanceBetween`, and `byDistance` sorts by them for the functions that need the nearest row.
 */
export interface Position {
  lat: number
  lng: number
}

export interface Place extends Position {
  name: string
  address: string
}

// The platform speaks GCJ-02, which in this city lies a steady step away from what surveyors measure.
const SHIFT: Position = { lat: -0.0006, lng: 0.001 }
/**
 * Turns 3.1579, 101.7117 into 3.1573, 101.7127. Apply it once only: a second time moves the point
 * another 130 metres or so. Rounding to six decimals removes the tails of decimal sums.
 */
export const toPlatform = ({ lat, lng }: Position): Position => ({
  lat: Number((lat + SHIFT.lat).toFixed(6)),
  lng: Number((lng + SHIFT.lng).toFixed(6)),
})

/**
 * New landmarks are entered in surveyed coordinates, as the shift is added here.
 */
const place = (name: string, address: string, lat: number, lng: number): Place => ({
  name,
  address,
  ...toPlatform({ lat, lng }),
})

/** Landmarks that searches find and that positions are named after. */
export const PLACES: Place[] = [
  place('吉隆坡双峰塔', '安邦路 Petronas Twin Towers, KLCC', 3.1579, 101.7117),
  place('阳光广场 Suria KLCC', '安邦路 Jalan Ampang, KLCC', 3.1581, 101.7129),
  place('吉隆坡会展中心', 'Jalan Pinang, KLCC', 3.1537, 101.7131),
  place('安邦公园地铁站', 'Jalan Ampang, Ampang Park', 3.1598, 101.7189),
  place('柏威年广场 Pavilion KL', '武吉免登路168号 Jalan Bukit Bintang', 3.1488, 101.7133),
  place('武吉免登地铁站', '武吉免登路 Jalan Bukit Bintang', 3.1466, 101.7111),
  place('亚罗街夜市', '阿罗街 Jalan Alor, Bukit Bintang', 3.1456, 101.7088),
  place('乐天十号广场 Lot 10', '苏丹依斯迈路50号 Jalan Sultan Ismail', 3.1467, 101.7118),
  place('成功时代广场', '燕美路1号 Jalan Imbi', 3.1422, 101.7105),
  place('LaLaport 吉隆坡', '汉都亚路2号 Jalan Hang Tuah, BBCC', 3.1403, 101.7079),
  place('TRX 敦拉萨国际贸易中心', 'Persiaran TRX, Tun Razak Exchange', 3.1422, 101.7184),
  place('半山芭巴刹', '半山芭路 Jalan Pasar, Pudu', 3.1347, 101.7119),
  place('茨厂街', '八打灵街 Jalan Petaling', 3.1445, 101.6977),
  place('中央艺术坊', '汉卡斯杜里路 Jalan Hang Kasturi', 3.1457, 101.6955),
  place('默迪卡118大楼', 'Jalan Hang Jebat', 3.1414, 101.7006),
  place('独立广场', '拉惹路 Jalan Raja', 3.1478, 101.6937),
  place('占美清真寺地铁站', 'Jalan Tun Perak, Masjid Jamek', 3.1489, 101.6965),
  place('吉隆坡塔', 'Jalan Puncak, Menara KL', 3.1528, 101.7037),
  place('秋杰巴刹', '东姑阿都拉曼路 Jalan Tuanku Abdul Rahman, Chow Kit', 3.167, 101.6983),
  place('甘榜峇鲁', 'Jalan Raja Muda Musa, Kampung Baru', 3.164, 101.706),
  place('蒂蒂旺沙湖滨公园', 'Jalan Temerloh, Titiwangsa', 3.1777, 101.7055),
  place('吉隆坡中央车站 KL Sentral', '十五碑 Jalan Stesen Sentral', 3.134, 101.6865),
  place('十五碑小印度', 'Jalan Tun Sambanthan, Brickfields', 3.1297, 101.6846),
  place('谷中城美佳广场', 'Lingkaran Syed Putra, Mid Valley', 3.1176, 101.6774),
  place('孟沙村 Bangsar Village', 'Jalan Telawi 1, Bangsar', 3.1305, 101.6712),
  place('满家乐 1 Mont Kiara', 'Jalan Kiara, Mont Kiara', 3.1656, 101.6527),
  place('Publika 购物廊', 'Jalan Dutamas 1, Solaris Dutamas', 3.171, 101.6655),
  place('马来亚大学', 'Lembah Pantai, Universiti Malaya', 3.1209, 101.6538),
  place('双威伟乐广场', '蕉赖路 Lingkaran SV, Cheras', 3.1278, 101.723),
  place('蕉赖皇冠城 Leisure Mall', 'Jalan Manis 6, Taman Segar, Cheras', 3.0906, 101.7428),
  place('敦依斯迈花园 TTDI', 'Jalan Tun Mohd Fuad, TTDI', 3.1369, 101.631),
  place('双威金字塔广场', 'Jalan PJS 11/15, Bandar Sunway', 3.0733, 101.6075),
]

/** The districts in which riders are on the road. */
export const SERVICE_AREAS: (Position & { id: number; title: string; radius: number })[] = [
  { id: 1, title: '吉隆坡市中心', lat: 3.1505, lng: 101.7075, radius: 4000 },
  { id: 2, title: '孟沙·十五碑', lat: 3.131, lng: 101.677, radius: 3000 },
  { id: 3, title: '满家乐·大使馆区', lat: 3.1685, lng: 101.658, radius: 3500 },
  { id: 4, title: '蕉赖', lat: 3.109, lng: 101.733, radius: 4500 },
]

/**
 * The same point as the first landmark, so `nameOf` gives a visitor who was moved here that
 * landmark's name.
 */
export const CITY_CENTRE: Position = toPlatform({ lat: 3.1579, lng: 101.7117 })
/**
 * In metres.
 */
const GREATER_KUALA_LUMPUR = 80_000

/** Metres between two positions. */
export function distanceBetween(a: Position, b: Position): number {
  const radians = Math.PI / 180
  const height = (b.lat - a.lat) * radians
  // Degrees of longitude grow narrower away from the equator, hence the cosine, taken at the
  // latitude halfway between the two. Treating the surface as flat is close enough within a city.
  const width = (b.lng - a.lng) * radians * Math.cos(((a.lat + b.lat) / 2) * radians)
  // The earth's radius turns angles into metres: 0.001 degrees of latitude make 111.
  return Math.round(6_371_000 * Math.hypot(height, width))
}

/** This server is run all over the world; who is nowhere near the stores is taken to the city centre. */
export function visitorPosition(lat: number, lng: number): Position {
  const position = { lat, lng }
  const near =
    Number.isFinite(lat) &&
    Number.isFinite(lng) &&
    distanceBetween(position, CITY_CENTRE) < GREATER_KUALA_LUMPUR
  // A coordinate that is not a number leads to the centre as well. That is the shared object
  // itself, so callers must not change it.
  return near ? position : CITY_CENTRE
}

/**
 * `toSorted` makes a new array, which keeps the shared tables in their order.
 */
export const byDistance = <T extends Position>(rows: readonly T[], from: Position): T[] =>
  rows.toSorted((a, b) => distanceBetween(a, from) - distanceBetween(b, from))

export const findPlaces = (keyword: string): Place[] => {
  // An empty keyword gives no words, and then every place matches. Words may come in any order:
  // "klcc jalan" finds the two places with both in their name or address.
  const words = keyword.toLowerCase().split(/\s+/).filter(Boolean)
  return PLACES.filter(({ name, address }) =>
    words.every(word => `${name} ${address}`.toLowerCase().includes(word)),
  )
}

/** How people call a position: by the landmark they stand at. */
export function nameOf(position: Position): string {
  const [nearest] = byDistance(PLACES, position)
  if (!nearest) return ''
  // From 250 metres on, the name gets the suffix for "near".
  return distanceBetween(nearest, position) < 250 ? nearest.name : `${nearest.name}附近`
}

/** The areas that a position lies in, or else the nearest one. */
export const areasAt = (position: Position) => {
  const near = byDistance(SERVICE_AREAS, position)
  // Districts overlap, so several may remain, the nearest centre first; the edge itself counts as
  // inside.
  const inside = near.filter(area => distanceBetween(area, position) <= area.radius)
  // A position outside all districts still gets one, so a result does not prove that it lies
  // within.
  return inside.length ? inside : near.slice(0, 1)
}
