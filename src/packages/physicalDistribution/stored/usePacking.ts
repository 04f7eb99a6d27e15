/*
 * Holds the form for packing a set of parcels, from filling in the receiver and choosing a line to
 * sending the request. The form and the line's name are kept entries, and the saved address is
 * only filled in while no receiver has been settled. Submitting checks the form first, then sends
 * once under a key made from the parcel numbers, and leaves the page after success.
 */
import { reactive, ref, shallowRef, watch } from 'vue'
import { applyPackApi, getDefaultAddressApi, getLineListApi, type ShippingLine } from '@/api/logistics'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { appEvents } from '@/common/events'
import { newPackForm, packObstacles, packRequest, withReceiver } from '@/common/logistics/packing'
import { showModal } from '@/utils/toast'

/** The request to pack stored parcels and ship them on a line. */
export function usePacking(numbers: string[]) {
  const { ask, replace } = useOwnPage()
  const form = ref(newPackForm())
  const errors = ref<ReturnType<typeof packObstacles>['errors']>({})

  const lines = shallowRef<ShippingLine[]>([])
  const isLineOpen = ref(false)
  /** Kept with the line, as the lines themselves are only asked for when they are to be chosen. */
  const lineName = ref('')
  let hasReceiver = useKeptEntries(reactive({ lineName, form }))
  // Runs only when line_id changes, not at setup, so a kept name survives while the list is still
  // empty. An id that is not in the list clears the name.
  watch(
    () => form.value.line_id,
    chosen => {
      lineName.value = lines.value.find(({ id }) => id === chosen)?.name ?? ''
    },
  )
  const { run: fillReceiver } = useGuardedAction(
    async () => {
      const saved = await getDefaultAddressApi()
      if (!hasReceiver) form.value = withReceiver(form.value, saved)
      // Set only after the address has arrived, so a failed request leaves the receiver unsettled
      // and a later load can try again.
      hasReceiver = true
    },
    { log: '[logistics]获取默认地址失败', dialog: true },
  )
  useLoadOnShow(fillReceiver, { isSettled: () => hasReceiver })

  const { run: chooseLine } = useGuardedAction(
    async () => {
      // A list with lines is fetched once; an empty answer is asked for again at the next choice.
      if (!lines.value.length) lines.value = await getLineListApi()
      if (lines.value.length) isLineOpen.value = true
      else ask({ title: '提示', content: '暂无集运线路' })
    },
    { log: '[logistics]获取集运线路失败', loading: '', dialog: true },
  )

  // The key joins the numbers in their order: A1 and B2 give "packing:A1,B2", while the reverse
  // order gives another key.
  const submitOnce = useSingleSubmit({
    what: `packing:${numbers}`,
    maybe: '打包申请可能已经提交',
    again: '再次提交将重复申请',
    records: '/physicalDistribution/order/index',
    loading: '',
  })
  const { run: send, pending } = useGuardedAction(
    async () => {
      return submitOnce(applyPackApi(packRequest(form.value, numbers)))
    },
    { log: '[logistics]申请打包失败', dialog: true },
  )

  async function submit() {
    const { errors: found, summary } = packObstacles(form.value)
    // Assigned even when nothing is wrong, which clears the marks of an earlier attempt.
    errors.value = found
    if (summary) return void showModal({ title: '提示', content: summary })
    if (!(await send())) return
    // Announced before the dialog is awaited, so listeners hear of it while the message is still
    // open.
    appEvents.emit('parcelsPacked')
    await ask({ title: '提示', content: '提交成功' })
    replace('/physicalDistribution/index')
  }

  return { form, errors, lines, lineName, isLineOpen, chooseLine, submit, pending }
}
