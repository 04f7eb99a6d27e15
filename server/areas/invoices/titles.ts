/*
 * Keeps the titles that invoices are made out to and offers the calls to list, read, add, edit and
 * delete them. Every call that names a title goes through findTitle, which ties it to its owner,
 * and adding and editing share the checks of readTitle. Applying for an invoice uses findTitle as
 * well.
 */
import type {
  addInvoiceApi,
  editInvoiceApi,
  getInvoiceDetailApi,
  getInvoiceListApi,
  InvoiceTitleFields,
} from '@/api/invoice'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { type Platform, remove } from '../../kit/platform'
import { owned } from '../../kit/users'

interface Title extends InvoiceTitleFields {
  uid: number
  id: number
}
export const titles = owned((): Title[] => [])

/**
 * Its keys are also the list of fields that readTitle takes from the input, so a field left out
 * here would not be saved.
 */
export const blankTitle: InvoiceTitleFields = {
  type: 'company',
  company_name: '',
  tax_number: '',
  address: '',
  bank_name: '',
  bank_account: '',
  personal_name: '',
  id_card: '',
  email: '',
  phone: '',
}

/**
 * The name says which input holds the id: 'id' for the calls below, 'title_id' when applying for
 * an invoice. The result is the stored object itself, which editing and deleting rely on.
 */
export function findTitle(platform: Platform, { input, user }: UserCall, name = 'id') {
  const title = titles(platform).find(({ uid, id }) => uid === user.uid && id === input.number(name))
  if (!title) throw new Refusal('发票抬头不存在')
  return title
}

function readTitle({ input }: UserCall): InvoiceTitleFields {
  // Anything but 'person' is taken as a company.
  const type = input.text('type') === 'person' ? 'person' : 'company'
  const required: Record<string, string> =
    type === 'person'
      ? { personal_name: '请填写抬头' }
      : { company_name: '请填写公司抬头', tax_number: '请填写公司税号' }
  // Input of nothing but spaces counts as empty.
  for (const [name, refusal] of Object.entries(required))
    if (!input.text(name).trim()) throw new Refusal(refusal)
  if (!/^\S+@\S+\.\S+$/.test(input.text('email').trim())) throw new Refusal('请填写正确的电子邮箱')
  const texts = Object.keys(blankTitle).map(name => [name, input.text(name).trim()])
  // The type comes last to replace the raw input text, which is among the copied fields, with one
  // of the two known values.
  return { ...blankTitle, ...Object.fromEntries(texts), type }
}

export function titleCalls({ get, post }: Api, platform: Platform) {
  get<typeof getInvoiceListApi>('api/user.invoice.invoice_title/index', ({ user }) => ({
    list: titles(platform).filter(({ uid }) => uid === user.uid),
  }))
  get<typeof getInvoiceDetailApi>('api/user.invoice.invoice_title/detail', call => ({
    data: findTitle(platform, call),
  }))
  post<typeof addInvoiceApi>('api/user.invoice.invoice_title/add', call => {
    const title = { ...readTitle(call), uid: call.user.uid, id: platform.nextId() }
    titles(platform).push(title)
    return { data: { id: title.id } }
  })
  post<typeof editInvoiceApi>('api/user.invoice.invoice_title/edit', call => {
    // The title is looked up and the input checked before anything is assigned, so a refusal
    // leaves the title as it was. Owner and id survive because readTitle returns neither.
    const title = Object.assign(findTitle(platform, call), readTitle(call))
    return { data: { id: title.id } }
  })
  post('api/user.invoice.invoice_title/delete', call => {
    const title = findTitle(platform, call)
    // Compares by identity, so just the title found above goes.
    remove(titles(platform), row => row === title)
  })
}
