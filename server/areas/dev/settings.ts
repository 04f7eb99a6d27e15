import { part } from '../../kit/platform'

/** What designers and tests switch on to see it, through /dev/settings. */
export const settings = part(() => ({
  /** 1: whole numbers are written as text, amounts as numbers, and everything empty as null. */
  dialect: 0,
  /** 1: the green theme, 2 to 4: a tenant's own colours: black, blue, white */
  theme: 0,
  /** From 1 on, tabs whose contents are found by their path, with 1: the categories, 2: the membership, 3: the canteen's trays, 4: the circles */
  diyTabs: 0,
  /** The store that stands in the middle tab; below 0 the nearest branch of a chain: -1, -2 */
  storeTab: 0,
  /** The header of every store, 1 to 3; 0: its own */
  storeHeader: 0,
  /** The menu of every store, 1 to 3: 2 shows one category at a time in the store tab; 0: its own */
  storeLayout: 0,
  /** So many stores around the user, for long lists: those of the platform again and again; 0: as they are */
  storesAround: 0,
  /** 1: the home shows every block that a designer can place. */
  homeBlocks: 0,
  /** How many more goods everyone may order at a special price today */
  bargainsLeft: 3,
  startAds: 0,
  startRedPackets: 0,
  skyRedPackets: 0,
  pullDownBanner: 0,
  /** The layout of the personal centre, 1 to 4; 0: the tenant has designed no menus for it */
  mineLayout: 2,
  /** 1: balances per brand, 2: of one brand only */
  brandBalances: 0,
  /** 1: balances are held with a chain of stores */
  chainBalance: 0,
  /** 1: users are partners who earn by inviting */
  partners: 0,
  /** 1: nobody earns by inviting any more. */
  affiliateOff: 0,
  /** 1: a withdrawal of commission needs an invoice. */
  affiliateInvoice: 0,
  /** 1: the membership with monthly red packets is on sale */
  mealMembership: 1,
  /** 1: the test user's tray is on the scales right now. */
  trayMeal: 0,
  /** 1: only the platform itself writes in its circles. */
  circleClosed: 0,
}))
