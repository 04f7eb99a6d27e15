/*
 * Turns a filled-in errand form into price lines, a total and a submitted order. The form's
 * fields, the chosen red packet and the caller's own fields merge into one order object, which
 * both the red packet request and the payment use. A submit runs its checks, loads the settings
 * and any chosen packet's list again, and pays only if time and total still match what the user
 * saw. Leaving for the order's own page resets the form and the packets first.
 */
import { computed, reactive, ref } from 'vue'
import {
  type ErranderOrderForm,
  type ErranderRedpacket,
  getRedpacketListApi,
  submitErranderOrderApi,
} from '@/api/errander'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { centreUrl, ERRAND } from '@/common/order/centre/order-kinds'
import { errandUrl } from '@/common/order/errands'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { uploadObstacle } from '@/components/image-upload-drag/picked-files'
import { showModal, showToast } from '@/utils/toast'
import { feeLines, type PricedChoices, totalFee } from './fees'
import type { ErrandForm } from './useErrandForm'
import type { Quote } from './useQuote'

interface OrderRules {
  choices: () => PricedChoices
  /** What the order carries otherwise than the form has it */
  fields?: () => Partial<ErranderOrderForm>
  /** The first thing that is missing: a short word on the way, or a dialog */
  obstacle: () => { toast?: string; dialog?: string } | undefined
  /** What the server prices */
  quote?: Quote
  cleared?: () => void
}

const toOption = (packet: ErranderRedpacket) => ({
  ...packet,
  remark: packet.remark || '[Velnora专享]',
  discount: Number(packet.discount),
  condition: Number(packet.condition),
})

/** Prices an errand while its form is filled in, and orders it. */
export function useErrandOrder(form: ErrandForm, { choices, fields, obstacle, quote, cleared }: OrderRules) {
  const { open } = useOwnPage()
  const offers = ref<ReturnType<typeof toOption>[]>([])
  // 0 stands for no packet, here and in the order alike.
  const packetId = ref<Id>(0)
  useKeptEntries(reactive({ packetId }), 'packet')
  const packets = computed(() =>
    offers.value.map(offer => ({ ...offer, select: offer.id === packetId.value })),
  )
  // A kept id that the current offers lack finds nothing: no discount applies and the order
  // carries 0.
  const packet = computed(() => packets.value.find(({ select }) => select))
  // The caller's fields are spread last, so they win over the form's and over redpacketId.
  const order = (): ErranderOrderForm => ({
    ...form.fields(),
    redpacketId: packet.value?.id ?? 0,
    ...fields?.(),
  })

  let newest = 0
  /** A new list drops the choice, unless only the page was opened again. */
  async function loadPackets({ keeps = false, isQuiet = false } = {}) {
    // An answer or error is dropped once a later call has raised the counter.
    const run = ++newest
    try {
      const { extraFee, ...rest } = order()
      const answer = await getRedpacketListApi({ ...rest, extraFee: extraFee || '{}' })
      if (run !== newest) return
      offers.value = answer.map(toOption)
      if (!keeps) packetId.value = 0
    } catch (error) {
      if (run !== newest) return
      if (isQuiet) console.error('[errander-index]获取红包失败', error)
      else tellFailure(error, '[errander-index]获取红包失败')
    }
  }
  function choosePacket(index: number) {
    // An index outside the offers gives 0, and a second tap on the chosen packet takes it back.
    const id = offers.value[index]?.id ?? 0
    packetId.value = id === packetId.value ? 0 : id
  }

  const lines = computed(() =>
    feeLines(form.settings.value, { ...choices(), discount: packet.value?.discount }),
  )
  const total = computed(() => totalFee(lines.value))

  const payment = useBillPayment({
    orderType: 'errander',
    create: (wanted: ErranderOrderForm) => submitErranderOrderApi(wanted).map(({ data }) => data),
    paid: leave,
    item: ({ pageId, buyAddressId, acceptAddressId, note, pickup_code_arr }) => [
      pageId,
      buyAddressId,
      acceptAddressId,
      note,
      pickup_code_arr,
    ],
    left: leave,
    show: id => open(errandUrl(id)),
    unanswered: { records: centreUrl(ERRAND) },
  })
  /** Paid or not, the order has a page of its own. */
  function leave(id: Id): void {
    form.clear()
    offers.value = []
    packetId.value = 0
    cleared?.()
    open(errandUrl(id))
  }

  /** While the form was filled in, a time or a red packet may have gone, a price changed: nothing is ordered unseen. */
  async function isUpToDate() {
    // Compared as text, for example "今天 12:00-13:00,20.00"; without a time the first part is
    // "false".
    const terms = () => [form.hasTime.value && form.slotText.value, total.value].join()
    const seen = terms()
    // The chosen id is kept, so a packet that is gone shows up as a changed total, such as 15.00
    // turning into 20.00. A failed packet request only logs and leaves the earlier offers.
    await Promise.all([form.page.load(), packet.value && loadPackets({ keeps: true, isQuiet: true })])
    if (form.page.error.value) return false
    if (terms() === seen) return true
    showToast({ title: form.timeObstacle() ?? '价格或时间已更新，请确认后再提交' })
    return false
  }

  const { run: submit, pending } = useGuardedAction(
    async () => {
      if (quote?.pending.value) return void showToast({ title: '正在获取配送费用，请稍候' })
      const passed = form.timeObstacle()
      if (passed) return void showToast({ title: passed })
      // A tip moved into its bounds changes what is paid, so the user has to submit again.
      if (!form.settleTip()) return
      // The picture check counts only when the caller names no toast, and a dialog goes before
      // either.
      const { toast = uploadObstacle(form.pictures.value), dialog } = obstacle() ?? {}
      if (dialog) return void showModal({ title: '提示', content: dialog })
      if (toast) return void showToast({ title: toast })
      // The order is built after the reload: a chosen time that moved from index 2 to 1 goes out
      // with 1.
      if (await isUpToDate()) await payment.pay(order())
    },
    { log: '[errander-index]提交跑腿订单失败' },
  )

  return { packets, choosePacket, loadPackets, order, lines, total, quote, payment, submit, pending }
}

export type ErrandOrder = ReturnType<typeof useErrandOrder>
