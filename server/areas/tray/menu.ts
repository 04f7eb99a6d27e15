/** Per 100 g: price in cents, energy in kcal, nutrients in grams */
interface Dish {
  name: string
  price: number
  kcal: number
  protein: number
  fat: number
  carbs: number
  fibre: number
}

const dish = (
  name: string,
  price: number,
  kcal: number,
  [protein = 0, fat = 0, carbs = 0, fibre = 0]: number[],
): Dish => ({ name, price, kcal, protein, fat, carbs, fibre })

const MENU = [
  dish('参峇虾', 480, 148, [16, 7, 5, 1]),
  dish('蒜蓉空心菜', 160, 62, [2.5, 4, 4, 2.2]),
  dish('椰浆饭', 120, 168, [3.2, 6, 25, 0.8]),
  dish('咖喱鸡', 310, 172, [14, 11, 4, 0.9]),
  dish('蒸水蛋', 140, 84, [7, 5.5, 1.5, 0]),
  dish('酸柑凉瓜', 130, 35, [1, 0.6, 6, 2.4]),
  dish('黄姜饭', 110, 152, [3, 3, 28, 0.7]),
  dish('凉拌黄瓜', 120, 41, [1, 2.4, 3.8, 0.9]),
]

/** One dish as it was weighed onto a plate */
export interface Portion {
  dish: Dish
  grams: number
  at: number
}

export const priceOf = ({ dish, grams }: Portion) => Math.round((dish.price * grams) / 100)

/** Three dishes; the same number takes the same ones. */
export const takeDishes = (number: number, timeOf: (place: number) => number): Portion[] =>
  [0, 3, 5].flatMap((step, place) => {
    const dish = MENU[(number + step) % MENU.length]
    return dish ? [{ dish, grams: 90 + ((number * 37 + place * 53) % 130), at: timeOf(place) }] : []
  })

/** What a meal brings of `part`, in its unit */
export const contentOf = (portions: Portion[], part: Exclude<keyof Dish, 'name' | 'price'>) =>
  Math.round(portions.reduce((total, { dish, grams }) => total + (dish[part] * grams) / 100, 0))
