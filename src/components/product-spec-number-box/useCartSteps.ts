import { computed, onScopeDispose, type Ref, ref, shallowRef, watch } from 'vue'
import { getStoreShoppingCartSpecGoodNumApi } from '@/api/store/shopping-cart'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { changeCart, isInDoubt } from '@/common/cart/changes'
import type { CartStep as ReportedStep } from '@/common/cart/types'
import { appEvents } from '@/common/events'
import { isLoggedIn } from '@/utils/auth'

interface CartTarget {
  sid: Id
  goodsId: Id
  tableId?: Id
}

interface CartStep extends CartTarget {
  id: number
  price: number
  optionId: Id
  sign: '+' | '-'
  /** What the user saw in the cart, taps under way included */
  seen: number
}

/** How long the parent may take to bring the new count after the last change. */
const RELOAD_TIME = 5000
/** A count that differs from ours is probably an older answer; if nothing follows, it is the truth. */
const CORRECTION_TIME = 1000

let lastId = 0

/** The store's cart counts a tap at once. */
function report({ id, sid, tableId, price, sign }: CartStep, state: ReportedStep['state']) {
  appEvents.emit('cartStep', { id, sid, tableId, price, sign, state })
}

const size = ({ sign }: CartStep) => (sign === '+' ? 1 : -1)
const sum = (steps: CartStep[]) => steps.reduce((total, step) => total + size(step), 0)

/**
 * One unit per tap: the changes go to the server in order, one at a time, and the counts show them at once.
 * The goods' own count belongs to the parent; ours only bridges the time until the parent's has caught up.
 */
export function useCartSteps({
  target,
  count,
  price,
  choosing,
  onConfirmed,
}: {
  target: () => CartTarget
  count: () => number
  /** Of one unit as chosen. */
  price: () => number
  /** The specs dialog is open: the counts per choice are on screen. */
  choosing: Ref<boolean>
  onConfirmed: (sign: '+' | '-') => void
}) {
  const waiting = ref<CartStep[]>([])
  /** The count after all confirmed changes, while the parent's may lag behind. */
  const confirmed = ref<number | null>(null)
  /** Confirmed counts per option key; null until a spec dialog asks for them. */
  const optionCounts = shallowRef<Record<string, number> | null>(null)
  let sending = false
  let counting = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  const goodsCount = computed(() => Math.max(0, (confirmed.value ?? count()) + sum(waiting.value)))

  const inCart = (optionId: Id) =>
    optionCounts.value ? (optionCounts.value[optionId] ?? 0) : (confirmed.value ?? count())

  const countOf = (optionId: Id) =>
    Math.max(0, inCart(optionId) + sum(waiting.value.filter(step => step.optionId === optionId)))

  function change(sign: '+' | '-', optionId: Id) {
    clearTimeout(timer)
    confirmed.value ??= count()
    const step: CartStep = {
      ...target(),
      id: ++lastId,
      price: price(),
      optionId,
      sign,
      seen: countOf(optionId),
    }
    waiting.value.push(step)
    report(step, 'sending')
    if (!sending) sendAll()
  }

  async function sendAll() {
    sending = true
    for (let step = waiting.value[0]; step; step = waiting.value[0]) {
      // The plus before this minus may have been refused; then there is nothing to take out.
      const isPossible = step.sign === '+' || inCart(step.optionId) > 0 || isInDoubt(step)
      const accepted = isPossible && (await send(step))
      waiting.value.shift()
      report(step, accepted ? 'sent' : 'refused')
      if (accepted) confirm(step)
    }
    sending = false
    settle(RELOAD_TIME)
    if (choosing.value) loadOptionCounts()
  }

  async function send({ sid, goodsId, optionId, sign, tableId, seen }: CartStep) {
    try {
      await changeCart({ sid, goodsId, optionId, sign, tableId, num: 1 }, seen)
      return true
    } catch (error) {
      tellFailure(error, '[productSpecOperation]添加到购物车失败')
      return false
    }
  }

  function confirm(step: CartStep) {
    const changed = (num: number) => Math.max(0, num + size(step))
    confirmed.value = changed(confirmed.value ?? count())
    if (optionCounts.value)
      optionCounts.value = { ...optionCounts.value, [step.optionId]: changed(inCart(step.optionId)) }
    onConfirmed(step.sign)
  }

  function settle(patience: number) {
    clearTimeout(timer)
    if (sending || confirmed.value === null) return
    if (confirmed.value === count()) confirmed.value = null
    else timer = setTimeout(() => (confirmed.value = null), patience)
  }

  watch(count, () => {
    if (confirmed.value !== null) settle(CORRECTION_TIME)
    // Changed by something else, such as a typed amount.
    else if (choosing.value) loadOptionCounts()
  })
  onScopeDispose(() => clearTimeout(timer))

  async function loadOptionCounts() {
    if (!isLoggedIn()) {
      optionCounts.value = {}
      return
    }
    const asked = ++counting
    const { sid, goodsId, tableId } = target()
    try {
      const { cartOptions } = await getStoreShoppingCartSpecGoodNumApi({ sid, goodsId, tableId })
      // An answer from before a change would take back what the user sees; another follows the change.
      if (asked !== counting || sending) return
      optionCounts.value = Object.fromEntries(
        Object.entries(cartOptions ?? {}).map(([key, { num }]) => [key, num]),
      )
    } catch (error) {
      console.error('[productSpecOperation]获取多规格商品数量数据失败', error)
      optionCounts.value ??= {}
    }
  }

  /** The stepper now stands for another line. */
  function forget() {
    confirmed.value = null
  }

  return { goodsCount, countOf, change, loadOptionCounts, forget }
}
