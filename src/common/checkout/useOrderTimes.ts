import { computed, type Ref, ref, shallowRef } from 'vue'
import type { OrderPreview, RoomServiceChoice } from '@/api/order/create'
import { cutOffSwit } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import type { CheckoutEntry } from './entry'
import { groupMealSlot, type OrderTime, predictedTime, startsGroupMeal, timeRange } from './times'

const NO_TIME: OrderTime = { text: '', day: '', spellrice_time: '' }

/** When the order comes, or is picked up: a slot, an appointment for room service, or a cut-off batch. */
export function useOrderTimes(
  preview: Ref<OrderPreview | null>,
  entry: Ref<CheckoutEntry>,
  onSlotChange: () => void,
) {
  const time = shallowRef(NO_TIME)
  /** Position of the slot within its day */
  const predictIndex = ref(0)
  const room_service_params = shallowRef<RoomServiceChoice>()
  const isShowTime = ref(false)
  const currTimeId = ref<Id>('')
  const showSelectTimeModal = ref(false)
  const showRoomServiceSelectTimeModal = ref(false)

  const timeRanges = computed(() => (preview.value ? timeRange(preview.value, entry.value) : []))
  const hasSlots = computed(() => timeRanges.value.some(({ times }) => times.length))
  const isRoomService = computed(() => preview.value?.store.is_room_service_open === 1)
  const time_title = computed(() => preview.value?.store.room_service_time_title || '配送时间')
  const room_service_time_text = computed(() => {
    const chosen = room_service_params.value?.date_time_text
    if (!chosen) return ''
    return (preview.value?.store.room_service_time_description || '{$time}').replace('{$time}', () => chosen)
  })

  function chooseTime() {
    if (isRoomService.value) showRoomServiceSelectTimeModal.value = true
    else showSelectTimeModal.value = true
  }

  function handleChooseTimeModalConfirmEvent(choice: { value: string; date: string; timeIndex: number }) {
    const { value, date, timeIndex } = choice
    predictIndex.value = timeIndex
    time.value = {
      text: value,
      day: date,
      spellrice_time: startsGroupMeal(entry.value) ? groupMealSlot(preview.value, date, timeIndex) : '',
    }
    onSlotChange()
  }

  async function getCutOffMode() {
    try {
      isShowTime.value = Boolean((await cutOffSwit(entry.value.sid)).data)
    } catch (error) {
      console.error('[submit-order]获取截单模式失败', error)
    }
  }

  /** The server names the time that it has priced. */
  function settle(answer: OrderPreview) {
    time.value = predictedTime(answer, entry.value)
  }

  return {
    time,
    predictIndex,
    room_service_params,
    isShowTime,
    currTimeId,
    showSelectTimeModal,
    showRoomServiceSelectTimeModal,
    timeRanges,
    hasSlots,
    isRoomService,
    time_title,
    room_service_time_text,
    chooseTime,
    handleChooseTimeModalConfirmEvent,
    getCutOffMode,
    settle,
  }
}
