/*
 * Lets users apply for invoices on their paid orders, follow or cancel the applications and fetch
 * the PDF. No job moves an invoice on: its status is worked out from the clock whenever it is
 * read. The list of orders to choose from leaves out those already on an uncancelled invoice, and
 * applying picks from that same list, so an order is not billed twice. The calls for invoice
 * titles are registered from here too, and an application copies the chosen title into the
 * invoice.
 */
import type { Hono } from 'hono'
import type {
  applyApi,
  getDetailApi,
  getInvoiceOrderListApi,
  getRecordListApi,
  InvoiceOrderType,
  InvoiceTitleFields,
} from '@/api/invoice'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { formatCents, sum, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { orders } from '../orders/orders'
import { pdfOf } from './document'
import { billedOrders, orderTypeOf } from './orders'
import { blankTitle, findTitle, titleCalls, titles } from './titles'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
/** How long the accountants take */
const ISSUING_TIME = 10 * MINUTE
const [WAITING, ISSUED, CANCELLED] = [0, 1, 2]

interface Invoice {
  uid: number
  id: number
  /** The title as it was when it was applied for */
  title: InvoiceTitleFields
  /**
   * Needed next to the ids: takeouts are known by their order id and errands by their bill id, so
   * equal numbers can mean different orders.
   */
  orderType: InvoiceOrderType
  orderIds: number[]
  /** In cents */
  amount: number
  /**
   * In milliseconds; the status is counted from here.
   */
  appliedAt: number
  cancelled?: boolean
}
const invoices = owned((): Invoice[] => [])

/**
 * Cancelling wins over the elapsed time. An application made at 12:00 is WAITING until just before
 * 12:10 and ISSUED from 12:10 on, as the comparison includes the exact moment.
 */
const statusOf = ({ clock }: Platform, { cancelled, appliedAt }: Invoice) => {
  if (cancelled) return CANCELLED
  return appliedAt + ISSUING_TIME <= clock.now() ? ISSUED : WAITING
}

/**
 * A cancelled invoice does not count, which frees its orders for a new application.
 */
const isInvoiced = (platform: Platform, type: InvoiceOrderType, id: number) =>
  invoices(platform).some(
    ({ orderType, orderIds, cancelled }) => !cancelled && orderType === type && orderIds.includes(id),
  )

/**
 * Copies six named title fields, so the address and bank details stay out of what the client gets.
 */
function facts({ clock }: Platform, { title, amount, appliedAt }: Invoice) {
  const { type, company_name, personal_name, tax_number, phone, email } = title
  const shown = { type, company_name, personal_name, tax_number, phone, email }
  return { ...shown, amount: writtenCents(amount), create_time: clock.text(appliedAt) }
}

function calls(api: Api, platform: Platform) {
  const { get, post } = api
  titleCalls(api, platform)

  // Keeps the bill beside the row, because applying needs the fee in cents and not the written
  // amount in the row.
  const open = (call: UserCall) => {
    const type = orderTypeOf(call)
    return billedOrders(platform, type, call)
      .map(order => ({ ...order, row: order.toChoose(call) }))
      .filter(({ row }) => !isInvoiced(platform, type, Number(row.id)))
  }
  const ownInvoices = ({ user }: UserCall) => invoices(platform).filter(({ uid }) => uid === user.uid)
  // Searches the caller's own invoices, so another user's id is refused just like an unknown one.
  function find(call: UserCall) {
    const invoice = ownInvoices(call).find(({ id }) => id === call.input.number('id'))
    if (!invoice) throw new Refusal('开票记录不存在')
    return invoice
  }

  get<typeof getInvoiceOrderListApi>('api/user.invoice.invoice/index', call => {
    const rows = open(call).map(({ row }) => row)
    // A Set keeps the order of first appearance, so the days follow the order of the rows.
    const days = new Set(rows.map(({ stat_day_cn }) => stat_day_cn))
    return [...days].map(stat_day_cn => ({
      stat_day_cn,
      list: rows.filter(row => row.stat_day_cn === stat_day_cn),
    }))
  })

  post<typeof applyApi>('api/user.invoice.invoice/apply', call => {
    // Repeated ids are dropped, or the count below would not match: "7,7" becomes [7], which one
    // chosen order satisfies.
    const ids = [...new Set(call.input.ids('order_ids'))]
    const chosen = open(call).filter(({ row }) => ids.includes(Number(row.id)))
    // An empty choice needs its own check, since 0 < 0 would let it pass the next one.
    if (!ids.length) throw new Refusal('请选择开票订单')
    // Fewer orders than ids means that at least one is unknown, not billable or already invoiced;
    // the whole application is then refused.
    if (chosen.length < ids.length) throw new Refusal('所选订单已申请开票或无法开票')
    // The rest pattern makes a copy without the owner and id. Editing a title changes the stored
    // object in place, so without the copy an old invoice would change with it.
    const { uid, id: _, ...title } = findTitle(platform, call, 'title_id')
    invoices(platform).push({
      uid,
      id: platform.nextId(),
      title,
      orderType: orderTypeOf(call),
      orderIds: ids,
      amount: sum(chosen.map(({ bill }) => bill.fee)),
      appliedAt: platform.clock.now(),
    })
  })

  get<typeof getRecordListApi>('api/user.invoice.invoice/record', call => ({
    list: ownInvoices(call)
      .toSorted((a, b) => b.appliedAt - a.appliedAt)
      .map(invoice => ({
        ...facts(platform, invoice),
        id: invoice.id,
        status: statusOf(platform, invoice),
      })),
  }))

  get<typeof getDetailApi>('api/user.invoice.invoice/detail', call => {
    const invoice = find(call)
    const { id, orderType, orderIds } = invoice
    // The link is handed out from the moment of issue; until then the client gets an empty list.
    const isIssued = statusOf(platform, invoice) === ISSUED
    const name = `电子发票${id}.pdf`
    return {
      data: {
        ...facts(platform, invoice),
        order_type: orderType,
        orderListCount: orderIds.length,
        orderList: billedOrders(platform, orderType, call)
          .map(order => order.onInvoice(call))
          .filter(order => orderIds.includes(Number(order.id))),
        file_path: isIssued ? [{ name, url: `${call.origin}/static/invoices/${id}.pdf` }] : [],
      },
    }
  })

  post('api/user.invoice.invoice/cancel', call => {
    const invoice = find(call)
    if (statusOf(platform, invoice) !== WAITING) throw new Refusal('当前状态无法取消申请')
    // The invoice is marked and not removed, so it stays in the records while its orders can be
    // chosen again.
    invoice.cancelled = true
  })
}

function files(app: Hono, platform: Platform) {
  app.get('/static/invoices/:name', context => {
    // The id is turned into a file name for the comparison, so 511.pdf finds invoice 511 and a
    // name of another form ends in a 404.
    const invoice = invoices(platform).find(({ id }) => `${id}.pdf` === context.req.param('name'))
    if (!invoice) return context.notFound()
    // The title is the copy kept in the invoice. A personal title has an empty company name, so
    // the personal name is printed instead.
    const { title, amount, id, appliedAt } = invoice
    const lines = [
      'VELNORA SDN. BHD.',
      `INVOICE No. ${id}`,
      `Date: ${platform.clock.text(appliedAt)}`,
      `Bill to: ${title.company_name || title.personal_name}`,
      `Total: ${formatCents(amount)}`,
    ]
    return context.body(pdfOf(lines), 200, { 'Content-Type': 'application/pdf' })
  })
}

function seed(platform: Platform) {
  const { uid } = TEST_USER.user
  const contact = { email: 'xiaoman@velnora.example', phone: '0123456789' }
  const company: InvoiceTitleFields = {
    ...blankTitle,
    ...contact,
    company_name: 'Bintang Kreatif Sdn. Bhd.',
    tax_number: 'C20880050010',
    address: '吉隆坡武吉免登路168号柏威年写字楼 22 层',
    bank_name: 'Maybank',
    bank_account: '514012345678',
  }
  const person: InvoiceTitleFields = { ...blankTitle, ...contact, type: 'person', personal_name: '陈小满' }
  titles(platform).push({ ...company, uid, id: 501 }, { ...person, uid, id: 502 })

  const now = platform.clock.now()
  // Turns an age in days into a time of application. At 20 days the ten minutes are long past, so
  // that invoice shows as issued without a stored status.
  const add = (
    id: number,
    daysAgo: number,
    invoice: Pick<Invoice, 'title' | 'orderType' | 'orderIds' | 'amount' | 'cancelled'>,
  ) => invoices(platform).push({ ...invoice, uid, id, appliedAt: now - daysAgo * DAY })
  // The amount comes from the seeded meal's own bill, so the orders must be there first; without
  // order 101 this invoice is left out.
  const meal = orders(platform).find(({ id }) => id === 101)
  if (meal) add(511, 20, { title: company, orderType: 'takeout', orderIds: [meal.id], amount: meal.bill.fee })
  // Being cancelled, this one does not keep errand 401 from being invoiced again.
  add(512, 9, { title: person, orderType: 'errander', orderIds: [401], amount: 600, cancelled: true })
}

export const invoicesArea: Area = { calls, seed, web: files }
