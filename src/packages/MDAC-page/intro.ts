/*
 * Holds the fixed texts and pictures that introduce the arrival card: the product, its steps, the
 * rules, the benefits, common questions and what to carry at entry. Nothing is fetched here; the
 * one computation turns the short step tuples into the numbered records of process_list.
 */
import type { VisaStep } from '@/api/visa'
import { HEADER_PICTURE, PASSPORT_SAMPLE } from './pictures'

/**
 * The order of the rows is the order of the process, as process_list numbers them by place: the
 * first row gets sort_num 1 and the last gets 6. Moving a row renumbers the rest. The third text
 * is optional and stays undefined where a row has none.
 */
const steps: [title: string, desc: string, brief?: string][] = [
  ['下单并支付', '按实际出发日期选择并下单；需要帮助时，工作日9:00–18:00可联系客服。'],
  ['上传材料', '所有材料均为电子版，请按提示上传到对应的位置。'],
  ['提交至移民局', '资料齐全后全天24小时自动提交至移民局。', '等待通知'],
  ['领事馆审核', '一般在下单后一分钟内通过审核。'],
  ['下载入境卡', '通过后可在APP的订单列表中找到并下载入境卡。'],
  ['自行打印入境卡', '请用A4纸打印，入境时随身携带。'],
]

/**
 * The field names follow those of a visa product, with the steps typed as VisaStep plus the
 * optional brief.
 */
export const ARRIVAL_CARD = {
  product_desc: '马来西亚MDAC电子入境卡',
  sale_price: 0,
  product_img: HEADER_PICTURE,
  handle_day: '5分钟',
  visa_valid_time: '最长30天',
  allow_stay_time: '30天 超时请联系SP',
  dep_time: '-',
  visa_type_name: '电子入境卡',
  entry_times: '单次有效',
  material_list: [
    {
      img_url: PASSPORT_SAMPLE,
      title: '护照',
      desc: '1.请严格按照样式拍照或扫描平,不可反光,不可缺边,不可少角;2.护照有效期距离出发日期大于6个月',
    },
  ],
  process_list: steps.map(([title, desc, brief], place): VisaStep & { brief?: string } => ({
    sort_num: place + 1,
    title,
    desc,
    brief,
  })),
}

export const ENTRY_RULES = [
  '中国公民持普通护照可免签入境马来西亚，每次停留不超过30天。',
  '无论是否免签，每次入境都需要填写电子入境卡。',
  '官方要求在抵达前3天内提交。',
  '在这里最早可提前30天填写，到时自动提交。',
  '同行的每位旅客，包括儿童，都需要各自的入境卡。',
  '持入境卡可走自助通关闸机，免去排队。',
]

export const BENEFITS = [
  '中文填写，自动生成英文申请',
  '拍护照自动识别，少填一半资料',
  '同行多人，行程资料只填一次',
  '提前填好，落地不再手忙脚乱',
  '填写遇到问题，中文客服帮您',
]

/** The first five always show. */
export const QUESTIONS: [question: string, answers: string[]][] = [
  [
    '多人同行，需要重复填写资料吗？',
    ['不需要。提交第一位旅客后，行程资料会自动保留。', '为下一位旅客申请时，只需更换护照部分。'],
  ],
  ['办理需要多久？', ['填写约5分钟，提交后一般很快通过。']],
  ['在哪里下载入境卡？', ['通过后在APP的订单列表中查看并下载。', '也会发送到您填写的电子邮箱。']],
  ['最早可以提前多久申请？', ['可以提前30天填写，系统会在抵达前3天内提交。']],
  [
    '入境卡提交后可以修改吗？',
    ['已提交的入境卡不能修改。', '资料有误时，请重新填写一份，以最新的一份为准。'],
  ],
  ['多次往返需要重新申请吗？', ['需要。入境卡单次有效，每次入境前都要重新填写。']],
  ['旅行社可以代客人申请吗？', ['可以。请逐位上传客人的护照，并核对识别结果。']],
  [
    '入境卡上的邮箱填谁的？',
    ['请填写能收到邮件的邮箱，入境卡会发送到该邮箱。', '同行旅客可以使用同一个邮箱。'],
  ],
  ['入境卡是什么语言？', ['入境卡为英文，因此姓名、地址等资料需要用英文填写。']],
]
/**
 * Goes with the order of QUESTIONS: a question inserted among the first five pushes another one
 * past this limit.
 */
export const ALWAYS_SHOWN = 5

/**
 * The numbers are part of the texts, so adding or moving a line means renumbering by hand.
 */
export const AT_ENTRY = [
  '1.护照原件，有效期6个月以上',
  '2.电子入境卡，打印件或手机截图',
  '3.返程机票预订单',
  '4.健康申报表：已不再需要',
  '5.疫苗接种证明：已不再需要',
]
