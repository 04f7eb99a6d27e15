/*
 * Checks submits against a test platform when answers are lost, titles change or the user types
 * meanwhile. Only the HTTP call is replaced, so the API modules and the request layer run for
 * real, and the platform's own lists show what was recorded. Helpers prepare a form and return its
 * submit function; a test may then swap the HTTP mock to drop, count or alter answers.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getListData } from '@/api/circle'
import { getInvoiceListApi, getInvoiceOrderListApi, getRecordListApi, type InvoiceTitle } from '@/api/invoice'
import { gteRecoveryList } from '@/api/recycling'
import { usePostDraft } from '@/packages/circle-page/create/usePostDraft'
import { httpRequest } from '@/platform/http'
import { usePageQuery } from '@/platform/page-hooks'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../server/testing'
import { useInvoiceApplication } from './invoice/useInvoiceApplication'
import { blankGoods, toItem } from './recycling/goods'
import { useRecyclingSubmit } from './recycling/useRecyclingSubmit'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ onBackPress: vi.fn(), onShow: vi.fn(), usePageQuery: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/base/useKeptEntries')
vi.mock('@/utils/route')
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  // A new platform for each test; a mock that a test put in its place is overridden here too.
  platform = startTestPlatform(new Date())
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * Fills an invoice form with the first order and the first title that the platform has. The change
 * is made after choosing, so it differs from the saved title and has to be saved before the
 * application.
 */
async function applyForInvoice(change = (_: InvoiceTitle) => {}) {
  const order_type = 'takeout'
  const [day] = await getInvoiceOrderListApi({ order_type })
  const [title] = (await getInvoiceListApi()).list
  if (!day || !title) throw new Error('nothing to invoice')
  // Set before the composable is called, which reads the query once at its start.
  vi.mocked(usePageQuery).mockReturnValue({ order_ids: String(day.list[0]?.id), order_type })
  const { title: form, choose, submit } = useInvoiceApplication()
  choose(title)
  change(form.value)
  return submit
}
async function offerGoods() {
  const { run } = useRecyclingSubmit(() => true)
  const goods = { ...blankGoods(), category: '配饰', description: '方巾', phone: '13800138000' }
  return () => run({ ...toItem(goods), images: [{ url: '/uploads/scarf.jpg' }] })
}
async function publish() {
  const { draft, publish } = usePostDraft(13)
  draft.text = '早安'
  return publish
}

it.each([
  ['an invoice', 'apply', () => applyForInvoice(), async () => (await getRecordListApi()).list],
  ['an offer', 'submitRecycling', offerGoods, () => gteRecoveryList({ page: 1 })],
  [
    'a post',
    'publish',
    publish,
    async () => (await getListData({ cate_id: 0, page: 1, limit: 20, self: 1 })).list,
  ],
])('%s whose answer was lost is found, not sent again', async (_, path, prepare, records) => {
  const submit = await prepare()
  const before = (await records()).length
  // The platform handles the request before the error is thrown, so the record exists although the
  // caller sees a lost connection. Other calls, such as the lists, still get their answers.
  vi.mocked(httpRequest).mockImplementation(async request => {
    const answer = await platform.answer(request)
    if (request.url.endsWith(path)) throw new TypeError('connection lost')
    return answer
  })
  await submit()
  expect(showModal).toHaveBeenCalledTimes(1)
  // The second try finds the record: no further question, and the count ends at one more than
  // before.
  await submit()
  expect(showModal).toHaveBeenCalledTimes(1)
  expect(await records()).toHaveLength(before + 1)
})

it('invoices with the title that a change has made', async () => {
  const submit = await applyForInvoice(title => {
    title.email = 'new@velnora.my'
  })
  const applied: unknown[] = []
  // The edit answers with an id of its own, 977, so the application shows whether it uses the
  // returned id or the one chosen earlier.
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (request.url.endsWith('apply')) applied.push(request.body)
    const isEdit = request.url.endsWith('invoice_title/edit')
    return isEdit
      ? { status: 200, body: { code: 1, msg: '', data: { data: { id: 977 } } } }
      : platform.answer(request)
  })
  await submit()
  // The id may be sent as a number or as a string.
  expect(applied).toEqual([expect.stringMatching(/"title_id":"?977\b/)])
})

// The number says how many titles are added. Another type or name is another holder and makes a
// new title; another tax number edits the chosen one, so the count stays the same.
it.each<[string, Partial<InvoiceTitle>, added: number]>([
  ['a person in place of the company', { type: 'person', personal_name: '林秋雨' }, 1],
  ['another company', { company_name: 'Langit Media' }, 1],
  ['another tax number', { tax_number: 'C77777' }, 0],
])('invoices with %s, and the chosen title keeps its name', async (_, change, added) => {
  const { list: before } = await getInvoiceListApi()
  const submit = await applyForInvoice(title => Object.assign(title, change))
  await submit()
  const { list } = await getInvoiceListApi()
  expect(list).toHaveLength(before.length + added)
  // After an addition the first title must equal its old self; after an edit it must carry the
  // change.
  expect(list[0]).toEqual({ ...before[0], ...(added ? {} : change) })
  expect((await getRecordListApi()).list[0]).toMatchObject(change)
})

it('invoices with what was typed while the title was being saved', async () => {
  let form: InvoiceTitle | undefined
  const submit = await applyForInvoice(title => {
    // Keeps the live form, so that the mock below can type into it while a request is under way.
    form = title
    title.email = 'old@velnora.my'
  })
  const sent: string[] = []
  vi.mocked(httpRequest).mockImplementation(async request => {
    sent.push(`${request.url.split('/').at(-1)} ${/\w+@velnora/.exec(String(request.body)) ?? ''}`)
    // Typed during the first edit, this makes the form differ from what was just saved, and
    // saveTitle goes round again. The third pass finds no difference and returns the id.
    if (form) form.email = 'new@velnora.my'
    return platform.answer(request)
  })
  await submit()
  // The application has no email in its body, hence the bare space at its end.
  expect(sent).toEqual(['edit old@velnora', 'edit new@velnora', 'apply '])
})
