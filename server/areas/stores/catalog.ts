/*
 * Builds full stores with their goods and categories out of short seeds, and answers the lookups
 * over them. SEEDS fixes the order, openStore turns a seed and its place into a store, and ownMenu
 * decides which sections that store cooks. The lookups all start from everyStore, asked for one
 * platform at a time; the listing hides unlisted stores and outside branches, while a search by id
 * still reaches them. Ids are computed from the place, so a seed inserted before others shifts the
 * ids of those behind it.
 */
import { Refusal } from '../../kit/api'
import { hash, pick } from '../../kit/pictures/icons'
import { goodsPath, logoPath, storefrontPath } from '../../kit/pictures/paths'
import { toPlatform } from '../../kit/places'
import { type Platform, part } from '../../kit/platform'
import { type Dish, readMenu, readShelves, type Section } from './data/dishes'
import { MENUS, SHELVES } from './data/menus'
import { OUTSIDE_BRANCHES } from './data/outside-branches'
import { SPECIALITIES } from './data/specialities'
import { BRAND_STORE, STORES, type StoreSeed, SUPPER_STORE } from './data/stores'

export interface Category {
  id: number
  title: string
  picture: string
  mandatory: boolean
  minimum: number
  window?: Section['window']
}

export interface Goods extends Omit<Dish, 'id' | 'icon' | 'soldOut'> {
  id: number
  sid: number
  cid: number
  picture: string
  /** -1 is unlimited */
  stock: number
  sold: number
  boxFee: number
  /** An outside brand's system serves it. */
  outside: boolean
}

export interface Store extends StoreSeed {
  id: number
  logo: string
  front: string
  score: number
  sold: number
  /** Minutes in the kitchen; the way comes on top. */
  preparation: number
  telephone: string
  categories: Category[]
  goods: Goods[]
}

/** Ids follow the order. */
const SEEDS = [...STORES, ...OUTSIDE_BRANCHES, BRAND_STORE, SUPPER_STORE]
const SHELF_GOODS = 500

/** The first store of a kind has the whole menu; the others cook a part of it, at their own prices. */
function ownMenu(seed: StoreSeed, isFirst: boolean): Section[] {
  if (seed.cuisine === '超市') return shelves()
  const sections = readMenu(MENUS[seed.cuisine])
  if (isFirst) return sections
  // Stores with the same brand number share this key, so they get the same price level and the
  // same choice of shared dishes; a store without one goes by its title.
  const house = String(seed.traits.brand ?? seed.title)
  const level = pick([0.95, 1, 1.04, 1.08], house)
  // Rounds to half a ringgit and gives an amount with a fraction 0.40 on top: 8.9 at 1.08 is
  // 9.612, rounded to 9.5, so 9.9; 12 at 1.04 becomes 12.5. A 0 stays 0 and goes on meaning no old
  // or special price.
  const priced = (amount: number) => amount && Math.round(amount * level * 2) / 2 + (amount % 1 ? 0.4 : 0)
  const known = SPECIALITIES[seed.title]
  // Below, dishes with a fixed id are left to the first store, as a copy would repeat the id. The
  // opening dish of a section skips the hash test that thins out the rest.
  const speciality = known ? readMenu(known) : []
  // The opening section of the cuisine gives way to what the store itself is known for.
  const shared = sections.slice(speciality.length).map(section => ({
    ...section,
    dishes: section.dishes
      .filter((dish, place) => !dish.id && (place === 0 || hash(house + dish.title) % 5 > 0))
      .map(dish => ({
        ...dish,
        price: priced(dish.price),
        oldPrice: priced(dish.oldPrice),
        specialPrice: priced(dish.specialPrice),
      })),
  }))
  return [...speciality, ...shared]
}

function shelves(): Section[] {
  // One allowance for the whole supermarket, used up in shelf order: after 300 goods, a section of
  // 250 keeps 200, and later ones keep their heading with no goods.
  let left = SHELF_GOODS
  return readShelves(SHELVES).map(section => {
    const dishes = section.dishes.slice(0, left)
    left -= dishes.length
    return { ...section, dishes }
  })
}

function openStore(seed: StoreSeed, place: number): Store {
  const id = place + 1
  const { title, traits, icon } = seed
  const isFirst = SEEDS.findIndex(other => other.cuisine === seed.cuisine) === place
  const sections = ownMenu(seed, isFirst)
  const served = sections.flatMap((section, number) => section.dishes.map(dish => ({ ...dish, number })))
  // Takes icon, soldOut and number out of the dish, since they live on as picture, stock and cid.
  // A row counts through the whole store: the first dish of store 3 gets id 30001 unless it brings
  // its own. Stock is limited only for dishes sold out or on special offer.
  const goods = served.map(({ icon: picture, soldOut, number, ...dish }, row): Goods => {
    const key = `${title}${dish.title}`
    return {
      ...dish,
      id: dish.id ?? id * 10_000 + row + 1,
      sid: id,
      cid: id * 100 + number + 1,
      picture: goodsPath(picture, dish.title),
      stock: soldOut ? 0 : dish.specialPrice ? 20 + (hash(key) % 60) : -1,
      sold: 12 + (hash(key) % 900),
      boxFee: traits.boxFee ?? 0,
      outside: Boolean(traits.outside),
    }
  })
  // The id must use the same formula as cid above, or goods lose their category: the second
  // section of store 3 is 302 in both. Numbers stay distinct up to 100 sections a store.
  const categories = sections.map((section, number): Category => {
    // Falls back to the first dish, then to the store's icon, which also covers a section left
    // without dishes.
    const illustration = section.icon || section.dishes[0]?.icon || icon
    return {
      id: id * 100 + number + 1,
      title: section.title,
      picture: goodsPath(illustration, section.title),
      mandatory: section.mandatory,
      minimum: number === 0 ? (traits.sectionMinimum ?? 0) : 0,
      window: section.window,
    }
  })
  // The order of the spreads matters: what toPlatform returns replaces seed fields of the same
  // name. The figures below come from hashes of the title, each with its own suffix where they
  // should differ.
  return {
    ...seed,
    ...toPlatform(seed),
    id,
    logo: logoPath(icon, title),
    front: storefrontPath(icon, title),
    score: (43 + (hash(title) % 7)) / 10,
    sold: 180 + (hash(`${title}sold`) % 5200),
    preparation: 14 + (hash(`${title}time`) % 12),
    telephone: `03-2${String(1_000_000 + (hash(`${title}phone`) % 8_999_999)).slice(0, 3)} ${String(hash(title) % 10_000).padStart(4, '0')}`,
    categories,
    goods,
  }
}

const everyStore = part(() => SEEDS.map(openStore))

/** What is listed; the branches of outside brands are found through their brand alone. */
export const stores = (platform: Platform) =>
  everyStore(platform).filter(({ traits }) => !traits.outside && !traits.unlisted)

export const outsideBranches = (platform: Platform, brand: string) =>
  everyStore(platform).filter(({ traits }) => traits.outside?.brand === brand)

/**
 * A brand is matched by the title of its section. For an unknown one section?.id is undefined,
 * which equals no cid, so the result is empty.
 */
export function goodsOfBrand(platform: Platform, brand: string): Goods[] {
  const store = everyStore(platform).find(({ title }) => title === BRAND_STORE.title)
  const section = store?.categories.find(({ title }) => title === brand)
  return store?.goods.filter(({ cid }) => cid === section?.id) ?? []
}

export const storeById = (platform: Platform, id: number) =>
  everyStore(platform).find(store => store.id === id)

export const goodsById = (platform: Platform, id: number) =>
  everyStore(platform)
    .flatMap(({ goods }) => goods)
    .find(goods => goods.id === id)

/**
 * For callers that can't go on without a store: a missing id becomes a Refusal instead of
 * undefined.
 */
export function findStore(platform: Platform, sid: number): Store {
  const store = storeById(platform, sid)
  if (!store) throw new Refusal('店铺不存在或已下线')
  return store
}
