import { computed, onScopeDispose, shallowReactive, shallowRef, watch } from 'vue'
import { appEvents } from '@/common/events'
import { toCents } from '@/common/money'
import type { CartStep } from './types'

const size = ({ sign }: CartStep) => (sign === '+' ? 1 : -1)

const underWay = shallowReactive(new Set<number>())
appEvents.on('cartStep', ({ id, state }) => {
  if (state === 'sending') underWay.add(id)
  else underWay.delete(id)
})

/** Taps on steppers are on their way to the server. */
export const isSending = () => underWay.size > 0

/** What is done to a cart as a whole, or to the amount of a line, comes after the taps on its steppers. */
export const untilSent = () =>
  new Promise<void>(resolve => {
    if (!isSending()) return resolve()
    const unwatch = watch(
      () => underWay.size,
      size => {
        if (size) return
        unwatch()
        resolve()
      },
    )
  })

/** The taps on steppers that the loaded cart does not hold yet. */
export function usePendingSteps({
  isOurs = () => true,
  onAnswer = () => {},
}: {
  isOurs?: (step: CartStep) => boolean
  onAnswer?: () => void
} = {}) {
  const steps = shallowRef<CartStep[]>([])

  const stop = appEvents.on('cartStep', step => {
    if (!isOurs(step)) return
    const others = steps.value.filter(({ id }) => id !== step.id)
    steps.value = step.state === 'refused' ? others : [...others, step]
    if (step.state !== 'sending') onAnswer()
  })
  onScopeDispose(stop)

  const num = computed(() => steps.value.reduce((sum, step) => sum + size(step), 0))
  const cents = computed(() => steps.value.reduce((sum, step) => sum + size(step) * toCents(step.price), 0))

  return { steps, num, cents }
}
