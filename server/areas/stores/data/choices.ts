/** One of these is chosen; each costs its extra on top of the dish. */
export const OPTIONS: Record<string, [name: string, extra: number][]> = {
  份量: [
    ['小份', 0],
    ['大份', 6],
  ],
  杯型: [
    ['中杯', 0],
    ['大杯', 2],
  ],
  场次: [
    ['平日场', 0],
    ['周末场', 40],
  ],
}

/** One label of each is chosen, free of charge. */
export const ATTRIBUTES: Record<string, string[]> = {
  辣度: ['不辣', '微辣', '中辣', '特辣'],
  饭量: ['正常', '少饭', '多饭'],
  粉面: ['黄面', '米粉', '粿条', '老鼠粉'],
  冷热: ['热', '冰'],
  冰量: ['正常冰', '少冰', '去冰'],
  甜度: ['正常糖', '七分糖', '半糖', '三分糖', '无糖'],
  咖喱汁: ['综合咖喱', '扁豆汁', '鱼咖喱', '分开装'],
  酱料: ['蜜汁', '黑椒', '甜辣'],
  处理方式: ['整条', '切块', '起片'],
}

/** Add-ons: any of them, within a limit. */
export const ADD_ONS: Record<string, { limit: number; items: [id: number, name: string, price: number][] }> =
  {
    小菜: {
      limit: 0,
      items: [
        [41, '加煎蛋', 2],
        [42, '加叉烧', 5],
        [43, '加芽菜', 3],
        [44, '加白饭', 2],
      ],
    },
    加蛋: { limit: 1, items: [[41, '加煎蛋', 2]] },
    奶茶加料: {
      limit: 3,
      items: [
        [51, '珍珠', 2],
        [52, '椰果', 1.5],
        [53, '布丁', 2.5],
        [54, '红豆', 2],
        [55, '芝士奶盖', 3],
      ],
    },
    咖啡加料: {
      limit: 2,
      items: [
        [61, '浓缩一份', 3],
        [62, '换燕麦奶', 2.5],
      ],
    },
    甜品加料: {
      limit: 2,
      items: [
        [71, '芋圆', 2.5],
        [72, '红豆', 1.5],
        [73, '香草冰淇淋', 3.5],
      ],
    },
  }

/** What a set meal is put together from; `extra` is the price difference of an item. */
export const COMBO = [
  { title: '套餐内含', least: 1, most: 1, fixed: true, items: [[801, '粗薯条', 'french-fries', 0]] },
  {
    title: '饮料',
    least: 1,
    most: 1,
    fixed: false,
    items: [
      [811, '柠檬冰茶', 'lemon', 0],
      [812, '汽水', 'cup-with-straw', 0],
      [813, '草莓奶昔', 'strawberry', 4],
    ],
  },
  {
    title: '小食',
    least: 2,
    most: 2,
    fixed: false,
    items: [
      [821, '鸡米花', 'popcorn', 0],
      [822, '洋葱圈', 'onion', 0],
      [823, '凯撒沙拉', 'green-salad', 3.5],
    ],
  },
] satisfies {
  title: string
  least: number
  most: number
  fixed: boolean
  items: [id: number, name: string, icon: string, extra: number][]
}[]
