import { computed, type Ref, ref } from 'vue'
import type { OrderPreview } from '@/api/order/create'

/** Small extras that the user adds to an order: each is offered with its price. */
export function useSurcharges(
  preview: Ref<Pick<OrderPreview, 'order' | 'isShowMemberChoice'> | null>,
  isOffered: () => boolean = () => true,
) {
  /** By their names */
  const extras = ref<string[]>([])
  const surchargeFee = computed(() => {
    const { isShowMemberChoice, order } = preview.value ?? {}
    if (!isShowMemberChoice || !isOffered()) return []
    return (order?.member_choice ?? []).map(({ name, fee }) => ({
      title: name,
      price: Number(fee),
      select: extras.value.includes(name),
    }))
  })
  const surchargePrices = computed(() =>
    surchargeFee.value.filter(({ select }) => select).map(({ price }) => price),
  )
  /** The server knows the extras by their place. */
  const memberChoice = () =>
    surchargePrices.value.length ? surchargeFee.value.map(({ select }) => ({ status: select })) : []

  function switchSurchargeFeeStatus(index: number) {
    const tapped = surchargeFee.value[index]
    if (!tapped) return
    const others = extras.value.filter(name => name !== tapped.title)
    extras.value = tapped.select ? others : [...others, tapped.title]
  }

  return { extras, surchargeFee, surchargePrices, memberChoice, switchSurchargeFeeStatus }
}
