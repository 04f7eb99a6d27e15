import { computed, ref, shallowRef } from 'vue'
import { checkErranderAddressApi, type PickupStation } from '@/api/errander'
import { aside } from '@/base/aside'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useAddressChoice } from '@/common/address/useAddressChoice'
import type { AddressOption } from '@/components/address-select-modal/address-option'
import { type ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

const isSamePlace = (one: AddressOption, other: AddressOption) =>
  one.id === other.id && one.lat === other.lat && one.lng === other.lng

/** Where an errand starts or ends: a saved address that riders reach, or a station. */
export function useErrandPoint(needsCheck = () => true) {
  const saved = shallowRef<AddressOption>()
  const station = shallowRef<PickupStation>()
  const point = computed(() => station.value ?? saved.value)
  /** Where goods wait at stations, an address that another page handed over is shown, but isn't chosen yet. */
  const isChosen = ref(false)

  function set(address?: AddressOption, isOwnChoice = false) {
    saved.value = address
    station.value = undefined
    isChosen.value = isOwnChoice
  }

  function refuse(error: ApiError) {
    console.warn('[errander-index]地址不在服务范围', error)
    showToast({ title: '所选地址不在服务范围' })
  }

  const { run: check } = useGuardedAction(
    async (address: AddressOption, isOwnChoice: boolean) => {
      const refusal = checkErranderAddressApi({ id: address.id }).then(() => undefined, toApiError)
      const error = await aside(refusal, undefined, '[errander-index]检查地址范围失败')
      // Only the server knows what lies outside: a broken connection says nothing about the address.
      if (error && (!error.answered || isLoginExpired(error))) throw error
      if (error) return refuse(error)
      set(address, isOwnChoice)
      // A late answer still counts while the address is the chosen one.
      refusal.then(late => {
        if (!late?.answered || isLoginExpired(late) || saved.value !== address) return
        saved.value = undefined
        refuse(late)
      })
    },
    { log: '[errander-index]检查地址范围失败', loading: '' },
  )

  async function take(address: AddressOption, isToCheck = needsCheck(), isOwnChoice = false) {
    if (isToCheck) await check(address, isOwnChoice)
    else set(address, isOwnChoice)
  }

  // What the address sheet writes: a choice, or the chosen address as it stands after a visit to the editor.
  const address = computed({
    get: () => saved.value,
    set: next => {
      const before = saved.value
      if (!next) saved.value = undefined
      else if (before && isSamePlace(next, before)) saved.value = next
      else {
        if (before?.id === next.id) saved.value = undefined
        take(next, needsCheck(), isChosen.value)
      }
    },
  })
  const sheet = useAddressChoice(address, true)

  function choose(index: number) {
    const chosen = sheet.options.value[index]
    if (chosen) take(chosen, needsCheck(), true)
  }

  function takeStation(chosen?: PickupStation) {
    saved.value = undefined
    station.value = chosen
    isChosen.value = true
  }

  return {
    saved,
    station,
    point,
    isChosen,
    chosen: computed(() => (isChosen.value ? point.value : undefined)),
    sheet,
    take,
    choose,
    takeStation,
    clear: () => set(),
  }
}

export type ErrandPoint = ReturnType<typeof useErrandPoint>
