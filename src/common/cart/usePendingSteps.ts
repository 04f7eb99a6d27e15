import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { appEvents } from '@/common/events'
import { toCents } from '@/common/money'
import type { CartStep } from './types'

const size = ({ sign }: CartStep) => (sign === '+' ? 1 : -1)

/** The taps on steppers that the loaded cart does not hold yet. */
export function usePendingSteps({
  isOurs = () => true,
  onRefused = () => {},
}: {
  isOurs?: (step: CartStep) => boolean
  onRefused?: () => void
} = {}) {
  const steps = shallowRef<CartStep[]>([])
  const isSending = computed(() => steps.value.some(({ state }) => state === 'sending'))

  const stop = appEvents.on('cartStep', step => {
    if (!isOurs(step)) return
    const others = steps.value.filter(({ id }) => id !== step.id)
    steps.value = step.state === 'refused' ? others : [...others, step]
    if (step.state === 'refused') onRefused()
  })
  onScopeDispose(stop)

  const num = computed(() => steps.value.reduce((sum, step) => sum + size(step), 0))
  const cents = computed(() => steps.value.reduce((sum, step) => sum + size(step) * toCents(step.price), 0))

  const untilSent = () =>
    new Promise<void>(resolve => {
      if (!isSending.value) return resolve()
      const unwatch = watch(isSending, () => {
        unwatch()
        resolve()
      })
    })

  return { steps, num, cents, untilSent }
}
