/*
 * Holds the fixed catalogue of visa offers and shapes it for the app. productRecord gives the
 * short form used in the list, and productDetail spreads that same form and adds facts, materials
 * and steps. The kind of an offer decides which steps it shows and whether it asks for materials.
 * Orders refer to these same offer objects.
 */
import type { VisaProductDetail } from '@/api/visa'
import { toRinggit } from '../../kit/money'
import { coverPath } from '../../kit/pictures/paths'

/** 1: for a passport, whose pictures follow; 2: papers that a courier brings */
type VisaKind = 1 | 2

export interface VisaOffer {
  id: number
  kind: VisaKind
  name: string
  /**
   * The variant's label, not a sorting key: it is sent as sub_type_name and joined to the name in
   * an order's title.
   */
  sort: string
  desc: string
  icon: string
  /** In cents */
  price: number
  /**
   * Read by position in productDetail, so a new or moved entry must change in both places.
   */
  facts: [days: string, valid: string, stay: string, earliest: string, type: string, entries: string]
}

/**
 * Ids must stay unique, as lookups take the first match. The order matters too: seedVisaOrders
 * gives its prepared states to the passport offers by their place in this list.
 */
export const OFFERS: VisaOffer[] = [
  {
    id: 1,
    kind: 1,
    name: '泰国旅游签证',
    sort: '单次入境',
    desc: '泰国旅游签证，材料线上提交，五个工作日出签',
    icon: 'elephant',
    price: 16800,
    facts: ['5个工作日', '3个月', '60天', '下单后第7天', '旅游签证', '单次'],
  },
  {
    id: 2,
    kind: 1,
    name: '日本旅游签证',
    sort: '三年多次',
    desc: '日本三年多次旅游签证，资深顾问逐项核对材料',
    icon: 'tokyo-tower',
    price: 48800,
    facts: ['10个工作日', '3年', '30天', '下单后第14天', '旅游签证', '多次'],
  },
  {
    id: 3,
    kind: 1,
    name: '中国旅游签证',
    sort: '加急',
    desc: '中国旅游签证加急办理，最快两个工作日',
    icon: 'red-paper-lantern',
    price: 39900,
    facts: ['2个工作日', '3个月', '30天', '下单后第3天', '旅游签证', '单次'],
  },
  {
    id: 4,
    kind: 1,
    name: '越南电子签证',
    sort: '九十天',
    desc: '越南九十天电子签证，出签后在订单里下载',
    icon: 'cityscape',
    price: 12900,
    facts: ['3个工作日', '90天', '90天', '下单后第5天', '电子签证', '单次'],
  },
  {
    id: 5,
    kind: 2,
    name: '驾照认证翻译件',
    sort: '送到家',
    desc: '中国驾照认证翻译件，盖章原件由骑手送到家',
    icon: 'scroll',
    price: 8800,
    facts: ['1个工作日', '1年', '', '', '翻译认证', ''],
  },
]

const PASSPORT_STEPS: [title: string, desc: string][] = [
  ['下单并支付', '按实际出发日期下单，付款后订单马上开始办理。'],
  ['上传材料', '在订单里上传护照和个人照，顾问会在工作时间核对。'],
  ['递交使馆', '材料齐全后当天递交，需要补充时会联系您。'],
  ['领取签证', '出签后在订单里查看结果。'],
]
/**
 * The last step tells the customer to show a code; orderRecord sends one only while the order's
 * status is 35.
 */
const DELIVERY_STEPS: [title: string, desc: string][] = [
  ['下单并支付', '选择收件地址并付款。'],
  ['翻译盖章', '认证翻译员完成翻译并盖章。'],
  ['送到家', '骑手送件时请出示订单里的确认码。'],
]

/**
 * The id shifts the second argument by 60 for each offer: 190 for offer 1, 430 for offer 5.
 * Changing an id therefore changes its picture's path.
 */
export const pictureOf = ({ icon, id }: VisaOffer) => coverPath(icon, id * 60 + 130)

/**
 * Prices leave here through toRinggit, while the offer itself stays in cents for billing.
 */
export const productRecord = (offer: VisaOffer, origin: string) => ({
  id: offer.id,
  product_name: offer.name,
  visaType: { sub_type_name: offer.sort },
  sale_price: toRinggit(offer.price),
  product_desc: offer.desc,
  product_img: origin + pictureOf(offer),
  root_visa_type: offer.kind,
})

export function productDetail(offer: VisaOffer, origin: string): VisaProductDetail {
  // The local names are the field names of the answer, so the order here is what ties each fact to
  // its field.
  const [handle_day, visa_valid_time, allow_stay_time, dep_time, visa_type_name, entry_times] = offer.facts
  // Kind 2 has three steps and no material_list; kind 1 has four steps and two materials. The
  // steps are numbered from 1 by their place.
  const steps = offer.kind === 1 ? PASSPORT_STEPS : DELIVERY_STEPS
  return {
    ...productRecord(offer, origin),
    handle_day,
    visa_valid_time,
    allow_stay_time,
    dep_time,
    visa_type_name,
    entry_times,
    material_list:
      offer.kind === 1
        ? [
            {
              img_url: origin + coverPath('passport-control', 206),
              title: '护照',
              desc: '护照首页彩色照片，四角齐全、不可反光；有效期距离出发日期大于6个月。',
            },
            { title: '个人照', desc: '白底彩色证件照，六个月内拍摄，不可佩戴眼镜。' },
          ]
        : undefined,
    process_list: steps.map(([title, desc], place) => ({ sort_num: place + 1, title, desc })),
    note_points:
      '<strong>注意事项</strong>\n是否出签由使领馆决定，递交后费用不退。\n节假日使领馆休息，办理时间顺延。',
  }
}
