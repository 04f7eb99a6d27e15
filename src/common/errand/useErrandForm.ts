import { computed, reactive, ref, toRef, toRefs, watch } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import { type ErranderForm, getErranderPageInfoApi } from '@/api/errander'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { chineseNumber } from '@/common/account/phone'
import { type ChosenTime, dayOf, placeOf } from '@/common/time/chosen-time'
import { daysWithSlots } from '@/common/time/time-slots'
import { toAddressOption } from '@/components/address-select-modal/address-option'
import { keptPictures, type PickedFile, uploadedFiles } from '@/components/image-upload-drag/picked-files'
import { usePageQuery } from '@/platform/page-hooks'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { handedOverAddresses } from './delivery-info'
import { type ChosenExtras, chosenFees, extrasText, tapExtra } from './extra-fees'
import { boundTip } from './fees'
import { readSettings } from './settings'
import { useErrandPoint } from './useErrandPoint'

interface FormKind {
  /** Offered before the first day's slots, and chosen until the user takes another time */
  soonest?: string
  /** Whether a saved address has to lie in the service's range; all do without it. */
  checks?: (side: 'pickup' | 'delivery', hasStations: boolean) => boolean
  /** Stations stand beside the user's own addresses, not in their place. */
  mixesStations?: boolean
  /** The form has neither stations nor a notice, whatever the settings say. */
  isPlain?: boolean
  /** In kilograms, to start with */
  weight?: number
  /** The form asks for a time whatever the settings say. */
  isAlwaysTimed?: boolean
}

/**
 * The form of an errand, as its page's settings ask for it. Settings are read again on every return to the
 * page; what the user has chosen stands as long as it is on offer.
 */
export function useErrandForm(kind: FormKind = {}) {
  const { soonest, checks = () => true, mixesStations, isPlain } = kind
  const { pageId = '', deliveryInfo } = usePageQuery()
  const { ask } = useOwnPage()

  const weight = ref(kind.weight ?? 1)
  const isNoticeOpen = ref(false)
  let isNew = true
  const page = usePageData(
    async () => {
      if (!pageId) {
        ask({ title: '提示', content: '缺少参数' })
        throw new ApiError({ code: 0, msg: '缺少参数' })
      }
      const given = await getErranderPageInfoApi({ pageId })
      const settings = readSettings({ ...given, weight_max: given.weight_max || kind.weight })
      if (isNew) isNoticeOpen.value = Boolean(settings.notice) && !isPlain
      if (settings.weightMax) weight.value = Math.min(weight.value, settings.weightMax)
      isNew = false
      return settings
    },
    { log: '[errander-index]获取跑腿页面数据失败' },
  )
  const settings = computed(() => page.data.value ?? readSettings({}))

  const hasStations = computed(() => !isPlain && settings.value.stations.length > 0)
  const pickup = useErrandPoint(() => checks('pickup', hasStations.value))
  const delivery = useErrandPoint(() => checks('delivery', hasStations.value))

  // The addresses of the home's errand block count once for each order. After a reload the last choice stands in
  // their place.
  const chosenIds = reactive<Record<'pickup' | 'delivery' | 'handedPickup', Id>>({
    pickup: '',
    delivery: '',
    handedPickup: '',
  })
  const points = reactive({
    ...toRefs(chosenIds),
    isPickupChosen: pickup.isChosen,
    station: pickup.station,
  })
  let earlierIds = useKeptEntries(points, 'points') && { ...chosenIds }
  let isHandedOver = !deliveryInfo && !earlierIds
  const { run: handOver } = useGuardedAction(
    async () => {
      const { addresses } = await getUserAddressListApi()
      isHandedOver = true
      const options = (addresses ?? []).map(toAddressOption)
      const withId = (wanted: Id) => options.find(({ id }) => String(id) === String(wanted))
      const { buy, accept } = earlierIds
        ? { buy: withId(earlierIds.pickup), accept: withId(earlierIds.delivery) }
        : handedOverAddresses(deliveryInfo, options)
      if (buy && !pickup.point.value && (mixesStations || !hasStations.value)) {
        await pickup.take(buy, checks('pickup', false), pickup.isChosen.value)
        if (!earlierIds) chosenIds.handedPickup = pickup.saved.value?.id ?? ''
      }
      if (accept && !delivery.point.value) await delivery.take(accept)
    },
    { log: '[errander-index]获取地址列表失败', failure: '获取跑腿信息失败' },
  )
  watch(page.data, () => isHandedOver || handOver())
  watch([pickup.saved, delivery.saved], ([from, to]) =>
    Object.assign(chosenIds, { pickup: from?.id ?? '', delivery: to?.id ?? '' }),
  )

  const days = computed(() =>
    daysWithSlots(
      settings.value.days.map((day, index) =>
        soonest && index === 0 ? { ...day, times: [{ time: soonest, price: 0 }, ...day.times] } : day,
      ),
    ),
  )
  /** The user's own; until there is one, the first is proposed. One that has passed gives way to none. */
  const ownTime = ref<ChosenTime>()
  const slot = computed(() => {
    const place = ownTime.value ? placeOf(days.value, ownTime.value) : { day: 0, slot: 0 }
    const { date, times } = days.value[place.day] ?? {}
    const time = times?.[place.slot]?.time
    const index = soonest && !ownTime.value ? -1 : place.slot
    return date && time ? { date, time, index } : undefined
  })
  const hasTime = computed(() => Boolean(kind.isAlwaysTimed) || settings.value.hasTime)
  const slotText = computed(() => {
    if (slot.value) return `${slot.value.date} ${slot.value.time}`
    return days.value.length ? '请选择送达时间' : '暂无可选时间'
  })
  /** Why no time can go out with an order */
  const timeObstacle = () => {
    if (!hasTime.value || slot.value) return undefined
    return days.value.length ? '所选时间已过，请重新选择' : slotText.value
  }
  function chooseSlot({ date, timeIndex }: { date: string; timeIndex: number }) {
    const time = days.value.find(day => day.date === date)?.times[timeIndex]?.time
    if (time) ownTime.value = { day: dayOf(date), time }
  }

  const typedTip = ref<string | number>()
  const tip = computed({
    get: () => typedTip.value ?? settings.value.tip?.min ?? 0,
    set: typed => {
      typedTip.value = typed
    },
  })
  /** False when the tip was out of bounds: the user hears of the new one. */
  function settleTip() {
    if (!settings.value.tip) return true
    const bounded = boundTip(tip.value, settings.value.tip)
    typedTip.value = bounded.tip
    if (bounded.notice) showToast({ title: bounded.notice })
    return !bounded.notice
  }

  const extras = ref<ChosenExtras>({})
  /** The list that the extras were chosen from: they are positions in it. */
  const offered = ref('')
  watch(page.data, () => {
    const now = JSON.stringify(settings.value.extraFees)
    if (now === offered.value) return
    offered.value = now
    extras.value = {}
  })
  const extraLines = computed(() =>
    chosenFees(settings.value.extraFees, extras.value).map(({ name, price }) => ({ text: name, price })),
  )
  function chooseExtra(group: number, item: number, frees = false) {
    const { chosen, refusal } = tapExtra(settings.value.extraFees, extras.value, { group, item }, frees)
    extras.value = chosen
    if (refusal) showToast({ title: refusal })
  }

  const note = ref('')
  const pictures = ref<PickedFile[]>([])
  const mobile = ref('')
  const sex = ref(0)
  useKeptEntries(reactive({ weight, typedTip, note, pictures: keptPictures(pictures), mobile, sex }))
  useKeptEntries(reactive({ ownTime, extras, offered }), 'choices')

  /** After an order the form is new, but for who orders. */
  function clear() {
    isNew = true
    earlierIds = false
    isHandedOver = !deliveryInfo
    chosenIds.handedPickup = ''
    pickup.clear()
    delivery.clear()
    ownTime.value = undefined
    typedTip.value = undefined
    extras.value = {}
    note.value = ''
    pictures.value = []
    weight.value = 1
  }

  const fields = (): ErranderForm => ({
    pageId,
    acceptAddressId: delivery.saved.value?.id ?? '',
    buyAddressId: pickup.saved.value?.id ?? '',
    deliveryDayCn: slot.value?.date ?? '',
    deliveryIndex: slot.value?.index ?? -1,
    current_pickup_time: hasTime.value ? slot.value?.time : '',
    current_pickup_locations_index: hasStations.value ? pickup.chosen.value?.id : undefined,
    note: note.value,
    images: uploadedFiles(pictures.value).map(({ uri }) => uri),
    weight: weight.value,
    tips: tip.value,
    extraFee: extrasText(extras.value),
    sex: sex.value,
    mobile: chineseNumber(mobile.value),
  })

  return {
    page,
    settings,
    isNoticeOpen,
    pickup,
    delivery,
    /** The home's address, whatever has been chosen in its place since */
    handedPickup: toRef(chosenIds, 'handedPickup'),
    hasStations,
    days,
    slot,
    slotText,
    hasTime,
    timeObstacle,
    chooseSlot,
    tip,
    settleTip,
    extras,
    extraLines,
    chooseExtra,
    note,
    pictures,
    weight,
    mobile,
    sex,
    fields,
    clear,
  }
}

export type ErrandForm = ReturnType<typeof useErrandForm>
