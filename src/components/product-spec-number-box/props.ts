import type { Id } from '@/api/wire'

export interface StepperProps {
  /** The goods' count in the cart, kept by the parent. */
  value?: number
  /** Group-buy voucher goods cost nothing more once the voucher is taken off. */
  is_tuangouquan?: boolean
  disabled?: boolean
  operationFrom?: 'list' | 'shoppingCart'
  min?: number
  /** The goods' stock; -1 is unlimited. */
  max?: number
  /** 1: chosen through the specs dialog. */
  type?: number
  sid?: Id
  goodId?: Id
  /** Any number of add-ons will do, whatever limits the goods has. */
  hasFreeMaterials?: boolean
  /** The key of a cart line. */
  optionId?: Id
  tableId?: Id
  title?: string
  goodPrice?: Id
  imageUrl?: string
  desc?: string
  /** Set for goods that a brand's own system serves. */
  is_api?: number
  goodOldPrice?: Id
  brand?: string
  storeCode?: string
  navType?: string
  /** Most units a user may have; 0 for no limit. */
  buy_limit?: number
}
