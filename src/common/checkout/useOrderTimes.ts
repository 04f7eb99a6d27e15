import { computed, type Ref, ref, shallowRef, watch } from 'vue'
import type { OrderPreview, RoomServiceChoice, RoomServiceDay } from '@/api/order/create'
import { cutOffSwit } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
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
const LOST_APPOINTMENT = '所选时间已不可约，请重新选择'
const LOST_TIME = '所选时间已过，请重新选择'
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
) {
  const own = useOwnPage()
  const time = shallowRef(NO_TIME)
  /** Position of the slot within its day */
  const predictIndex = ref(0)
  /** The user's own choice. The server knows a slot by its place alone, which moves as time goes by. */
  const chosen = shallowRef<ChosenTime | null>(null)
  /** The predicted time that the user counts on */
  const expected = shallowRef(NO_TIME)
  const room_service_params = shallowRef<RoomServiceChoice>()
  /** The chosen appointment is gone: the user makes another, or says that the order goes without one. */
  const hasLostAppointment = ref(false)
  let appointedWay = ''
  /** The chosen time has passed: the user makes another choice, or says that the proposed one will do. */
  let hasLostTime = false
  const isShowTime = ref(false)
  const currTimeId = ref<Id>('')
  /** When the cut-off batch arrives, in its own words, and when the one that the user chose */
  const batchArrival = ref('')
  const wantedBatch = ref('')
  /** The order comes with a batch: no slot is shown, or counts. */
  const isBatched = computed(() => isDelivery.value && isShowTime.value)
  /** How often another batch was to be chosen: they stand on the screen, which may have scrolled past them. */
  const batchCalls = ref(0)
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

  /** `way`: how the order was to reach the user when they chose it */
  function takeAppointment(choice?: RoomServiceChoice, way = '') {
    room_service_params.value = choice
    hasLostAppointment.value = false
    appointedWay = way
  }
  /** Another way of ordering drops the appointment; back at its own it is missed. */
  function changeWay(way: string) {
    room_service_params.value = undefined
    hasLostAppointment.value = way !== '' && way === appointedWay
  }

  /** A store with room service gives appointments, however the order reaches the user. */
  function chooseTime() {
    if (isRoomService.value) showRoomServiceSelectTimeModal.value = true
    else showSelectTimeModal.value = true
  }

  function handleChooseTimeModalConfirmEvent(choice: SlotChoice) {
    chosen.value = namesOf(choice.date, choice.value)
    hasLostTime = false
    take(choice)
    onSlotChange()
  }

  /** False when the user chooses anew in place of a time that is gone. */
  async function agreesToTime() {
    if (!hasLostAppointment.value && !hasLostTime) return true
    const proposed = (isBatched.value && batchArrival.value) || time.value.text
    const agrees = await own.ask({
      title: '提示',
      content: hasLostAppointment.value
        ? '所选时间已失效，不预约时间直接下单吗？'
        : `所选时间已过，改为${proposed}下单吗？`,
      showCancel: true,
      cancelText: '重新选择',
      confirmText: '直接下单',
    })
    if (agrees) {
      if (hasLostAppointment.value) takeAppointment()
      hasLostTime = false
    } else if (hasLostAppointment.value || !isBatched.value) chooseTime()
    else batchCalls.value++
    return agrees
  }

  watch(wantedBatch, wanted => {
    if (wanted) hasLostTime = false
  })

  function loseTime() {
    hasLostTime = true
    showToast({ title: LOST_TIME })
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
      room_service_params.value = { ...choice, dateIndex, timeIndex }
    } else {
      room_service_params.value = undefined
      hasLostAppointment.value = true
      showToast({ title: LOST_APPOINTMENT })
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
    room_service_params,
    hasLostAppointment,
    loss: () => (hasLostAppointment.value ? LOST_APPOINTMENT : hasLostTime ? LOST_TIME : ''),
    isShowTime,
    currTimeId,
    wantedBatch,
    batchCalls,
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
    changeWay,
    chooseTime,
    agreesToTime,
    handleChooseTimeModalConfirmEvent,
    getCutOffMode,
    settle,
  }
}
