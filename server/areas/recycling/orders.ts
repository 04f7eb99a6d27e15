/*
 * Stores what users have offered for buy-back and fills the store with a past for the test user.
 * Both submissions and seeds go through addOffer, which numbers an offer and puts it in front, so
 * the list runs from the newest to the oldest as long as offers are added in the order of time.
 * Readers take the goods from that list and change them there.
 */
import type { PictureReference, RecyclingItem, RecyclingStatus } from '@/api/recycling'
import { goodsPath, logoPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { BRANDS } from '../stores/data/brands'

const HOUR = 3_600_000

export interface RecyclingGoods extends RecyclingItem {
  id: number
  status: RecyclingStatus
  /**
   * Missing until a price has been named; it stays when the goods are later accepted, rejected or
   * completed.
   */
  quote?: { price: number; remark: string }
}
/** What a user has offered at once */
interface RecyclingOffer {
  uid: number
  sn: string
  at: number
  goods: RecyclingGoods[]
}

export const offers = owned((): RecyclingOffer[] => [])

/** Uploads and the platform's own pictures are kept as paths. */
export const pictureAddress = (origin: string, { url }: PictureReference) =>
  url.startsWith('/') ? origin + url : url

export function addOffer(
  platform: Platform,
  uid: number,
  goods: RecyclingGoods[],
  at = platform.clock.now(),
) {
  // The digits of the time followed by the id of the first goods: a time that starts "2026-03-04
  // 14:00" and the id 307 give a number that starts HS202603041400 and ends in 307. The id tells
  // apart offers made at the same moment.
  const sn = `HS${platform.clock.text(at).replace(/\D/g, '')}${goods[0]?.id ?? ''}`
  offers(platform).unshift({ uid, sn, at, goods })
}

/**
 * Without a price the seeded goods get no quote at all, as with the cancelled shoes.
 */
type Past = [
  status: RecyclingStatus,
  brandId: number,
  category: string,
  pictures: string,
  description: string,
  price?: number,
]
/** From the oldest to the newest, as they were offered together */
const PAST: [hoursAgo: number, goods: Past[]][] = [
  [900, [['completed', 4, '首饰', 'ring', '蓝宝石戒指，证书齐全，指圈 12 号', 2150]]],
  [
    620,
    [
      ['rejected', 8, '箱包', 'luggage', '20 寸登机箱，右下角有磕碰', 320],
      ['cancelled', 12, '鞋靴', 'running-shoe', '复古跑鞋，42 码，穿过三次'],
    ],
  ],
  [170, [['accepted', 2, '箱包', 'handbag clutch-bag', '水桶包，肩带换过原厂新件', 1480]]],
  [
    46,
    [
      ['quoted', 1, '腕表', 'watch stopwatch watch stopwatch watch', '月相腕表，去年做过保养，走时准', 3860],
      ['processing', 1, '腕表', 'stopwatch', '计时腕表，表圈有细划痕'],
    ],
  ],
  [3, [['pending', 3, '服装', 'coat coat', '双面羊绒大衣，M 码，干洗后收起']]],
]

export function seedOffers(platform: Platform) {
  // Counted across all offers, so the seven goods get the ids 301 to 307.
  let id = 300
  for (const [hoursAgo, goods] of PAST) {
    const rows = goods.map(([status, brandId, category, pictures, description, price]): RecyclingGoods => {
      const brand = BRANDS.find(row => row.id === brandId)
      // Stops the seeding at once when an entry above names a brand that BRANDS lacks.
      if (!brand) throw new Error(`No brand ${brandId}`)
      id += 1
      return {
        id,
        status,
        brandId,
        brandName: brand.name,
        brandLogo: logoPath(brand.icon, brand.name),
        phone: TEST_USER.user.mobile,
        category,
        images: pictures
          .split(' ')
          .map((icon, place) => ({ url: goodsPath(icon, `${description}${place}`) })),
        description,
        condition: '几乎全新',
        productNumber: category === '腕表' ? `LS-${id}-38` : '',
        noteImages: status === 'quoted' ? [{ url: goodsPath('identification-card', '保卡') }] : [],
        noteTxt: status === 'quoted' ? '保卡和表盒都在，可上门取件' : '',
        ...(price ? { quote: { price, remark: '以实物鉴定为准，报价七天内有效' } } : {}),
      }
    })
    // The explicit time dates the offer back: 46 hours are 165,600,000 milliseconds before now.
    addOffer(platform, TEST_USER.user.uid, rows, platform.clock.now() - hoursAgo * HOUR)
  }
}
