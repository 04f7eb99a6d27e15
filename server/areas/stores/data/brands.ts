// Houses of watches, bags and the like: whose pieces are bought back, and sold again in one store.

/** What a house makes: its pieces with their price at a house of the middle, in ringgit. */
const KINDS = {
  腕表: `watch 自动机械腕表-38mm 3280, watch 月相腕表-36mm 4560, stopwatch 计时腕表-42mm 4980, watch 石英女表-28mm 1680, watch 潜水腕表-41mm 3860, watch 世界时腕表-40mm 5280, watch 超薄正装腕表-38mm 2980, watch 陶瓷圈腕表-42mm 4120, watch 方形小金表 2260, stopwatch 飞行员腕表-43mm 3540, watch 镂空机械腕表-40mm 6180, watch 珍珠贝母女表-30mm 2480`,
  箱包: `handbag 小牛皮托特包 2680, clutch-bag 链条晚宴包 1980, purse 短款钱夹 680, handbag 手工编织水桶包 2240, briefcase 十字纹公文包 2880, backpack 尼龙双肩包 1560, luggage 20-寸登机箱 3160`,
  首饰: `ring 素圈对戒 980, gem-stone 碎钻吊坠 2180, prayer-beads 淡水珍珠手链 860, crown 复古发冠 1260, ring 蓝宝石戒指 3680`,
  配饰: `scarf 真丝方巾-90cm 580, sunglasses 板材太阳镜 720, necktie 提花领带 360, gloves 羊皮手套 420`,
  鞋靴: `high-heeled-shoe 尖头高跟鞋 1180, mans-shoe 手工德比鞋 1480, running-shoe 复古运动鞋 880, womans-boot 及踝短靴 1360`,
  服装: `coat 双面羊绒大衣 3280, dress 真丝连衣裙 1580, t-shirt 重磅棉-T-恤 320, womans-clothes 亚麻衬衫 460`,
}
/**
 * Derived from the keys of KINDS, so a house can't name a kind that has no pieces.
 */
export type BrandKind = keyof typeof KINDS

export interface Brand {
  id: number
  name: string
  icon: string
  kinds: BrandKind[]
  /** How its prices compare */
  level: number
  isHot?: boolean
  about: string
}

/**
 * isHot comes last with a default, so a row that leaves it out is not hot.
 */
const house = (
  id: number,
  name: string,
  icon: string,
  kinds: BrandKind[],
  level: number,
  about: string,
  isHot = false,
): Brand => ({ id, name, icon, kinds, level, about, isHot })

/**
 * The name becomes a section heading, and goodsOfBrand compares it exactly. It must not contain a
 * vertical bar, which would cut the heading short.
 */
export const BRANDS = [
  house(1, '岚山时计', 'watch', ['腕表'], 1.4, '山谷里的小型制表工坊，每枚机芯由一位师傅从头装到尾。', true),
  house(2, 'Ostrella', 'handbag', ['箱包', '配饰'], 1.6, '以植鞣皮革起家，包款十年如一日，越用越润。', true),
  house(3, '织月', 'coat', ['服装', '配饰'], 0.9, '用天然面料做耐看的日常衣物，剪裁利落。', true),
  house(4, 'Merivon', 'gem-stone', ['首饰', '腕表'], 1.8, '三代人的珠宝作坊，擅长彩色宝石镶嵌。', true),
  house(5, '百越皮坊', 'briefcase', ['箱包', '鞋靴'], 0.8, '马六甲老街上的皮具铺，接受终身保养。'),
  house(6, 'Calderone', 'mans-shoe', ['鞋靴'], 1.2, '固特异工艺的手工鞋履，换底后又是十年。', true),
  house(7, '鹿鸣', 'scarf', ['配饰'], 0.7, '把山林画进方巾，每季只印一次。'),
  house(8, 'Feldane', 'luggage', ['箱包'], 1.1, '为长途旅行设计的箱包，五金件可以单独更换。'),
  house(9, '青禾珠宝', 'ring', ['首饰'], 1, '素金与珍珠，简单的样式戴得最久。'),
  house(10, 'Halwyn', 'stopwatch', ['腕表'], 1.1, '从航海计时器到日常腕表，读时清楚是唯一的执着。'),
  house(11, '三生织造', 'dress', ['服装'], 1.3, '手工提花真丝，一匹布要织上一个月。'),
  house(
    12,
    'Torvane',
    'running-shoe',
    ['鞋靴', '服装'],
    0.6,
    '把复古跑鞋做回当年的样子，也做回当年的结实。',
    true,
  ),
  house(13, '南屿', 'sunglasses', ['配饰'], 0.9, '岛上工作室手工打磨的板材眼镜。'),
  house(14, 'Zeverin', 'clutch-bag', ['箱包', '首饰'], 1.5, '为夜晚而做的小包与首饰。'),
  house(15, '1923 工坊', 'necktie', ['配饰', '服装'], 0.8, '一家裁缝铺的第一百年。'),
  house(16, '华庭表业', 'watch', ['腕表'], 0.7, '价格亲切的机械表，入门首选。'),
]

/** The shelves of the store that sells their pieces, a section for each house. */
export const BRAND_SHELVES = BRANDS.map(({ name, icon, kinds, level }) => {
  // Pieces of all the house's kinds form one run, so the place below counts on from one kind into
  // the next.
  const pieces = kinds.flatMap(kind => KINDS[kind].split(', '))
  const rows = pieces.map((piece, place) => {
    // Spaces part the three fields, which is why titles carry hyphens until the row is written;
    // the icon keeps its hyphens.
    const [picture = '', title = '', price] = piece.split(' ')
    // Scales by the level and rounds to tens: 3280 at 1.4 is 4592, so 4590.
    const now = Math.round((Number(price) * level) / 10) * 10
    // Every third piece, from the first, is on offer with an old price a quarter higher: 4590
    // gives 5737.5, so 5740. The amount follows its mark without a space, as amountAfter expects.
    const offer = place % 3 === 0 ? `促销 原价${Math.round((now * 1.25) / 10) * 10}` : ''
    // Runs in the same step of three as the offer, so pieces on offer are the ones described as
    // nearly new.
    const condition = ['几乎全新，附原装盒证', '', '轻微使用痕迹，已专业护理'][place % 3]
    return `${name} ${title.replaceAll('-', ' ')} | ${now} | ${picture} | ${condition} | ${offer}`
  })
  // Heading and rows have the line format that readMenu takes.
  return [`# ${name} | ${icon}`, ...rows].join('\n')
}).join('\n')
