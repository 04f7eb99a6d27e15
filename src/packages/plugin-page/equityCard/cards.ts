/**
 * Holds the texts, icons and purchase steps of the two kinds of card, keyed by kind, so that a
 * page can show either from one template. The Record type makes the compiler demand an entry for
 * each kind, while the list of kinds at the end is a plain array: a new kind has to be added there
 * by hand, in the position where it should appear. The fullPrice entry names a field of an option,
 * not an amount.
 */
export type CardKind = 'enterprise' | 'individual'

interface CardTexts {
  tab: string
  heading: string
  sign: string
  benefits: [name: string, icon: string][]
  packages: string
  note: string
  buy: string
  /** Where its options have their full price */
  fullPrice: 'old_price' | 'price'
  guide: string
  steps: [title: string, text: string][]
}

export const CARDS: Record<CardKind, CardTexts> = {
  enterprise: {
    tab: '企业卡',
    heading: '企业权益卡',
    sign: 'medal',
    benefits: [
      ['专享vip界面', 'vip-card'],
      ['便捷开票', 'bill'],
      ['员工任意购', 'friends'],
      ['超低折扣', 'discount'],
      ['发放餐补', 'gold-coin'],
    ],
    packages: '企业卡套餐',
    note: '支持绑定员工数量',
    buy: '开通企业卡',
    fullPrice: 'old_price',
    guide: '企业卡购买流程',
    steps: [
      ['填写信息', '购买后填写企业信息将生成企业编码'],
      ['编码绑定', '将编码告知企业员工在我的企业码进行绑定'],
      ['享受折扣', '绑定成功后该员工可在有效期内享受平台企业折扣'],
    ],
  },
  individual: {
    tab: '个人卡',
    heading: '个人权益卡',
    sign: 'vip-card',
    benefits: [
      ['专享vip界面', 'vip-card'],
      ['超低折扣', 'discount'],
      ['任意购', 'shopping-cart'],
    ],
    packages: 'Brivanta卡套餐',
    note: '新用户首月9.9元优惠',
    buy: '开通Brivanta卡',
    fullPrice: 'price',
    guide: 'Brivanta卡购买流程',
    steps: [
      ['填写信息', 'Brivanta卡是专门为个人用户设置的折扣省钱卡；'],
      ['编码绑定', '购买后再有效期内专享外卖和堂食最低折扣；'],
      ['享受折扣', '购买后系统自动配置，无需绑定。'],
    ],
  },
}

export const CARD_KINDS: CardKind[] = ['enterprise', 'individual']
