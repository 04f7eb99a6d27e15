/*
 * Offers the delivery modes with their prices and keeps the user's choice among them. Both
 * addresses form the route that a quote is asked for; answers are merged into the known prices,
 * from which the list and the chosen fee are computed.
 */
import { computed, reactive, ref, watch } from 'vue'
import { type DeliveryModes, getTimePriceApi } from '@/api/errander'
import { useKeptEntries } from '@/base/useKeptEntries'
import type { ErrandForm } from '@/common/errand/useErrandForm'
import { useQuote } from '@/common/errand/useQuote'

export const BIKE_SPACE = '电动车空间'
export const CAR_SPACE = '汽车空间'
type Mode = keyof DeliveryModes
const NAMES: Record<Mode, string> = {
  standard: '标准配送',
  only: '专人直送',
  car: '汽车配送',
}

const MODES = ['standard', 'only', 'car'] as const

/** The ways in which goods travel, as the server prices them between the two addresses. */
export function useDeliveryModes({ pickup, delivery, settings }: ErrandForm) {
  const space = ref(BIKE_SPACE)
  const chosen = ref<Mode>('standard')
  useKeptEntries(reactive({ space, chosen }), 'mode')
  const needsCar = computed(() => space.value === CAR_SPACE)
  // Car space forces the car without touching the stored choice, so going back to bike space
  // restores the earlier mode.
  const mode = computed({
    get: () => (needsCar.value ? 'car' : chosen.value),
    set: next => {
      chosen.value = next
    },
  })

  // Without both addresses there is no route, and so no basis for a quote.
  const route = () => {
    const [from, to] = [pickup.saved.value?.id, delivery.saved.value?.id]
    return from && to ? { acceptAddressId: to, buyAddressId: from, type: settings.value.type } : undefined
  }
  const quote = useQuote({
    basis: route,
    ask: () => getTimePriceApi(route() ?? { acceptAddressId: '', buyAddressId: '' }),
    log: '[errander-index]获取配送价格失败',
  })

  // A mode that an answer leaves out keeps what is known of it.
  const prices = ref<Partial<Record<Mode, { duration: string; fee: number }>>>({})
  // An entry lacking a duration or a fee is skipped: with standard known at 5, an answer with an
  // empty duration and fee 3 leaves it at 5. The sync flush makes the new fee readable as soon as
  // the answer is set.
  watch(
    quote.answer,
    answer => {
      for (const name of MODES) {
        const { duration, delivery_fee } = answer?.[name] ?? {}
        if (duration && delivery_fee) prices.value[name] = { duration, fee: Number(delivery_fee) || 0 }
      }
    },
    { flush: 'sync' },
  )

  // Car space leaves just the car. A mode without a price yet is listed with fee 0, which the
  // spread overrides later.
  const modes = computed(() =>
    MODES.filter(name => name === 'car' || !needsCar.value).map(name => ({
      name,
      title: NAMES[name],
      duration: '',
      fee: 0,
      ...prices.value[name],
    })),
  )
  const fee = computed(() => modes.value.find(({ name }) => name === mode.value)?.fee)
  return { space, mode, modes, fee, quote }
}
