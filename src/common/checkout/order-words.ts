import { nextTick, onScopeDispose, watch } from 'vue'
import type { Id } from '@/api/wire'
import { wholeOf } from '@/base/sent'
import type { ChosenTime } from '@/common/time/chosen-time'
import { isNumber, isText, listOf, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { clearSubmitOrderChooseAddressId, endHomeAddress } from '@/utils/user-cache'
import type { StoreChoices } from './store-benefits'

const HOUR = 60 * 60 * 1000
const DAY = 24 * HOUR
const KEY = 'order_words'

/** How an order is to reach the user, as far as all stores know it */
export interface ChosenWay {
  isPickedUp: boolean
  takesAway: boolean
  /** One store alone may send its goods by post. */
  isPosted?: boolean
}

/** What the user says of an order before it is placed. Every checkout that takes it has the same fields. */
export interface OrderWords {
  note: string
  /** To the seller of what comes by post */
  postNote?: string
  typedMobile: string | null
  addressId: number | ''
  chosen?: ChosenTime | null
  wantedBatch?: string
  extras?: string[]
  redPacketName?: Id
  couponId?: Id
  redPacketChoices?: StoreChoices
  couponChoices?: StoreChoices
  way?: ChosenWay | null
}
const UNSAID: OrderWords = {
  note: '',
  postNote: '',
  typedMobile: null,
  addressId: '',
  chosen: null,
  wantedBatch: '',
  extras: [],
  redPacketName: '',
  couponId: '',
  redPacketChoices: {},
  couponChoices: {},
  way: null,
}
/** What a checkout of several stores holds by store, each store's own knows by this name. */
const OF_ONE_STORE: Record<string, string> = { redPacketChoices: 'redPacketName', couponChoices: 'couponId' }

/** One of them, for one of the stores in whose checkout it was said. It goes out with the first order there. */
interface Word {
  name: string
  value: unknown
  sid: string
  at: number
  /** When its form was left; its hour begins then. */
  leftAt: number
  /** It went out with this order, and is heard again only when that one is ordered anew. */
  order?: string
  /** It came back with the dishes of an earlier order, and goes with them. */
  isRepeated?: boolean
}
const isWords = listOf(recordOf<Word>({ name: isText, sid: isText, at: isNumber, leftAt: isNumber }))
const readWords = () => getCache(KEY, isWords) ?? []
const writeWords = (words: Word[]) =>
  setCache(
    KEY,
    words.filter(({ leftAt }) => Date.now() - leftAt < DAY),
  )

/** A group meal and what comes by post are orders apart from the store's cart. */
export const cartId = (sid: Id, kind: '' | 'group' | 'post' = '') => (kind ? `${kind}:${sid}` : String(sid))

const concerns = ({ sid }: Word, stores: Id[]) =>
  stores.some(store => [cartId(store), cartId(store, 'group'), cartId(store, 'post')].includes(sid))

/** The order has them now, and its address: the next one may go elsewhere. */
export function sendWords(sids: Id[], orderId: Id) {
  const order = String(orderId)
  writeWords(readWords().map(word => (!word.order && concerns(word, sids) ? { ...word, order } : word)))
  clearSubmitOrderChooseAddressId()
  endHomeAddress()
}

const BY_POST: ChosenWay = { isPickedUp: false, takesAway: false, isPosted: true }

/**
 * An order is placed again: its dishes go into the store's cart, whatever kind of order it was, and what was said
 * of it comes back with them as the newest word.
 */
export function repeatWords(sid: Id, orderId: Id) {
  const orders = [orderId, wholeOf(orderId)?.id].map(String)
  const words = readWords()
  const said = words.filter(word => concerns(word, [sid]) && orders.includes(word.order ?? ''))
  const parcel = said.find(word => word.sid === cartId(sid, 'post'))
  const again = parcel ? [...said, { ...parcel, name: 'way', value: BY_POST }] : said
  const now = { sid: cartId(sid), order: undefined, isRepeated: true, at: Date.now() }
  writeWords([...words, ...again.map(word => ({ ...word, ...now }))])
}

/** The dishes that were ordered again are out of the cart. */
export const forgetRepeated = (sid: Id) =>
  writeWords(readWords().filter(word => word.order || !word.isRepeated || !concerns(word, [sid])))

/** Where to is said anew, for whatever is ordered next. */
export const forgetAddresses = () => writeWords(readWords().filter(({ name }) => name !== 'addressId'))

/** The newest word counts; of several remarks each does. */
function join(words: Word[]) {
  const inOrder = words.toSorted((a, b) => a.at - b.at)
  const notes = inOrder.filter(({ name }) => name === 'note').map(({ value }) => value)
  const byStore = Object.entries(OF_ONE_STORE).map(([choices, word]) => [
    choices,
    Object.fromEntries(inOrder.filter(({ name }) => name === word).map(({ sid, value }) => [sid, value])),
  ])
  return {
    ...Object.fromEntries([...inOrder.map(({ name, value }) => [name, value]), ...byStore]),
    note: [...new Set(notes)].join('；'),
  }
}

/**
 * A remark, a time or an address holds for whatever is ordered next from its stores: in the sheet, on the page,
 * with another store or without one. `form` has those that its checkout takes.
 */
export function useOrderWords(form: OrderWords) {
  let stores: string[] = []
  let openedAt = 0
  let isOwnChange = true

  /** What the app fills in is nothing that the user has said. */
  function quietly(change: () => void) {
    isOwnChange = false
    change()
    nextTick().then(() => {
      isOwnChange = true
    })
  }

  /** A form that stands open for hours keeps what was typed into it. */
  const isCurrent = ({ leftAt }: Word) => leftAt > openedAt - HOUR

  function open(ids: string[]) {
    openedAt ||= Date.now()
    stores = ids
    const said = join(readWords().filter(word => !word.order && stores.includes(word.sid) && isCurrent(word)))
    const fields = Object.entries({ ...UNSAID, ...said }).filter(([name]) => name in form)
    Object.assign(form, Object.fromEntries(fields))
  }

  function keep(field: string, value: unknown) {
    const name = OF_ONE_STORE[field] ?? field
    const others = readWords().filter(word => word.order || word.name !== name || !stores.includes(word.sid))
    const at = Date.now()
    const said = stores.map(sid => ({
      name,
      value: name === field ? value : Reflect.get(Object(value), sid),
      sid,
      at,
      leftAt: at,
    }))
    writeWords([...others, ...said.filter(word => word.value)])
  }
  for (const name of Object.keys(form))
    watch(
      () => Reflect.get(form, name),
      value => {
        if (!isOwnChange || !stores.length) return
        keep(name, value)
        // A remark for the parents doesn't go to the office.
        if (name !== 'addressId') keep('addressId', form.addressId)
      },
    )
  onScopeDispose(() => {
    const isOwn = (word: Word) => stores.includes(word.sid) && isCurrent(word)
    writeWords(readWords().map(word => (isOwn(word) ? { ...word, leftAt: Date.now() } : word)))
  })

  return { open, quietly }
}
