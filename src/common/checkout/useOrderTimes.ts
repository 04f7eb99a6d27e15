import { computed, type Ref, ref, shallowRef } from 'vue'
import type { OrderPreview, RoomServiceChoice, RoomServiceDay } from '@/api/order/create'
import { cutOffSwit } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { type ChosenTime, dayOf, placeOf } from '@/common/time/chosen-time'
import { slotText } from '@/common/time/time-slots'
import { showToast } from '@/utils/toast'
import type { CheckoutEntry } from './entry'
import { groupMealSlot, type OrderTime, predictedTime, startsGroupMeal, timeRange } from './times'

interface SlotChoice {
  value: string
  date: string
  timeIndex: number
}

const NO_TIME: OrderTime = { text: '', day: '', spellrice_time: '' }
const LOST_TIME = '所选时间已不可约，请重新选择'
/** How far (minutes) a predicted time moves by itself while somebody reads the page */
const DRIFT = 45

/** Minutes from midnight to the first time in a text */
function minutesOf(text: string) {
  const [, hours = 0, minutes = 0] = /(\d+):(\d\d)/.exec(text) ?? []
  return Number(hours) * 60 + Number(minutes)
}

/** When the order comes, or is picked up: a slot, an appointment for room service, or a cut-off batch. */
export function useOrderTimes(
  preview: Ref<OrderPreview | null>,
  entry: Ref<CheckoutEntry>,
  onSlotChange: () => void,
  isDelivery: Readonly<Ref<boolean>> = ref(false),
  way: Readonly<Ref<string>> = ref(''),
) {
  const time = shallowRef(NO_TIME)
  /** Position of the slot within its day */
  const predictIndex = ref(0)
  /** The user's own choice. The server knows a slot by its place alone, which moves as time goes by. */
  const chosen = shallowRef<ChosenTime | null>(null)
  /** The predicted time that the user counts on */
  const expected = shallowRef(NO_TIME)
  const appointment = shallowRef<{ way: string; choice: RoomServiceChoice } | null>(null)
  /** It belongs to the way that it was made for. */
  const room_service_params = computed(() =>
    appointment.value?.way === way.value ? appointment.value.choice : undefined,
  )
  /** What has been taken from the user since that was last asked */
  let loss = ''
  const isShowTime = ref(false)
  const currTimeId = ref<Id>('')
  /** When the cut-off batch arrives, in its own words, and when the one that the user chose */
  const batchArrival = ref('')
  const wantedBatch = ref('')
  /** The order comes with a batch: no slot is shown, or counts. */
  const isBatched = computed(() => isDelivery.value && isShowTime.value)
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

  function take({ value, date, timeIndex }: SlotChoice) {
    predictIndex.value = timeIndex
    time.value = {
      text: value,
      day: date,
      spellrice_time: startsGroupMeal(entry.value) ? groupMealSlot(preview.value, date, timeIndex) : '',
    }
  }

  function takeAppointment(choice: RoomServiceChoice) {
    appointment.value = { way: way.value, choice }
  }

  /** A store with room service gives appointments, however the order reaches the user. */
  function chooseTime() {
    if (isRoomService.value) showRoomServiceSelectTimeModal.value = true
    else showSelectTimeModal.value = true
  }

  function handleChooseTimeModalConfirmEvent(choice: SlotChoice) {
    chosen.value = namesOf(choice.date, choice.value)
    take(choice)
    onSlotChange()
  }

  function loseTime() {
    loss = LOST_TIME
    showToast({ title: loss })
  }

  function takeLoss() {
    const taken = loss
    loss = ''
    return taken
  }

  function takeBatch(id: Id, arrival: string) {
    currTimeId.value = id
    batchArrival.value = arrival
  }

  async function getCutOffMode() {
    try {
      isShowTime.value = Boolean((await cutOffSwit(entry.value.sid)).data)
    } catch (error) {
      console.error('[submit-order]获取截单模式失败', error)
    }
  }

  /** Of a day and a time joined by a blank */
  const namesOf = (date: string, value: string) => ({ day: dayOf(date), time: value.slice(date.length + 1) })

  /** The same appointment in the new list, whose places go out with it; none when somebody else has it or it has passed. */
  function settleAppointment(days: RoomServiceDay[] = []) {
    const choice = room_service_params.value
    if (!choice || !days.length) return
    const dateIndex = days.findIndex(({ date }) => date === choice.date)
    const slots = days[dateIndex]?.times ?? []
    const slot = slots.find(one => slotText(one) === choice.time)
    if (slot?.status === 1) {
      const timeIndex = slots.filter(({ half }) => half === slot.half).indexOf(slot)
      takeAppointment({ ...choice, dateIndex, timeIndex })
    } else {
      appointment.value = null
      loseTime()
    }
  }

  /** A time that the server predicts never takes the place of the user's own, which may have moved in its list. */
  function settle(answer: OrderPreview) {
    settleAppointment(answer.store.appointment_times_arr)
    time.value = predictedTime(answer, entry.value)
    const { day, text } = time.value
    if (day !== expected.value.day || Math.abs(minutesOf(text) - minutesOf(expected.value.text)) > DRIFT)
      expected.value = time.value
    if (!chosen.value) {
      predictIndex.value = Math.max(0, placeOf(timeRanges.value, namesOf(day, text)).slot)
      return
    }
    const { day: dayIndex, slot } = placeOf(timeRanges.value, chosen.value)
    const { date, times = [] } = timeRanges.value[dayIndex] ?? {}
    const offered = times[slot]
    if (date === undefined || !offered) {
      chosen.value = null
      expected.value = time.value
      predictIndex.value = 0
      loseTime()
    } else take({ value: `${date} ${offered.time}`, date, timeIndex: slot })
  }

  return {
    time,
    chosen,
    predictIndex,
    appointment,
    room_service_params,
    takeLoss,
    isShowTime,
    currTimeId,
    wantedBatch,
    takeBatch,
    loseTime,
    showSelectTimeModal,
    showRoomServiceSelectTimeModal,
    timeRanges,
    hasSlots,
    isRoomService,
    time_title,
    room_service_time_text,
    /** What the price is asked for: none in particular until the user picks one */
    chosenIndex: () => (chosen.value ? predictIndex.value : 0),
    agreedTime: () =>
      [
        isBatched.value ? batchArrival.value : (chosen.value ? time.value : expected.value).text,
        room_service_params.value?.date_time_text,
      ].join(),
    takeAppointment,
    chooseTime,
    handleChooseTimeModalConfirmEvent,
    getCutOffMode,
    settle,
  }
}
