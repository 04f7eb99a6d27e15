/*
 * Lists the branches of one outside brand as store seeds, which the catalogue places behind its
 * own stores and finds by traits.outside.brand. The code tells the branches apart within the
 * brand.
 */
import type { StoreSeed, Traits } from './stores'

/** The app opens the finder for this key when a link names no brand. */
const BRAND = 'mcdonalds'

/**
 * The branch's own traits are spread last, so they can replace the shared free delivery amount. No
 * brand number is set, so the catalogue picks price level and dishes by title, for each branch
 * separately.
 */
const branch = (
  name: string,
  code: string,
  lat: number,
  lng: number,
  address: string,
  traits: Traits = {},
): StoreSeed => ({
  title: `金堡汉堡（${name}店）`,
  cuisine: '西式快餐',
  lat,
  lng,
  address,
  icon: 'hamburger',
  traits: { outside: { brand: BRAND, code }, freeDeliveryFrom: 60, ...traits },
})

/** A code may hold any sign. */
export const OUTSIDE_BRANCHES: StoreSeed[] = [
  branch('KLCC', 'KL/01', 3.1583, 101.7133, '安邦路 Suria KLCC 地下层 C02'),
  branch('武吉免登', 'KL/02', 3.1471, 101.7108, '武吉免登路 77 号'),
  branch('时代广场', 'KL/03', 3.1425, 101.7101, '燕美路 1 号 成功时代广场 G 层', {
    hours: ['22:00', '21:00'],
  }),
  branch('茨厂街', 'KL/04', 3.1442, 101.6979, '八打灵街 12 号', { hours: ['03:00', '04:00'] }),
  branch('中央车站', 'KL/05', 3.1342, 101.6868, 'NU Sentral LG.08'),
  branch('孟沙', 'KL/06', 3.1308, 101.6707, '孟沙直落魏路 60 号', { header: 1 }),
  branch('谷中城', 'KL/07', 3.1179, 101.6771, '谷中城美佳广场 LG-101'),
  branch('秋杰', 'KL/08', 3.1672, 101.6979, '东姑阿都拉曼路 388 号'),
  branch('满家乐', 'KL/09', 3.1661, 101.6529, '1 Mont Kiara G.02'),
  branch('半山芭', 'KL/10', 3.1344, 101.7125, '半山芭路 9 号'),
  branch('蕉赖', 'KL/11', 3.0909, 101.7425, '蕉赖皇冠城 LG.11'),
  branch('TTDI', 'KL/12', 3.1366, 101.6307, 'Jalan Tun Mohd Fuad 2 号'),
]
