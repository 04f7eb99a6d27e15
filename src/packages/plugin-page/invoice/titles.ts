import type { InvoiceTitle } from '@/api/invoice'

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
