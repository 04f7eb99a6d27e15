/*
 * Turns the server's page parameters into the settings that the errand forms and their price
 * functions work with. `readSettings` builds the whole object and fills gaps with defaults, so a
 * partial answer still gives every list and flag. Tip, weight fee and notice are undefined when
 * switched off, and `feeLines` then charges nothing for them.
 */
import type { ErranderPageParams } from '@/api/errander'
import type { Amount } from '@/api/wire'

/**
 * What the server asks for in one kind of errand, with every number a number. Only the prices of specifications and
 * packings stand as it writes them.
 */
export type ErrandSettings = ReturnType<typeof readSettings>
export type ExtraFees = ErrandSettings['extraFees'][number]

/**
 * Missing, empty or unreadable amounts become 0.
 */
const toNumber = (amount?: Amount) => Number(amount) || 0

/**
 * Leaves the price as written; extra fees are converted afterwards in `readSettings`.
 */
const priced = (options: ErranderPageParams['options']) =>
  (options ?? []).map(({ fee_name, fee }) => ({ name: fee_name, price: fee }))

function readTip({ tips }: Partial<ErranderPageParams>) {
  if (!tips?.showtips) return undefined
  const min = toNumber(tips.minfee)
  // An empty text needs its own case, because `Number('')` is 0 and not missing. With a minimum of
  // 2, a limit of 0 also ends up as Infinity, while 20 stays 20.
  const max = tips.maxfee === '' ? Infinity : Number(tips.maxfee ?? Infinity)
  // A service without an upper limit may also write 0.
  return { name: tips.tipsname || '小费', min, max: max < min ? Infinity : max }
}

/**
 * The rules keep the server's order, on which `weightFee` depends: it takes the last one that the
 * weight exceeds.
 */
function readWeightFee({ weight_result: weight }: Partial<ErranderPageParams>) {
  if (!weight?.weight_status) return undefined
  const rules = (weight.list ?? []).map(rule => ({
    over: rule.over_kgs,
    price: toNumber(rule.pre_kg_fees),
  }))
  return { included: weight.weight_basic ?? 0, rules }
}

function readNotice({ notice_page: notice }: Partial<ErranderPageParams>) {
  if (notice?.is_notice !== 1) return undefined
  return {
    banner: notice.noticeThumb ?? [],
    data1: { title: notice.notice1_title ?? '', content: notice.notice1_description ?? '' },
    data2: { title: notice.notice2_title ?? '', content: notice.notice2_description ?? '' },
  }
}

/**
 * Surcharges, old surcharges and extra fees must keep their positions: `slotFee` pairs the first
 * two by index, and orders name extras by index. The flags are true for the number 1 alone.
 */
export const readSettings = (page: Partial<ErranderPageParams>) => ({
  title: page.title,
  type: page.type,
  baseFee: toNumber(page.base_fee),
  days: Object.values(page.deliveryinfo ?? {}).map(({ day, times }) => ({
    date: day,
    times: times.map(time => ({ time, price: 0 })),
  })),
  surcharges: page.times ?? [],
  oldSurcharges: page.old_times ?? [],
  tip: readTip(page),
  weightFee: readWeightFee(page),
  weightMax: page.weight_max ?? 0,
  extraFees: (page.extra_fee ?? []).map(({ title, min, max, list }) => ({
    title,
    min,
    max,
    items: priced(list).map(({ name, price }) => ({ name, price: toNumber(price) })),
  })),
  options: priced(page.options),
  packings: priced(page.packings),
  itemTypes: page.itemTypes ?? [],
  stations: page.pickup?.pickup_location_open === 1 ? (page.pickup?.pickup_locations ?? []) : [],
  notice: readNotice(page),
  noteTitle: page.placeholderTitle || '描述',
  noteHint: page.tipsText ?? '',
  picturesTitle: page.upload_image_title || '图片',
  timeTitle: page.timesTitle || '配送时间',
  hasNoteHint: page.is_show_description === 1,
  hasPictures: page.is_show_upload_image === 1,
  hasTime: page.is_show_send_time === 1,
  hasPickup: page.is_show_send_address === 1,
  hasDelivery: page.is_show_receive_address === 1,
  hasMobile: page.is_show_mobile === 1,
  hasSex: page.is_sex_ask === 1,
})
