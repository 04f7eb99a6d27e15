/*
 * Supplies the empty invoice title that a form starts from, and the copy of a title that is sent.
 */
import type { InvoiceTitle } from '@/api/invoice'
import { plainNumber } from '@/common/account/phone'

/**
 * Its keys also decide which fields useInvoiceApplication takes over from a chosen title; one left
 * out here is dropped there.
 */
export const blankTitle = (): InvoiceTitle => ({
  id: null,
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
})

/** The title as it goes out */
export const titleToSave = (title: InvoiceTitle): InvoiceTitle => ({
  ...title,
  phone: title.phone && plainNumber(title.phone),
})
