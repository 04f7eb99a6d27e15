import { reactive, ref } from 'vue'
import {
  addInvoiceApi,
  applyApi,
  editInvoiceApi,
  getInvoiceOrderListApi,
  type InvoiceTitle,
} from '@/api/invoice'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { onShow, usePageQuery } from '@/platform/page-hooks'
import { emptyAnswer } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { blankTitle, titleToSave } from './titles'

const RECORDS = '/plugin-page/invoice/invoicing_records'
/** Another kind or another name is another title, whichever was chosen before. */
const holderOf = ({ type, company_name, personal_name }: InvoiceTitle) =>
  `${type}:${type === 'company' ? company_name : personal_name}`

/** An invoice for the orders that the page's address names, with a title that is saved on the way. */
export function useInvoiceApplication() {
  const { open } = useOwnPage()
  const { order_ids = '', price = '0', order_type = '' } = usePageQuery()
  /** "store": the user arranges it with the store. */
  const way = ref<'company' | 'store'>('company')
  const title = ref<InvoiceTitle>({ ...blankTitle(), phone: null })
  /** The title as the server has it */
  const saved = ref({ ...title.value })
  useKeptEntries(reactive({ title, saved }))
  const isApplied = ref(false)

  function choose(chosen: InvoiceTitle) {
    const names = Object.keys(blankTitle())
    const fields = Object.entries(chosen).filter(([name]) => names.includes(name))
    title.value = { ...blankTitle(), ...Object.fromEntries(fields) }
    saved.value = { ...title.value }
  }

  /** The form stays open meanwhile: what has changed in it since is saved too. */
  async function saveTitle(): Promise<Id> {
    const sent = { ...title.value }
    const { id, ...fields } = titleToSave(sent)
    if (id !== null && JSON.stringify(sent) === JSON.stringify(saved.value)) return id
    const isNew = id === null || holderOf(sent) !== holderOf(saved.value)
    const { data } = await (isNew ? addInvoiceApi(fields) : editInvoiceApi({ id, ...fields }))
    const titleId = data?.id ?? (isNew ? null : id)
    if (titleId === null) throw emptyAnswer()
    // Another title may have been chosen by now.
    if (title.value.id === id) {
      title.value.id = titleId
      saved.value = { ...sent, id: titleId }
    }
    return saveTitle()
  }

  /** Orders that are in an application leave the list of those to invoice, and come back when it is withdrawn. */
  async function findApplied() {
    const days = await getInvoiceOrderListApi({ order_type })
    const free = days.flatMap(({ list }) => list.map(({ id }) => String(id)))
    return !order_ids.split(',').some(id => free.includes(id))
  }
  onShow(async reason => {
    if (reason !== 'return' || !isApplied.value) return
    isApplied.value = await findApplied().catch(error => {
      console.warn('[invoice]查询开票状态失败', error)
      return true
    })
  })

  function finish() {
    isApplied.value = true
    open(RECORDS)
  }
  const submitOnce = useSingleSubmit({
    what: `invoice:${order_type}:${order_ids}`,
    maybe: '开票申请可能已经提交',
    again: '再次提交将重复申请',
    records: RECORDS,
    async isDone() {
      const isDone = await findApplied()
      if (isDone) finish()
      return isDone
    },
  })
  const { run: submit, pending } = useGuardedAction(
    async () => {
      if (way.value === 'store') return void showToast({ title: '请自行和商家沟通开具发票' })
      if (await submitOnce(applyApi({ title_id: await saveTitle(), order_ids, order_type }))) finish()
    },
    { log: '[invoice]申请开票失败', loading: '' },
  )

  return { price, way, title, choose, submit, pending, isApplied }
}
