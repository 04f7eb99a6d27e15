/*
 * Collects the dialogs that are due in a set and shows the first of them by a fixed order. `open`
 * adds those that the record and the scanned table decide, `offer` those that need an answer from
 * the server. Closing one removes it from the set, which brings up the next.
 */
import { computed, ref, shallowRef } from 'vue'
import { getStoreDiscountApi, type StoreDiscount } from '@/api/discount-card'
import { checkExchangeApi, type RedpacketExchange } from '@/api/meal-redpacket'
import type { CodeInfo, StoreRecord } from '@/api/store'
import { isLoggedIn } from '@/utils/auth'

/**
 * Rank, not order of arrival: an "upgrade" that arrives late takes the place of an open "notice",
 * which returns once the other is closed.
 */
const ORDER = ['upgrade', 'notice', 'diners', 'mode'] as const
type EntryDialog = (typeof ORDER)[number]

/** What a store asks or tells before the first order; one thing at a time. */
export function useEntryDialogs({ asksMode = true } = {}) {
  const waiting = ref(new Set<EntryDialog>())
  const current = computed(() => ORDER.find(dialog => waiting.value.has(dialog)))
  const close = (dialog: EntryDialog) => waiting.value.delete(dialog)

  const storeDiscountData = shallowRef<StoreDiscount[]>([])
  const expansion_data = shallowRef<RedpacketExchange | null>(null)

  async function storeDiscount({ id }: StoreRecord) {
    storeDiscountData.value = await getStoreDiscountApi({ sid: id })
    if (storeDiscountData.value.length) waiting.value.add('mode')
  }

  async function checkExchange({ id }: StoreRecord) {
    // The exchange is asked for a logged-in user only; a guest simply gets no "upgrade".
    if (!isLoggedIn()) return
    expansion_data.value = await checkExchangeApi(id)
    if (expansion_data.value?.data) waiting.value.add('upgrade')
  }

  function open(record: StoreRecord, { isTable, codeInfo }: { isTable: boolean; codeInfo: CodeInfo | null }) {
    if (record.is_notice === 1) waiting.value.add('notice')
    // A table whose status isn't 1 counts as taken, and its party isn't asked for the number of
    // diners again. Without code info the table counts as free.
    const isTaken = codeInfo?.tableInfo && codeInfo.tableInfo.status !== 1
    if (isTable && record.tangshi?.person_num_status === 1 && !isTaken) waiting.value.add('diners')
  }

  /** What the user may choose or gain before the first order */
  function offer(record: StoreRecord) {
    // The requests run side by side and nobody waits for them; each catches its own error, so one
    // failure doesn't cost the user the other dialog.
    for (const ask of asksMode ? [storeDiscount, checkExchange] : [checkExchange])
      ask(record).catch(error => console.warn('[store]进店弹窗', error))
  }

  return { current, close, open, offer, storeDiscountData, expansion_data }
}
