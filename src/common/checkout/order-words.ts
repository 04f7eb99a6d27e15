import { nextTick, onScopeDispose, watch } from 'vue'
import type { Id } from '@/api/wire'
import type { ChosenTime } from '@/common/time/chosen-time'
import { isNumber, isText, listOf, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'

const HOUR = 60 * 60 * 1000
const DAY = 24 * HOUR
const DRAFTS = 'order_words'

/** What the user says of an order before it is placed. Every checkout that takes it has the same fields. */
export interface OrderWords {
  note: string
  typedMobile: string | null
  addressId: number | ''
  chosen?: ChosenTime | null
  wantedBatch?: string
  /** The way that was chosen, as far as all stores know it */
  way?: { isPickedUp: boolean; takesAway: boolean } | null
}
const UNSAID: OrderWords = {
  note: '',
  typedMobile: null,
  addressId: '',
  chosen: null,
  wantedBatch: '',
  way: null,
}

/** The words belong to the stores in whose checkout they were said, and go with the first order there. */
interface Draft {
  sids: string[]
  at: number
  words: OrderWords
}
const isDrafts = listOf(
  recordOf<Draft>({ sids: listOf(isText), at: isNumber, words: recordOf<OrderWords>({ note: isText }) }),
)
const readDrafts = () => getCache(DRAFTS, isDrafts) ?? []
const writeDrafts = (drafts: Draft[]) =>
  setCache(
    DRAFTS,
    drafts.filter(({ at }) => Date.now() - at < DAY),
  )
const concerns = ({ sids }: Draft, stores: string[]) => sids.some(sid => stores.includes(sid))

/** A group meal and what comes by post are orders apart from the store's cart. */
export const draftId = (sid: Id, kind: '' | 'group' | 'post' = '') => (kind ? `${kind}:${sid}` : String(sid))

export const forgetWords = (sids: Id[]) => {
  const ids = sids.flatMap(sid => [draftId(sid), draftId(sid, 'group'), draftId(sid, 'post')])
  writeDrafts(readDrafts().filter(draft => !concerns(draft, ids)))
}

/** The newest word counts; of several stores' remarks each does. */
function join(drafts: Draft[]): Partial<OrderWords> {
  const inOrder = drafts.toSorted((a, b) => a.at - b.at).map(({ words }) => words)
  const said = inOrder.flatMap(words => Object.entries(words).filter(([, value]) => value))
  const notes = new Set(inOrder.map(({ note }) => note).filter(Boolean))
  return { ...Object.fromEntries(said), note: [...notes].join('；') }
}

/**
 * A remark, a time or an address holds for whatever is ordered next from its stores: in the sheet, on the page,
 * with another store or without one. `words` is the form itself, with the fields that it has.
 */
export function useOrderWords(words: OrderWords) {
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
  const isCurrent = ({ at }: Draft) => at > openedAt - HOUR

  function open(ids: string[]) {
    openedAt ||= Date.now()
    stores = ids
    const said = join(readDrafts().filter(draft => concerns(draft, stores) && isCurrent(draft)))
    const fields = Object.entries({ ...UNSAID, ...said }).filter(([name]) => name in words)
    Object.assign(words, Object.fromEntries(fields))
  }

  function keep() {
    const others = readDrafts()
      .map(draft => ({ ...draft, sids: draft.sids.filter(sid => !stores.includes(sid)) }))
      .filter(({ sids }) => sids.length)
    const { note, typedMobile, chosen, wantedBatch, way } = words
    const isSaid = note || typedMobile !== null || chosen || wantedBatch || way?.isPickedUp
    writeDrafts(isSaid ? [...others, { sids: stores, at: Date.now(), words: { ...words } }] : others)
  }
  watch(
    () => JSON.stringify(words),
    () => isOwnChange && stores.length && keep(),
  )
  // Its hour begins when the form is left.
  onScopeDispose(() => {
    const isOwn = (draft: Draft) => String(draft.sids) === String(stores) && isCurrent(draft)
    writeDrafts(readDrafts().map(draft => (isOwn(draft) ? { ...draft, at: Date.now() } : draft)))
  })

  return { open, quietly }
}
