/*
 * Holds the room and stay chosen for one house, asks the server whether it is free then, and leads
 * on to the order or the calendar. `stay` is what the server is asked about: nights are read from
 * storage, while periods are worked out from `start` and `count`. A new stay replaces the object
 * and is loaded again, and the answer carries the stay it was asked for, so that an old answer
 * can't pass for a new one. The caller's `choice` is kept up to date throughout.
 */
import { computed, ref, shallowRef, watchEffect } from 'vue'
import { type HouseRoom, type HouseSummary, UserHouseDetails } from '@/api/tour'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { hasPassed } from '@/common/time/chosen-time'
import { onShow } from '@/platform/page-hooks'
import { setStorageSync } from '@/platform/storage'
import { navPage, pageUrl } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { type DateRecord, dayText, defaultStay, keepStay, keptNights, periodStay, periodText } from '../stay'

const datesOf = ({ startDate, endDate }: DateRecord) => ({ start_date: startDate, end_date: endDate })

/** What was chosen for a house: it outlives the sheet. */
export interface HouseChoice {
  roomId?: Id
  /** Of a stay by periods */
  start?: string
  count?: number
  /** The start that the user has asked for; any other is a proposal. */
  wantedStart?: string
}

/** The choice of room and stay for one house, and whether it is free then. */
export function useHouseBooking({ id, time_type }: HouseSummary, choice: HouseChoice = {}) {
  const { open } = useOwnPage()
  const unit = time_type?.type ?? 'day'
  const isByNight = unit === 'day'

  const roomId = ref(choice.roomId)
  /** Of a stay by periods; empty until the house has told what it takes */
  const start = ref(choice.start ?? '')
  const count = ref(choice.count ?? 0)
  // Writes into the caller's own object, so passing the same one again resumes the choice.
  // wantedStart is left out because chooseStart alone sets it.
  watchEffect(() => {
    Object.assign(choice, { roomId: roomId.value, start: start.value, count: count.value })
  })
  // isAnswered compares stays by identity, so replace this object and never change it in place:
  // new dates inside the old object would still count as answered.
  const stay = shallowRef(firstStay())
  function firstStay() {
    if (isByNight) return keptNights()
    return start.value ? periodStay(start.value, unit, count.value) : defaultStay()
  }

  const detail = useLoad(async () => {
    // Taken before the request, since the user may choose another stay while the answer is under
    // way.
    const asked = stay.value
    const { form } = await UserHouseDetails({ id, ...datesOf(asked) })
    // Fills in the first room only when none was chosen. An id that is no longer among the rooms
    // stays, which is how needsRoom notices the loss.
    roomId.value ??= form.house_room[0]?.id
    return { form, asked }
  }, '[tour]获取房间详情失败')
  const form = computed(() => detail.data.value?.form)
  const rooms = computed(() => form.value?.house_room ?? [])
  /** Other dates may have other rooms: the user says which of them takes the place of one that is gone. */
  const room = computed(() => rooms.value.find(row => row.id === roomId.value))
  // A house that lists no rooms needs no choice and is booked as a whole.
  const needsRoom = computed(() => rooms.value.length > 0 && !room.value)

  /** An answer for other dates says nothing about these. */
  const isAnswered = computed(() => detail.data.value?.asked === stay.value)
  const isFree = computed(() => isAnswered.value && form.value?.is_book === 1)

  // Dates as yyyy-MM-dd sort as text in order of time. With today 2040-03-01, an earliest of
  // 2040-03-05 wins, and one of 2040-02-01 gives way to today.
  const firstDay = (of?: HouseRoom) => {
    const today = dayText(new Date())
    const earliest = of?.check_int_date?.earliest ?? ''
    return earliest && earliest > today ? earliest : today
  }
  // An empty day sorts before every date and so fails, which startIn relies on when nothing was
  // wanted. Without a latest day there is no upper bound.
  function canStart(day: string, of?: HouseRoom) {
    const latest = of?.check_int_date?.latest
    return day >= firstDay(of) && (!latest || day <= latest)
  }
  /** The wanted start stays when the room can be had from then on. */
  function startIn(of?: HouseRoom) {
    const { wantedStart = '' } = choice
    return canStart(wantedStart, of) ? wantedStart : firstDay(of)
  }
  const lastDay = computed(() =>
    form.value?.is_book === 0 ? undefined : room.value?.check_int_date?.latest || undefined,
  )
  // From min 3 and max 5 come the lengths 3, 4 and 5. A max below min leaves the list empty, and
  // load then has no length to propose.
  const periods = computed(() => {
    const { min = 1, max = 1000 } = form.value?.time_type ?? {}
    return Array.from({ length: Math.max(0, max - min + 1) }, (_, index) => ({
      value: min + index,
      label: periodText(unit, min + index),
    }))
  })

  // Start and count are taken even when one of them is still missing, but the stay changes and is
  // asked about only once both are there.
  async function choosePeriod(from: string, length: number) {
    start.value = from
    count.value = length
    if (!from || !length) return
    stay.value = periodStay(from, unit, length)
    keepStay(stay.value)
    await detail.load()
  }

  // The one place that records a wish. Proposals go straight to choosePeriod, so they are not
  // mistaken for it when the room changes.
  function chooseStart(day: string) {
    choice.wantedStart = day
    choosePeriod(day, count.value)
  }

  // For periods the first request may go out with the default stay, just to learn the rooms and
  // lengths; choosePeriod then asks again with a real proposal. A start that is already set stays
  // if the house is taken then, or if the room can be had from that day.
  async function load() {
    await detail.load()
    if (isByNight || !form.value) return
    if (start.value) {
      if (!isFree.value || canStart(start.value, room.value)) return
      showToast({ title: '原入住日期已不可预订，请确认新的日期' })
    }
    await choosePeriod(startIn(room.value), count.value || (periods.value[0]?.value ?? 0))
  }

  function dropPassed() {
    if (!hasPassed(stay.value.startDate)) return
    start.value = ''
    showToast({ title: '入住日期已过，请确认新的日期' })
  }

  // Nights need no new request, because the answer for the house covers all its rooms. Periods do,
  // as the start may move with the room's dates.
  function chooseRoom(chosen: HouseRoom) {
    roomId.value = chosen.id
    if (!isByNight) choosePeriod(startIn(chosen), count.value)
  }

  function openCalendar() {
    setStorageSync('house_id', id)
    navPage(pageUrl('/tour-page/calendar/index', { id }))
  }

  // Has to come before load, which proposes a new start only where it finds none.
  dropPassed()
  load()
  // Back from the calendar with other nights, or from an order that took the room.
  onShow(reason => {
    if (reason !== 'return') return
    dropPassed()
    if (isByNight) stay.value = keptNights()
    load()
  })

  async function book() {
    const house = form.value
    if (!house || detail.pending.value) return
    // An answer to other dates may still be on show; these dates are asked about first and nothing
    // is booked yet.
    if (!isAnswered.value) return load()
    if (!isByNight && !start.value) return showModal({ title: '提示', content: '请选择入住时间' })
    if (!isByNight && !count.value) return showModal({ title: '提示', content: '请选择租住时间' })
    if (!isFree.value) {
      if (isByNight) openCalendar()
      return
    }
    if (needsRoom.value)
      return showModal({ title: '提示', content: '原房间在所选日期不可预订，请重新选择房间' })
    if (house.is_free_house === 1) {
      const goesOn = await showModal({
        title: '温馨提示',
        content: '您还不是会员用户，不能享受免费入住，可通过支付房费入住',
        showCancel: true,
        cancelText: '会员免费',
        confirmText: '继续预订',
      })
      if (!goesOn) return showToast({ title: '您还不是会员用户,请先购买会员卡' })
    }
    // The kept record is shared by all houses, so another one may have replaced it since this stay
    // was chosen.
    keepStay(stay.value)
    open(
      pageUrl('/tour-page/order/creatOrder', { id, room_id: room.value?.id ?? '', store_id: house.store_id }),
    )
  }

  const buttonText = computed(() => {
    if (!isAnswered.value) return detail.pending.value ? '正在查询…' : '查询失败，点击重试'
    if (isFree.value) return needsRoom.value ? '请重新选择房间' : '预订房间'
    return isByNight ? '查看哪天有房' : '此日期已满房'
  })

  return {
    unit,
    isByNight,
    detail,
    rooms,
    room,
    stay,
    start,
    count,
    periods,
    minDate: computed(() => firstDay(room.value)),
    lastDay,
    isFree,
    buttonText,
    chooseRoom,
    chooseStart,
    choosePeriod,
    openCalendar,
    book,
  }
}
